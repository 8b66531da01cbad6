// A world with short sounds, which run their time without being heard.
#pragma once

#include <gmock/gmock.h>

#include "audio/AudioManager.h"
#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Voices.h"
#include "support/TestBattle.h"
#include "support/TestContent.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

// Half a second each, but for music.
inline const engine::TestContent& Sounds() {
  static const auto content = [] {
    auto sounds = std::make_unique<engine::TestContent>();
    for (const char* name : {"a", "b", "c", "d", "other/a", "mob_102"}) {
      sounds->Write(std::string("resources/") + name + ".tone.json", R"({"notes": [[440, 0.5]]})");
    }
    sounds->Write("resources/song.tone.json", R"({"notes": [[440, 20]]})");
    sounds->Write("resources/defaultaudiomixer.mixer.json",
                  R"({"groups": {"Music": 1}, "snapshots": {"UI": {}, "Battle": {}, "CV": {"Music": 0.5}}})");
    EXPECT_EQ(sounds->Pack(), "");
    return sounds;
  }();
  return *content;
}

using Battle = TestBattle;

class SoundTest : public testing::Test {
 protected:
  explicit SoundTest(std::map<std::string, std::string> tables) { UseTables(std::move(tables)); }

  void Seconds(double seconds) { world.Steps(static_cast<int>(std::lround(seconds * 10)), 0.1); }

  // The names of the clips that sound, the oldest first.
  static std::vector<std::string> Heard() {
    std::vector<std::string> names;
    for (const auto& voice : engine::Services::Get<engine::Voices>().Sounding()) {
      if (!voice->ended) names.push_back(voice->clip->Name());
    }
    return names;
  }

  engine::World world{{.data = Sounds().Data()}};
  AudioManager& manager() { return AudioManager::GetInstance(); }
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
