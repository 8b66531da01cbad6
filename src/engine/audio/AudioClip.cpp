#include "engine/audio/AudioClip.h"

#include <utility>

#include "engine/audio/SoundDevice.h"

namespace engine {

AudioClip::AudioClip(std::string name, std::string file) : name_(std::move(name)), file_(std::move(file)) {
  SoundDevice::Measure(*this);
}

AudioClip::~AudioClip() { SoundDevice::Drop(*this); }

}  // namespace engine
