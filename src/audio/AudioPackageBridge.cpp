#include "audio/AudioPackageBridge.h"

#include "audio/PlayWatch.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using Bridge = AudioPackageBridge;

constexpr struct {
  const char* name;
  int voiceLimit;
} kBuses[] = {
    {Bridge::BUS_NAME_UINormal, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_UI},
    {Bridge::BUS_NAME_UIDraw, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_UI},
    {Bridge::BUS_NAME_UIResult, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_UI},
    {Bridge::BUS_NAME_RoleCutScene, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_RoleWeapon, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_RoleSkill, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_RoleUltimate, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_BattleGeneral, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_EnemyBattle, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_Env, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_Multi, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
    {Bridge::BUS_NAME_CV, Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE},
};

engine::AudioMixer& Mixer() { return engine::AudioMixer::Instance(); }

}  // namespace

AudioPackageBridge& AudioPackageBridge::instance() { return engine::Services::Get<AudioPackageBridge>(); }

void AudioPackageBridge::InitPackageIfNeed() {
  prepared_.clear();
  CreateBuses();
}

void AudioPackageBridge::CreateBuses() {
  for (const auto& bus : kBuses) Mixer().AddBus(bus.name, bus.voiceLimit);
  for (const char* bus : {BUS_NAME_UINormal, BUS_NAME_UIDraw, BUS_NAME_UIResult}) {
    Mixer().SetBusIgnoresListenerPause(bus, true);  // the buttons of a paused battle are heard
  }
}

void AudioPackageBridge::Dispose() {
  if (watch_) engine::DestroyNow(watch_->Owner());
  Mixer().StopMusic();
  Mixer().RemoveAllGroups();
  prepared_.clear();
}

// --- sounds

void AudioPackageBridge::PrepareDynamicSoundGroupObj(int64_t ID, Clip clip, bool isLoop, int maxRepeatCountInSameTime) {
  if (prepared_.contains(ID)) return;
  if (!clip) return UtilLog::LogError("the sound{} clip is NULL!", ID);
  prepared_[ID] = {std::move(clip), isLoop, maxRepeatCountInSameTime};
}

void AudioPackageBridge::PlaySound(int64_t ID, const std::string& busName, Ref<PlayFinishedCallback> callback) {
  engine::Voice voice;
  if (auto sound = prepared_.find(ID); sound != prepared_.end()) {
    const auto& [clip, isLoop, voices] = sound->second;
    Mixer().AddGroup(ID, clip, voices, isLoop);  // no effect if it exists
    voice = Mixer().Play(ID, busName);
  }
  if (!callback) return;
  if (!watch_) {
    Ref<SceneObject> object = SceneObject::Create("AudioPackage");
    object->KeepAcrossScenes();
    watch_ = object->Add<PlayWatch>();
  }
  watch_->Add(ID, std::move(voice), callback);
}

void AudioPackageBridge::TellEnded() {
  if (watch_) watch_->TellEnded();
}

void AudioPackageBridge::StopSound(int64_t ID) {
  Mixer().Stop(ID);
  TellEnded();
}

void AudioPackageBridge::PauseSound(int64_t ID) { Mixer().Pause(ID); }
void AudioPackageBridge::ResumeSound(int64_t ID) { Mixer().Resume(ID); }

void AudioPackageBridge::DeleteSoundGroup(int64_t ID) {
  if (!prepared_.contains(ID)) return UtilLog::LogError("missing res when DeleteSoundGroup:{}", ID);
  Mixer().RemoveGroup(ID);
  TellEnded();
}

void AudioPackageBridge::DeleteAllSoundGrps() {
  for (const auto& [id, sound] : prepared_) Mixer().RemoveGroup(id);
  TellEnded();
}

void AudioPackageBridge::DeleteAllDynSndGrps() {
  std::erase_if(prepared_, [this](const auto& sound) {
    if (watch_ && watch_->IsAwaited(sound.first)) return false;
    Mixer().RemoveGroup(sound.first);
    return true;
  });
}

AudioPackageBridge::SoundGroup::operator bool() const { return Mixer().HasGroup(id); }
float AudioPackageBridge::SoundGroup::MasterVolume() const { return Mixer().GroupVolume(id); }
void AudioPackageBridge::SoundGroup::SetMasterVolume(float volume) const { Mixer().SetGroupVolume(id, volume); }

// --- music

void AudioPackageBridge::PlayMusic(Clip song, bool isLoop, float startAt) {
  Mixer().PlayMusic(std::move(song), isLoop, startAt);
}

void AudioPackageBridge::StopMusic() {
  UtilLog::Log("[AudioPackageBridge] StopMusic");
  Mixer().StopMusic();
}

void AudioPackageBridge::PauseMusic() {
  UtilLog::Log("[AudioPackageBridge] PauseMusic");
  Mixer().PauseMusic();
}

void AudioPackageBridge::ResumeMusic() { Mixer().ResumeMusic(); }

float AudioPackageBridge::PlaylistVolume() const { return Mixer().MusicVolume(); }
void AudioPackageBridge::SetPlaylistVolume(float volume) { Mixer().SetMusicVolume(volume); }

// --- volumes

void AudioPackageBridge::SetAllBusesSoundVol(float soundVolume) {
  for (const auto& bus : kBuses) {
    if (std::string_view(bus.name) != BUS_NAME_CV) Mixer().SetBusVolume(bus.name, soundVolume);
  }
}

void AudioPackageBridge::SetCVBusSoundVol(float cvVolume) { Mixer().SetBusVolume(BUS_NAME_CV, cvVolume); }

}  // namespace Tolvane::Mirel::Core::Manager::Audio
