#include "engine/content/pack/Tone.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>
#include <stdexcept>

namespace engine {
namespace {

constexpr int kRate = 22050;          // samples a second, of 16 bits
constexpr double kLongest = 60;       // seconds a note
constexpr double kLoudness = 12000;   // a third of what fits, so that several sound well together
constexpr double kAttack = 0.005;     // seconds; a note that began at once would click
constexpr double kOctaveShare = 0.3;  // of the overtone that makes it less dull

std::string Little(uint32_t value, int bytes) {
  std::string text;
  for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
  return text;
}

// Struck like a bell: it fades to nothing at its end.
double Sample(double hertz, double time, double length) {
  double angle = 2 * std::numbers::pi * hertz * time;
  double left = 1 - time / length;
  return kLoudness * std::min(time / kAttack, 1.0) * left * left *
         (std::sin(angle) + kOctaveShare * std::sin(2 * angle));
}

}  // namespace

std::string Tone(const std::string& json) {
  std::string samples;
  const auto tone = nlohmann::json::parse(json);
  for (const auto& note : tone.at("notes")) {
    double hertz = note.at(0), length = note.at(1);
    if (!(hertz >= 0 && hertz < kRate / 4.0 && length > 0 && length <= kLongest)) {
      throw std::runtime_error("a note needs 0 to 5500 hertz and up to 60 seconds");
    }
    int count = static_cast<int>(std::lround(length * kRate));
    for (int i = 0; i < count; ++i) {
      samples += Little(static_cast<uint32_t>(std::lround(Sample(hertz, double(i) / kRate, length))), 2);
    }
  }
  uint32_t size = static_cast<uint32_t>(samples.size());
  return "RIFF" + Little(36 + size, 4) + "WAVEfmt " + Little(16, 4) + Little(1, 2) + Little(1, 2) + Little(kRate, 4) +
         Little(2 * kRate, 4) + Little(2, 2) + Little(16, 2) + "data" + Little(size, 4) + samples;
}

}  // namespace engine
