#include "battle/results/BattleEndings.h"
#include "model/bag/Package.h"
#include "support/FestivalRules.h"
#include "support/Road.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace FestivalRules;

Step Enter(Rule rule) {
  return [rule](Player& player) { FestivalRules::Open(player, rule); };
}

// From the level's screen to the result.
void Win(Player& player) {
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  BattleEndings::Win(player);
  player.Tap("Tap to go on");
  player.WaitFor("Continue");
}
const Step kWonBuff = [](Player& player) {
  Win(player);
  player.Tap("Continue");
  player.WaitFor("A New Blessing", 20);
  player.Wait(1);
};

// All five keys, so that the summit can be opened.
void FindLastKey(Player&) { CurrentUser().GetPackage().ChangeItemCount(3063, 1); }

const Tour kFestivalRules(
    {
        {"Shrine",
         From::Lobby,
         {Enter(kShrine)},
         {"ActivityGamePanel", "AGP_HardLevel", "AGP_LevelButton", "BuffIcon"}},
        {"ShrineReset", From::Lobby, {Enter(kShrine), Tap("Reset"), Wait(1)}, {"AGP_ResetPanel"}},
        {"ShrineVictory",
         From::Lobby,
         {Enter(kShrine), Tap("main/fight"), &Win},
         {"AP3_SettlementPanel"},
         {Tap("Continue")},
         {},
         1},
        {"ShrineBlessing",
         From::Lobby,
         {Enter(kShrine), Tap("side3"), kWonBuff},
         {"AP3_AwardPanel"},
         {Tap("Take it")},
         {},
         1},
        {"LanternTower",
         From::Lobby,
         {Enter(kTower), Tap("AGMF_Award#2"), Wait(0.5f)},
         {"ActivityGameModeFourPanel", "AGMF_LevelIcon", "AGMF_Award", "AGMF_TowerPoint", "TowerFloors"}},
        {"LanternTowerBadges", From::Lobby, {Enter(kTower), Tap("kind/badges"), Wait(1)}, {"AGMF_BuffDetailPanel"}},
        {"LanternTowerReset", From::Lobby, {Enter(kTower), Tap("New tower"), Wait(1)}, {"AGMF_ConfirmPanel"}},
        {"LanternTowerVictory",
         From::Lobby,
         {Enter(kTower), Tap("Fight"), &Win},
         {"AP4_SettlementPanel"},
         {Tap("Continue")},
         {},
         2},
        {"LanternTowerBlessing",
         From::Lobby,
         {Enter(kTower), Tap("Fight"), kWonBuff},
         {"AP4_AwardPanel"},
         {Tap("Take it")},
         {},
         1},
        {"KeyTowerEntrance", From::Lobby, {Enter(kKeyTower)}, {"ActivityRule5Panel"}},
        {"KeyTower",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Wait(1.5f)},
         {"AP5_LowerTowerPanel", "AP5_LevelIcon", "AP5_LevelStateIcon", "AP5_Key", "AP5_ClearAward",
          "AP5_SelectAwardBuff"}},
        {"KeyTowerVictory",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("Fight"), &Win},
         {"AP5_SettlementPanel"},
         {Tap("Continue")},
         {},
         2},
        {"KeyTowerBlessing",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("Fight"), kWonBuff},
         {"AP5_AwardPanel"},
         {Tap("Take it")},
         {},
         1},
        {"KeyTowerBadges",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("kind/badges"), Wait(1)},
         {"AP5_BuffDetailPanel"}},
        {"KeyTowerReset",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("bottomLeft/reset"), Wait(1)},
         {"AP5_ResetConfirmPanel"}},
        {"KeyTowerTrade",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("Trade"), Wait(1)},
         {"AP5_ExchangePanel", "AP5_ExchangeKey"}},
        {"KeyTowerTradeGiven",
         From::Lobby,
         {Enter(kKeyTower), Tap("Climb"), Tap("Trade"), Tap("wanted/grid/AP5_ExchangeKey#3"),
          Tap("given/grid/AP5_ExchangeKey#1"), Wait(1)},
         {"AP5_ExchangePanel"}},
        {"KeyTowerOpenSummit",
         From::Lobby,
         {&FindLastKey, Enter(kKeyTower), Tap("Climb"), Tap("Open the summit"), Wait(1)},
         {"AP5_UnlockUpperTipsPanel"}},
        {"KeyTowerSummit",
         From::Lobby,
         {&FindLastKey, Enter(kKeyTower), Tap("Climb"), Tap("Open the summit"), Tap("Open it"), Wait(2)},
         {"AP5_UpperTowerPanel"},
         {Close()},
         {},
         1},
        {"KeyTowerGiveUp",
         From::Lobby,
         {&FindLastKey, Enter(kKeyTower), Tap("Climb"), Tap("Open the summit"), Tap("Open it"), Tap("Give it up"),
          Wait(1)},
         {"AP5_CloseUpperTipsPanel"}},
    },
    {
        {"AGP_Buff", "for templates: the shrine shows BuffIcon"},
        {"AP5_SelectBuff", "for templates: the tower shows AP5_SelectAwardBuff"},
        {"AGMF_AwardPanel", "for templates: the tower shows AP4_AwardPanel"},
        {"AP5_LayerControlPanel", "for templates that show a tower without its screen"},
        {"AR5_EntrancePanel", "for templates: the entrance is a part of ActivityRule5Panel"},
    });

}  // namespace
}  // namespace Tolvane::Touring
