#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/player/ProtocolConstant.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestScripts.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UIEffectControl.h"
#include "ui/widgets/UIMenu.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class BoxesTest : public testing::Test {
 protected:
  BoxesTest() {
    player.EnterLobby();
    backActions = UIWindowsManager::GetInstance().Count();
  }
  ~BoxesTest() override {
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), backActions) << "a back-key entry is left or lost";
  }

  Function Note(std::string word) {
    return [this, word] { notes += word + ' '; };
  }
  void Confirm(const std::string& question, Function yes) {
    ConfirmPanel::GetInstance()->OpenPanel("Question", question, yes, Note("no"));
  }
  Ref<UIAlert> Alert(const std::string& question, Function yes) {
    const Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
    alert->setData("Question", question);
    alert->setListener(yes, Note("no"));
    return alert;
  }
  static int HeightOf(Ref<UIAlert> alert) {
    return alert->Owner()->FindChild("Center/back/Sprite3")->Get<engine::Widget>()->Height();
  }
  Ref<UIMenu> Menu(float y, std::initializer_list<const char*> captions) {
    const Ref<UIMenu> menu = GUtilUISuper::show<UIMenu>("UIMenu");
    for (const char* caption : captions)
      menu->AddButton(caption, [this](const GUtilListenerEvent& event) { notes += event.eventArgs.Text(); }, caption);
    menu->Owner()->SetLocalPosition({0, y, 0});
    player.Wait(1);
    return menu;
  }

  Player player;
  std::string notes;
  int backActions = 0;
};

TEST_F(BoxesTest, AYesMayAskTheNextQuestion) {
  Confirm("First?", [&] { Confirm("Second?", [&] { Alert("Third?", [&] { Alert("Fourth?", Note("yes")); }); }); });
  for (const char* question : {"First?", "Second?", "Third?", "Fourth?"}) {
    player.Wait(1);
    EXPECT_TRUE(player.Sees(question)) << question;
    player.Tap("Confirm");
  }
  player.Wait(1);
  EXPECT_EQ(notes, "yes ");
  EXPECT_FALSE(player.Sees("Question"));
}

TEST_F(BoxesTest, EveryWayOutOfAQuestionAnswersAtMostOnce) {
  for (const char* control : {"Cancel", "box/close"}) {
    Confirm("Sure?", Note("yes"));
    player.Tap(control);
  }
  Confirm("Sure?", Note("yes"));
  player.Back();
  EXPECT_FALSE(player.Sees("Sure?"));
  EXPECT_EQ(notes, "no no ") << "the back key gives no answer";

  Confirm("Sure?", Note("yes"));
  player.Settle();
  const Vec2 yes = OnScreen::TapPointOf(OnScreen::FindControl("Confirm"));
  for (int tap = 0; tap < 2; ++tap) {
    player.FingerDown(yes);
    player.FingerUp(yes);
  }
  EXPECT_EQ(notes, "no no yes ");
}

// The fixture checks the back key's entries.
TEST_F(BoxesTest, AQuestionHasOneBackKeyEntryHoweverItIsAskedAndClosed) {
  Confirm("First?", Note("first"));
  Confirm("Second?", Note("second"));
  player.Tap("Confirm");
  ConfirmPanel::GetInstance()->DirectClosePanel();
  EXPECT_EQ(notes, "second ");

  const Ref<UIAlert> alert = Alert("Leave?", {});
  player.Wait(1);
  alert->destroy();
}

TEST_F(BoxesTest, TheCostQuestionStopsAskingForItsOwnKindOnly) {
  const auto& session = Data::NetIO::ProtocolConstant::Instance();
  ConfirmPanel::GetInstance()->OpenDiamondPanel("Draw", "Pay?", ConfirmPanel::SkinConfirm::Draw, {});
  player.Tap("Do not ask again");
  player.Tap("Confirm");
  ConfirmPanel::GetInstance()->OpenDiamondPanel("Shop", "Pay?", ConfirmPanel::SkinConfirm::Gold, {});
  player.Tap("Confirm");
  EXPECT_TRUE(session.IsSkinConfimrDraw);
  EXPECT_FALSE(session.IsSkinConfimrGold || session.IsSkinConfirmDiamond);
  Confirm("Sure?", {});
  player.Settle();
  EXPECT_FALSE(player.Sees("Do not ask again"));
  player.Back();
}

TEST_F(BoxesTest, AReusedAlertShowsOnlyItsNewQuestion) {
  const Ref<UIAlert> alert = Alert("", Note("old"));
  const int plainHeight = HeightOf(alert);
  alert->setDataFormat("Rules", {{30, "One", 10}, {30, "Two", 10}, {30, "Three", 10}, {30, "Four", 10}});
  alert->setButton(true, "Agree", "");
  player.Wait(1);
  EXPECT_GT(HeightOf(alert), plainHeight);

  EXPECT_EQ(Alert("Leave?", Note("new")), alert);
  player.Settle();
  EXPECT_EQ(HeightOf(alert), plainHeight);
  for (const char* shown : {"Question", "Leave?", "Cancel"}) EXPECT_TRUE(player.Sees(shown)) << shown;
  for (const char* gone : {"Rules", "Two", "Agree"}) EXPECT_FALSE(player.Sees(gone)) << gone;
  player.Tap("Confirm");
  EXPECT_EQ(notes, "new ");
}

TEST_F(BoxesTest, AnAlertIsDeclinedBesideTheBoxAndByTheBackKeyUnlessItIsLocked) {
  const struct {
    bool isLocked;
    const char* no;
    const char* notes;
  } cases[] = {{false, "", "no beside no back "}, {true, "No", "beside no back "}, {true, "", "beside back "}};
  for (const auto& each : cases) {
    notes.clear();
    for (const char* way : {"beside", "back"}) {
      const Ref<UIAlert> alert = Alert("Sure?", {});
      alert->setButton(each.isLocked, "Yes", each.no);
      player.Wait(1);
      if (way == std::string("beside"))
        player.Tap("UIAlert/back");
      else
        player.Back();
      Note(way)();
      if (player.Sees("Leave the game")) player.Back();  // past a locked alert the key asks whether to leave the game
      if (alert) alert->animClose();
      player.Wait(1);
    }
    EXPECT_EQ(notes, each.notes);
  }
}

TEST_F(BoxesTest, AScriptAsksThroughTheAlert) {
  if (!Lunvale::LuaManager::GetInstance()) StartScripts(player.world);
  RunScript(R"(
      local alert = Tolvane.GUtilUISuper.show("UIAlert", "UIAlert", {}, true)
      alert:setDataFormat("Festival", {UIAlert.UIAlertInfo(24, "Join the parade?", 0)})
      alert:setListener(function() Utils.answer = "joined" end, nil)
      alert:setButton(false, "Join", "Later"))");
  player.WaitFor("Join the parade?");
  player.Tap("Join");
  EXPECT_EQ(RunScript("return Utils.answer"), "joined");
}

TEST_F(BoxesTest, AMenuOpensAwayFromTheBottomAndReportsItsEntry) {
  for (const float y : {100.0f, -200.0f}) {
    const Ref<UIMenu> menu = Menu(y, {"Whisper", "Visit", "Block"});
    EXPECT_EQ(menu->Owner()->FindChild("btnMenu_0")->LocalPosition().y, y > 0 ? -40 : 160);
    EXPECT_EQ(menu->Owner()->FindChild("btnMenu_2")->LocalPosition().y, y > 0 ? -160 : 40);
    player.Tap(y > 0 ? "Visit" : "btnClose");
    player.Wait(1);
    EXPECT_FALSE(menu);
  }
  EXPECT_EQ(notes, "Visit");
  EXPECT_FALSE(Menu(0, {}));
}

TEST_F(BoxesTest, ASecondTipClosesWithTheTimerOfTheFirst) {
  const auto box = UITool::GetPanel<CommonTipsBox>("UI/Prefab/Common/TipsBox", AssetsManager::AssetsType::UIPrefab);
  box->OpenPanel("First");
  player.Wait(0.5f);
  box->OpenPanel("Second");
  player.Wait(0.4f);
  EXPECT_TRUE(player.Sees("Second"));
  player.Wait(0.2f);
  EXPECT_FALSE(player.Sees("Second"));
  box->OpenPanel("Second");
  player.Tap("TipsBox/back");
  EXPECT_FALSE(box->IsOpen());
}

TEST_F(BoxesTest, AnEndOfFrameActionRunsOnceAlsoOneQueuedByAnother) {
  UIEffectControl& host = UIEffectControl::GetInstance();
  const Function later = Note("later");
  const Function cancelled = Note("cancelled");
  const Function first = [&] {
    host.CallEndOfFrameOnce(later);
    notes += "first ";
    throw std::runtime_error("torn");
  };
  player.Expect("torn");
  for (const Function& action : {first, cancelled, first}) host.CallEndOfFrameOnce(action);
  host.CancelEndOfFrame(cancelled);
  player.world.Steps(1);
  EXPECT_EQ(notes, "first later ");
  player.world.Steps(2);
  EXPECT_EQ(notes, "first later ");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
