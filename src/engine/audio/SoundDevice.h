// The way out to the speakers, and the decoder of sound files. It outlives the worlds.
#pragma once

#include <string>

namespace engine {

class AudioClip;
struct SoundingVoice;

class SoundDevice {
 public:
  static bool Open();  // from now on sounds are heard; false, with one log line, where there is no device

  static void Measure(AudioClip& clip);
  static void Drop(AudioClip& clip);

  static void Start(SoundingVoice& voice, float loudness);
  static void Follow(SoundingVoice& voice, float loudness, bool silenced);  // tells the library what has changed
  static void End(SoundingVoice& voice);
  static void EndAll();

 private:
  static void Decode(AudioClip& clip);
  static void StartMusic(SoundingVoice& voice);
};

}  // namespace engine
