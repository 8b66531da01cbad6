#include "audio/retired/SoundManager.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/core/Services.h"
#include "engine/files/Settings.h"

namespace Tolvane {
namespace {

using engine::AudioClip, engine::AudioMixer, engine::AudioSource, engine::Settings;

constexpr const char *kSoundVolume = "com.dorn.vessa.soundVolume", *kMusicVolume = "com.dorn.vessa.musicVolume";

struct Player {
  Ref<AudioSource> soundSource, musicSource;
  std::unordered_map<std::string, Asset<AudioClip>> soundClips;
  std::string currentMusicPath, fightBgmNumStr;
  float listenerVolume = 1;  // the volume when not muted
};
Player& State() { return engine::Services::Get<Player>(); }

bool HasMusic() { return State().musicSource && State().musicSource->Clip(); }

void Keep(const char* key, float volume) {
  Settings::SetFloat(key, volume);
  Settings::Save();
}

}  // namespace

void SoundManager::Init() {
  if (State().soundSource) return;
  Ref<SceneObject> object = SceneObject::Create("GlobalSoundManager");
  State().soundSource = object->Add<AudioSource>();
  State().musicSource = object->Add<AudioSource>();
  State().musicSource->SetIgnoreListenerPause(true);
  if (!isMuted()) State().listenerVolume = AudioMixer::Instance().ListenerVolume();
}

void SoundManager::PlaySound(const std::string& resourceName, float volume) {
  if (resourceName.empty()) return;
  Init();
  auto& clips = State().soundClips;
  auto known = clips.find(resourceName);
  auto clip = known == clips.end() ? AssetsManager::loadAudio(resourceName) : known->second;
  if (!clip) return UtilLog::Log("No Sound File: " + resourceName);
  clips[resourceName] = clip;
  State().soundSource->PlayOnce(clip, volume);
}

void SoundManager::PlayMainUIBgm() { PlayMusic("Sounds/MainUI/mainBgm", musicVolume(), false); }

void SoundManager::PlayMainFightBgm(bool isRandomNewBgm) {
  std::string& number = State().fightBgmNumStr;
  if (isRandomNewBgm || number.empty() || !HasMusic()) number = GetRandSongNum();
  PlayMusic("Sounds/MainFight/Fight" + number, musicVolume() * 0.5f, true);
}

// Plays the second piece half of the time, the first one a third, and the last one a sixth.
std::string SoundManager::GetRandSongNum() {
  engine::Random& random = engine::Random::Shared();
  if (random.Int(0, 100) % 2 == 0) return "2";
  return random.Int(0, 30) % 3 == 0 ? "3" : "1";
}

void SoundManager::PlayMusic(const std::string& resourceName, float volume,
                             bool shouldRestartIfSameSongIsAlreadyPlaying) {
  Init();
  bool isSame = HasMusic() && State().currentMusicPath == resourceName;
  if (isSame && !shouldRestartIfSameSongIsAlreadyPlaying) return;
  Ref<AudioSource> source = State().musicSource;
  source->Stop();
  if (!isSame) {
    UnloadMusic();
    auto clip = AssetsManager::loadAudio(resourceName);
    if (!clip) return UtilLog::Log("No Music File: " + resourceName);
    source->SetClip(clip);
    State().currentMusicPath = resourceName;
  }
  source->SetVolume(volume);
  source->SetLoop(true);
  source->Play();
}

void SoundManager::PauseMusic() {
  if (State().musicSource) State().musicSource->Pause();
}

void SoundManager::ResumeMusic() {
  if (State().musicSource) State().musicSource->Resume();
}

float SoundManager::soundVolume() { return Settings::GetFloat(kSoundVolume, 1); }
void SoundManager::SetSoundVolume(float volume) { Keep(kSoundVolume, volume); }

float SoundManager::musicVolume() { return Settings::GetFloat(kMusicVolume, 1); }
void SoundManager::SetMusicVolume(float volume) {
  Keep(kMusicVolume, volume);
  if (HasMusic()) State().musicSource->SetVolume(volume);
}

bool SoundManager::isMuted() { return AudioMixer::Instance().ListenerPaused(); }
void SoundManager::SetMuted(bool muted) {
  AudioMixer::Instance().SetListenerPaused(muted);
  AudioMixer::Instance().SetListenerVolume(muted ? 0 : State().listenerVolume);
}

void SoundManager::UnloadSound(const std::string& resourceName) { State().soundClips.erase(resourceName); }
void SoundManager::UnloadAllSounds() { State().soundClips.clear(); }

void SoundManager::UnloadMusic() {
  if (State().musicSource) State().musicSource->SetClip(nullptr);
  State().currentMusicPath.clear();
}

void SoundManager::UnloadAllSoundAndMusic() {
  UnloadAllSounds();
  UnloadMusic();
}

}  // namespace Tolvane
