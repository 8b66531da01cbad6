#include "engine/audio/SoundDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/Voices.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr int kRate = 44100;
constexpr int kBufferFrames = 1024;
constexpr int kChannels = 256;       // 126 voices on buses, those of sources, and tails that still sound
constexpr int kFadeOut = 30;         // milliseconds, so that a cut does not click
constexpr float kEffectLength = 10;  // seconds; what is longer is decoded when first played
constexpr int kMusic = -2;           // the channel of the one song

// The library decodes only while it is open, so without a device it runs on SDL's own silent one.
struct {
  bool open = false;
  bool heard = false;
  int64_t uses = 0;
  std::vector<int64_t> useOf = std::vector<int64_t>(kChannels);  // by channel
  int64_t musicUse = 0;
  Mix_Music* music = nullptr;
  Asset<AudioClip> song;  // its file is read while it sounds
} device;

// In the library's own thread.
void Limit(void* limiter, Uint8* samples, int bytes) {
  static_cast<Limiter*>(limiter)->Run(reinterpret_cast<float*>(samples), bytes / int{2 * sizeof(float)});
}

bool OpenLibrary() {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // without a window, nobody would take what it makes of Ctrl+C
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  device.open = Mix_OpenAudioDevice(kRate, AUDIO_F32SYS, 2, kBufferFrames, nullptr, 0) == 0;
  if (!device.open) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
  }
  static Limiter limiter;
  Mix_AllocateChannels(kChannels);
  Mix_SetPostMix(&Limit, &limiter);
  return true;
}

void CloseLibrary() {
  if (!device.open) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  device.open = false;
}

bool OpenSilently() {
  if (device.open) return true;
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
  bool open = OpenLibrary();
  SDL_ResetHint(SDL_HINT_AUDIODRIVER);
  return open;
}

// Only these three: the library knows more decoders than content should reach.
Mix_MusicType TypeOf(const std::string& file) {
  if (file.starts_with("OggS")) return MUS_OGG;
  if (file.starts_with("RIFF")) return MUS_WAV;
  return MUS_MP3;
}

SDL_RWops* Reader(const std::string& file) { return SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())); }

int LevelOf(float loudness) { return static_cast<int>(std::lround(std::clamp(loudness, 0.0f, 1.0f) * MIX_MAX_VOLUME)); }

void DropMusic() {
  if (device.music) Mix_FreeMusic(device.music);
  device.music = nullptr;
  device.song = nullptr;
}

}  // namespace

bool SoundDevice::Open() {
  if (device.heard) return true;
  CloseLibrary();
  device.heard = OpenLibrary();
  if (!device.heard) Log::Warning("no sound: {}", SDL_GetError());
  return device.heard;
}

void SoundDevice::Measure(AudioClip& clip) {
  Mix_Music* music = OpenSilently() ? Mix_LoadMUSType_RW(Reader(clip.file_), TypeOf(clip.file_), 1) : nullptr;
  double length = music ? Mix_MusicDuration(music) : 0;
  if (music) Mix_FreeMusic(music);
  if (!(length > 0)) return Log::Error("sound {} cannot be read: {}", clip.name_, SDL_GetError());
  clip.length_ = static_cast<float>(length);
  if (device.heard && clip.length_ <= kEffectLength) Decode(clip);
}

void SoundDevice::Decode(AudioClip& clip) {
  if (clip.samples_ || clip.length_ <= 0) return;
  clip.samples_ = Mix_LoadWAV_RW(Reader(clip.file_), 1);
  if (!clip.samples_) Log::Error("sound {} cannot be decoded: {}", clip.name_, SDL_GetError());
}

void SoundDevice::Drop(AudioClip& clip) {
  if (clip.samples_) Mix_FreeChunk(clip.samples_);
}

void SoundDevice::Start(SoundingVoice& voice, float loudness) {
  if (!device.heard || voice.clip->length_ <= 0) return;
  voice.use = ++device.uses;
  voice.loudness = LevelOf(loudness);
  if (voice.isMusic) return StartMusic(voice);
  Decode(*voice.clip);
  int channel = voice.clip->samples_ ? Mix_GroupAvailable(-1) : -1;
  if (channel < 0) return;
  Mix_Volume(channel, voice.loudness);
  if (Mix_PlayChannel(channel, voice.clip->samples_, voice.loop ? -1 : 0) < 0) return;
  voice.channel = channel;
  device.useOf[channel] = voice.use;
}

void SoundDevice::StartMusic(SoundingVoice& voice) {
  DropMusic();
  device.song = voice.clip;
  device.music = Mix_LoadMUSType_RW(Reader(device.song->file_), TypeOf(device.song->file_), 1);
  Mix_VolumeMusic(voice.loudness);
  if (!device.music || Mix_FadeInMusicPos(device.music, voice.loop ? -1 : 1, 0, voice.time) != 0) {
    return Log::Error("music {} cannot be played: {}", voice.clip->name_, SDL_GetError());
  }
  voice.channel = kMusic;
  device.musicUse = voice.use;
}

static bool HasChannel(const SoundingVoice& voice) {
  if (voice.channel == kMusic) return device.musicUse == voice.use;
  return voice.channel >= 0 && device.useOf[voice.channel] == voice.use;
}

void SoundDevice::Follow(SoundingVoice& voice, float loudness, bool silenced) {
  if (!HasChannel(voice)) return;
  bool isMusic = voice.channel == kMusic;
  if (int level = LevelOf(loudness); level != voice.loudness) {
    voice.loudness = level;
    isMusic ? Mix_VolumeMusic(level) : Mix_Volume(voice.channel, level);
  }
  if (silenced == voice.silenced) return;
  voice.silenced = silenced;
  if (isMusic)
    silenced ? Mix_PauseMusic() : Mix_ResumeMusic();
  else
    silenced ? Mix_Pause(voice.channel) : Mix_Resume(voice.channel);
}

void SoundDevice::End(SoundingVoice& voice) {
  if (!HasChannel(voice)) return;
  if (voice.channel == kMusic)
    DropMusic();
  else if (voice.silenced || voice.loudness == 0)
    Mix_HaltChannel(voice.channel);  // a fade would never end
  else
    Mix_FadeOutChannel(voice.channel, kFadeOut);
  voice.channel = -1;
}

void SoundDevice::EndAll() {
  if (!device.heard) return;
  Mix_HaltChannel(-1);
  DropMusic();
}

}  // namespace engine
