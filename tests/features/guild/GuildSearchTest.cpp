#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "features/guild/search/GuildRequestPanel.h"
#include "features/guild/search/GuildSeekItemInfo.h"
#include "features/guild/search/SelectGuildImgControl.h"
#include "features/guild/search/SelectSortingControl.h"
#include "features/login/OtherEditions.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::GuildRequestPanel;
using Btns = SelectGuildImgControl::Btns;

// The player has just left his guild. Ember Street and Midnight Bells are full.
class GuildSearchTest : public testing::Test {
 protected:
  GuildSearchTest() {
    player.EnterLobby();
    for (const char* step : {"Guild", "Leave", "Confirm"}) player.Tap(step);
    player.WaitFor("Found a guild");
    player.Wait(0.5f);
  }
  static std::vector<std::string> Rows() {
    std::vector<Ref<GuildSeekItemInfo>> rows = engine::FindAll<GuildSeekItemInfo>();
    std::ranges::sort(rows, std::greater(), [](const auto& row) { return row->Owner()->Position().y; });
    std::vector<std::string> names;
    for (const auto& row : rows) names.push_back(row->Name->Text());
    return names;
  }
  // The rule that a player must wait is not what these tests are about.
  static void ForgetLeaving() { CurrentUser().GetGuild().SetLastTimeLeaveGuild(0); }
  void Apply(const char* guild) {
    player.Tap(guild);
    player.Tap("foot/apply");
    player.Wait(0.5f);
  }

  Player player;
};

TEST_F(GuildSearchTest, HasPagesOrdersAFilterAndASearch) {
  EXPECT_EQ(Rows().size(), 9u);
  EXPECT_EQ(Rows().front(), "Harbour Lanterns");
  EXPECT_TRUE(player.Sees("1/2") && player.Sees("guilds/bar"));
  player.Tap("paging/last");
  EXPECT_TRUE(player.WaitFor("This is the first page."));
  player.Tap("paging/next");
  EXPECT_TRUE(player.WaitFor("Wet Cobbles"));
  EXPECT_TRUE(player.Sees("2/2"));
  player.Tap("paging/next");
  EXPECT_TRUE(player.WaitFor("This is the last page."));

  player.Tap("seek/sort");
  player.Back();
  EXPECT_FALSE(player.Sees("By power"));
  player.Tap("seek/sort");
  player.Tap("Popup list/Default order");
  EXPECT_TRUE(player.WaitFor("1/2")) << "the present order begins anew";
  player.Tap("seek/sort");
  player.Tap("By power");
  player.Wait(0.5f);
  EXPECT_EQ(Rows().front(), "Ember Street");
  EXPECT_TRUE(player.Sees("1/2"));
  player.Tap("room");
  EXPECT_EQ(Rows().front(), "Moss and Stone") << "the full ones are left out";
  EXPECT_EQ(Rows().size(), 7u);

  player.Tap("seek/go");
  EXPECT_TRUE(player.WaitFor("Enter a guild's name first."));
  player.Type("find", "kite");
  player.Tap("seek/go");
  player.Wait(0.5f);
  EXPECT_THAT(Rows(), testing::ElementsAre("Paper Kites"));
  EXPECT_FALSE(player.Sees("seek/sort") || player.Sees("room") || player.Sees("paging"));
  player.Tap("seek/clear");
  player.Wait(0.5f);
  EXPECT_EQ(Rows().size(), 7u);
  EXPECT_TRUE(player.Sees("Default order"));
}

TEST_F(GuildSearchTest, ARefusedPageIsNotCounted) {
  GuildRequestPanel::current->ShowPage(2);
  const auto guilds = engine::ViewModelContainer::Current().Find<GuildUserManagerViewModel>();
  guilds->GuildOpResult = -1;
  guilds->FinishSearch();
  EXPECT_TRUE(player.Sees("1/2"));
}

TEST_F(GuildSearchTest, AGuildTellsWhetherHeCanApply) {
  player.Tap("Moss and Stone");
  EXPECT_THAT(
      GuildRequestPanel::current->infoView->Owner()->GetInChildren<GuildSelectedInfoView>()->requestRemainTime->Text(),
      testing::StartsWith("You can apply again in 23:5"));
  player.Tap("foot/wait");
  EXPECT_TRUE(player.WaitFor("You left a guild not long ago. Wait a little."));
  CurrentUser().GetGuild().SetLastTimeLeaveGuild(GUtilTime::toUtcTimestamp() - 86400 + 2);
  player.Wait(3);
  EXPECT_TRUE(player.Sees("foot/apply"));
  Apply("Paper Kites");
  EXPECT_FALSE(player.Sees("chosen"));
  player.Tap("Paper Kites");
  player.Tap("foot/applied");
  EXPECT_TRUE(player.WaitFor("You have applied already. Wait for their answer."));
  player.Tap("Ember Street");
  EXPECT_FALSE(player.Sees("foot/apply") || player.Sees("foot/applied") || player.Sees("foot/wait"));
}

TEST_F(GuildSearchTest, ApplicationsShowTheirTimeAndRunOut) {
  ForgetLeaving();
  player.Tap("Applications");
  EXPECT_TRUE(player.Sees("You have not applied yet."));
  player.Tap("applications/close");
  for (const char* guild : {"Paper Kites", "Fox Parade"}) Apply(guild);
  player.Tap("Applications");
  EXPECT_TRUE(player.Sees("2/3"));
  EXPECT_FALSE(player.Sees("You have not applied yet."));
  EXPECT_TRUE(player.Sees("applications/list/view/grid/GuildItem#2"));
  player.Expect("Fail::E36001");
  player.Type("applications/number", "mos");
  player.Tap("applications/apply");
  EXPECT_TRUE(player.WaitFor("There is no such guild."));
  player.Type("applications/number", "s");  // makes it right
  player.Tap("applications/apply");
  EXPECT_TRUE(player.WaitFor("3/3"));
  player.Tap("applications/apply");
  EXPECT_TRUE(player.WaitFor("You have applied already. Wait for their answer."));
  player.Tap("applications/close");
  EXPECT_FALSE(player.Sees("applications"));
}

TEST_F(GuildSearchTest, ThePickerBeginsAnewAtEachOpening) {
  player.Tap("Found a guild");
  const SelectGuildImgControl& picker = *SelectGuildImgControl::current;
  const std::string first = picker.Chosen(Btns::img).name;
  player.Tap("Sign");
  player.Tap("ImgItem#3");
  player.Tap("colour5");
  EXPECT_NE(picker.Chosen(Btns::img).name, first);
  EXPECT_EQ(picker.Chosen(Btns::img).colorIndex, 5);
  EXPECT_EQ(picker.Chosen(Btns::frame).colorIndex, 0);
  player.Tap("random");
  player.Back();
  EXPECT_TRUE(player.Sees("Harbour Lanterns"));
  player.Tap("Found a guild");
  for (Btns part : {Btns::frame, Btns::shading, Btns::img}) EXPECT_EQ(picker.Chosen(part).colorIndex, 0);
  EXPECT_EQ(picker.Chosen(Btns::img).name, first);
}

TEST_F(GuildSearchTest, ASwatchKeepsItsColourWhateverPointsAtIt) {
  player.Tap("Found a guild");
  player.Tap("Sign");
  const auto swatch = SelectGuildImgControl::current->colorItems[5]->swatch;
  const Color color = swatch->Tint();
  player.Drag("colour5", {0, 90});
  EXPECT_EQ(swatch->Tint(), color) << "a finger that slides off it";
  SelectGuildImgControl::current->colorItems[5]->btn->SetState(ButtonEx::Hover, true);
  EXPECT_EQ(swatch->Tint(), color) << "the mouse";
}

TEST_F(GuildSearchTest, EachRefusalHasItsTip) {
  CurrentPlayer().SetRealRmb(0);
  const auto gems = [](int64_t count) { return [=] { CurrentPlayer().SetDiamond(count); }; };
  const auto fill = [this](const char* name, const char* slogan) {
    return [=, this] {
      player.Type("name/input", name);
      player.Type("slogan/input", slogan);
    };
  };
  const auto apply = [](int applications) {
    return [=] {
      ForgetLeaving();
      CurrentUser().GetGuild().SetRequestGuildIDs(std::vector<GuildSimple>(applications));
      CurrentUser().GetGuild().SelfChange();
    };
  };
  const std::tuple<std::function<void()>, std::vector<const char*>, const char*> steps[] = {
      {gems(299), {"Found a guild"}, "You need more gems to found a guild."},
      {[] { CurrentPlayer().SetLevel(11); }, {"Found a guild"}, "Your level is too low to found a guild."},
      {apply(4), {"Moss and Stone", "foot/apply"}, "You have applied to as many guilds as you can."},
      {[] { CurrentPlayer().SetLevel(9); }, {"foot/apply"}, "Your level is too low to join a guild."},
      {[&] { CurrentPlayer().SetLevel(12), gems(300)(); },
       {"Found a guild", "foot/incomplete"},
       "Give your guild a name first."},
      {fill("Owls", ""), {"foot/incomplete"}, "Write a motto first."},
      {fill("", "Such drivel"), {"foot/create"}, "These words are not allowed."},
      {[&] { gems(0)(), player.Type("slogan/input", "!"); },
       {"foot/incomplete"},
       "You need more gems to found a guild."},
  };
  for (const auto& [prepare, taps, tip] : steps) {
    prepare();
    for (const char* control : taps) player.Tap(control);
    EXPECT_TRUE(player.WaitFor(tip));
    player.Wait(3);
  }
}

TEST_F(GuildSearchTest, HeFoundsAGuildOfHisOwn) {
  player.Tap("Found a guild");
  player.Tap("foot/incomplete");
  EXPECT_TRUE(player.WaitFor("Give your guild a name first."));
  player.Type("name/input", "Night Owls");
  player.Wait(3);
  player.Tap("foot/incomplete");
  EXPECT_TRUE(player.WaitFor("Write a motto first."));
  player.Type("slogan/input", "We keep the lights on.");
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  player.Tap("foot/create");
  EXPECT_TRUE(player.WaitFor("Vitality"));
  EXPECT_TRUE(player.Sees("Night Owls"));
  EXPECT_TRUE(player.Sees("Disband"));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds - 300);
  player.Tap("Disband");
  player.Tap("Confirm");
  EXPECT_TRUE(player.WaitFor("Found a guild"));
}

TEST_F(GuildSearchTest, WhoHasGoneHomeIsNotCalledBack) {
  player.Tap("Found a guild");
  player.Type("name/input", "Night Owls");
  player.Type("slogan/input", "We keep the lights on.");
  player.Touch("foot/create");
  Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();  // before the reply
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Vitality"));
}

TEST(GuildInJapanTest, ANameHasTwoToTenCharacters) {
  Player player({.options = {{"channelId", "70"}}});
  OtherEditions::EnterLobbyInJapan(player);
  for (const char* step : {"Guild", "Leave", "Confirm"}) player.Tap(step);
  player.WaitFor("Found a guild");
  CurrentUser().GetGuild().SetLastTimeLeaveGuild(0);
  player.Wait(0.5f);
  player.Tap("Found a guild");
  player.Type("slogan/input", "!");
  engine::TextInput& input = *GuildRequestPanel::current->createNameLabel;
  for (const char* name : {"O", " O ", "Night Owls!"}) {
    input.SetValue(name);
    player.Tap("foot/create");
    EXPECT_TRUE(player.WaitFor("A guild's name has 2 to 10 characters.")) << name;
    player.Wait(3);
  }
  input.SetValue("Night Owls");
  player.Tap("foot/create");
  EXPECT_TRUE(player.WaitFor("Vitality"));
}

TEST_F(GuildSearchTest, AListOfMercenariesFollowsItsOwnOrders) {
  const auto sorts = engine::Instantiate(GuildRequestPanel::current->sortPanel);
  sorts->currentPanel = SelectSortingControl::panels::selectMercenaryPanel;
  int redrawn = 0;
  sorts->onSortMercenaries = [&redrawn] { ++redrawn; };
  sorts->Select(0);
  EXPECT_EQ(redrawn, 1) << "also in the present order";
  sorts->Select(3);
  EXPECT_EQ(redrawn, 2);
  EXPECT_EQ(sorts->currentSortSelect, SelectSortingControl::SortSelectMercenary::Level);
}

}  // namespace
}  // namespace Tolvane
