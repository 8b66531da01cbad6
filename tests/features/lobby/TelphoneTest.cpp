#include "features/lobby/TelphoneUI.h"

#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "core/GlobalObjects.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace UIFrame;

class TelphoneTest : public testing::Test {
 protected:
  TelphoneTest() { player.EnterLobby(); }

  TelphoneUI& Phone() {
    const Ref<TelphoneUI> phone = GlobalObjects::MainUIRoot->Owner()->GetInChildren<TelphoneUI>(true);
    if (!phone) throw std::logic_error("the phone has not been opened");
    return *phone;
  }
  void Open() {
    player.Tap("Menu");
    player.WaitFor("Honours");
  }
  bool IsOpen() { return Phone().IsOpen() && Phone().Owner()->ActiveInHierarchy(); }

  Player player;
};

TEST_F(TelphoneTest, TellsTheTimeOfTheServersZone) {
  struct Case {
    int hour, minute, second;
    const char *time, *half;
  };
  Open();
  for (const auto& [hour, minute, second, time, half] :
       {Case{0, 30, 0, "12:30", "AM"}, Case{9, 5, 0, "09:05", "AM"}, Case{12, 0, 0, "12:00", "AM"},
        Case{12, 0, 1, "12:00", "PM"}, Case{23, 59, 59, "11:59", "PM"}}) {
    const auto local = engine::DateTime::Of(2026, 3, 7, hour, minute, second);
    GUtilTime::SetServerTime(static_cast<double>(local->ticks) / 1e7 - GUtilTime::HourOffset() * 3600);
    Phone().Update();
    EXPECT_EQ(Phone().timeLabel->Text(), time);
    EXPECT_EQ(Phone().amPmLabel->Text(), half) << time;
    EXPECT_EQ(Phone().dateLabel->Text(), "3/7");
  }
}

TEST_F(TelphoneTest, IsClosedByItsToggleTheBackKeyAndAnyButtonOutside) {
  const int closeActions = UIWindowsManager::GetInstance().Count();
  const std::function<void()> ways[] = {[&] { player.Tap("left/toggle"); }, [&] { player.Back(); },
                                        [&] { player.Tap("Summon"); }};
  for (const auto& close : ways) {
    Open();
    EXPECT_TRUE(IsOpen());
    EXPECT_FALSE(Phone().closeButtonContainer->ActiveSelf()) << "the lobby stays bright, each time";
    close();
    player.Wait(1);
    EXPECT_FALSE(IsOpen());
  }
  EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LOTTERY_SCENE));
  UISceneManager::getInstance().OpenPhone();
  player.Wait(0.5f);
  EXPECT_TRUE(Phone().closeButtonContainer->ActiveSelf());
  player.FingerDown({1200, 400});
  player.FingerUp({1200, 400});
  player.Wait(0.5f);
  EXPECT_FALSE(IsOpen());
  player.Back();
  player.WaitFor("Summon");
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
}

TEST_F(TelphoneTest, ItsButtonsLeadToTheirScreens) {
  const std::pair<const char*, UISceneID> routes[] = {
      {"screen/servants", UISceneID::HERO_LIST_SCENE}, {"screen/achievements", UISceneID::TASK_SCENE},
      {"screen/mail", UISceneID::MAIL_SCENE},          {"screen/shop", UISceneID::SHOP_SCENE},
      {"screen/bag", UISceneID::PACKAGE_SCENE},        {"screen/guild", UISceneID::GUILD_SCENE}};
  for (const auto& [button, target] : routes) {
    Open();
    player.Tap(button);
    player.Wait(1);
    EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(target)) << button;
    EXPECT_FALSE(IsOpen()) << button;
    player.Back();
    player.WaitFor("Summon");
  }
  CurrentUser().GetGuild().SetIsOpen(false);
  Open();
  player.Tap("screen/guild");
  EXPECT_TRUE(player.WaitFor("Guilds have not opened yet."));
  EXPECT_TRUE(IsOpen());
}

TEST_F(TelphoneTest, MarksWhatWaits) {
  Open();
  const auto& mail = Phone().newMailRedPoint;
  const bool others = Phone().servantRedPoint->ActiveSelf() || Phone().achivementRedPoint->ActiveSelf() ||
                      Phone().receiveQuestPoint->ActiveSelf() || Phone().guildPoint->ActiveSelf();
  for (const bool isNew : {true, false}) {
    CurrentUser().GetMails().ObservarHaveNewMail() = isNew;
    Phone().SetRedPoint();
    EXPECT_EQ(mail->ActiveSelf(), isNew);
    EXPECT_EQ(Phone().mainRedPoint->ActiveSelf(), isNew || others);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
