#include "engine/audio/AudioSource.h"

#include <algorithm>

#include "engine/audio/Voices.h"
#include "engine/core/Services.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

template <class Change>
void AudioSource::ForEach(Change change) {
  for (Sound& sound : sounds_) change(sound, *sound.voice);
}

void AudioSource::SetVolume(float volume) {
  volume_ = volume;
  ForEach([&](const Sound& sound, SoundingVoice& voice) { voice.volume = sound.volume * volume; });
}

void AudioSource::SetIgnoreListenerPause(bool ignore) {
  ignoreListenerPause_ = ignore;
  ForEach([&](const Sound&, SoundingVoice& voice) { voice.ignoresListenerPause = ignore; });
}

bool AudioSource::IsPlaying() const {
  return std::ranges::any_of(sounds_, [](const Sound& sound) { return !sound.voice->ended && !sound.voice->paused; });
}

void AudioSource::Play() {
  ForEach([](const Sound& sound, SoundingVoice& voice) {
    if (sound.isClip) Voices::End(voice);
  });
  StartVoice(clip_, 1, true);
}

void AudioSource::PlayOnce(Asset<AudioClip> clip, float volume) { StartVoice(std::move(clip), volume, false); }

void AudioSource::StartVoice(Asset<AudioClip> clip, float volume, bool isClip) {
  std::erase_if(sounds_, [](const Sound& sound) { return sound.voice->ended; });
  if (!clip || !ActiveAndEnabled()) return;
  auto voice = Services::Get<Voices>().Start({.clip = std::move(clip),
                                              .loop = isClip && loop_,
                                              .ignoresListenerPause = ignoreListenerPause_,
                                              .volume = volume * volume_});
  sounds_.push_back({std::move(voice), volume, isClip});
}

void AudioSource::Stop() {
  ForEach([](const Sound&, SoundingVoice& voice) { Voices::End(voice); });
  sounds_.clear();
}

void AudioSource::Pause() {
  ForEach([](const Sound&, SoundingVoice& voice) { voice.paused = true; });
}
void AudioSource::Resume() {
  ForEach([](const Sound&, SoundingVoice& voice) { voice.paused = false; });
}

void AudioSource::OnEnable() {
  if (playOnAwake_) Play();
}
void AudioSource::OnDisable() { Stop(); }

void AudioSource::Describe(TypeInfo<AudioSource>& type) {
  type.Property("clip", &AudioSource::Clip, &AudioSource::SetClip)
      .Property("volume", &AudioSource::Volume, &AudioSource::SetVolume);
  type.Property("loop", &AudioSource::Loop, &AudioSource::SetLoop);
  type.Property("playOnAwake", &AudioSource::PlayOnAwake, &AudioSource::SetPlayOnAwake);
  type.Property("ignoreListenerPause", &AudioSource::IgnoreListenerPause, &AudioSource::SetIgnoreListenerPause);
  METHODS(Play, Stop, Pause, Resume, PlayOnce);
  type.Property("isPlaying", &AudioSource::IsPlaying, nullptr);
}

}  // namespace engine
