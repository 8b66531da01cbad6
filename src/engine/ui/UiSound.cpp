#include "engine/ui/UiSound.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

namespace {

// On an object of its own, so that a button is heard also when its click closes the window.
Ref<AudioSource> SharedSource() {
  static Ref<AudioSource> source;
  if (source) return source;
  Ref<SceneObject> object = SceneObject::Create("Interface sounds");
  object->KeepAcrossScenes();
  return source = object->Add<AudioSource>();
}

}  // namespace

void UiSound::Play() {
  if (clip) SharedSource()->PlayOnce(clip, volume);
}

void UiSound::OnClick() {
  if (ActiveAndEnabled() && trigger == Click) Play();
}

void UiSound::OnPress(bool down) {
  if (ActiveAndEnabled() && trigger == (down ? Press : Release)) Play();
}

void UiSound::Describe(TypeInfo<UiSound>& type) {
  FIELDS(clip, volume, trigger);
  METHODS(Play);
}

}  // namespace engine
