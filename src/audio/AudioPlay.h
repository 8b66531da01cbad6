// One sound of the Sound table: plays it, and tells whether it plays.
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
    SIMPLE_SOUND,  // an effect that nobody looks after: stopped, it still plays out
    BGM,
    ADVANCE  // an effect or a voice whose end is noticed
  };
  enum class AudioStatus { DEFAULT, READY, PLAYING, PAUSED, STOPED, RECYCLED };

  class AudioPlayListener {  // of ADVANCE sounds
   public:
    virtual void OnPlayStatusChanged(AudioPlay& obj, AudioStatus status) = 0;

   protected:
    ~AudioPlayListener() = default;
  };

  void Play();
  void Stop();
  void JustStop();  // also when it is stopped already
  void PauseAudioPlay();
  void ResumeAudioPlay();
  void FadeOutAndStop(float fadeTime);  // ADVANCE only
  void reset();                         // stopped, without listener, ready for its next use

  AudioStatus Status() const { return status_; }
  void SetStatus(AudioStatus status);
  const Asset<engine::AudioClip>& audio() const { return audio_; }
  void SetAudio(Asset<engine::AudioClip> audio) { audio_ = std::move(audio); }

  int64_t ID = 0;
  std::string NameKey;  // the clip's resource path: tells whose sound it is
  std::string tag;      // set by who listens
  AudioType Type = AudioType::SIMPLE_SOUND;
  Ref<AudioPlayListener> listener;
  std::string SoundTag;  // the bus
  bool Loop = false;
  float StartPosition = 0;    // seconds; for music
  bool InSkillPause = false;  // a skill pause holds it back

  void OnLoad(const AudioImportInfo& info);
  void OnUnload();
  void OnPlayFinished(int64_t id) override;

  // A skill's sound that falls into the skill's own cut-in begins when the cut-in lets the battle go on.
  void Pause() override;
  void Resume() override;
  bool isSkillAudio() const;
  bool isCurrentCutSceneUsing() const;
  bool CheckAudioPlaySkillHandle() const;

  static int CalculateMaxPlaybackCountInSameTime(const AudioPlay& audioPlay);  // how often it may overlap itself
  static float ShareOfFade(float seconds);  // what this frame does of a fade of that length

 private:
  engine::Routine FadeOutAndStopSound(float fadeTime);
  void EndFade();
  std::string Described() const;

  AudioStatus status_ = AudioStatus::DEFAULT;
  Asset<engine::AudioClip> audio_;
  std::optional<float> volumeBeforeFade_;  // while it fades out
};

using AudioPlayPtr = std::shared_ptr<AudioPlay>;

// What the Sound table says of a sound.
struct AudioImportInfo {
  int64_t ID = 0;
  std::string res_path;
  AudioPlay::AudioType type = AudioPlay::AudioType::SIMPLE_SOUND;
  int priority = 0;
  bool pause = false;
  bool loop = false;
  int64_t description = 0;  // the text that is spoken
  std::string tag;          // the bus
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
