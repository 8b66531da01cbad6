#include <gmock/gmock.h>

#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Widget.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/KindButton.h"
#include "features/gacha/pools/LotteryAdPanel.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/login/OtherEditions.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;

// The pools from top to bottom.
std::vector<std::string> Row() {
  std::vector<Ref<LFP_KindButton>> buttons = engine::FindAll<LFP_KindButton>();
  std::ranges::sort(buttons, std::greater(), [](const auto& button) { return button->Owner()->Position().y; });
  std::vector<std::string> names;
  for (const auto& button : buttons) names.push_back(button->kindNameLabel->Text());
  return names;
}

// The kinds of the balls that are shown, and the names whose details are.
std::vector<LuckDrawTypes> Balls() {
  std::vector<LuckDrawTypes> kinds;
  for (const auto& ball : engine::FindAll<CrystalBallButton>()) kinds.push_back(ball->drawType);
  return kinds;
}
std::vector<std::string> Chosen() {
  std::vector<std::string> names;
  for (const auto& button : engine::FindAll<LFP_KindButton>()) {
    if (button->details->ActiveInHierarchy()) names.push_back(button->kindNameLabel2->Text());
  }
  return names;
}

// The parts that tell what the chosen pool gives.
std::vector<std::string> Offer() {
  std::vector<std::string> parts;
  for (const Ref<SceneObject>& part : engine::FindFirst<LotteryAdPanel>()->Owner()->Children()) {
    if (part->ActiveSelf()) parts.push_back(part->Name());
  }
  return parts;
}

TEST(DrawScreenTest, TheCentredPoolIsTheChosenOne) {
  Player player;
  player.EnterLobby();
  player.Tap("summon");
  EXPECT_THAT(Row(), ElementsAre("Harbour", "Lighthouse", "Stars"));
  EXPECT_THAT(Chosen(), ElementsAre("Lighthouse")) << "at first the second one";
  EXPECT_THAT(Balls(), ElementsAre(LuckDrawTypes::OperatingActivity));
  EXPECT_THAT(Offer(), ElementsAre("content"));
  EXPECT_TRUE(player.Sees("SSR guaranteed within"));

  player.Tap("Harbour");
  EXPECT_THAT(Chosen(), ElementsAre("Harbour"));
  EXPECT_THAT(Balls(), ElementsAre(LuckDrawTypes::Gold));
  EXPECT_THAT(Offer(), ElementsAre("gold"));
  EXPECT_FALSE(player.Sees("SSR guaranteed within"));
  player.Drag("Harbour", {0, 260});
  EXPECT_THAT(Chosen(), ElementsAre("Stars"));
  EXPECT_THAT(Offer(), ElementsAre("premium"));

  player.Back();
  player.Tap("summon");
  EXPECT_THAT(Chosen(), ElementsAre("Stars")) << "it remembers";
  player.Back();
  const auto open = [&player](LuckDrawTypes kind, int sort) {
    ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_SCENE, std::make_shared<LotteryNewPanelData>(kind, sort));
    player.Wait(1);
    const auto chosen = Chosen();
    player.Back();
    return chosen;
  };
  EXPECT_THAT(open(LuckDrawTypes::OperatingActivity, -1), ElementsAre("Lighthouse"));
  EXPECT_THAT(open(LuckDrawTypes::OperatingActivity, 77), ElementsAre("Lighthouse")) << "there is no such pool";
  EXPECT_THAT(open(LuckDrawTypes::Gold, 0), ElementsAre("Harbour"));
}

TEST(DrawScreenTest, TheWayBackLeadsToThePoolThatWasChosenLast) {
  Player player;
  player.EnterLobby();
  ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_SCENE,
                    std::make_shared<LotteryNewPanelData>(LuckDrawTypes::OperatingActivity));
  player.Tap("Harbour");
  ScreenTools::GoTo(ScreenTools::UISceneID::SHOP_SCENE);
  player.Settle();
  player.Back();
  player.Settle();
  EXPECT_THAT(Chosen(), ElementsAre("Harbour"));
}

TEST(DrawScreenTest, PricesFollowThePurseAndARefusalIsTold) {
  Player player;
  player.EnterLobby();
  player.Tap("summon");
  player.Tap("Harbour");
  EXPECT_TRUE(player.Sees("Free (6/6)"));
  CurrentPlayer().SetFreeGoldDrawTime(6);
  player.Wait(0.1f);
  EXPECT_TRUE(player.Sees("10,000"));
  CurrentPlayer().SetGold(9'999);
  player.Tap("Draw 1");
  EXPECT_TRUE(player.WaitFor("You need more gold for this draw."));
  EXPECT_EQ(LotteryNewPanel::currentDrawInfo()->state, 1);
  EXPECT_THAT(Chosen(), ElementsAre("Harbour"));
}

TEST(DrawScreenTest, NoDrawBeginsWhileARequestIsUnderWay) {
  Player player;
  player.EnterLobby();
  player.Tap("summon");
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::GetServerTime>());
  player.Touch("Draw 1");
  player.Wait(3);
  EXPECT_TRUE(player.Sees("Draw 1"));
}

TEST(DrawScreenTest, ALessonHasTwoPoolsThatStandStill) {
  Player player;
  player.EnterLobby();
  auto& lessons = Guide::GuideLessonExecutor::GetInstance();
  lessons.isLessonRunning = true;
  ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_SCENE);
  player.Wait(1);
  EXPECT_THAT(Row(), ElementsAre("Harbour", "Stars"));
  player.Drag("Stars", {0, -150});
  EXPECT_THAT(Chosen(), ElementsAre("Stars"));
  lessons.isLessonRunning = false;
}

TEST(DrawScreenTest, KoreansAgreeToThePrice) {
  Player player({.options = {{"channelId", "80"}}});
  OtherEditions::EnterLobbyInKorea(player);
  player.Tap("summon");
  const auto asks = [&player](LuckDrawTypes kind, DrawCountTypes count) {
    bool isDrawn = false;
    DrawInfo pool(kind, 0, nullptr);
    pool.SetState(count);
    LotteryNewPanel::Reconfirm(pool, [&isDrawn] { isDrawn = true; });
    if (isDrawn) return false;
    player.Tap("box/remind");
    player.Tap("box/yes");
    EXPECT_TRUE(isDrawn);
    return true;
  };
  EXPECT_FALSE(asks(LuckDrawTypes::Diamond, DrawCountTypes::One)) << "it is free";
  EXPECT_TRUE(asks(LuckDrawTypes::Diamond, DrawCountTypes::Ten));
  EXPECT_FALSE(asks(LuckDrawTypes::Diamond, DrawCountTypes::Ten)) << "not again";
  EXPECT_TRUE(asks(LuckDrawTypes::Gold, DrawCountTypes::Ten)) << "another currency";
}

// The balls

class CrystalBallTest : public testing::Test {
 protected:
  CrystalBallTest() {
    ball->SetActive(false);
    picture = SceneObject::Create("picture", ball)->Add<engine::Widget>();
    picture->SetDepth(7);
    button = ball->Add<CrystalBallButton>();
    ball->SetActive(true);
  }

  engine::World world;
  Ref<SceneObject> ball = SceneObject::Create("ball");
  Ref<engine::Widget> picture;
  Ref<CrystalBallButton> button;
};

TEST_F(CrystalBallTest, OneFurtherBackIsDrawnBelow) {
  for (const auto& [y, depth] : {std::pair(0.25f, 7 - 250), std::pair(-0.1f, 7 + 100)}) {
    ball->SetPosition({0, y, 0});
    world.Steps(1);
    EXPECT_EQ(picture->Depth(), depth);
  }
}

TEST_F(CrystalBallTest, ANewTurnEndsTheOneBefore) {
  std::vector<float> arrivals;
  button->OnMoveComplete = [&arrivals](Ref<CrystalBallButton> moved) { arrivals.push_back(moved->angle); };
  button->SetAngle(90, 0);
  EXPECT_THAT(arrivals, ElementsAre(90));
  button->SetAngle(180, 1);
  world.Steps(10);
  EXPECT_GT(button->angle, 90);
  button->SetAngle(0, 0.2f);
  EXPECT_THAT(arrivals, ElementsAre(90, 180));
  world.Steps(10);
  EXPECT_THAT(arrivals, ElementsAre(90, 180, 0));
}

TEST_F(CrystalBallTest, PlacesStandOnARing) {
  const auto place = ball->Add<CrystalBallPos>();
  place->SetAngle(270, 1);
  EXPECT_NEAR(glm::distance(ball->LocalPosition(), Vec3(0, 0, -350)), 0, 0.1f);
  place->SetAngle(150, 0);
  EXPECT_NEAR(glm::distance(ball->LocalPosition(), Vec3(-303.1f, 0, 175)), 0, 0.1f);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
