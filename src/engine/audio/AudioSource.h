// Sounds of a scene object, apart from groups and buses.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class AudioClip;
struct SoundingVoice;

class AudioListener : public Component {};  // marks the object that hears

// Its sounds end when it is disabled.
class AudioSource : public Component {
 public:
  const Asset<AudioClip>& Clip() const { return clip_; }
  void SetClip(Asset<AudioClip> clip) { clip_ = std::move(clip); }  // for the next Play, like the loop
  float Volume() const { return volume_; }
  void SetVolume(float volume);
  bool Loop() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }
  bool PlayOnAwake() const { return playOnAwake_; }
  void SetPlayOnAwake(bool play) { playOnAwake_ = play; }
  bool IgnoreListenerPause() const { return ignoreListenerPause_; }
  void SetIgnoreListenerPause(bool ignore);

  bool IsPlaying() const;  // not while paused
  void Play();             // from the beginning
  void Stop();
  void Pause();
  void Resume();
  void PlayOnce(Asset<AudioClip> clip, float volume = 1);  // mixed with what is already playing

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<AudioSource>& type);

 private:
  struct Sound {
    std::shared_ptr<SoundingVoice> voice;
    float volume;  // its share of the source's
    bool isClip;   // by Play
  };
  void StartVoice(Asset<AudioClip> clip, float volume, bool isClip);
  template <class Change>
  void ForEach(Change change);

  Asset<AudioClip> clip_;
  float volume_ = 1;
  bool loop_ = false;
  bool playOnAwake_ = false;
  bool ignoreListenerPause_ = false;
  std::vector<Sound> sounds_;
};

}  // namespace engine
