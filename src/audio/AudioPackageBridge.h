// The game's one way to the engine's mixer. It knows sounds by their id in the Sound table and buses by name.
#pragma once

#include <unordered_map>

#include "engine/audio/AudioMixer.h"

namespace engine {
class AudioClip;
}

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
  void InitPackageIfNeed();  // makes the buses, and forgets the sounds
  void Dispose();            // ends all that sounds

  // Sounds. An id that was not prepared stays silent.
  void PrepareDynamicSoundGroupObj(int64_t ID, Clip clip, bool isLoop, int maxRepeatCountInSameTime);  // once for an id
  // The callback hears of the end, however it comes: also at once, and when the sound was stopped or deleted. When it
  // is given again, only the newer play counts.
  void PlaySound(int64_t ID, const std::string& busName, Ref<PlayFinishedCallback> callback = nullptr);
  void StopSound(int64_t ID);
  void PauseSound(int64_t ID);
  void ResumeSound(int64_t ID);
  void DeleteSoundGroup(int64_t ID);  // until its next play
  void DeleteAllSoundGrps();
  void DeleteAllDynSndGrps();  // what somebody waits for sounds on

  // The volume that all plays of one sound share. False: it was not played since it was deleted.
  struct SoundGroup {
    int64_t id = 0;
    explicit operator bool() const;
    float MasterVolume() const;
    void SetMasterVolume(float volume) const;
  };
  SoundGroup GetPackageSoundGroup(int64_t ID) const { return {ID}; }

  // The one music. It begins at `startAt` seconds when that is above 0 and up to 100, else at its beginning.
  void PlayMusic(Clip song, bool isLoop, float startAt);
  void StopMusic();
  void PauseMusic();
  void ResumeMusic();
  float PlaylistVolume() const;
  void SetPlaylistVolume(float volume);

  void SetAllBusesSoundVol(float soundVolume);  // but that of the voices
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
