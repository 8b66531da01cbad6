// The controls, presentations and pause windows of a battle.
#include "battle/hud/PlayedBattle.h"
#include "battle/hud/presentations/Presentations.h"
#include "battle/hud/retired/UIBattleEnemy.h"
#include "battle/hud/retired/UIPause.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace Played;

constexpr const char* kPauseButton = "UIBattleTime/pause";

Step Start(Layout layout = Layout::Line, int64_t level = SampleBattle::kLevel) {
  return [=](Player& player) { StartBattle(player, layout, {kFox, kHeron}, level); };
}

Step Aim(int slot, int64_t servant) {
  return [=](Player& player) {
    FillPower(servant);
    const Vec2 button = PointOf(fmt::format("btnSkill_{}", slot));
    player.FingerDown(button);
    player.FingerMove(button + Vec2(50, 30));
    player.Wait(0.5f);
  };
}

// A presentation would be over before the tour has looked at it in three shapes.
Step Hold(std::string name, float seconds) {
  return [=](Player& player) {
    player.WaitFor(name);
    player.Wait(seconds);
    engine::Time::SetScale(0);
  };
}

void Quit(Player&) {
  engine::Time::SetScale(1);
  Mode().OnCombatExit();
}

void PlayOn(Player&) { engine::Time::SetScale(1); }
void Load(Player& player) { LoadBattle(player); }
void Lose(Player&) { HeroEntity::instance->ExecKillMe(); }
void BreakWeapon(Player&) { Gauges().ChangeWeaponSharp(kFoxWeapon, 0); }
void OpenSimplePause(Player&) { GUtilUISuper::show<UIPause>("UIPause"); }
void OpenEnemyButton(Player&) { GUtilUISuper::show<UIBattleEnemy>("UIBattleEnemy"); }

const Tour kControls(
    {
        {"BattleStart",
         From::Lobby,
         {&Load, Hold("To battle!", 1)},
         {"GameBeginAnimPanel", "BattleScreenPanel"},
         {&PlayOn},
         {},
         0},
        {"BattleWarning", From::Lobby, {Start(), &ReachBoss, Hold("Warning", 1)}, {"BossEnter"}, {&PlayOn}},
        {"BattleVictory", From::Lobby, {Start(), &Win, Hold("Victory", 0.8f)}, {"GameOver"}, {&PlayOn}},
        {"BattleDefeat",
         From::Lobby,
         {Start(), Expect("关卡失败"), &Lose, Hold("Defeat", 0.8f)},
         {"GameOver"},
         {&PlayOn}},
        {"BattleMission",
         From::Lobby,
         {Start(Layout::Line, SampleBattle::kProtectLevel), Hold("btnShow", 0)},
         {"UIBattleMission"},
         {&Quit}},
        {"BattleSkillsLine", From::Lobby, {Start(), &MeetEnemies, Aim(0, kFox)}, {"UIBattleSkill"}, {&Quit}},
        {"BattleSkillsRound",
         From::Lobby,
         {Start(Layout::Round), &MeetEnemies, Aim(1, kHeron)},
         {"UIBattleSkill"},
         {&Quit}},
        {"BattleWeaponHint",
         From::Lobby,
         {Start(Layout::Round), &MeetEnemies, &BreakWeapon, Wait(5.5f)},
         {"UIBattleSkill"},
         {&Quit}},
        {"PauseEnemies",
         From::Lobby,
         {Start(), &ReachBoss, Wait(9), Tap(kPauseButton), Wait(0.5f)},
         {"UIBattlePause", "UIBattlePausePageMonster", "UIPageMonsterInfo"}},
        {"PauseSettings", From::Lobby, {Start(), Tap(kPauseButton), Tap("Settings")}, {"UIBattlePausePageSystem"}},
        {"PauseControls", From::Lobby, {Start(), Tap(kPauseButton), Tap("Controls")}, {"UIBattlePausePageControl"}},
        {"SimplePause", From::Lobby, {Start(), &OpenSimplePause, Wait(1)}, {"UIPause"}, {Tap("Continue")}},
        {"EnemyList",
         From::Lobby,
         {Start(), &MeetEnemies, &OpenEnemyButton, Wait(1), Tap("Enemies")},
         {"UIBattleEnemyInfo", "UIBattleEnemy"},
         {Tap("Center/close")}},
    },
    {{"BattleSkillPanelNew", "of the first HUD; no shipped template carries it"},
     {"SkillInBattleNew", "a slot of that panel"},
     {"UICueSwitchWeapon", "a cue on that panel"},
     {"GrailPanel", "of the first HUD; no shipped template carries it"}});

}  // namespace
}  // namespace Tolvane::Touring
