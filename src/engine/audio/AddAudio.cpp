#include "engine/Presentation.h"
#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerFile.h"
#include "engine/audio/Voices.h"
#include "engine/content/AssetScope.h"
#include "engine/content/Resources.h"
#include "engine/core/Services.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

void AddAudio(World& world) {
  TypeRegistry::Instance().Add<AudioListener>("AudioListener");
  TypeRegistry::Instance().Add<AudioSource>("AudioSource");
  for (const char* ending : {".ogg", ".wav", ".mp3"}) {
    Resources::AddLoader<AudioClip>(
        ending, [](const AssetSource& source) { return std::make_shared<AudioClip>(source.name, source.bytes); });
  }
  Resources::AddLoader<MixerFile>(".mixer.json", [](const AssetSource& source) {
    auto file = std::make_shared<MixerFile>();
    TypeRegistry::Instance().Of<MixerFile>()->Read(file.get(), MustParseJson(source.bytes));
    return file;
  });
  world.AddSystem(Phase::Input, 2, [] { AudioMixer::Instance().Step(); });
  // With the picture that shows them, but before it is drawn, which takes a while.
  world.AddSystem(Phase::Draw, 0, [] { Services::Get<Voices>().MakeHeard(); });
}

}  // namespace engine
