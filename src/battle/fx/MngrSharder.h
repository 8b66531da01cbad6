// Flashes and fades a unit's model by swapping its materials.
#pragma once

#include <vector>

#include "core/Function.h"
#include "engine/render/Shader.h"

namespace Tolvane {

// Every operation does nothing for a missing object. A death fade blocks all later flashes.
struct MngrSharder {
  static inline const engine::ShaderId MATERIAL_TINTCOLOR = "_TintColor";
  static constexpr Color kRestingTint{0.5f, 0.5f, 0.5f, 0.5f};

  static void saveData(Ref<SceneObject> object);   // remembers its materials; for each renderer the first save wins
  static void resetData(Ref<SceneObject> object);  // ends its flashes and fades and puts those materials back

  static void playDeath(Ref<SceneObject> object, FunctionUnArgs done);  // a running fade keeps its own callback

  // With `fromNormal` the saved materials come back first, which also ends a repeating flash. A flash with a given
  // middle color can be replaced only by another such flash.
  static void playFlash(Ref<SceneObject> object, Color from, Color to, float time, bool fromNormal);
  static void playFlash(Ref<SceneObject> object, Color from, Color mid, Color to, float time, bool fromNormal);
  static void playFlashWhite(Ref<SceneObject> object, float time);
  static void playFlashRed(Ref<SceneObject> object, float time);

  static void playFlashLoop(Ref<SceneObject> object, float period);  // red; the period is fixed
  static void stopFlashLoop(Ref<SceneObject> object);
};

// Keeps timed flashes off its object and everything below it.
class MngrSharderLock : public engine::Component {};

// The materials that MngrSharder has saved for an object. As a component it ends with that object.
class SavedMaterials : public engine::Component {
 public:
  void SaveNewRenderers();
  void Restore() const;  // materials that buffs have added stay

 private:
  struct Entry {
    Ref<engine::Renderer> renderer;
    std::vector<Asset<engine::Material>> materials;
  };
  std::vector<Entry> entries_;
};

}  // namespace Tolvane
