#include "ui/framework/tips/TipsPanel.h"

#include <gmock/gmock.h>

#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "support/Stagehand.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class TipsPanelTest : public testing::Test {
 protected:
  TipsPanelTest() {
    player.Show(R"({"name": "icon", "template": "ui/kit/area"})");
    engine::EventListener::Get(player.Part("icon"))->onPress += [this](Ref<SceneObject> icon, bool down) {
      if (down) TipsPanel::GetInstance()->OpenPanel(data, icon);
    };
  }
  engine::Box2 TipArea() {
    player.world.Steps(2);
    return *OnScreen::AreaOf(*engine::FindFirst<TipsBase>()->Owner()->FindChild(TipsBase::BG)->Get<engine::Sprite>());
  }

  Stagehand player;
  TipsDataPtr data = std::make_shared<GeneralTipsData>("A lantern");
};

TEST_F(TipsPanelTest, ATipFollowsItsTargetStaysOnTheScreenAndGoesWithTheFinger) {
  player.Hold("icon", 0.2f, [&] {
    EXPECT_TRUE(player.Sees("A lantern"));
    const engine::Box2 first = TipArea();
    EXPECT_GT(first.min.y, player.PixelOf("icon").y);
    player.Part("icon")->SetLocalPosition({100, -50, 0});
    EXPECT_NEAR(glm::distance(TipArea().min, first.min + Vec2(100, -50)), 0, 1);
    player.Part("icon")->SetLocalPosition({640, 350, 0});
    EXPECT_NEAR(TipArea().max.x, OnScreen::Whole().max.x, 1);
    EXPECT_LT(TipArea().max.y, player.PixelOf("icon").y) << "clear of its target and of a title bar";
  });
  EXPECT_FALSE(player.Sees("A lantern"));
}

TEST_F(TipsPanelTest, ANewTipReplacesTheOldOneAndFitsItsText) {
  player.Tap("icon");  // closed before it has faded in
  EXPECT_FALSE(TipsPanel::GetInstance()->Owner()->ActiveSelf());
  data = std::make_shared<GeneralTipsData>(
      "Lanterns burn all night on the isles, and their keepers never let a single one go out.");
  player.Hold("icon", 0.2f, [&] {
    EXPECT_EQ(TipsPanel::GetInstance()->tipsContainer->ChildCount(), 1);
    EXPECT_NEAR(TipArea().Size().y, engine::FindFirst<GeneralTips>()->desc->Height() + 40, 2);
  });
}

TEST_F(TipsPanelTest, ATipWithoutATemplateShowsNothing) {
  struct Unknown : TipsBaseData {
    std::string GetPrefabPath() const override { return "UI/Prefab/Tips/Unknown"; }
  };
  data = std::make_shared<Unknown>();
  player.Expect("tips/unknown");
  player.Expect("找不到tips预设:UI/Prefab/Tips/Unknown");
  player.Hold("icon", 0.2f, [&] { EXPECT_FALSE(engine::FindFirst<TipsBase>()); });
  EXPECT_FALSE(TipsPanel::GetInstance()->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
