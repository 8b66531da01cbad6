#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/TextureWidget.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/GuildMainPanelContro.h"
#include "features/guild/GuildStateControl.h"
#include "features/guild/members/GuildMemberControl.h"
#include "features/guild/members/GuildMemberItemInfo.h"
#include "features/guild/search/GuildSeekItemInfo.h"
#include "features/guild/search/GuildUserView.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GuildImg.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace Mirel::View::Panel;

// The sample guild: Jonas leads it, Corin and the player Mira are officers, Sanne is one of the members.
class GuildScreenTest : public testing::Test {
 protected:
  GuildScreenTest() {
    player.EnterLobby();
    player.Tap("Guild");
    player.WaitFor("Vitality");
  }
  static ObservablePlayerGuild& Own() { return CurrentUser().GetGuild(); }
  static GuildInfo& Details() { return *Own().GuildInfo(); }
  static bool IsShown(const Ref<ButtonEx>& button) { return button->Owner()->ActiveInHierarchy(); }
  static std::string Plain(const engine::Label& label) {  // without its markup
    std::string plain;
    for (size_t at = 0; at < label.Text().size();) {
      const size_t tag = engine::TextLayout::TagAt(label.Text(), at);
      if (tag == 0) plain += label.Text()[at];
      at += std::max<size_t>(tag, 1);
    }
    return plain;
  }

  Player player;
};

TEST_F(GuildScreenTest, EachOfficeHasItsButtons) {
  struct Case {
    GuildPrivilege office;
    const char* buttons;                    // leave, disband, edit the slogan, change the blessing, look at it
    const char *leader, *officer, *member;  // with a member of that office: shown buttons, capitals for those that act
  };
  const Case cases[] = {
      {GuildPrivilege::President, "-xxx-", "rhpd", "RHpD", "RHPd"},
      {GuildPrivilege::Admin, "x-xx-", "s", "s", "S"},
      {GuildPrivilege::Member, "x---x", "", "", ""},
      {GuildPrivilege(), "x---x", "", "", ""},  // has just been removed
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(static_cast<int>(each.office));
    Own().SetPrivilege(each.office);
    player.Tap("tabs/state");
    const GuildStateControl& state = *GuildStateControl::current;
    std::string buttons;
    for (const auto& button : {state.QuitBtn, state.DisbandedBtn, state.ResetSloganBtn, state.ChangeBtn, state.LookBtn})
      buttons += IsShown(button) ? 'x' : '-';
    EXPECT_EQ(buttons, each.buttons);

    player.Tap("tabs/members");
    const GuildMemberControl& members = *GuildMemberControl::current;
    const std::pair<const char*, const char*> others[] = {
        {"Jonas", each.leader}, {"Corin", each.officer}, {"Sanne", each.member}};
    for (const auto& [name, expected] : others) {
      player.Tap(name);
      const std::tuple<char, Ref<ButtonEx>, bool> acts[] = {{'r', members.removeBtn, members.IsRemove},
                                                            {'h', members.changeBtn, members.IsChange},
                                                            {'p', members.advanceBtn, members.IsAdvance},
                                                            {'d', members.reduceBtn, members.IsReduce},
                                                            {'s', members.removeSpecialBtn, members.IsRemoveSpecial}};
      std::string shown;
      for (const auto& [letter, button, isAllowed] : acts) {
        if (!IsShown(button)) continue;
        shown += isAllowed ? static_cast<char>(std::toupper(letter)) : letter;
        EXPECT_EQ(button->GetState() == ButtonEx::Disabled, !isAllowed);
      }
      EXPECT_EQ(shown, expected) << name;
    }
  }
}

TEST_F(GuildScreenTest, ARefusalTellsWhy) {
  player.Tap("tabs/members");
  player.Tap("Corin");
  player.Tap("others/remove");
  EXPECT_TRUE(player.WaitFor("The rules of the guild do not allow that."));
  player.Tap("Sanne");
  player.Tap("others/remove");  // an officer is not asked
  player.Wait(0.5f);
  EXPECT_FALSE(player.Sees("GuildMemberPanel/page"));
  player.Tap("tabs/state");
  Own().SetPrivilege(GuildPrivilege::President);
  player.Tap("tabs/state");
  player.Tap("Disband");
  player.Tap("Confirm");
  EXPECT_TRUE(player.WaitFor("A guild with other members cannot be dissolved."));
}

TEST_F(GuildScreenTest, DonationsEndAtTheirLimit) {
  player.Tap("Donate");
  EXPECT_TRUE(player.Sees("10,000 gold"));
  player.Tap("Give gold");
  EXPECT_TRUE(player.WaitFor("Thank you for your donation!"));
  player.Wait(3);  // the tip goes
  Own().SetDonateCount(3);
  Own().SelfChange();
  player.Tap("Give gems");
  EXPECT_TRUE(player.WaitFor("You have made all of today's donations."));
  player.Tap("donation/close");
  player.Tap("tabs/state");
  EXPECT_EQ(GuildStateControl::current->DonateBtn->GetState(), ButtonEx::Disabled);
  player.Tap("Donate");
  EXPECT_FALSE(player.Sees("Give gold"));
  PlayerTimeWithVit::GetInstance().RefreshEveryDayTimePoint0();
  player.Wait(1);
  player.Tap("tabs/state");
  player.Tap("Donate");
  EXPECT_TRUE(player.Sees("Give gold")) << "on the next day";
}

TEST_F(GuildScreenTest, ABlessingWakesAfterAPause) {
  player.Tap("window/change");
  EXPECT_TRUE(player.Sees("blessings/pause"));
  player.Tap("BuffItem/change#2");
  EXPECT_TRUE(player.WaitFor("The next blessing cannot wake yet."));
  for (GuildBuff& buff : Details().GuildBuffList) buff.StartTime = GUtilTime::toUtcTimestamp() - 3600;
  player.Tap("blessings/close");
  player.Tap("window/change");
  EXPECT_FALSE(player.Sees("blessings/pause"));
  player.Tap("BuffItem/change#2");  // accepted
  player.Tap("blessings/close");
  for (GuildBuff& buff : Details().GuildBuffList) buff.IsOpen = false;
  player.Tap("tabs/state");
  EXPECT_TRUE(player.Sees("No blessing is awake."));
  player.Tap("Wake");
  EXPECT_TRUE(player.Sees("BuffItem/wake"));
}

TEST_F(GuildScreenTest, ABlessingFadesWhileItIsShown) {
  const auto begin = [&](int64_t secondsAgo) {
    for (GuildBuff& buff : Details().GuildBuffList) buff.StartTime = GUtilTime::toUtcTimestamp() - secondsAgo;
    player.Tap("tabs/state");
  };
  begin(-500);  // the server's clock is ahead
  EXPECT_THAT(Plain(*GuildStateControl::current->otherTime), testing::AnyOf("02:00:00 left", "01:59:59 left"));
  begin(7200 - 3);
  EXPECT_FALSE(player.Sees("No blessing is awake."));
  player.Wait(5);
  EXPECT_TRUE(player.Sees("No blessing is awake."));
}

TEST_F(GuildScreenTest, TheLogStandsByDaysAndNamesAsTheyWereTyped) {
  Details().Name = "[FF0000]Owls[-]";
  Details().GuildLogs = {{.Id = 1, .Time = 1767182400, .StringID = 760011, .Argus = {"[b]Ann"}},
                         {.Id = 2, .Time = 1767236400, .StringID = 760011, .Argus = {"Ben"}},
                         {.Id = 3, .Time = 1767186000, .StringID = 760012, .Argus = {"Cay"}}};
  Own().SelfChange();
  player.Tap("tabs/state");
  const GuildStateControl& state = *GuildStateControl::current;
  EXPECT_EQ(state.Name->Text(), engine::TextLayout::Escape("[FF0000]Owls[-]"));
  EXPECT_EQ(Plain(*state.scrollText),
            "12/31\n[12:00] " + engine::TextLayout::Escape("[b]Ann") +
                " has joined.\n[13:00] Cay has sent @2@ away.\n01/01\n[03:00] Ben has joined.");
}

TEST_F(GuildScreenTest, TheLatestLineOfTheLogIsInView) {
  const GuildStateControl& state = *GuildStateControl::current;
  for (size_t count = 1; count < 20; ++count) {
    Details().GuildLogs.assign(count, {.Id = 1, .Time = 1767182400, .StringID = 760011, .Argus = {"Ann"}});
    Own().SelfChange();
    player.Tap("tabs/state");
    const auto panel = state.scroll->Owner()->Get<engine::Panel>();
    const engine::Vec4 view = panel->FinalRegion();
    const float bottom = view.y - view.w / 2 + panel->Softness().y;
    EXPECT_GE(state.scroll->ContentBounds().min.y, bottom - 0.5f) << count;
  }
}

TEST_F(GuildScreenTest, AnApplicationRunsOutWhileItIsShown) {
  player.Tap("tabs/members");
  player.Tap("requests");
  player.Tap("Pavel");
  EXPECT_EQ(GuildMemberControl::current->remainTime->Text(), "Time left: 2d ");
  GuildMemberControl::current->remainValue = GUtilTime::toUtcTimestamp() - 259200 + 5;
  player.Wait(1.2f);
  EXPECT_THAT(GuildMemberControl::current->remainTime->Text(), testing::StartsWith("Time left: 00:00:0"));
  player.Wait(5);
  EXPECT_FALSE(player.Sees("GuildMemberPanel/page"));
}

TEST_F(GuildScreenTest, ThePresidentCanBeRecalledOnceHeHasStayedAwayForLong) {
  player.Tap("tabs/members");
  player.Tap("Jonas");
  EXPECT_FALSE(player.Sees("New leader"));
  Own().SetCanRecallTime(1);
  player.Wait(1.2f);
  player.Tap("New leader");
  player.Tap("Confirm");
  player.Wait(0.5f);
  EXPECT_FALSE(IsShown(GuildMemberControl::current->DismissBtn));
  Details().RecallTime = 1;
  Own().SetRecallSuccessTime(GUtilTime::toUtcTimestamp() + 60);
  Own().SelfChange();
  player.Tap("Jonas");
  player.Wait(0.5f);
  EXPECT_THAT(GuildMemberControl::current->dismissTime->Text(),
              testing::AnyOf("Time left: 00:01:00", "Time left: 00:00:59"));
}

TEST_F(GuildScreenTest, EachOperationShowsWhatItHasChanged) {
  enum Shown { kNobody, kMember, kThanks, kState, kSearch };
  struct Operation {
    GuildOperateEnum type;
    const char* argu;
    GuildPrivilege office;
    const char* list;  // in which he chooses somebody before
    const char* name;
    Shown shown;
  };
  using enum GuildOperateEnum;
  using enum GuildPrivilege;
  const Operation operations[] = {
      {Kick, "7000009", President, "members", "Basil", kNobody},
      {Promote, "7000003", President, "members", "Sanne", kMember},
      {Demotion, "7000006", President, "members", "Corin", kMember},
      {ResetPresident, "7000007", President, "members", "Tilda", kMember},
      {DismissPresident, "7000002", Member, "members", "Jonas", kMember},
      {Approve, "7000004", Admin, "requests", "Pavel", kNobody},
      {Disapprove, "7000010", Admin, "requests", "Oswin", kNobody},
      {EditNotice, "Hi", Admin, nullptr, nullptr, kState},
      {DonateGold, "", Member, nullptr, nullptr, kThanks},
      {DonateDiamond, "", Member, nullptr, nullptr, kThanks},
      {EditSlogan, "Hi", Admin, nullptr, nullptr, kState},
      {OpenBuff, "2", Admin, nullptr, nullptr, kState},
      {Quit, "", Member, nullptr, nullptr, kSearch},
      {Disbanded, "", President, nullptr, nullptr, kSearch},
  };
  for (const Operation& each : operations) {
    SCOPED_TRACE(static_cast<int>(each.type));
    if (each.type == Disbanded) {  // after leaving he founds another one
      player.Tap("Found a guild");
      player.Type("name/input", "Night Owls");
      player.Type("slogan/input", "Hoo");
      player.Tap("foot/create");
      player.WaitFor("Vitality");
    }
    Own().SetPrivilege(each.office);
    for (GuildBuff& buff : Details().GuildBuffList) buff.IsOpen = false;
    player.Tap(each.list ? "tabs/members" : "tabs/state");
    if (each.list) player.Tap(each.list);
    if (each.name) player.Tap(each.name);
    GuildStateControl::current->view->ExecuteOperateGuild({each.type, each.argu});
    player.Wait(0.5f);
    EXPECT_EQ(player.Sees("GuildMemberPanel/page"), each.shown == kMember);
    EXPECT_TRUE(each.type != Approve || player.Sees("7/20")) << "after one has been sent away";
    EXPECT_EQ(player.Sees("Thank you for your donation!"), each.shown == kThanks);
    EXPECT_EQ(player.Sees("Found a guild"), each.shown == kSearch);
    player.Wait(each.shown == kThanks ? 3 : 0);
  }
}

TEST_F(GuildScreenTest, AnEmblemLooksTheSameEverywhere) {
  const auto look = [](const GuildImg& emblem) {
    return std::tuple(emblem.texture->Picture(), emblem.material->Picture(), emblem.img->SpriteName(),
                      emblem.texture->Tint(), emblem.material->Tint(), emblem.img->Tint());
  };
  const auto own = look(*GuildStateControl::current->imgWidget);
  player.Back();
  player.Tap("Options");
  EXPECT_EQ(look(*UserSettingControl::current->GuildIconPrefab), own);
  player.Back();
  for (const char* step : {"Guild", "Leave", "Confirm", "Harbour Lanterns"}) player.Tap(step);
  EXPECT_EQ(look(*GuildRequestPanel::current->infoView->IconWidget), own);
  for (const auto& row : engine::FindAll<GuildSeekItemInfo>())
    EXPECT_EQ(look(*row->IconWidget) == own, row->Name->Text() == "Harbour Lanterns");
}

TEST_F(GuildScreenTest, AGuildWithoutAnEmblemShowsNone) {
  GuildImg& emblem = *GuildStateControl::current->imgWidget;
  emblem.SetView("", "", "", 0, 0, 0);
  player.Wait(0.1f);
  EXPECT_EQ(emblem.material->FinalQueue(), -1) << "it draws nothing";
}

TEST_F(GuildScreenTest, CoinsBuyInTheGuildsShop) {
  const int64_t coins = CurrentPlayer().GuildCurrency();
  for (const char* control : {"Guild shop", "goods/view/grid/1060010101", "details/buy", "Collect"})
    player.Tap(control);
  EXPECT_EQ(CurrentPlayer().GuildCurrency(), coins - 30);
}

TEST_F(GuildScreenTest, ACountdownStartedTwiceRefreshesOnce) {
  player.Tap("tabs/members");
  player.Tap("requests");
  player.Tap("Pavel");
  player.Tap("Oswin");
  player.Tap("Pavel");
  int refreshes = 0;
  const auto watch = GuildStateControl::current->Guild().AfterSyncRequest.OnPublish([&] { ++refreshes; });
  GuildMemberControl::current->remainValue = 0;
  player.Wait(3);
  EXPECT_EQ(refreshes, 1);
}

TEST_F(GuildScreenTest, ARowCountsTheRecallOfThePresidentDown) {
  player.Tap("tabs/members");
  Details().RecallTime = 1;
  Own().SetRecallSuccessTime(GUtilTime::toUtcTimestamp() + 60);
  Own().SelfChange();
  const Ref<GuildMemberItemInfo> row = engine::FindFirst<GuildMemberItemInfo>();
  row->StartUpdateTime();
  player.Wait(0.5f);
  EXPECT_THAT(row->DismissTime->Text(), testing::AnyOf("00:01:00", "00:00:59"));
  int refreshes = 0;
  const auto watch = GuildStateControl::current->Guild().FinishSyncAfterDismiss.OnPublish([&] { ++refreshes; });
  Own().SetRecallSuccessTime(1);
  player.Wait(3);
  EXPECT_EQ(refreshes, 1);
}

TEST_F(GuildScreenTest, OpeningItTwiceTakesTheBackKeyOnce) {
  const int closeActions = UIWindowsManager::GetInstance().Count();
  GuildMainPanelContro::current->OpenPanel(nullptr);
  EXPECT_TRUE(player.WaitFor("Vitality"));
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
  player.Back();
  player.Wait(1);
  EXPECT_FALSE(GuildMainPanelContro::current->Owner()->ActiveSelf());
}

TEST_F(GuildScreenTest, AnswersThatComeTooLateLeaveTheLobbyAlone) {
  player.Back();
  GuildStateControl::current->view->ExecuteOperateGuild({GuildOperateEnum::Quit, ""});
  player.Wait(0.5f);
  EXPECT_FALSE(GuildMainPanelContro::current->IsOpen());
  GuildMainPanelContro::current->view->ExecuteCreateGuild({.Name = "Night Owls", .Slogan = "Hoo"});
  player.Wait(0.5f);
  EXPECT_FALSE(GuildMainPanelContro::current->IsOpen());
}

}  // namespace
}  // namespace Tolvane
