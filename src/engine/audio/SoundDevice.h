// The sound output, and the decoder of sound files. It outlives every World.
#pragma once

#include <string>

namespace engine {

class AudioClip;
struct SoundingVoice;

class SoundDevice {
 public:
  static bool Open();  // returns false and logs once if there is no device

  static void Measure(AudioClip& clip);
  static void Drop(AudioClip& clip);

  static void Start(SoundingVoice& voice, float loudness);
  static void Follow(SoundingVoice& voice, float loudness, bool silenced);  // passes changes on to the mixer library
  static void End(SoundingVoice& voice);
  static void EndAll();

 private:
  static void Decode(AudioClip& clip);
  static void StartMusic(SoundingVoice& voice);
};

}  // namespace engine
