#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class AudioClip;

// Plays a sound on a widget event of its object.
class UiSound : public Component, public UiHandler {
 public:
  Asset<AudioClip> clip;
  float volume = 1;
  enum Trigger { Click, Press, Release } trigger = Click;
  void Play();

  void OnClick() override;
  void OnPress(bool down) override;
  static void Describe(TypeInfo<UiSound>& type);
};

}  // namespace engine
