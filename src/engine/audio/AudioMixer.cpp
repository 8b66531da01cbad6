#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/MixerFile.h"
#include "engine/audio/Voices.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr float kLatestStart = 100;  // seconds into a song

struct Bus {
  std::string name;
  int limit = 1;
  float volume = 1;
  int level = -1;  // of the mixer group of its name
  bool ignoresListenerPause = false;
};

struct Group {
  Asset<AudioClip> clip;
  int voices = 1;
  bool loop = false;
  float volume = 1;
  int bus = -1;  // until its first play
};

struct Playing {
  std::shared_ptr<SoundingVoice> voice;
  const Group* group;
};

}  // namespace

struct AudioMixer::State {
  Voices& voices = Services::Get<Voices>();
  std::vector<Bus> buses;
  std::unordered_map<int64_t, Group> groups;
  std::vector<Playing> playing;  // the oldest first
  std::shared_ptr<SoundingVoice> music;
  float musicVolume = 1;
  int musicLevel = -1;  // of the mixer group "Music"

  Asset<MixerFile> file;
  MixerLevels levels, goal;  // the present snapshot, and the one on its way
  float secondsLeft = 0;

  int FindBus(std::string_view name) const {
    auto found = std::ranges::find(buses, name, &Bus::name);
    return found == buses.end() ? -1 : static_cast<int>(found - buses.begin());
  }
  Group* FindGroup(int64_t id) {
    auto found = groups.find(id);
    return found == groups.end() ? nullptr : &found->second;
  }
  float Level(int index) const { return index < 0 ? 1 : levels.list[index].value; }
  float VolumeOf(const Group& group) const {
    if (group.bus < 0) return group.volume;
    const Bus& bus = buses[group.bus];
    return group.volume * bus.volume * Level(bus.level);
  }
  bool IgnoresListenerPause(const Group& group) const {
    return group.bus >= 0 && buses[group.bus].ignoresListenerPause;
  }
  float VolumeOfMusic() const { return musicVolume * Level(musicLevel); }

  // Makes room for one more among those that `counts` tells.
  template <class Counts>
  void EndOldest(int limit, Counts counts) {
    int count = static_cast<int>(std::ranges::count_if(playing, counts));
    for (const Playing& each : playing) {
      if (count < limit) return;
      if (counts(each)) {
        Voices::End(*each.voice);
        --count;
      }
    }
  }
  template <class Action>
  void ForVoicesOf(int64_t id, Action action) {
    const Group* group = FindGroup(id);
    for (const Playing& each : playing) {
      if (group && each.group == group) action(*each.voice);
    }
  }
  void ForgetEnded() {
    std::erase_if(playing, [](const Playing& each) { return each.voice->ended; });
  }
  void Blend(float seconds);
};

AudioMixer& AudioMixer::Instance() { return Services::Get<AudioMixer>(); }
AudioMixer::AudioMixer() : state_(std::make_unique<State>()) {}
AudioMixer::~AudioMixer() = default;

bool AudioMixer::Load(std::string_view mixer) {
  auto file = Resources::Load<MixerFile>(mixer);
  if (!file) return false;
  state_->file = file;
  state_->levels = state_->goal = file->groups;
  state_->secondsLeft = 0;
  state_->musicLevel = file->groups.Find("Music");
  for (Bus& bus : state_->buses) bus.level = file->groups.Find(bus.name);
  return true;
}

// --- buses and groups

void AudioMixer::AddBus(std::string_view bus, int voiceLimit) {
  int index = state_->FindBus(bus);
  if (index < 0)
    state_->buses.push_back({std::string(bus), voiceLimit, 1, state_->levels.Find(bus)});
  else
    state_->buses[index].limit = voiceLimit;
}

void AudioMixer::SetBusIgnoresListenerPause(std::string_view bus, bool ignores) {
  int index = state_->FindBus(bus);
  if (index >= 0) state_->buses[index].ignoresListenerPause = ignores;
}

float AudioMixer::BusVolume(std::string_view bus) const {
  int index = state_->FindBus(bus);
  return index < 0 ? 0 : state_->buses[index].volume;
}

void AudioMixer::SetBusVolume(std::string_view bus, float volume) {
  int index = state_->FindBus(bus);
  if (index >= 0) state_->buses[index].volume = volume;
}

bool AudioMixer::AddGroup(int64_t id, Asset<AudioClip> clip, int voices, bool loop) {
  return clip && state_->groups.try_emplace(id, Group{std::move(clip), std::max(voices, 1), loop}).second;
}

bool AudioMixer::HasGroup(int64_t id) const { return state_->groups.contains(id); }

void AudioMixer::RemoveGroup(int64_t id) {
  Stop(id);
  state_->ForgetEnded();
  state_->groups.erase(id);
}

void AudioMixer::RemoveAllGroups() {
  for (const Playing& each : state_->playing) Voices::End(*each.voice);
  state_->playing.clear();
  state_->groups.clear();
}

Voice AudioMixer::Play(int64_t id, std::string_view bus) {
  Group* group = state_->FindGroup(id);
  if (!group) return {};
  if (group->bus < 0) group->bus = state_->FindBus(bus);
  if (group->bus < 0) Log::Warning("sound {}: there is no bus \"{}\"", id, bus);

  state_->ForgetEnded();
  state_->EndOldest(group->voices, [&](const Playing& each) { return each.group == group && !each.voice->ended; });
  if (group->bus >= 0) {
    state_->EndOldest(state_->buses[group->bus].limit,
                      [&](const Playing& each) { return each.group->bus == group->bus && !each.voice->ended; });
  }
  auto voice = state_->voices.Start({.clip = group->clip,
                                     .loop = group->loop,
                                     .ignoresListenerPause = state_->IgnoresListenerPause(*group),
                                     .group = group,
                                     .volume = state_->VolumeOf(*group)});
  state_->playing.push_back({voice, group});
  return Voice(voice);
}

void AudioMixer::Stop(int64_t id) {
  state_->ForVoicesOf(id, [](SoundingVoice& voice) { Voices::End(voice); });
}
void AudioMixer::Pause(int64_t id) {
  state_->ForVoicesOf(id, [](SoundingVoice& voice) { voice.paused = true; });
}
void AudioMixer::Resume(int64_t id) {
  state_->ForVoicesOf(id, [](SoundingVoice& voice) { voice.paused = false; });
}

float AudioMixer::GroupVolume(int64_t id) const {
  const Group* group = state_->FindGroup(id);
  return group ? group->volume : 0;
}
void AudioMixer::SetGroupVolume(int64_t id, float volume) {
  if (Group* group = state_->FindGroup(id)) group->volume = volume;
}

// --- music

void AudioMixer::PlayMusic(Asset<AudioClip> song, bool loop, float from) {
  if (!song) return;
  StopMusic();
  if (!(from > 0 && from <= kLatestStart && from < song->Length())) from = 0;
  state_->music = state_->voices.Start(
      {.clip = std::move(song), .isMusic = true, .loop = loop, .volume = state_->VolumeOfMusic(), .time = from});
}

void AudioMixer::StopMusic() {
  if (state_->music) Voices::End(*state_->music);
  state_->music = nullptr;
}
void AudioMixer::PauseMusic() {
  if (state_->music) state_->music->paused = true;
}
void AudioMixer::ResumeMusic() {
  if (state_->music) state_->music->paused = false;
}

float AudioMixer::MusicVolume() const { return state_->musicVolume; }
void AudioMixer::SetMusicVolume(float volume) { state_->musicVolume = volume; }

// --- snapshots

bool AudioMixer::HasSnapshot(std::string_view name) const { return state_->file && state_->file->FindSnapshot(name); }

void AudioMixer::GoTo(std::string_view snapshot, float seconds) {
  if (!HasSnapshot(snapshot)) return Log::Warning("the mixer has no snapshot \"{}\"", snapshot);
  state_->goal = state_->file->groups;
  for (const MixerLevels::Level& level : state_->file->FindSnapshot(snapshot)->list) {
    if (int index = state_->goal.Find(level.group); index >= 0) state_->goal.list[index].value = level.value;
  }
  state_->secondsLeft = seconds;
  if (!(seconds > 0)) state_->levels = state_->goal;
}

void AudioMixer::State::Blend(float seconds) {
  if (!(secondsLeft > 0)) return;
  float share = std::min(seconds / secondsLeft, 1.0f);
  for (size_t i = 0; i < levels.list.size(); ++i)
    levels.list[i].value += (goal.list[i].value - levels.list[i].value) * share;
  secondsLeft -= seconds;
}

// --- the listener

float AudioMixer::ListenerVolume() const { return state_->voices.listenerVolume; }
void AudioMixer::SetListenerVolume(float volume) { state_->voices.listenerVolume = volume; }
bool AudioMixer::ListenerPaused() const { return state_->voices.listenerPaused; }
void AudioMixer::SetListenerPaused(bool paused) { state_->voices.listenerPaused = paused; }

void AudioMixer::Step() {
  float seconds = Time::UnscaledDelta();
  if (!ListenerPaused()) state_->Blend(seconds);
  state_->ForgetEnded();
  for (const Playing& each : state_->playing) each.voice->volume = state_->VolumeOf(*each.group);
  if (state_->music) state_->music->volume = state_->VolumeOfMusic();
  state_->voices.Step(seconds);
}

}  // namespace engine
