#include "ui/framework/GUtilUISuper.h"

#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "engine/types/TypeRegistry.h"
#include "engine/ui/Sprite.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/retired/TimerUtils.h"

namespace Tolvane {

// It borrows the menu's template, whose controls are "btnClose" and "btnMenu_0".
struct NotingWindow : GUtilUISuper {
  void btnClose() { notes += "close "; }
  void btnItem(const std::vector<std::string>& sArgs) { notes += fmt::format("item({}) ", fmt::join(sArgs, ",")); }
  void btnItemMouseDown(const std::vector<std::string>& sArgs) { notes += "down" + sArgs[0] + ' '; }
  static void Describe(engine::TypeInfo<NotingWindow>& type) { METHODS(btnClose, btnItem, btnItemMouseDown); }

  std::string notes;
};

namespace {

class GUtilUISuperTest : public testing::Test {
 protected:
  GUtilUISuperTest() {
    engine::TypeRegistry::Instance().Add<NotingWindow>();
    window = Show();
    item = window->Owner()->FindChild("btnMenu_0");
    item->SetName("btnItem_3");
  }
  static Ref<NotingWindow> Show(bool isSingle = true) {
    return GUtilUISuper::show<NotingWindow>("UIMenu", {}, isSingle);
  }

  Stagehand player;
  Ref<NotingWindow> window;
  Ref<SceneObject> item;
};

TEST_F(GUtilUISuperTest, ControlsReachMethodsByTheirNames) {
  player.Tap("btnItem_3");
  player.Tap("btnClose");
  EXPECT_EQ(std::exchange(window->notes, ""), "down3 item(3) close ");

  const Ref<SceneObject> copy = GUtilUISuper::cloneObject(item, "btnItem_2_a (Clone)");
  copy->SetLocalPosition({-200, 0, 0});
  window->initListener();
  player.Tap(copy);
  window->doneEventListener("btnItem_y_btnItem_z");
  window->doneEventListener("btnUnknown_1");
  EXPECT_EQ(window->notes, "down2 item(2,a) item(y,z) ");
}

TEST_F(GUtilUISuperTest, DuringALessonOnlyTheAwaitedControlIsForwarded) {
  window->addButtonEx(item)->btnType = UIBtnType::battleui_pausebutton;
  TestLessons().Await("battleui_pausebutton");
  player.Wait(1);
  player.Tap("btnClose");
  player.Tap("btnItem_3");
  EXPECT_EQ(window->notes, "down3 item(3) ");
}

TEST_F(GUtilUISuperTest, AButtonNamedAfterItHasStartedIsFoundByLessons) {
  player.world.Steps(2);
  window->addButtonEx(item)->btnType = UIBtnType::battleui_pausebutton;
  player.world.Steps(2);
  EXPECT_EQ(ButtonExRegCenter::GetInstance().GetBtnObj("battleui_pausebutton", true), item);
}

TEST_F(GUtilUISuperTest, WindowsAreFoundReusedAndClosedByClass) {
  EXPECT_EQ(Show(), window);
  const Ref<NotingWindow> second = Show(false);
  const Ref<NotingWindow> bare = GUtilUISuper::showNew<NotingWindow>("Marker");
  EXPECT_EQ(bare->Owner()->Parent(), GUtilUISuper::anchorTopLeft());
  engine::Destroy(window->Owner());
  EXPECT_THAT(GUtilUISuper::getUIs<NotingWindow>(), testing::ElementsAre(second, bare));
  GUtilUISuper::close<NotingWindow>();
  EXPECT_FALSE(second || bare || GUtilUISuper::getUI<NotingWindow>());

  player.Expect("uiprefab/nowhere");
  EXPECT_FALSE(GUtilUISuper::show<NotingWindow>("Nowhere"));
}

TEST_F(GUtilUISuperTest, CreatedSpritesAreNumberedAndTakeTheirPicturesSize) {
  const int next = MngrUI::IDSign() + 1;
  const auto sprite = GUtilUISuper::createSprite(item, "UI/Atlas/ItemIcon/Item00/Item00", "Item00_002");
  EXPECT_EQ(sprite->Owner()->Name(), fmt::format("_createSprite_{}", next));
  EXPECT_EQ(sprite->Depth(), next + 21);
  EXPECT_EQ(sprite->Width(), 96);
}

TEST(TimerUtilsTest, TheLastElapseCompletes) {
  engine::World world;
  std::string notes;
  const auto timer = Mirel::View::Panel::TimerUtils::GetInstance();
  timer->OnElapsed = [&] { notes += "tick "; };
  timer->OnComplete = [&] { notes += "end "; };
  timer->Start(100, 3);
  world.Steps(30);
  EXPECT_EQ(notes, "tick tick end ");
}

}  // namespace
}  // namespace Tolvane
