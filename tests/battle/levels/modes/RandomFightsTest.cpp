// Fights that take any course: random orders, and a server that refuses or leaves unanswered what decides their end.
#include <random>

#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/modes/ModeTest.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/results/SettlementUI.h"
#include "core/EventEngine.h"
#include "core/PausePool.h"
#include "model/activities/ActivityPlay.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "proto/extra_info.pb.h"
#include "support/TestMessage.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::NetIO::ProtocolManager;

class RandomFightsTest : public ModeTest, public testing::WithParamInterface<int> {
 protected:
  static constexpr int kCommit = 30708, kRuleWin = 35013, kReward = 35004;  // request codes

  RandomFightsTest() : random_(static_cast<unsigned>(GetParam())) {
    Fetch({std::make_shared<Data::NetIO::GetCSCInfo>(false)});
  }

  int Draw(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }

  // One report, none for a lost fight until its dialog is answered, and a sequence that is followed by another.
  BasicPlayMode& OpenAny() {
    const int kind = Draw(3);
    if (kind == 0) return Modes().GetNewStoryLine(kLevel);
    if (kind == 1) {
      ExpeditionMode& expedition = Modes().GetNewExpedition();
      expedition.SetInstanceID(50503);
      return expedition;
    }
    const auto record = MessageOf<actionmod::ExtraInfo>(
        "R4Data { MobEnhance: ['', ''] Instances: [50701, 50702] MobBuffs: [1, 1] RoundTypes: [1, 1] Floor: 10 }");
    CurrentUser().getActivityPlay().SetActivityData(
        Data::Entity::ActivityPlayModeData::FromR4DataExtra(record.r4data()));
    BasicActivityPlayMode& tower = *Modes().GetNewActivityPlayMode();
    tower.SetLevel(2, 0);
    return tower;
  }

  void LetTheServerFail() {
    for (const int code : {kRestart, kSettle, kCommit, kRuleWin, kReward}) {
      const int course = Draw(3);
      if (course == 0) Refuse(code);
      if (course == 1) Hold(code);
    }
  }

  void Fight() {
    const int order = PausePool::AllPaused() ? 0 : Draw(16);
    if (order == 0) return mode().OnCombatRestart();
    if (order == 1) return mode().OnCombatExit();
    if (mode().GetState() != State::CoreCombat) return;
    if (order == 2) return Framework::Event::EventEngine::FireEvent(Level::Event::QuestFailedEvent(0));
    if (order == 3) return HeroEntity::instance->ExecKillMe();
    KillEnemies();
    for (int zone = 0; zone < 3; ++zone) {
      const Ref<SceneObject> trigger = engine::Find(NameUtil::CombineDefaultTriggerName(0, zone));
      if (trigger && trigger->ActiveSelf()) return HeroEntity::instance->Owner()->SetPosition(trigger->Position());
    }
  }

  void Act() {
    if (NetworkAlertUI::CheckIsBlockIngUser()) return NetworkAlertUI::GetBox()->OnClickResendMsg();
    if (const Ref<UIAlert> question = GUtilUISuper::getUI<UIAlert>())
      return Draw(2) == 0 ? question->btnYes() : question->btnNo();
    if (const auto result = engine::FindFirst<View::Panel::SettlementUI>())
      return Draw(4) == 0 ? result->Restart() : result->EndGame();
    if (mode().GetState() == State::PreCombat || mode().GetState() == State::CoreCombat) Fight();
  }

  static bool IsHome() {
    return !PlayModeMngr::IsPlayModeInCoreCombat() && engine::Scenes::Active() == "MainRework" &&
           !PreLoadingComp::GetInstance();
  }

  std::mt19937 random_;
};

TEST_P(RandomFightsTest, LeadHome) {
  for (int fight = 0; fight < 5; ++fight) {
    CurrentPlayer().SetStamina(1000);
    CurrentPlayer().SetActivityStamina(1000);
    Choose(OpenAny());
    Start();
    LetTheServerFail();
    for (int turns = 0; !IsHome(); ++turns) {
      ASSERT_LT(turns, 1000) << "fight " << fight << " does not end";
      Act();
      Steps(1 + Draw(30));
    }
    EXPECT_FALSE(PausePool::AllPaused());
    EXPECT_TRUE(StepUntil([this] {
      Act();
      return ProtocolManager::GetInstance().MsgPool.empty();
    })) << "after fight "
        << fight;
  }
}

// Among these fights are a refused retry and one that ends while a restart is unanswered.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomFightsTest, testing::Range(9, 13));

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
