#include <gtest/gtest.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/RewardingActivityPlayMode.h"
#include "engine/ui/Label.h"
#include "features/activities/settlement/ActivitySettlement.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"
#include "support/Player.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Data = Mirel::Data::Entity::ActivityPlayModeData;
using Mode = Mirel::Playmode::RewardingActivityPlayMode;

// The lines that are shown, then the score: "10000 -300 0 0 120 = 9,820".
std::string TextOf(ActivitySettlement& panel) {
  std::string text;
  if (ScreenTools::IsShown(panel.otherInfo)) {
    for (const auto& item : {panel.item1, panel.item2, panel.item3, panel.item4, panel.item5})
      text += std::to_string(item->DataAs<AP5_SettlementOtherInfoItemData>()->value) + " ";
  }
  if (ScreenTools::IsShown(panel.scoreContainer)) text += "= " + panel.scoreLabel->Text();
  return text;
}

Mode& Begin(const Data::Ptr& data, int round) {
  CurrentUser().getActivityPlay().SetActivityData(data);
  auto& mode = dynamic_cast<Mode&>(*Mirel::Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode());
  mode.SetLevel(1, round);
  return mode;
}

Ref<ActivitySettlement> Open(std::string_view rule) {
  const auto panel = UITool::GetPanel<ActivitySettlement>(fmt::format("UI/Prefab/BigActivity/{}_SettlementPanel", rule),
                                                          AssetsManager::AssetsType::UIPrefab);
  panel->OpenPanel(nullptr);
  return panel;
}

// Outside a battle nobody has health or time left.
TEST(ActivitySettlementTest, EachRuleCountsItsOwnWay) {
  Player player;
  player.EnterLobby();
  struct Case {
    const char* panel;
    Data::Ptr data;
    int round;
    bool hasBonus;
    std::string text;
  };
  const auto rule3 = [](bool isBuffLevel) {
    const std::string kind = isBuffLevel ? "true" : "false";
    return Data::FromRule3Data(MessageOf<apmod::R3Data>("Floor: 9 Levels { LevelID: 50701 LowLevel: " + kind + " }"));
  };
  const auto rule5 = [](const char* tower) {
    return Data::FromRule5Data(MessageOf<apmod::R5Data>(fmt::format(
        "{} {{ Floor: 1 CurBattleScore: 777 Instances: 50701 RandomBuffs: [7, 8] RandomBuffLayers: [2, 1] }} }}",
        tower)));
  };
  const Case cases[] = {
      {"AP1", Data::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>("Floor: 3 Levels { LevelID: 50701 }")), 0, false,
       "15000 -40 0 0 120 = 15,080 "},
      {"AP3", rule3(false), 0, false, "10000 -300 0 0 120 = 9,820 "},
      {"AP3", rule3(true), 0, false, ""},
      {"AP4", Data::FromRule4Data(MessageOf<apmod::R4Data>("Floor: 9 Instances: 50701")), 0, true,
       "10000 -300 0 0 120 = 9,820 "},
      {"AP5", rule5("R5DataUpper { FinalRound"), 4, true, "5000 -200 0 0 120 = 777 "},
      {"AP5", rule5("R5DataLower { CommonRound"), 1, false, "= 777 "},
      {"AP1", rule3(false), 0, false, ""},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.panel + std::string(" ") + each.text);
    Mode& mode = Begin(each.data, each.round);
    mode.FloorBeforeBattle = 2;
    mode.BuffCountBeforeBattle = 3;
    mode.LootBuffLayer = {1};
    mode.ExtraBonus.clear();
    if (each.hasBonus) mode.ExtraBonus.push_back({3, 3051, 0, 10});
    const Ref<ActivitySettlement> panel = Open(each.panel);
    EXPECT_EQ(TextOf(*panel.Get()), each.text);
    EXPECT_EQ(ScreenTools::IsShown(panel->loot2), each.hasBonus);
    const bool hasPlate = ScreenTools::IsShown(panel->Owner()->FindChild("plate"));
    EXPECT_TRUE(hasPlate != each.text.empty() || !panel.As<AP3_SettlementPanel>()) << "it would hide the team";
    engine::Destroy(panel->Owner());
  }
}

TEST(ActivitySettlementTest, RewardsThatDoNotFitAreScrolled) {
  Player player;
  player.EnterLobby();
  Mode& mode = Begin(Data::FromRule4Data(MessageOf<apmod::R4Data>("Floor: 9 Instances: 50701")), 0);
  mode.DrawLoot = mode.ExtraBonus = std::vector<DrawResultData>(6, {3, 3051, 0, 10});
  Open("AP4");
  EXPECT_TRUE(player.Tap("Bot/button#6"));
}

}  // namespace
}  // namespace Tolvane
