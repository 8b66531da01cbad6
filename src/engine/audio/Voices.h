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
  float volume = 1;  // of all but the listener
  double time = 0;   // seconds played
  bool paused = false;
  bool ended = false;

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
  void Step(double seconds);
  const std::vector<std::shared_ptr<SoundingVoice>>& Sounding() const { return sounding_; }  // the oldest first

  float listenerVolume = 1;
  bool listenerPaused = false;

 private:
  std::vector<std::shared_ptr<SoundingVoice>> sounding_, spare_;
};

}  // namespace engine
