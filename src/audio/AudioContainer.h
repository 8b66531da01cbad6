// Plays the sound that a template names, when its object appears.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioPlay.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class AudioContainer : public engine::Component {
 public:
  bool PlayOnAwake = true;
  bool PlayOnAwake4OnEnable = false;  // also whenever it is shown again; the first play sets it
  std::string AudioResID;             // ids of the Sound table; what is no number plays nothing
  bool useRandomPlay = false;         // one of these instead
  std::vector<std::string> AudioResIDs;
  int RandKey = 0;  // the place of the one that was drawn last

  void doPlay();
  void doStop();

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  static void Describe(engine::TypeInfo<AudioContainer>& type);

 private:
  AudioPlayPtr _audioSource;  // what it played last
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
