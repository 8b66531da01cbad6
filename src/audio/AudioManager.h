// Plays sounds by their id in the Sound table, and manages music, sound modes and the player's volumes.
#pragma once

#include "audio/AudioPlay.h"
#include "audio/SoundIds.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class AudioManager : public SoundIds {
 public:
  using AudioType = AudioPlay::AudioType;
  class CSVModel;

  static AudioManager& GetInstance();
  void Dispose();  // for a restart: stops everything; the next use initialises it again

  // Sound effects. Returns null for unknown ids and for music, which are not played.
  static AudioPlayPtr PlaySound(int64_t ResId) { return GetInstance().PlaySnd(ResId); }
  static void StopSound(int64_t ResId) { GetInstance().StopSnd(ResId); }
  AudioPlayPtr PlaySnd(int64_t ResId);
  void StopSnd(int64_t ResId);  // only for SIMPLE_SOUND, which still plays to its end

  // Music: one piece at a time, faded in over a second. Stopped music remains the current one.
  void PlayBGM(int64_t ResID, bool shouldRestartIfSameSongIsAlreadyPlaying, float startPosition);
  static void PlayUIBgm(int64_t ResId) { GetInstance().PlayBGM(ResId, false, 0); }
  void StopBGM();
  static void PauseCurrentBgm();
  static void ResumeCurrentBgm();
  int64_t GetCurrPlayingBgmID() const { return currentBGM_ ? currentBGM_->ID : 0; }
  AudioPlayPtr GetCurrentBGM() const { return currentBGM_; }
  void PlayGuideBGM(int64_t ResID, float startPosition);  // for tutorials; stops the current music
  void StopGuideBGM();
  static void PlayMainFightBgm(bool isRandomNewBgm);  // selected by the battle's level, chapter or mode
  static void PlayFightBGM(int i);                    // index into RES_ID_FIGHT_BGM
  static void ChangeFightBGM();                       // switches to the successor of the current music
  void ChangeBGMInFade(int64_t BGMResID, float fadeInTimeInSec);
  void ApplyFadeInToBGM(const AudioPlayPtr& bgm, float fadeInTimeInSec);
  void ApplyMuteAndFadeInToCurrentBGM(float muteTimeInSec, float fadeInTimeInSec);  // leaves room for a jingle
  Signal<AudioPlayPtr, bool> CurrentBGMFadeFinished;                                // bool: whether it was a fade-in
  void StartFade(engine::Routine fade);                                             // runs until Dispose

  // Sound modes set the levels of the buses. A change takes a second.
  static constexpr const char* MIXER_SNAPSHOT_NORMALUI = "UI";
  static constexpr const char* MIXER_SNAPSHOT_DRAW = "UI_Draw";
  static constexpr const char* MIXER_SNAPSHOT_CUTSCENE = "CutScene";
  static constexpr const char* MIXER_SNAPSHOT_BATTLE = "Battle";
  static constexpr const char* MIXER_SNAPSHOT_CV = "CV";
  static void GoToSoundMode(const std::string& name);
  static void BackToLastSoundMode();
  static const std::string& GetCurrentMixxerSnapshotName();  // "" initially and after an unknown mode

  // 0 to 1. Each role has its own volumes; changes are lost unless saved. Those of the last role hold until another one
  // enters, also at the next start.
  static constexpr float MAX_MUSIC_VOL = 0.66f, MAX_SOUND_VOL = 0.8f, MAX_CV_VOL = 1;  // defaults of a new role
  float MusicVolume() const { return musicVolume_; }
  float SoundVolume() const { return soundVolume_; }
  float CharacterVoiceVolume() const { return charVolume_; }
  void SetMusicVolume(float volume);
  void SetSoundVolume(float volume);
  void SetCharacterVoiceVolume(float volume);
  void LoadVolumeSettings();
  void SaveVolumeSettings();

  // Sound objects
  const AudioImportInfo* GetImportInfo(int64_t ResID);
  Asset<engine::AudioClip> PrepareResource(int64_t ResID);
  AudioPlayPtr NewAudioPlay(int64_t ResID);  // ready to play, not cached
  AudioPlayPtr GetCache(AudioType type, int64_t ID);
  AudioPlayPtr getBGM(int64_t ResID);
  bool UnloadSingleAudioPlay(const AudioPlayPtr& p);
  void UnloadAllAudioPlayByType(AudioType type);
  void UnloadAll();  // except music

 private:
  friend engine::Services;
  using Cache = OrderedMap<int64_t, AudioPlayPtr>;
  static constexpr size_t MAX_BGM_CACHING_CAPACY = 3;

  AudioManager();
  void init();
  void loadInfoTable();
  Cache* CacheOf(AudioType type);
  void GoTo(const std::string& snapshot);

  void PlayFadedIn(const AudioPlayPtr& bgm, float startPosition);
  void onCurrentBGMFinished(AudioPlayPtr fadeBGM, bool isFadeIn);
  engine::Routine AnimatingBGM_Fade(AudioPlayPtr audio, float seconds, bool isFadeIn);
  engine::Routine MuteAndFadeIn(AudioPlayPtr audio, float muteSeconds, float fadeSeconds);

  std::unordered_map<int64_t, AudioImportInfo> infoTable_;
  const void* readRows_ = nullptr;  // the Sound table that infoTable_ was built from
  Ref<SceneObject> managerObject_;
  Cache simpleSoundCache_, bgmCache_, advSoundCache_;
  AudioPlayPtr currentBGM_, guideBGM_;
  int64_t nextBGMResID_ = 0;
  std::string lastSnapshot_, currentSnapshot_;
  float soundVolume_ = MAX_SOUND_VOL, musicVolume_ = MAX_MUSIC_VOL, charVolume_ = MAX_CV_VOL;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
