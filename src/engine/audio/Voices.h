// The voices that are playing, with or without a device.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/AudioMixer.h"

namespace engine {

struct SoundingVoice {
  Asset<AudioClip> clip;
  bool isMusic = false;
  bool loop = false;
  bool ignoresListenerPause = false;
  const void* group = nullptr;  // of the mixer: of its short sounds that begin within one picture, one is heard
  float volume = 1;             // of all but the listener
  double time = 0;              // seconds played
  bool paused = false;
  bool ended = false;
  bool awaited = true;  // begins with the next picture

  // Used by SoundDevice alone.
  int channel = -1;
  int64_t use = 0;  // tells this use of the channel from later ones
  int loudness = 0;
  bool silenced = false;
};

class Voices {
 public:
  ~Voices();
  std::shared_ptr<SoundingVoice> Start(SoundingVoice voice);
  static void End(SoundingVoice& voice);
  void Step(double seconds);  // sounds age
  void MakeHeard();           // once a picture: passes on to the device what has changed
  const std::vector<std::shared_ptr<SoundingVoice>>& Sounding() const { return sounding_; }  // the oldest first

  float listenerVolume = 1;
  bool listenerPaused = false;

 private:
  bool IsStill(const SoundingVoice& voice) const;

  std::vector<std::shared_ptr<SoundingVoice>> sounding_, spare_;
  std::vector<const void*> heardGroups_;  // kept for its memory
};

}  // namespace engine
