#include "audio/AudioContainer.h"
#include "audio/CharacterVoice.h"
#include "audio/PlayWatch.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterAudio(engine::TypeRegistry& types) {
  using namespace Mirel::Core::Manager::Audio;
  types.Add<AudioContainer>();
  types.Add<PlayWatch>();

  using Kind = AudioPlay::AudioType;
  types.AddEnum<Kind>("Tolvane.Mirel.Core.Manager.Audio.AudioPlay.AudioType", VALUES(Kind, SIMPLE_SOUND, BGM, ADVANCE));
  using Event = CharacterVoice::CVEventType;
  types.AddEnum<Event>("Tolvane.Mirel.Core.Manager.Audio.CharacterVoice.CVEventType", {
#define CV_EVENT(event, inPreview) {#event, Event::event},
#include "audio/CVEvents.inc"
#undef CV_EVENT
                                                                                      });
  using MainEvent = CharacterVoice::CVMainRoleEventType;
  types.AddEnum<MainEvent>("Tolvane.Mirel.Core.Manager.Audio.CharacterVoice.CVMainRoleEventType", {
#define MAIN_CV_EVENT(event) {#event, MainEvent::event},
#include "audio/CVMainRoleEvents.inc"
#undef MAIN_CV_EVENT
                                                                                                  });
}

}  // namespace Tolvane
