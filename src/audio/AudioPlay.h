// Plays one sound of the Sound table and keeps its status.
#pragma once

#include <memory>
#include <string>

#include "audio/AudioPackageBridge.h"
#include "core/IPausedComponent.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

struct AudioImportInfo;

class AudioPlay final : public engine::Object,
                        public std::enable_shared_from_this<AudioPlay>,
                        public AudioPackageBridge::PlayFinishedCallback,
                        public IPausedComponent {
 public:
  enum class AudioType {
    SIMPLE_SOUND,  // an effect without status tracking; plays to its end even if stopped
    BGM,
    ADVANCE  // an effect or voice whose end is reported
  };
  enum class AudioStatus { DEFAULT, READY, PLAYING, PAUSED, STOPED, RECYCLED };

  class AudioPlayListener {  // for ADVANCE sounds
   public:
    virtual void OnPlayStatusChanged(AudioPlay& obj, AudioStatus status) = 0;

   protected:
    ~AudioPlayListener() = default;
  };

  void Play();
  void Stop();
  void JustStop();  // also if already stopped
  void PauseAudioPlay();
  void ResumeAudioPlay();
  void FadeOutAndStop(float fadeTime);  // ADVANCE only
  void reset();                         // stops it, removes the listener and makes it ready again

  AudioStatus Status() const { return status_; }
  void SetStatus(AudioStatus status);
  const Asset<engine::AudioClip>& audio() const { return audio_; }
  void SetAudio(Asset<engine::AudioClip> audio) { audio_ = std::move(audio); }

  int64_t ID = 0;
  std::string NameKey;  // the clip's resource path
  std::string tag;      // set by the listener
  AudioType Type = AudioType::SIMPLE_SOUND;
  Ref<AudioPlayListener> listener;
  std::string SoundTag;  // the bus
  bool Loop = false;
  float StartPosition = 0;    // seconds; for music
  bool InSkillPause = false;  // held back by a skill pause

  void OnLoad(const AudioImportInfo& info);
  void OnUnload();
  void OnPlayFinished(int64_t id) override;

  // A skill's sound that starts during the skill's own cut-in is delayed until the battle resumes.
  void Pause() override;
  void Resume() override;
  bool isSkillAudio() const;
  bool isCurrentCutSceneUsing() const;
  bool CheckAudioPlaySkillHandle() const;

  static int CalculateMaxPlaybackCountInSameTime(const AudioPlay& audioPlay);  // voices that may play at once
  static float ShareOfFade(float seconds);  // this frame's share of a fade of that length

 private:
  engine::Routine FadeOutAndStopSound(float fadeTime);
  void EndFade();
  std::string Described() const;

  AudioStatus status_ = AudioStatus::DEFAULT;
  Asset<engine::AudioClip> audio_;
  std::optional<float> volumeBeforeFade_;  // while it fades out
};

using AudioPlayPtr = std::shared_ptr<AudioPlay>;

// A sound's row of the Sound table.
struct AudioImportInfo {
  int64_t ID = 0;
  std::string res_path;
  AudioPlay::AudioType type = AudioPlay::AudioType::SIMPLE_SOUND;
  int priority = 0;
  bool pause = false;
  bool loop = false;
  int64_t description = 0;  // id of the spoken text
  std::string tag;          // the bus
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
