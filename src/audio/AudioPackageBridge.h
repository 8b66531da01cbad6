// The game's interface to the engine's mixer. Sounds are addressed by their id in the Sound table, buses by name.
#pragma once

#include <unordered_map>

#include "engine/audio/AudioMixer.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class PlayWatch;

class AudioPackageBridge {
 public:
  class PlayFinishedCallback {
   public:
    virtual void OnPlayFinished(int64_t id) = 0;

   protected:
    ~PlayFinishedCallback() = default;
  };
  using Clip = Asset<engine::AudioClip>;

  static AudioPackageBridge& instance();
  void InitPackageIfNeed();  // creates the buses and clears the prepared sounds
  void Dispose();            // stops all sounds and music

  // Sounds. An id that was not prepared is silent.
  void PrepareDynamicSoundGroupObj(int64_t ID, Clip clip, bool isLoop, int maxRepeatCountInSameTime);  // once per id
  // The callback is notified when the sound ends, also if it ends at once, is stopped or deleted. A callback passed
  // again is notified only of the newer play.
  void PlaySound(int64_t ID, const std::string& busName, Ref<PlayFinishedCallback> callback = nullptr);
  void StopSound(int64_t ID);
  void PauseSound(int64_t ID);
  void ResumeSound(int64_t ID);
  void DeleteSoundGroup(int64_t ID);  // the next play creates it again
  void DeleteAllSoundGrps();
  void DeleteAllDynSndGrps();  // except sounds with a waiting callback

  // The volume shared by all plays of one sound. False if the sound was not played since it was deleted.
  struct SoundGroup {
    int64_t id = 0;
    explicit operator bool() const;
    float MasterVolume() const;
    void SetMasterVolume(float volume) const;
  };
  SoundGroup GetPackageSoundGroup(int64_t ID) const { return {ID}; }

  // Music. It starts at `startAt` seconds if that is above 0 and at most 100, otherwise at the beginning.
  void PlayMusic(Clip song, bool isLoop, float startAt);
  void StopMusic();
  void PauseMusic();
  void ResumeMusic();
  float PlaylistVolume() const;
  void SetPlaylistVolume(float volume);

  void SetAllBusesSoundVol(float soundVolume);  // except the voice bus
  void SetCVBusSoundVol(float cvVolume);

  static constexpr int MAX_ALLOW_SOUND_IN_SAME_BUS_UI = 6;
  static constexpr int MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE = 12;
  static constexpr const char* BUS_NAME_UINormal = "Sounds_UINormal";
  static constexpr const char* BUS_NAME_UIDraw = "Sounds_UIDraw";
  static constexpr const char* BUS_NAME_UIResult = "Sounds_UIResult";
  static constexpr const char* BUS_NAME_RoleCutScene = "Sounds_RoleCutScene";
  static constexpr const char* BUS_NAME_RoleWeapon = "Sounds_RoleWeapon";
  static constexpr const char* BUS_NAME_RoleSkill = "Sounds_RoleSkill";
  static constexpr const char* BUS_NAME_RoleUltimate = "Sounds_RoleUltimate";
  static constexpr const char* BUS_NAME_BattleGeneral = "Sounds_BattleGeneral";
  static constexpr const char* BUS_NAME_EnemyBattle = "Sounds_EnemyBattle";
  static constexpr const char* BUS_NAME_Env = "Sounds_Env";
  static constexpr const char* BUS_NAME_Multi = "Sounds_UI_Multi";
  static constexpr const char* BUS_NAME_CV = "Sounds_CharVoice";

 private:
  struct Prepared {
    Clip clip;
    bool isLoop;
    int voices;
  };
  void CreateBuses();
  void TellEnded();

  std::unordered_map<int64_t, Prepared> prepared_;
  Ref<PlayWatch> watch_;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
