#include <gmock/gmock.h>

#include "core/GuideEvents.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "support/TestScripts.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/framework/panels/UIConfigItemManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;
using namespace Mirel::View::Panel;

class ButtonsTest : public testing::Test {
 protected:
  Function Note(std::string word) {
    return [this, word] { notes += word + ' '; };
  }
  void ShowPair(const std::string& keys = "") {
    player.Show(R"({"name": "a", "template": "ui/kit/button", "position": [-200, 0, 0])" + keys +
                R"(}, {"name": "b", "template": "ui/kit/button", "position": [200, 0, 0])" + keys + "}");
    a = player.Part<ButtonEx>("a");
    b = player.Part<ButtonEx>("b");
    a->onClick.Add(Note("a"));
    b->onClick.Add(Note("b"));
  }
  void ShowArea(const std::string& component) {
    player.Show(R"({"name": "a", "template": "ui/kit/area", "width": 200, "components": [)" + component + "]}");
  }
  // Returns the notes of one press on "a".
  std::string Press(float seconds, float movedPixels = 0) {
    const Vec2 from = player.PixelOf("a");
    const Vec2 to = from + Vec2(movedPixels, 0);
    player.FingerDown(from);
    if (movedPixels != 0) player.FingerMove(to);
    player.Wait(seconds);
    player.FingerUp(to);
    return std::exchange(notes, "");
  }

  Stagehand player;
  Ref<ButtonEx> a, b;
  std::string notes;
};

TEST_F(ButtonsTest, OneClickIsHandledAtATime) {
  ShowPair();
  a->onClick.Add({b.Get(), &ButtonEx::InvokeOnClickEvent});
  player.Tap("a");
  player.Tap("b");
  EXPECT_EQ(notes, "a b ");
}

TEST_F(ButtonsTest, AHandlerThatThrowsBlocksNothing) {
  ShowPair();
  const Function broken = [] { throw std::runtime_error("torn"); };
  a->onClick.Add(broken);
  a->onlongPress.Add(broken);
  player.Expect("torn");
  player.Tap("a");
  player.Tap("b");
  player.Hold("a", 1.2f);
  player.Tap("b");
  EXPECT_EQ(notes, "a b a b ");
}

TEST_F(ButtonsTest, AWindowThatFadesOutTakesNoSecondAnswer) {
  player.Show(R"({"name": "window", "template": "ui/kit/overlay", "components": [{"type": "UIPanelSingle"}],
                  "children": [{"name": "box", "children": [{"name": "yes", "template": "ui/kit/button"}]}]})");
  const Ref<UIPanelSingle> window = player.Part<UIPanelSingle>("window");
  const Ref<ButtonEx> yes = player.Part<ButtonEx>("window/box/yes");
  yes->onClick.Add(Note("yes"));
  yes->onClick.Add({window, [window] { window->ClosePanel({}); }});
  for (int opening = 0; opening < 2; ++opening) {
    window->OpenPanel(nullptr);
    player.Wait(0.5f);
    yes->InvokeOnClickEvent();
    player.Wait(0.05f);
    yes->InvokeOnClickEvent();
    player.Wait(0.5f);
  }
  EXPECT_EQ(notes, "yes yes ");
}

TEST_F(ButtonsTest, OfADoubleClickThatSendsOnlyTheFirstCounts) {
  using namespace Mirel::Data::NetIO;
  ShowPair();
  a->onClick.Add(
      [id = 0]() mutable { ProtocolManager::GetInstance().AddMsgIntoPool(++id, std::make_shared<NetMsgBase>()); });
  const auto click = [this](const char* button, int times, float pause) {
    player.Wait(1);
    for (int i = 0; i < times; ++i) {
      player.Touch(button);
      player.Wait(pause);
    }
    return std::exchange(notes, "");
  };
  EXPECT_EQ(click("stage/a", 2, 0.2f), "a ");
  EXPECT_EQ(click("stage/a", 2, 0.4f), "a a ");
  EXPECT_EQ(click("stage/a", 5, 0.2f), "a a a a ") << "pressed again and again";
  EXPECT_EQ(click("stage/b", 2, 0.2f), "b b ") << "it sends nothing";
}

TEST_F(ButtonsTest, DuringALessonOnlyTheAwaitedButtonActs) {
  ShowPair(R"(, "btnType": "confirmpanel_ok")");  // the latest is found by it
  Framework::Event::EventEngine::NewListener_UIGuide<Event::BtnClickUIEvent>(
      [this](const Event::BtnClickUIEvent& click) { notes += "lesson:" + click.btnObjName + ' '; });
  const TestLessons lessons;
  lessons.Executor().isLessonRunning = true;
  player.Tap("b");
  EXPECT_EQ(notes, "") << "the lesson waits for nothing yet";

  lessons.Await("confirmpanel_ok");
  player.Wait(1);
  player.Tap("a");
  player.Tap("b");
  player.Tap("a");
  EXPECT_EQ(notes, "b lesson:b a ");
}

TEST_F(ButtonsTest, ALongPressNeedsASecondWithinTenPixels) {
  ShowPair();
  a->onClick.Clear();
  a->onlongPress.Add(Note("long"));
  EXPECT_EQ(Press(1.1f, 10), "long ");
  EXPECT_EQ(Press(1.1f, 10.5f), "");
  EXPECT_EQ(Press(0.9f), "");
  player.Wait(1);
  EXPECT_EQ(notes, "");
}

TEST_F(ButtonsTest, PressedSpriteNames) {
  EXPECT_EQ(ButtonEx::GetPressed("Tab_Normal", true), "Tab_Pressed");
  EXPECT_EQ(ButtonEx::GetPressed("Tab_Pressed", false), "Tab_Normal");
  EXPECT_EQ(ButtonEx::GetPressed("Normal_Normal", true), "Pressed_Pressed");
  EXPECT_EQ(ButtonEx::GetPressed("Tab_normal", true), "");
  EXPECT_EQ(ButtonEx::GetPressed("Normal", true), "");
}

TEST_F(ButtonsTest, AGroupBehavesLikeTabs) {
  ShowPair(R"(, "group": "tabs", "children": [{"name": "Normal"}, {"name": "Disabled"}])");
  const auto shown = [&] {
    std::string paths;
    for (const char* path : {"a/Normal", "a/Disabled", "b/Normal", "b/Disabled"}) {
      if (player.Part(path)->ActiveSelf()) paths += std::string(path) + ' ';
    }
    return paths;
  };
  a->SetState(ButtonEx::Normal, false);
  player.Tap("a");
  player.Tap("b");
  EXPECT_EQ(shown(), "a/Normal b/Disabled ");
  EXPECT_EQ(notes, "a b ") << "a tab that is shown as disabled can be clicked";
  b->SetState(ButtonEx::Normal, false);
  EXPECT_EQ(shown(), "a/Disabled b/Normal ");
}

TEST_F(ButtonsTest, LessonsFindButtonsByKey) {
  const ButtonExRegCenter& registry = ButtonExRegCenter::GetInstance();
  player.Expect("按钮没有填写 typeKey, obj=nameless");
  const Ref<SceneObject> stage = player.Show(R"(
      {"name": "cell", "template": "ui/kit/button", "btnType": "mainmap_icons", "btnTypeKey": "3,4"},
      {"name": "nameless", "template": "ui/kit/button", "btnType": "mainmap_icons"},
      {"name": "item", "template": "ui/kit/button", "btnType": "bag_item", "btnTypeKey": "3001"},
      {"name": "plain", "template": "ui/kit/button"},
      {"name": "earlier", "template": "ui/kit/button", "btnType": "root_draw"},
      {"name": "draw", "template": "ui/kit/button", "btnType": "root_draw"})");
  const auto find = [&](const char* key) {
    const Ref<SceneObject> button = registry.GetBtnObj(key, true);
    return button ? button->Name() : "none";
  };
  EXPECT_EQ(find("mainmap_icons:3") + find("mainmap_icons:4"), "cellcell");
  EXPECT_EQ(find("mainmap_icons") + find("mainmap_icons:"), "nonenone");
  EXPECT_EQ(find("bag_item") + find("bag_item:3001"), "itemitem");
  EXPECT_EQ(find("root_draw") + find("drone_daily3"), "drawdraw");
  EXPECT_EQ(find("Empty"), "none");
  player.Part("draw")->SetActive(false);
  EXPECT_EQ(find("root_draw"), "earlier");
  ScreenTools::SetKey(player.Part("cell")->Get<ButtonEx>(), 5);
  EXPECT_EQ(find("mainmap_icons:5") + find("mainmap_icons:3"), "cellnone");
  engine::Destroy(stage);
  EXPECT_EQ(find("root_draw"), "none");
}

TEST_F(ButtonsTest, TheTutorialHidesOrDisablesAPanelsButtons) {
  struct Screen : CommonScenePanel {
    using CommonScenePanel::btnList;
  } screen;
  ShowPair();
  a->btnType = UIBtnType::root_task;
  b->btnType = UIBtnType::root_guild;
  screen.btnList = {a, b};
  UIConfigItemManager::GetInstance().id2ConfigMap = {{100013, UIConfigState::Invisible},
                                                     {100019, UIConfigState::Disable}};
  screen.InitConfigItemBeforeOpen();
  EXPECT_FALSE(a->Owner()->ActiveSelf());
  EXPECT_TRUE(b->Owner()->ActiveSelf() && !b->IsEnabled());
}

TEST_F(ButtonsTest, ScriptsNameAndClickAButton) {
  ShowPair();
  StartScripts(player.world);
  RunScript("button = SceneObject.Find('stage/b'):Get('ButtonEx') button.BtnName = 'Buy' button:InvokeOnClickEvent()");
  EXPECT_EQ(notes, "b ");
  EXPECT_EQ(b->Owner()->GetInChildren<engine::Label>()->Text(), "Buy");
}

TEST_F(ButtonsTest, ClickLongPressAndDragAreToldApart) {
  ShowArea(R"({"type": "OnLongPressButton"})");
  const auto button = player.Part<OnLongPressButton>("a");
  button->speedCurve.keys = {{0, 0}, {0.1f, 5.5f}};
  button->OnClickEvent = Note("click");
  button->OnBeginEvent = Note("begin");
  button->OnEndEvent = Note("end");
  button->OnTickEvent = [this](int step) { notes += std::to_string(step) + ' '; };
  EXPECT_EQ(Press(0.3f), "click ");
  EXPECT_EQ(Press(1.27f), "begin 1 5 5 end ");
  EXPECT_EQ(Press(0.3f, 30), "");
  EXPECT_EQ(Press(1.3f, 30), "");

  player.FingerDown(player.PixelOf("a"));
  player.Wait(0.85f);
  button->SetEnabled(false);
  player.Wait(1);
  EXPECT_EQ(std::exchange(notes, ""), "begin 1 end ");
  player.FingerUp(player.PixelOf("a"));

  button->SetEnabled(true);
  engine::EventListener::Get(button->Owner())->onPress +=
      [](Ref<SceneObject>, bool) { engine::UiEvents::Touch().clickRule = engine::ClickRule::Never; };
  EXPECT_EQ(Press(0.3f), "") << "the finger has only stopped a list";
}

TEST_F(ButtonsTest, AHoldFiresOnceUnlessTheFingerLeaves) {
  ShowArea(R"({"type": "HoldableButton"})");
  player.Part<HoldableButton>("a")->onHold = [this](Ref<SceneObject> held) { notes += "hold:" + held->Name(); };
  EXPECT_EQ(Press(1.4f), "");
  EXPECT_EQ(Press(4), "hold:a");
  player.FingerDown({5, 5}, 1);  // another thumb
  EXPECT_EQ(Press(4), "hold:a");
  player.FingerUp({5, 5}, 1);
  EXPECT_EQ(Press(2, 30), "");
}

TEST_F(ButtonsTest, APressShowsAPanelAndRecoloursLabels) {
  player.Show(R"({"name": "hint", "template": "ui/kit/text", "active": false},
      {"name": "a", "template": "ui/kit/area", "components": [{"type": "OnPressButton", "controlPanel": "hint"},
          {"type": "ChangeLabelColor", "label": ["hint"], "label_color_press": "#FF0000"}]})");
  const auto hint = player.Part<engine::Label>("hint");
  player.Hold("a", 0.1f, [&] { EXPECT_TRUE(hint->Owner()->ActiveSelf() && hint->Tint().g == 0); });
  EXPECT_TRUE(!hint->Owner()->ActiveSelf() && hint->Tint().g == 1);
}

}  // namespace
}  // namespace Tolvane
