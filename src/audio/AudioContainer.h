// Plays the sound that a template names, when its object appears.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioPlay.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class AudioContainer : public engine::Component {
 public:
  bool PlayOnAwake = true;
  bool PlayOnAwake4OnEnable = false;  // also when it is enabled again; set by the first play
  std::string AudioResID;             // an id of the Sound table; anything but a number plays nothing
  bool useRandomPlay = false;         // plays one of these instead
  std::vector<std::string> AudioResIDs;
  int RandKey = 0;  // the index chosen last

  void doPlay();
  void doStop();

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  static void Describe(engine::TypeInfo<AudioContainer>& type);

 private:
  AudioPlayPtr audioSource_;  // the sound played last
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
