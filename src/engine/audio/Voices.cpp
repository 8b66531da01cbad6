#include "engine/audio/Voices.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/audio/SoundDevice.h"

namespace engine {

constexpr double kGrace = 1e-6;       // sums of frames may fall this short of a length
constexpr double kLongestWait = 0.2;  // seconds that a picture may come after a sound's end for it to be heard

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
  *sounding_.back() = std::move(voice);
  return sounding_.back();
}

void Voices::End(SoundingVoice& voice) {
  if (voice.ended) return;
  voice.ended = true;
  voice.awaited = false;
  SoundDevice::End(voice);
}

bool Voices::IsStill(const SoundingVoice& voice) const {
  return voice.paused || (listenerPaused && !voice.ignoresListenerPause);
}

void Voices::Step(double seconds) {
  size_t kept = 0;
  for (auto& voice : sounding_) {
    if (!IsStill(*voice)) voice->time += seconds;
    const double left = voice->loop ? 1 : voice->clip->Length() - voice->time - kGrace;
    if (left <= 0) voice->ended = true;  // its last moments may still be heard
    if (voice->ended && !(voice->awaited && left > -kLongestWait)) {
      voice->clip = nullptr;
      spare_.push_back(std::move(voice));
    } else {
      sounding_[kept++].swap(voice);
    }
  }
  sounding_.resize(kept);
}

// The youngest first: it is heard for its whole group, since limits cut the oldest first. Loops are stopped one by one.
void Voices::MakeHeard() {
  heardGroups_.clear();
  for (auto each = sounding_.rbegin(); each != sounding_.rend(); ++each) {
    SoundingVoice& voice = **each;
    const float loudness = voice.volume * listenerVolume;
    if (!voice.awaited) {
      SoundDevice::Follow(voice, loudness, IsStill(voice));
    } else if (!IsStill(voice)) {
      voice.awaited = false;
      if (voice.group && !voice.loop && std::ranges::count(heardGroups_, voice.group) > 0) continue;
      heardGroups_.push_back(voice.group);
      SoundDevice::Start(voice, loudness);
    }
  }
}

}  // namespace engine
