#include "audio/AudioContainer.h"

#include "audio/AudioManager.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

// Loads the clips early, so that the first play does not have to wait.
void AudioContainer::Awake() {
  for (const std::string& id : useRandomPlay ? AudioResIDs : std::vector{AudioResID}) {
    if (auto sound = engine::Text::ToInt64(id))
      AudioManager::GetInstance().PrepareResource(*sound);
    else
      UtilLog::LogError("initAudioPlay failed, resID:{}||{} is no number", AudioResID, id);
  }
}

void AudioContainer::OnEnable() {
  if (PlayOnAwake4OnEnable) doPlay();
}

void AudioContainer::Start() {
  if (!PlayOnAwake) return;
  doPlay();
  PlayOnAwake4OnEnable = true;
}

void AudioContainer::doPlay() {
  std::string id = AudioResID;
  if (useRandomPlay) {
    if (AudioResIDs.empty()) return;
    RandKey = engine::Random::Shared().Int(0, static_cast<int>(AudioResIDs.size()));
    id = AudioResIDs[RandKey];
  }
  auto sound = engine::Text::ToInt64(id);
  audioSource_ = sound ? AudioManager::PlaySound(*sound) : nullptr;
}

void AudioContainer::doStop() {
  if (audioSource_) audioSource_->JustStop();
}

void AudioContainer::Describe(engine::TypeInfo<AudioContainer>& type) {
  FIELDS(PlayOnAwake, PlayOnAwake4OnEnable, AudioResID, useRandomPlay, AudioResIDs, RandKey);
  METHODS(doPlay, doStop);
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
