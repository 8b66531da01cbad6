// A sound that nobody hears.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/audio/AudioClip.h"

namespace engine {

// A wav file: 8-bit samples at 8000 Hz.
inline std::string SilentFile(double seconds) {
  auto little = [](uint32_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
    return text;
  };
  uint32_t size = static_cast<uint32_t>(seconds * 8000);
  return "RIFF" + little(36 + size, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(1, 2) + little(8000, 4) +
         little(8000, 4) + little(1, 2) + little(8, 2) + "data" + little(size, 4) + std::string(size, '\x80');
}

inline std::shared_ptr<AudioClip> Silence(double seconds) {
  return std::make_shared<AudioClip>("silence", SilentFile(seconds));
}

}  // namespace engine
