#include <gmock/gmock.h>

#include "core/GlobalEnum.h"
#include "engine/input/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "features/gacha/retired/Lottery.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "support/SampleSession.h"
#include "support/TestTables.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/retired/ResourceDetail.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

Ref<SceneObject> Made(const char* name, Ref<SceneObject> parent = {}) { return SceneObject::Create(name, parent); }
Ref<engine::Label> MadeLabel(const char* name) { return Made(name)->Add<engine::Label>(); }

TEST(RetiredDrawsTest, TheTwoPoolsDrawForThemselvesAndLightTheirWeapons) {
  SampleSession session;
  MainSceneManager::Setup();
  const Ref<SceneObject> object = Made("Lottery");
  object->SetActive(false);
  object->Add<DrawSystemManagerView>();
  const Ref<Lottery> screen = object->Add<Lottery>();
  screen->needGoldLabel = MadeLabel("price");
  screen->weaponEffs = {Made("weapon")};
  const Ref<SceneObject> plain = Made("SR_light", screen->weaponEffs[0]),
                         rare = Made("SSR_light", screen->weaponEffs[0]);
  object->SetActive(true);

  screen->OpenPanel(nullptr);
  session.world.Steps(31);
  EXPECT_EQ(screen->needGoldLabel->Text(), "Free6/6");
  screen->OnDrawButtonClick(*Made("Button_GoldDraw"));
  session.world.Steps(5);
  EXPECT_EQ(screen->state, 5);
  EXPECT_EQ(CurrentPlayer().FreeGoldDrawTime(), 1);

  DrawSystemManagerViewModel& draws = *engine::ViewModelContainer::Current().Find<DrawSystemManagerViewModel>();
  draws.ExtraWeapon.Add({static_cast<int>(GlobalEnum::ResType::Weapon), 2301, 0, 1});  // an SSR
  screen->DrawFinish();
  EXPECT_FALSE(plain->ActiveSelf());
  EXPECT_TRUE(rare->ActiveSelf());
}

TEST(RetiredDrawsTest, ACountdownHasEightLetters) {
  EXPECT_EQ(Lottery::TimeString(7 * 3600 + 5 * 60 + 9), "07:05:09");
  EXPECT_EQ(Lottery::TimeString(25 * 3600), "1.01:00:");
}

TEST(RetiredDrawsTest, TheOddsOfAKindOfPools) {
  engine::World world;
  UseTables({{"Dictionary", "ID,content_chinese\n10401,One in ten\n10402,Festival\n10403,One in five"}});
  const Ref<SceneObject> object = Made("odds");
  const Ref<DrawProbPanel> odds = object->Add<DrawProbPanel>();
  odds->probLabel = MadeLabel("odds");
  odds->overviwe = MadeLabel("overview");
  odds->OpenPanel(LuckDrawTypes::BigActivity);
  EXPECT_EQ(odds->probLabel->Text() + ", " + odds->overviwe->Text(), "One in five, Festival");
  odds->OpenPanel(LuckDrawTypes::Diamond);
  EXPECT_EQ(odds->probLabel->Text() + ", " + odds->overviwe->Text(), "One in ten, ");
}

TEST(RetiredDrawsTest, AButtonIsShiftedWithItsPlace) {
  engine::World world;
  engine::Screen::Set(1500, 750);
  const Ref<SceneObject> panel = Made("panel"), button = Made("button", panel);
  button->SetActive(false);
  button->SetLocalPosition({100, 40, 0});
  button->Add<LuckDrawButtonOffset>()->panel = panel->Add<engine::Panel>();
  button->SetActive(true);
  EXPECT_EQ(button->LocalPosition(), Vec3(20, 0, 0));
}

TEST(RetiredDrawsTest, ContentMayHoldTheDetailOfAResource) {
  engine::World world;
  const Ref<SceneObject> detail = Made("detail");
  const Ref<RESP_PropItem> item = Made("item", detail)->Add<RESP_PropItem>();
  detail->Add<RESP_Detail>()->items = {item};
  const Ref<SceneObject> copy = engine::Instantiate(detail);
  EXPECT_EQ(copy->Get<RESP_Detail>()->items[0]->Owner(), copy->FindChild("item"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
