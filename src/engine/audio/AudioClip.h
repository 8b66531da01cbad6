// A loaded sound: an effect, a voice line or a song.
#pragma once

#include <string>

struct Mix_Chunk;

namespace engine {

template <class T>
class TypeInfo;

class AudioClip {
 public:
  // From the bytes of an ogg, wav or mp3 file. What cannot be read becomes silence without length and one log line.
  AudioClip(std::string name, std::string file);
  ~AudioClip();
  AudioClip(const AudioClip&) = delete;
  AudioClip& operator=(const AudioClip&) = delete;

  const std::string& Name() const { return name_; }
  float Length() const { return length_; }  // seconds

  static void Describe(TypeInfo<AudioClip>& type);

 private:
  friend class SoundDevice;
  std::string name_;
  std::string file_;  // songs are decoded from it while they sound
  float length_ = 0;
  Mix_Chunk* samples_ = nullptr;  // of an effect, from its first use on
};

}  // namespace engine
