// Flashes and fades a unit's model by swapping its materials.
// Incomplete: no material is saved, swapped or tinted; the death fade only waits its time and calls back.
#pragma once

#include "core/Function.h"

namespace Tolvane {

// Every operation does nothing for a missing object.
struct MngrSharder {
  static void saveData(Ref<SceneObject> object) {}   // remembers its materials; the first save wins
  static void resetData(Ref<SceneObject> object) {}  // ends its flashes and fades and puts those materials back

  static void playDeath(Ref<SceneObject> object, FunctionUnArgs done);
  static void playFlash(Ref<SceneObject> object, Color from, Color to, float time, bool fromNormal) {}
  static void playFlash(Ref<SceneObject> object, Color from, Color mid, Color to, float time, bool fromNormal) {}
  static void playFlashWhite(Ref<SceneObject> object, float time) {}
  static void playFlashRed(Ref<SceneObject> object, float time) {}
  static void playFlashLoop(Ref<SceneObject> object, float period) {}
  static void stopFlashLoop(Ref<SceneObject> object) {}
};

// Keeps shader swaps and flashes off its object.
class MngrSharderLock : public engine::Component {};

}  // namespace Tolvane
