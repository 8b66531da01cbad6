// A language that is chosen in the options: what was open before must read as if it had been opened in it.
#include <gmock/gmock.h>

#include <set>

#include "core/Edition.h"
#include "engine/ui/Label.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

using Texts = std::set<std::string>;  // each behind its place in the tree

// Numbers may differ, since time passes.
Texts Read(const std::string& screen) {
  Texts texts;
  for (const auto& label : OnScreen::Labels()) {
    std::string text = fmt::format("{}: {} \"{}\"", screen, OnScreen::PathOf(*label->Owner()), label->Text());
    std::erase_if(text, [](char letter) { return letter >= '0' && letter <= '9'; });
    texts.insert(text);
  }
  return texts;
}

Texts ReadAll(Player& player) {
  Texts texts;
  for (const std::string screen :
       {"Summon", "Servants", "Bag", "Quests", "Guild", "Shop", "Events", "Adventure", "rank", "options"}) {
    player.Tap(screen);
    texts.merge(Read(screen));
    player.Back();
  }
  texts.merge(Read("Lobby"));
  std::erase_if(texts, [](const std::string& text) { return text.find("btnMsg") != text.npos; });  // the chat goes on
  return texts;
}

TEST(LanguageTest, WhatWasOpenBeforeIsReadInTheNewLanguage) {
  Texts changed, fresh;
  {
    Player player;
    player.EnterLobby();
    ReadAll(player);
    player.Tap("options");
    player.Tap("options/language");
    player.Tap("简体中文");
    player.Tap("left/back");
    changed = ReadAll(player);
  }
  {
    Player player;
    Edition::SetLanguage(Edition::Language::cn);
    player.EnterLobby();
    fresh = ReadAll(player);
  }
  std::vector<std::string> different;
  std::ranges::set_symmetric_difference(changed, fresh, std::back_inserter(different));
  EXPECT_THAT(different, testing::IsEmpty());
}

}  // namespace
}  // namespace Tolvane
