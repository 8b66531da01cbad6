#include "battle/hud/HudBattle.h"
#include "battle/hud/presentations/Presentations.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/hud/status/UIBattleHeadNPC.h"
#include "battle/hud/status/UIBattleMission.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/results/SettlementUI.h"
#include "battle/units/input/HitBox.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::SettlementUI;
using testing::HasSubstr;

template <class T>
bool Shows() {
  return static_cast<bool>(engine::FindFirst<T>());
}

bool TakesTouches() { return Shows<HitBox>() && !HitBox::GetInstance()->Lock; }

class BattleUITest : public HudBattle {
 protected:
  // Returns how long it took.
  float SecondsUntil(const std::function<bool()>& condition) {
    const double start = engine::Time::Now();
    EXPECT_TRUE(StepUntil(condition));
    return static_cast<float>(engine::Time::Now() - start);
  }

  void ExpectOutcome(bool isWin) {
    EXPECT_FALSE(TakesTouches() || Shows<UIBattleSkill>() || Shows<UIBattleMission>() || Shows<UIBattleHeadNPC>());
    ASSERT_TRUE(StepUntil(&Shows<GameOver>));
    EXPECT_EQ(engine::FindFirst<GameOver>()->isSuccess, isWin);
    EXPECT_NEAR(SecondsUntil(&Shows<SettlementUI>), 2, 0.2f) << "the length of its clip";
    EXPECT_FALSE(Shows<GameOver>());
  }

  static std::string MissionText(const std::string& label) {
    return TextOf(GUtilUISuper::getUI<UIBattleMission>(), "TopRight/offset/" + label);
  }
};

TEST_F(BattleUITest, RunsThroughALossARestartAndAWin) {
  ChooseStory().OnTryStartBegin();
  ASSERT_TRUE(StepUntil(&Shows<UIBattleSkill>));
  EXPECT_TRUE(Shows<GameBeginAnimPanel>() || !TakesTouches());
  ASSERT_TRUE(StepUntil(&Shows<GameBeginAnimPanel>));
  EXPECT_TRUE(TakesTouches() && Shows<UIBattleTime>() && Shows<UIBattleMission>() && Shows<UIBattleHeadNPC>());
  EXPECT_NEAR(SecondsUntil([&] { return mode().GetState() == State::CoreCombat; }), 1.95f, 0.1f);
  EXPECT_FALSE(Shows<GameBeginAnimPanel>());

  HeroEntity::instance->ExecKillMe();
  ASSERT_TRUE(StepUntil(State::PostCombatLose));
  ExpectOutcome(false);

  Restart();
  EXPECT_TRUE(TakesTouches() && Shows<UIBattleSkill>() && Shows<UIBattleTime>() && Shows<UIBattleHeadNPC>());
  EXPECT_FALSE(Shows<SettlementUI>());
  EXPECT_EQ(engine::FindAll<UIBattleSkill>().size(), 1u);
  Win();
  ExpectOutcome(true);
}

TEST_F(BattleUITest, HidingLeavesTheHeadStripAndLocksTheTouchArea) {
  Start();
  BattleUI::Screen()->ToggleUI();
  EXPECT_FALSE(TakesTouches() || Shows<UIBattleSkill>() || Shows<UIBattleMission>());
  EXPECT_TRUE(Shows<UIBattleHeadNPC>());
  BattleUI::Screen()->ToggleUI();
  BattleUI::Screen()->HidePauseBar();
  EXPECT_TRUE(TakesTouches() && Shows<UIBattleSkill>());
  EXPECT_FALSE(Shows<UIBattleMission>() || Shows<UIBattleHeadNPC>());
}

TEST_F(BattleUITest, APresentationWithoutAClipEndsByItself) {
  Start();
  const Ref<SceneObject> presentation = SceneObject::Create("GameOverAni");
  presentation->Add<GameOver>()->ShowFail();
  EXPECT_NEAR(SecondsUntil([&] { return !presentation; }), 3, 0.1f);
}

TEST_F(BattleUITest, TheBossBannerIsReusedAndCallsBackOnce) {
  Start();
  int closings = 0;
  BattleUI::getInstance()->BossEnter(1, [&] { ++closings; });
  const Ref<BossEnter> banner = engine::FindFirst<BossEnter>();
  EXPECT_NEAR(SecondsUntil([&] { return closings == 1; }), 3.2f, 0.2f);
  BattleUI::getInstance()->BossEnter(2);
  EXPECT_EQ(engine::FindFirst<BossEnter>(), banner);
  Wait(4);
  EXPECT_FALSE(Shows<BossEnter>());
  EXPECT_EQ(closings, 1);
}

TEST_F(BattleUITest, TheMissionSlidesOutAfterFiveSeconds) {
  Start();
  const Ref<SceneObject> panel = GUtilUISuper::getUI<UIBattleMission>()->Owner()->FindChild("TopRight/offset");
  EXPECT_EQ(MissionText("labelType"), "Clear the field");
  EXPECT_EQ(panel->LocalPosition().x, 0);
  Wait(4);
  EXPECT_EQ(panel->LocalPosition().x, 300);
  GUtilUISuper::getUI<UIBattleMission>()->btnShow();
  GUtilUISuper::getUI<UIBattleMission>()->btnShow();  // too soon
  Wait(0.5f);
  EXPECT_EQ(panel->LocalPosition().x, 0);
}

TEST_F(BattleUITest, TheMissionCountsKills) {
  StartOn("LevelKill.json");
  EXPECT_EQ(MissionText("labelType"), "Defeat the targets");
  EXPECT_THAT(MissionText("labelTarget"), HasSubstr("(0/"));
  Meet("Slime king")->ExecKillMe();
  Steps(12);
  EXPECT_THAT(MissionText("labelTarget"), testing::StartsWith("[FFC24BFF]"));
}

TEST_F(BattleUITest, TheMissionFollowsTheDamage) {
  StartOn("LevelDamage.json");
  auto& quest = Mirel::Level::BattleQuestManager::GetInstance();
  const auto goals = *quest.GetDamageStatusForUI();
  EXPECT_THAT(MissionText("labelTarget"), HasSubstr(UIBattleMission::formatInt(goals.DamageStatsThreshold)));
  quest.TriggerStats_OnDamagae(true, 100);
  Steps(12);
  EXPECT_FLOAT_EQ(Part(GUtilUISuper::getUI<UIBattleMission>(), "TopRight/offset/scroll/scroll")->FillAmount(),
                  100.0f / static_cast<float>(std::max(goals.DamageStatsThreshold, goals.DamageForSwipe)));
  EXPECT_EQ(UIBattleMission::formatInt(9999), "9999");
  EXPECT_EQ(UIBattleMission::formatInt(25000), "20K");
}

TEST_F(BattleUITest, TheMissionListsWhomToProtect) {
  StartOn("LevelProtect.json");
  EXPECT_THAT(MissionText("labelTarget"), testing::AllOf(HasSubstr("[51DEABFF]"), HasSubstr("(1/1)")));
}

TEST_F(BattleUITest, TheMissionNamesTheTimeToSurvive) {
  StartOn("LevelSurvive.json");
  const int seconds = Mirel::Level::BattleQuestManager::GetInstance().GetQuestTotalTime();
  EXPECT_THAT(MissionText("labelTarget"), HasSubstr(fmt::format("Survive {} s ", seconds)));
}

}  // namespace
}  // namespace Tolvane
