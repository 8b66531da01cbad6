// Sound groups on buses, one playlist for music, and snapshots that weigh the mixer's groups.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

class AudioClip;
struct SoundingVoice;

// One playback of a sound. It ages with the unscaled clock, with or without a device, so its end is the same
// everywhere.
class Voice {
 public:
  Voice() = default;  // has ended
  explicit Voice(std::shared_ptr<SoundingVoice> sounding) : sounding_(std::move(sounding)) {}
  bool Ended() const;  // its time is over, or it was stopped, cut, removed or torn down; a paused one has not
  void Stop();

 private:
  std::shared_ptr<SoundingVoice> sounding_;
};

// Loudness is group x bus x mixer group in the present snapshot x listener, also while sounding.
class AudioMixer {
 public:
  static AudioMixer& Instance();
  AudioMixer();
  ~AudioMixer();
  bool Load(std::string_view mixer);  // the mixer groups and snapshots of a mixer asset

  // On the mixer group of its name; a full bus cuts its oldest voice.
  void AddBus(std::string_view bus, int voiceLimit);
  void SetBusIgnoresListenerPause(std::string_view bus, bool ignores);  // for voices that begin from then on
  float BusVolume(std::string_view bus) const;
  void SetBusVolume(std::string_view bus, float volume);

  bool AddGroup(int64_t id, Asset<AudioClip> clip, int voices, bool loop);  // false: no clip, or the id is taken
  bool HasGroup(int64_t id) const;
  void RemoveGroup(int64_t id);
  void RemoveAllGroups();
  // The first play fixes the bus; beyond `voices` the oldest starts again.
  Voice Play(int64_t id, std::string_view bus);
  void Stop(int64_t id);
  void Pause(int64_t id);
  void Resume(int64_t id);
  float GroupVolume(int64_t id) const;
  void SetGroupVolume(int64_t id, float volume);

  void PlayMusic(Asset<AudioClip> song, bool loop, float from = 0);  // in place of the present song
  void StopMusic();
  void PauseMusic();
  void ResumeMusic();
  float MusicVolume() const;
  void SetMusicVolume(float volume);

  bool HasSnapshot(std::string_view name) const;
  void GoTo(std::string_view snapshot, float seconds);

  float ListenerVolume() const;  // of all sound
  void SetListenerVolume(float volume);
  bool ListenerPaused() const;
  void SetListenerPaused(bool paused);  // every clock stands still, but for sources that ignore it

  void Step();  // once a frame: sounds age, snapshots blend

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
