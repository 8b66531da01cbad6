#include "engine/audio/Voices.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/audio/SoundDevice.h"

namespace engine {

constexpr double kGrace = 1e-6;  // sums of frames may fall this short of a length

bool Voice::Ended() const { return !sounding_ || sounding_->ended; }

void Voice::Stop() {
  if (sounding_) Voices::End(*sounding_);
}

Voices::~Voices() {
  for (auto& voice : sounding_) voice->ended = true;
  SoundDevice::EndAll();
}

std::shared_ptr<SoundingVoice> Voices::Start(SoundingVoice voice) {
  auto unused = std::ranges::find_if(spare_, [](const auto& each) { return each.use_count() == 1; });
  if (unused == spare_.end()) {
    sounding_.push_back(std::make_shared<SoundingVoice>());
  } else {
    sounding_.push_back(std::move(*unused));
    spare_.erase(unused);
  }
  SoundingVoice& started = *sounding_.back();
  started = std::move(voice);
  SoundDevice::Start(started, started.volume * listenerVolume);
  return sounding_.back();
}

void Voices::End(SoundingVoice& voice) {
  if (voice.ended) return;
  voice.ended = true;
  SoundDevice::End(voice);
}

void Voices::Step(double seconds) {
  size_t kept = 0;
  for (auto& voice : sounding_) {
    bool still = voice->paused || (listenerPaused && !voice->ignoresListenerPause);
    if (!still) voice->time += seconds;
    // Its last moments may still be heard.
    if (!voice->loop && voice->time + kGrace >= voice->clip->Length()) voice->ended = true;
    if (voice->ended) {
      voice->clip = nullptr;
      spare_.push_back(std::move(voice));
    } else {
      SoundDevice::Follow(*voice, voice->volume * listenerVolume, still);
      sounding_[kept++].swap(voice);
    }
  }
  sounding_.resize(kept);
}

}  // namespace engine
