// Sounds of a scene object, apart from groups and buses.
#pragma once

#include <vector>

#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioListener : public Component {};  // marks the object that hears

// Its sounds end when it is disabled.
class AudioSource : public Component {
 public:
  const Asset<AudioClip>& Clip() const { return clip_; }
  void SetClip(Asset<AudioClip> clip);
  float Volume() const { return volume_; }
  void SetVolume(float volume);
  bool Loop() const { return loop_; }
  void SetLoop(bool loop);
  bool PlayOnAwake() const { return playOnAwake_; }
  void SetPlayOnAwake(bool play) { playOnAwake_ = play; }
  bool IgnoreListenerPause() const { return ignoreListenerPause_; }
  void SetIgnoreListenerPause(bool ignore);

  bool IsPlaying() const;
  void Play();  // from the beginning
  void Stop();
  void Pause();
  void Resume();
  void PlayOnce(Asset<AudioClip> clip, float volume = 1);  // beside what sounds already

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<AudioSource>& type);

 private:
  Asset<AudioClip> clip_;
  float volume_ = 1;
  bool loop_ = false;
  bool playOnAwake_ = true;
  bool ignoreListenerPause_ = false;
  Voice voice_;
  std::vector<Voice> once_;
};

}  // namespace engine
