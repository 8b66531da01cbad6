// A small separate player for sounds by resource path: effects, and one looping piece of music.
#pragma once

#include <string>

namespace Tolvane {

// Its object is destroyed with the scene, which stops the music; the next sound creates a new one.
struct SoundManager {
  static void PlaySound(const std::string& resourceName) { PlaySound(resourceName, soundVolume()); }
  static void PlaySound(const std::string& resourceName, float volume);

  static void PlayMainUIBgm();
  static void PlayMainFightBgm(bool isRandomNewBgm);  // false keeps the previous piece while music plays
  static void PlayMusic(const std::string& resourceName, float volume, bool shouldRestartIfSameSongIsAlreadyPlaying);
  static void PauseMusic();
  static void ResumeMusic();

  // Saved on the device.
  static float soundVolume();
  static void SetSoundVolume(float volume);
  static float musicVolume();
  static void SetMusicVolume(float volume);

  static bool isMuted();
  static void SetMuted(bool muted);

  static void UnloadSound(const std::string& resourceName);
  static void UnloadMusic();
  static void UnloadAllSounds();
  static void UnloadAllSoundAndMusic();

 private:
  static void Init();
  static std::string GetRandSongNum();
};

}  // namespace Tolvane
