// The bars, numbers and status windows of a battle.
#include "battle/hud/numbers/BattleNumberItem.h"
#include "battle/hud/status/UIBattleSkillUnAnim.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/units/MngrData.h"
#include "core/PausePool.h"
#include "support/SampleBattle.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::Playmode;

constexpr int64_t kKillLevel = 3110002001, kDamageLevel = 3110001003;

// Drives the play mode itself, since the sample player has not opened all of these levels.
Step StartLevel(int64_t level) {
  return [level](Player& player) {
    IPlayMode& mode = PlayModeMngr::GetInstance().GetNewStoryLine(level);
    mode.OnShowDetailBegin();
    mode.OnSelectCardBegin();
    mode.SelectCards(std::array{SampleBattle::kServant}, {});
    mode.OnTryStartBegin();
    player.WaitUntil([&] { return mode.GetState() == PlayModeState::CoreCombat; }, "core combat", 20);
  };
}

void FightAutomatically(Player&) { MngrData::instance().SetAutoCombatMode(MngrData::AutoCombat::Automatic); }

// The pause holds the picture while the tour looks at it.
Step FreezeAt(std::function<bool(Player&)> condition) {
  return [condition](Player& player) {
    player.WaitUntil([&] { return condition(player); }, "the moment of the picture", 40);
    player.Wait(0.2f);
    PausePool::PauseButton();
  };
}

void Leave(Player&) {
  PausePool::ResumeButton();
  PlayModeMngr::CurrentMode()->OnCombatExit();
}

void DragTheStick(Player& player) {
  player.FingerDown({220, 170});
  player.FingerMove({170, 200});
  player.Wait(0.2f);
}

bool ShowsTwoNumbers(Player&) { return engine::FindAll<BattleNumberItem>().size() >= 2; }
bool ShowsTheSlam(Player& player) { return player.Sees("Ground Slam"); }

void AnnounceASkill(Player&) { GUtilUISuper::getUI<UIBattleSkillUnAnim>()->showSkill(SampleBattle::kServant); }

const Tour kDisplays(
    {
        {"BattleBars",
         From::Lobby,
         {StartLevel(kKillLevel), Tap("btnAuto"), Wait(3), FreezeAt(&ShowsTwoNumbers)},
         {"UIBattleHpPlayer", "UIBattleHpEnemy", "UIBattleTime", "UIBattleAutoButton", "UIMonsterOutScreen"},
         {&Leave}},
        {"BattleBossBar",
         From::Lobby,
         {StartLevel(kDamageLevel), &FightAutomatically, FreezeAt(&ShowsTheSlam)},
         {"UIBattleHpBoss"},
         {&Leave}},
        {"BattleHeads",
         From::Lobby,
         {StartLevel(SampleBattle::kProtectLevel), Tap("UIBattleHeadNPC/TopLeft/btnShow"), &DragTheStick,
          &AnnounceASkill},
         {"UIBattleHeadNPC", "UIBattleSkillUnAnim"},
         {&Leave}},
    },
    {{"UIBattleWave", "nothing opens it"}});

}  // namespace
}  // namespace Tolvane::Touring
