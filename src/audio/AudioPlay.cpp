#include "audio/AudioPlay.h"

#include "audio/AudioManager.h"
#include "audio/SkillCutIn.h"
#include "core/EnumName.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

static AudioPackageBridge& Bridge() { return AudioPackageBridge::instance(); }

void AudioPlay::Play() {
  if (!audio_) audio_ = AudioManager::GetInstance().PrepareResource(ID);
  if (CheckAudioPlaySkillHandle()) {
    return UtilLog::LogError("[AudioPlay]{}is a skill audio and it is in skillpause,normal play will be ignored!",
                             NameKey);
  }
  if (Type == AudioType::BGM && status_ == AudioStatus::PLAYING) return UtilLog::Log("{} already playing", ID);

  EndFade();
  SetStatus(AudioStatus::PLAYING);
  switch (Type) {
    case AudioType::SIMPLE_SOUND:
      return Bridge().PlaySound(ID, SoundTag);
    case AudioType::BGM:
      return Bridge().PlayMusic(audio_, Loop, StartPosition);
    case AudioType::ADVANCE:
      return Bridge().PlaySound(ID, SoundTag, this);
  }
}

void AudioPlay::Stop() {
  if (status_ != AudioStatus::STOPED) return JustStop();
  UtilLog::LogWarning("{} already stoped", Described());
}

void AudioPlay::JustStop() {
  SetStatus(AudioStatus::STOPED);
  if (Type == AudioType::ADVANCE) Bridge().StopSound(ID);
  if (Type == AudioType::BGM) Bridge().StopMusic();
  EndFade();
}

void AudioPlay::PauseAudioPlay() {
  if (status_ != AudioStatus::PLAYING) return;
  SetStatus(AudioStatus::PAUSED);
  if (Type == AudioType::BGM)
    Bridge().PauseMusic();
  else
    Bridge().PauseSound(ID);
}

void AudioPlay::ResumeAudioPlay() {
  if (status_ == AudioStatus::PLAYING) return engine::Log::Warning("{} is already playing", Described());
  SetStatus(AudioStatus::PLAYING);
  if (Type == AudioType::BGM)
    Bridge().ResumeMusic();
  else
    Bridge().ResumeSound(ID);
}

void AudioPlay::reset() {
  Stop();
  listener = nullptr;
  SetStatus(AudioStatus::READY);
}

void AudioPlay::SetStatus(AudioStatus status) {
  status_ = status;
  if (Type == AudioType::ADVANCE && listener) listener->OnPlayStatusChanged(*this, status);
}

void AudioPlay::OnPlayFinished(int64_t id) {
  if (Type != AudioType::ADVANCE || id != ID) return;
  EndFade();
  SetStatus(AudioStatus::STOPED);
}

std::string AudioPlay::Described() const { return fmt::format("[AudioPlay]{} type={}", ID, EnumName(Type)); }

// --- fading out

void AudioPlay::FadeOutAndStop(float fadeTime) {
  if (Type != AudioType::ADVANCE) {
    return engine::Log::Warning("{} doesn't support method FadeOutAndStop", Described());
  }
  if (status_ == AudioStatus::STOPED) return engine::Log::Warning("{} already stoped", Described());
  AudioManager::GetInstance().StartFade(FadeOutAndStopSound(fadeTime));
}

engine::Routine AudioPlay::FadeOutAndStopSound(float fadeTime) {
  auto self = shared_from_this();  // the owner may release it meanwhile
  auto group = Bridge().GetPackageSoundGroup(ID);
  if (!audio_ || !group || volumeBeforeFade_) co_return;

  float volume = group.MasterVolume();
  volumeBeforeFade_ = volume;
  for (bool reached = false; !reached && volumeBeforeFade_; co_await engine::NextFrame()) {
    reached = group.MasterVolume() <= 0;
    group.SetMasterVolume(group.MasterVolume() - volume * ShareOfFade(fadeTime));
  }
  if (volumeBeforeFade_) JustStop();  // otherwise it has ended or was restarted
}

void AudioPlay::EndFade() {
  if (volumeBeforeFade_) Bridge().GetPackageSoundGroup(ID).SetMasterVolume(*volumeBeforeFade_);
  volumeBeforeFade_.reset();
}

float AudioPlay::ShareOfFade(float seconds) { return seconds > 0 ? engine::Time::Delta() / seconds : 1; }

// --- skill pauses

void AudioPlay::Pause() {
  if (!isSkillAudio() || !isCurrentCutSceneUsing()) return;
  UtilLog::LogError("[AudioPlay]{}is a skill audio,pause!", NameKey);
  InSkillPause = true;
}

void AudioPlay::Resume() {
  if (!isSkillAudio() || !isCurrentCutSceneUsing()) return;
  UtilLog::LogError("[AudioPlay]{}is a skill audio,resume and Play!", NameKey);
  SetStatus(AudioStatus::PLAYING);
  Bridge().PlaySound(ID, SoundTag);
  InSkillPause = false;
}

bool AudioPlay::isSkillAudio() const {
  return SoundTag == AudioPackageBridge::BUS_NAME_RoleUltimate &&
         (NameKey.find("101") != NameKey.npos || NameKey.find("102") != NameKey.npos);
}

bool AudioPlay::isCurrentCutSceneUsing() const {
  const SkillCutIn& cutIn = SkillCutIn::Current();
  return cutIn.isPlayingAnim && NameKey.find(cutIn.mob_serial) != NameKey.npos;
}

bool AudioPlay::CheckAudioPlaySkillHandle() const {
  return Type == AudioType::SIMPLE_SOUND && isSkillAudio() && InSkillPause;
}

// --- made and given up by the manager

void AudioPlay::OnLoad(const AudioImportInfo& info) {
  Loop = Type == AudioType::BGM || (Type == AudioType::ADVANCE && info.loop);
  if (Type != AudioType::BGM) {
    Bridge().PrepareDynamicSoundGroupObj(ID, audio_, Loop, CalculateMaxPlaybackCountInSameTime(*this));
  }
  if (isSkillAudio()) PausePool::AddKey(this, PauseType::SkillAndButton);
}

void AudioPlay::OnUnload() {
  if (Type != AudioType::BGM) Bridge().DeleteSoundGroup(ID);
  SetStatus(AudioStatus::RECYCLED);
  if (isSkillAudio()) PausePool::removeKey(this);
}

int AudioPlay::CalculateMaxPlaybackCountInSameTime(const AudioPlay& audioPlay) {
  const std::string& bus = audioPlay.SoundTag;
  if (bus == AudioPackageBridge::BUS_NAME_Multi) return 4;
  if (bus == AudioPackageBridge::BUS_NAME_CV || bus.find("UI") != bus.npos) return 1;
  return bus.find("Role") != bus.npos ? 5 : 3;
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
