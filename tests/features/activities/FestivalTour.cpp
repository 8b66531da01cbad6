#include "battle/results/BattleEndings.h"
#include "support/Road.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kFestival(
    {
        {"Events", From::Lobby, {Tap("Events"), WaitFor("Dreaming Maze"), Wait(1)}, {"LuaComponent"}},
        {"EventsFurther",
         From::Lobby,
         {Tap("Events"), WaitFor("Dreaming Maze"), Tap("The Tower of Keys"), Tap("The Lamplighters' Market"), Wait(1)},
         {"LuaComponent"}},
        {"Festival", From::Lobby, {Tap("Festival"), Wait(1)}, {"ActivePlayModePanel"}},
        {"Maze",
         From::Lobby,
         {Tap("Festival"), Tap("Dreaming Maze"), Tap("AGMO_NustrumItem#2"), Wait(1)},
         {"ActivityGameModeOne", "AGMO_LevelItem", "AGMO_LevelItemDetail", "AGMO_LevelProgressIcon", "AGMO_NustrumItem",
          "AGMO_NustrumItemDetail", "AGMO_PropItem", "ActivityMultModeSlider"}},
        {"MazeLevel",
         From::Lobby,
         {Tap("Festival"), Tap("Dreaming Maze"), Tap("AGMO_NustrumItem#2"), Tap("Fight!"), Wait(1)},
         {"SelectLevelDetail"}},
        {"MazeReset", From::Lobby, {Tap("Festival"), Tap("Dreaming Maze"), Tap("Reset"), Wait(1)}, {"AGP_ResetPanel"}},
        {"MazeAttributes",
         From::Lobby,
         {Tap("Festival"), Tap("Dreaming Maze"), Tap("Train"), Wait(1)},
         {"AGMO_DetailPanel", "AGMO_PropAddItem"}},
        {"MazeAttributesRaised",
         From::Lobby,
         {Tap("Festival"), Tap("Dreaming Maze"), Tap("Train"), Tap("AGMO_PropAddItem/add"), Wait(1)},
         {"AGMO_DetailPanel"},
         {Tap("save/cancel"), Tap("yes"), Wait(1), Tap("left/back")}},
        {"MazeVictory",
         From::Lobby,
         {Tap("Festival"), Tap("Dreaming Maze"), Tap("AGMO_NustrumItem#2"), Tap("Fight!"), &Road::OpenTeam,
          &Road::PickTeam, &Road::StartFight, &BattleEndings::Win, Tap("Tap to go on"), WaitFor("Continue")},
         {"AP1_SettlementPanel", "AP5_SettlementItem", "AP5_SettlementOtherInfoItem"},
         {Tap("Continue")},
         {},
         1},
        {"FestivalHelp", From::Lobby, {Tap("Festival"), Tap("dock/help"), Wait(4)}, {"ConversationManager"}, {}},
        {"FestivalStory", From::Lobby, {Tap("Festival"), Tap("right/story"), Wait(1)}, {"PRP_ActivityDetail"}},
        {"FestivalRanking",
         From::Lobby,
         {Tap("Festival"), Tap("Ranking"), Wait(1)},
         {"ActivityBillboardPanel", "AP5_BillboardItem", "AP5_BillboardAward", "AP5_BillboardAwardItem"}},
        {"FestivalRankingTeam",
         From::Lobby,
         {Tap("Festival"), Tap("Ranking"), Tap("AP5_BillboardItem/team"), Wait(1)},
         {"ActivityBillboardRankingDetailPanel", "LDL_Item"},
         {Close()}},
        {"FestivalRankingRules",
         From::Lobby,
         {Tap("Festival"), Tap("Ranking"), Tap("Lamps"), Tap("Rules"), Wait(1)},
         {"ActivityBillboardPanel"},
         {Tap("rule/close"), Close()}},
        {"FestivalMaterials",
         From::Lobby,
         {Tap("Festival"), Tap("Lantern Yard"), Wait(1)},
         {"ActivityMaterialPanel", "AMP_Item"}},
    },
    {
        {"AGP_BillboardPanel", "only for templates of rule 3: the festival shows ActivityBillboardPanel"},
    });

}  // namespace
}  // namespace Tolvane::Touring
