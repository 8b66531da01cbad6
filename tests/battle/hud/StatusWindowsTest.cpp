// Clock, automatic combat, heads, arrows, banners, tips and the stick, on the shipped templates.
#include <glm/geometric.hpp>

#include "battle/hud/HudBattle.h"
#include "battle/hud/status/UIBattleAutoButton.h"
#include "battle/hud/status/UIBattleHeadNPC.h"
#include "battle/hud/status/UIBattleSkillUnAnim.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/hud/status/UIMonsterOutScreen.h"
#include "battle/hud/stick/JoyStick.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/NextZoneArrow.h"
#include "battle/skills/StateVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Panel.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "support/OnScreen.h"
#include "ui/framework/KitColors.h"
#include "ui/widgets/HalfColorUISprite.h"
#include "ui/widgets/LabelTips.h"

namespace Tolvane {
namespace {

using engine::InputEvent;
using Mirel::Level::BattleQuestManager;
using testing::ElementsAre;
using AutoCombat = MngrData::AutoCombat;

class StatusWindows : public HudBattle {
 protected:
  void Touch(InputEvent::Kind kind, Vec2 pixel, int finger = 0) {
    engine::Input::Feed({.kind = kind, .finger = finger, .position = pixel});
    Steps(1);
  }

  template <class Window>
  void Tap(std::string_view control) {
    const Vec2 pixel = OnScreen::TapPointOf(GUtilUISuper::getUI<Window>()->Owner()->FindChild(control));
    Touch(InputEvent::Down, pixel);
    Touch(InputEvent::Up, pixel);
    Steps(1);
  }

  static std::string Clock() {
    std::string digits;
    for (const char* digit : {"time/m0", "time/m1", "time/s0", "time/s1"})
      digits += Part(GUtilUISuper::getUI<UIBattleTime>(), digit)->SpriteName().back();
    return digits;
  }

  void StartWithTimeLimit(int seconds, int losingTrigger = 0) {
    UseLevel(TestLevel::Of(TestLevel::Wave("One"), "",
                           fmt::format(R"("Triggers": [{{"type": "TimeLimit", "param": ["{}"]}}],
        "WinJudgement": [-1, -1, -1, -1, -1, -1, -1, -1, -1], "LoseJudgement": [{}, -1, -1, -1, -1, -1, -1, -1, -1])",
                                       seconds, losingTrigger)));
    Start();
    Steps(10);
  }

  static AutoCombat AutoMode() { return MngrData::instance().AutoCombatMode(); }
  static bool Sees(std::string_view text) { return !OnScreen::Find(text).empty(); }
};

TEST_F(StatusWindows, TheClockRunsWithTheFightAndTurnsRoseAtTwentySeconds) {
  StartWithTimeLimit(65);
  const auto window = GUtilUISuper::getUI<UIBattleTime>();
  EXPECT_EQ(Clock(), "0105");
  EXPECT_THAT(TextOf(window, "labelWave"), testing::EndsWith("Zone [-][b]0/2"));
  EnterZone(0);
  ASSERT_TRUE(StepUntil([] { return Clock() == "0021"; }, 50));
  EXPECT_EQ(Part(window, "time/s0")->Tint(), (Color{1, 1, 1, 1}));
  EXPECT_THAT(TextOf(window, "labelWave"), testing::EndsWith("1/2"));

  ASSERT_TRUE(StepUntil([] { return Clock() == "0020"; }, 2));
  EXPECT_EQ(Part(window, "time/s0")->Tint(), Kit::kRose);
  PausePool::PauseButton();
  Wait(3);
  EXPECT_EQ(Clock(), "0020");
}

TEST_F(StatusWindows, ALimitThatDecidesNothingLeavesTheClockAtZero) {
  StartWithTimeLimit(3, -1);
  EnterZone(0);
  Wait(8);
  EXPECT_EQ(Clock(), "0000");
  EXPECT_TRUE(IsActive(GUtilUISuper::getUI<UIBattleTime>(), "time"));
}

TEST_F(StatusWindows, OfAHundredMinutesTwoDigitsShow) {
  StartWithTimeLimit(123 * 60 + 5);
  EXPECT_EQ(Clock(), "1205");
}

TEST_F(StatusWindows, ALevelWithoutALimitShowsInfinity) {
  UseLevel(TestLevel::Of(TestLevel::Wave("One")));
  Start();
  const auto window = GUtilUISuper::getUI<UIBattleTime>();
  EXPECT_FALSE(IsActive(window, "time"));
  EXPECT_EQ(Part(window, "Infinite")->Width(), 36);
}

TEST_F(StatusWindows, OnlyASingleFingerPauses) {
  Start();
  Touch(InputEvent::Down, {300, 300}, 1);
  Tap<UIBattleTime>("pause");
  EXPECT_FALSE(PausePool::AllPaused());
  Touch(InputEvent::Up, {300, 300}, 1);
  Steps(1);
  Tap<UIBattleTime>("pause");
  EXPECT_TRUE(PausePool::AllPaused());
}

TEST_F(StatusWindows, AutomaticCombatOpensByLevelAndVipRank) {
  Start();
  const int level = GameTables().GetConstant("CHARACTER_AUTO_FIGHT_LEVEL")->value3;
  const int rank = GameTables().GetConstant("CHARACTER_AUTO_FIGHT_VIP_RANK")->value3;
  const struct {
    int level, rank;
    const char* tip;
  } refusals[] = {{level - 1, rank, "AutoFightLEVEL"},
                  {level, rank - 1, "AutoFightVIPRank"},
                  {level - 1, rank - 1, "AutoFightLEVEL&VIPRank"}};
  for (const auto& refusal : refusals) {
    CurrentPlayer().SetLevel(refusal.level);
    CurrentPlayer().SetVip(refusal.rank);
    Tap<UIBattleAutoButton>("alpha/btnAuto");
    Wait(0.4f);
    EXPECT_TRUE(Sees(GameTables().GetNameStatic(refusal.tip))) << refusal.tip;
    EXPECT_EQ(AutoMode(), AutoCombat::None);
    Wait(4);
  }

  CurrentPlayer().SetLevel(level);
  CurrentPlayer().SetVip(rank);
  Tap<UIBattleAutoButton>("alpha/btnAuto");
  EXPECT_EQ(AutoMode(), AutoCombat::SemiAutomatic);
  Wait(0.4f);
  Tap<UIBattleAutoButton>("btnAutoCancel");
  EXPECT_EQ(AutoMode(), AutoCombat::None);
}

TEST_F(StatusWindows, TheSwitchesFollowTheSettingsButStayOutOfAHiddenHud) {
  Start();
  const auto window = GUtilUISuper::getUI<UIBattleAutoButton>();
  const auto cancelX = [&] { return window->Owner()->FindChild("btnAutoCancel")->LocalPosition().x + 1334 / 2; };
  const bool showedCutIns = MngrData::instance().IsSkillAnimShow();
  Tap<UIBattleAutoButton>("alpha/btnAnim");
  EXPECT_NE(MngrData::instance().IsSkillAnimShow(), showedCutIns);

  BattleUI::Screen()->HideUI();
  MngrData::instance().SetAutoCombatMode(AutoCombat::Automatic);
  Wait(0.5f);
  EXPECT_EQ(Part(window, "alpha/btnAuto/btnBG")->SpriteName(), "Button_Animation_Trusteeship_Retract");
  EXPECT_EQ(cancelX(), -500);
  BattleUI::Screen()->ShowUI();
  Wait(0.5f);
  EXPECT_EQ(cancelX(), -10);
}

TEST_F(StatusWindows, TheFirstChapterIsPlayedByHand) {
  MngrData::instance().SetAutoCombatMode(AutoCombat::Automatic);
  ChooseStory(3110001001);
  Start();
  EXPECT_EQ(AutoMode(), AutoCombat::None);
  EXPECT_FALSE(GUtilUISuper::getUI<UIBattleAutoButton>()->Owner()->ActiveSelf());
}

TEST_F(StatusWindows, HeadsShowWhoIsProtectedAndWhoHasFallen) {
  StartOn("LevelProtect.json");
  const auto ward = Meet("Ward");
  const auto strip = GUtilUISuper::getUI<UIBattleHeadNPC>();
  const auto iconOf = [&](Ref<Entity> unit) { return "TopLeft/offset/icon_" + unit->Owner()->Name(); };
  const std::string wardIcon = iconOf(ward), friendIcon = iconOf(Find("Friend"));
  EXPECT_EQ(Part(strip, wardIcon + "/iconBg")->SpriteName(), "Frame_Npc_Vip");
  EXPECT_TRUE(IsActive(strip, wardIcon + "/iconDef"));
  EXPECT_FALSE(IsActive(strip, friendIcon + "/iconDef"));
  EXPECT_EQ(Part(BarOf(Find("Friend")), "alpha/scrollHP")->SpriteName(), "HP_Common_Friendly");

  Tap<UIBattleHeadNPC>("TopLeft/btnShow");
  Tap<UIBattleHeadNPC>("TopLeft/btnShow");  // too soon
  SetHPRate(ward, 0.5f);
  Kill("Friend");
  Wait(2);
  EXPECT_EQ(strip->Owner()->FindChild("TopLeft/offset")->LocalPosition(), Vec3(170, -150, 0));
  EXPECT_EQ(Part(strip, wardIcon + "/scroll")->FillAmount(), 0.5f);
  EXPECT_FALSE(IsActive(strip, wardIcon + "/iconDeath"));
  EXPECT_TRUE(IsActive(strip, friendIcon + "/iconDeath"));

  strip->clearData();
  const auto summon = Find("Slime 1");
  summon->SetMaster(HeroEntity::instance);
  strip->addData(summon);
  const Ref<SceneObject> summonIcon = strip->Owner()->FindChild(iconOf(summon));
  Kill("Slime 1");
  Wait(0.5f);
  EXPECT_FALSE(summonIcon);
  EXPECT_EQ(strip->Owner()->Get<engine::Panel>()->Alpha(), 0);
}

TEST_F(StatusWindows, WhoRevivesHasOneHead) {
  StartOn("LevelProtect.json");
  const auto ward = Meet("Ward");
  const auto heads = GUtilUISuper::getUI<UIBattleHeadNPC>()->Owner()->FindChild("TopLeft/offset");
  const int count = heads->ChildCount();
  ward->GetState().isDeathImmue = 1;
  ward->SetHP(0);
  ASSERT_TRUE(StepUntil([&] { return !BarOf(ward); }) && StepUntil([&] { return BarOf(ward) != nullptr; }));
  EXPECT_EQ(heads->ChildCount(), count);
}

TEST_F(StatusWindows, AnArrowAtTheEdgePointsAtAMonsterOutOfView) {
  Start();
  const auto slime = Meet("Slime 1");
  const auto arrows = GUtilUISuper::getUIs<UIMonsterOutScreen>();
  const auto arrow = *std::ranges::find(arrows, Ref<Entity>(slime), [](const auto& each) { return each->entity; });
  const auto sprite = arrow->Owner()->GetInChildren<engine::Sprite>();
  EXPECT_FALSE(sprite->Enabled());

  PausePool::PauseButton();  // holds the monster where it is put
  const struct {
    Vec3 viewport;
    Vec2 place, heading;
  } cases[] = {{{0.5f, 1.5f, 10}, {667, -10}, {0, 1}},
               {{1.5f, 0.5f, 10}, {1324, -375}, {1, 0}},
               {{-0.5f, 0.5f, 10}, {10, -375}, {-1, 0}},
               {{0.5f, 0.6f, -10}, {667, -740}, {0, -1}}};
  for (const auto& [viewport, place, heading] : cases) {
    const Vec3 centre = slime->centerPosition() - slime->Owner()->Position();
    slime->Owner()->SetPosition(engine::Camera::Main()->ViewportToWorld(viewport) - centre);
    arrow->LateUpdate();
    EXPECT_TRUE(sprite->Enabled());
    EXPECT_LT(glm::distance(Vec2(sprite->Owner()->LocalPosition()), place), 1) << place.x << ", " << place.y;
    EXPECT_GT(glm::dot(Vec2(sprite->Owner()->Right()), heading), 0.99f);
  }
  PausePool::ResumeButton();
  Kill("Slime 1");
  Steps(1);
  EXPECT_FALSE(arrow);
  EXPECT_FALSE(GUtilUISuper::getUIs<UIMonsterOutScreen>().empty());
  HeroEntity::instance->ExecKillMe();
  ASSERT_TRUE(StepUntil(State::PostCombatLose));
  Steps(1);
  EXPECT_TRUE(GUtilUISuper::getUIs<UIMonsterOutScreen>().empty()) << "they would point out of the result";
}

TEST_F(StatusWindows, TheArrowPointsToTheNextZoneFromEverySide) {
  Start();
  const Ref<NextZoneArrow> arrow = NextZoneArrow::current;
  const auto expectPointsAt = [&](Vec3 zone) {
    ASSERT_TRUE(arrow->Owner()->ActiveSelf());
    const Ref<SceneObject> hero = HeroEntity::instance->Owner();
    const Vec3 before = hero->Position();
    for (const Vec3& side : {Vec3(2, 0, 0), Vec3(-2, 0, 0), Vec3(0, 0, 2), Vec3(0, 0, -2), Vec3(1, 0, -2)}) {
      hero->SetPosition(zone + side);
      arrow->LateUpdate();
      EXPECT_GT(glm::dot(arrow->Owner()->Forward(), glm::normalize(side)), 0.99f) << side.x << ", " << side.z;
    }
    hero->SetPosition(before);
  };
  EnterZone(0);
  EXPECT_FALSE(arrow->Owner()->ActiveSelf());
  ASSERT_TRUE(StepUntil([&] {
    KillEnemies();
    return arrow->Owner()->ActiveSelf();
  }));
  expectPointsAt({14, 0, 0});
  Restart();
  expectPointsAt({-14, 0, 0});
  Win();
  EXPECT_FALSE(arrow->Owner()->ActiveSelf());
}

TEST_F(StatusWindows, SkillBannersTakeFourPlacesInTurnForASecond) {
  Start();
  const auto window = GUtilUISuper::getUI<UIBattleSkillUnAnim>();
  const auto places = [&] {
    std::string names;
    for (const auto& banner : window->Owner()->FindChild("TopLeft/offset")->Children())
      names += banner && banner->ActiveSelf() ? banner->Name() : "";
    return names;
  };
  for (const int64_t servant : {1001, 1002, 404, 1001, 1001, 1001}) window->showSkill(servant);
  Wait(0.3f);
  EXPECT_EQ(places(), "01230");
  EXPECT_EQ(Part(window, "TopLeft/offset/1/icon")->SpriteName(), "Servant60_102");
  EXPECT_EQ(TextOf(window, "TopLeft/offset/1/labelName"), GameTables().GetName(400021));
  Wait(0.8f);
  window->showSkill(1001);
  EXPECT_EQ(places(), "0");
}

TEST_F(StatusWindows, TipsKeepHalfASecondApart) {
  Start();
  const Ref<LabelTips> tips = engine::FindFirst<LabelTips>();
  tips->Open("First");
  tips->Open("Too soon");
  Wait(0.6f);
  tips->Open("Second");
  Wait(0.2f);
  EXPECT_THAT((std::array{Sees("First"), Sees("Too soon"), Sees("Second")}), ElementsAre(true, false, true));
  Wait(1.3f);
  EXPECT_FALSE(Sees("Second"));
  EXPECT_EQ(tips->childList.size(), 3);
}

TEST_F(StatusWindows, TheStickShowsUnderADragAndFadesAfterIt) {
  Start();
  const Ref<JoyStick2D> stick = engine::FindFirst<JoyStick2D>();
  Touch(InputEvent::Down, {400, 300});
  Wait(0.3f);
  EXPECT_EQ(stick->fg->Alpha(), 0);
  EXPECT_FLOAT_EQ(stick->bg1->Owner()->LocalScale().x, 1.15f);

  Touch(InputEvent::Move, {400, 360});
  Wait(0.6f);
  EXPECT_EQ(stick->fg->Tint(), (Color{0, 0.25f, 0.5f, 1}));
  EXPECT_EQ(stick->bg->Owner()->LocalPosition(), Vec3(400 - 667, 300 - 375, 0));
  EXPECT_EQ(stick->fg->Owner()->LocalPosition(), Vec3(400 - 667, 360 - 375, 0));
  EXPECT_NEAR(stick->fg->Owner()->LocalEulerAngles().z, 330, 0.1f);

  Touch(InputEvent::Up, {400, 360});
  EXPECT_GT(stick->bg1->Owner()->LocalScale().x, 1.1f);
  Wait(0.6f);
  EXPECT_EQ(stick->bg->Tint(), (Color{0.5f, 0.5f, 0.5f, 0}));
}

TEST_F(StatusWindows, TheKillLevelIsWonWithItsLastTarget) {
  StartOn("LevelKill.json");
  Meet("Slime king");
  Kill("Slime king");
  ASSERT_TRUE(StepUntil([&] {
    KillEnemies();
    return !Mirel::Level::BattleFieldManager::isInBattle();
  }));
  ASSERT_EQ(mode().GetState(), State::CoreCombat);
  Meet("Bell", 1);
  Kill("Bell");
  EXPECT_TRUE(StepUntil(State::PostCombatWin, 1));
}

TEST_F(StatusWindows, TheSurvivalLevelIsWonWithTheClock) {
  StartOn("LevelSurvive.json");
  EnterZone(0);
  EXPECT_TRUE(StepUntil(State::PostCombatWin, 55));
}

TEST_F(StatusWindows, TheDamageLevelIsWonAtTheRolesTarget) {
  StartOn("LevelDamage.json");
  Meet("Warden");
  BattleQuestManager& quests = BattleQuestManager::GetInstance();
  quests.TriggerStats_OnDamagae(true, quests.GetDamageStatusForUI()->DamageStatsThreshold - 1);
  EXPECT_FALSE(StepUntil(State::PostCombatWin, 1));
  quests.TriggerStats_OnDamagae(true, 1);
  EXPECT_TRUE(StepUntil(State::PostCombatWin, 1));
}

TEST_F(StatusWindows, TheProtectionLevelIsLostWithItsWard) {
  StartOn("LevelProtect.json");
  Meet("Ward");
  Kill("Ward");
  EXPECT_TRUE(StepUntil(State::PostCombatLose, 1));
}

}  // namespace
}  // namespace Tolvane
