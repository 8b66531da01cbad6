// The growth screen's equipment, played on the sample: the bag holds two pieces that Ember lacks and the materials of
// the two others.
#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantEquip.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/RankUpEquip.h"
#include "features/growth/equipment/UseEquipEffect.h"
#include "features/growth/equipment/VGUSummary.h"
#include "features/growth/servant/SingleServantViews.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "support/TestLog.h"
#include "support/TestTables.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using testing::ElementsAre;

// What things are made of

class ForgeInfoTest : public testing::Test {
 protected:
  static std::string Tree(const ForgeInfo& info) {
    std::string text = std::to_string(info.id) + ":" + std::to_string(info.num);
    for (const ForgeInfoPtr& part : info.forgeInfoList) text += " (" + Tree(*part) + ")";
    return text;
  }

  engine::World world;
};

TEST_F(ForgeInfoTest, TheTreeCountsWhatTheBagHolds) {
  UseTables({{"ServantEquip",
              "ID,compound_equip1,compound_equip2,compound_item,compound_item_num\n"
              "7001,7002,7003,0,0\n7002,0,0,3003,2\n7003,0,0,0,0"},
             {"Item", "ID\n3003"}});
  const auto root = std::make_shared<ForgeInfo>(7001);
  ForgeInfo::AnalyAllStep(root);
  Bag().UpdateItem(3003, 5, 99);
  ForgeInfo::UpdateAllStepNum(*root);
  EXPECT_EQ(Tree(*root), "7001:0 (7002:0 (3003:5)) (7003:0)");
  const ForgeInfoPtr item = root->forgeInfoList[0]->forgeInfoList[0];
  EXPECT_EQ(item->depth, 2);
  EXPECT_EQ(item->Target()->Target(), root);
}

TEST_F(ForgeInfoTest, APieceThatIsPartOfItselfEndsTheTree) {
  UseTables({{"ServantEquip", "ID,compound_equip1\n7001,7002\n7002,7001"}});
  const engine::TestLog log;
  const auto root = std::make_shared<ForgeInfo>(7001);
  ForgeInfo::AnalyAllStep(root);
  EXPECT_EQ(Tree(*root), "7001:0 (7002:0 (7001:0))");
  EXPECT_EQ(log.Count("part of itself"), 1);
}

// The screen

class EquipmentTest : public testing::Test {
 protected:
  EquipmentTest() { player.EnterLobby(); }

  void OpenGear(const char* servant) {
    player.Tap("dock/servants");
    player.Tap(servant);
    player.Tap("Gear");
  }
  void ForgeAndPutOn(const char* slot) {
    player.Tap(slot);
    player.Tap("info/formula");
    player.Tap("forge/forge");
    player.Tap("info/use");
  }

  static std::vector<int64_t> HeldPieces() {
    std::vector<int64_t> counts;
    for (int64_t piece = 7001; piece <= 7006; ++piece) counts.push_back(ForgeInfo(piece).num);
    return counts;
  }
  static const std::string& ShownPiece() { return EquipInfo::current->equipName->Text(); }

  Player player;
};

TEST_F(EquipmentTest, AFullSetLeadsToTheNextRank) {
  OpenGear("Ember");
  EXPECT_THAT(Servant(kEmber).GetEquipStateArr(), ElementsAre(true, false, true, false, false, false));
  EXPECT_THAT(HeldPieces(), ElementsAre(3, 1, 0, 2, 0, 0));
  player.Tap("Equip all");
  EXPECT_THAT(Servant(kEmber).GetEquipStateArr(), ElementsAre(true, true, true, true, false, false));
  EXPECT_THAT(HeldPieces(), ElementsAre(3, 0, 0, 1, 0, 0));
  ForgeAndPutOn("EquipSlots/5");
  EXPECT_THAT(HeldPieces(), ElementsAre(2, 0, 0, 0, 0, 0));
  EXPECT_FALSE(player.Sees("Button_RankUp"));
  ForgeAndPutOn("EquipSlots/6");
  EXPECT_EQ(ForgeInfo(3042).num, 12);
  const auto strength = [] { return ServantPropertyInfo(1001, 2001, false, false); };
  const ServantPropertyInfo before = strength();
  player.Tap("Rank up");
  player.Tap("Splendid");
  EXPECT_EQ(Servant(kEmber).Rank(), 3);
  for (int ServantPropertyInfo::* stat :
       {&ServantPropertyInfo::SSVHP, &ServantPropertyInfo::SSVPATK, &ServantPropertyInfo::SSVPDEF,
        &ServantPropertyInfo::SSVMATK, &ServantPropertyInfo::SSVMDEF})
    EXPECT_GT(strength().*stat, before.*stat) << "the rank gives more than the gear that it takes";
  EXPECT_THAT(Servant(kEmber).GetEquipStateArr(), testing::Each(false));
  EXPECT_EQ(VGUSummary::current->rankLevelLabel->Text(), "Rank 3");
}

TEST_F(EquipmentTest, EachAttributeGainedHasOneLabel) {
  OpenGear("Lumi");
  const auto& effect = VGUSummary::current->useEquipEffect;
  const auto labels = [&] {
    std::vector<std::string> texts;
    for (const auto& item : effect->propEffect->GetAllInChildren<VGUS_UseEquipEffectItem>(true))
      texts.push_back(item->propLabel->Text());
    return texts;
  };
  effect->OpenPanel({7001, 7002, 7006});
  EXPECT_THAT(labels(), ElementsAre("Health +90", "Attack +5"));
  player.Wait(5);
  EXPECT_THAT(labels(), ElementsAre());
  player.Tap("Equip all");  // the bag has three of the six
  EXPECT_THAT(labels(), ElementsAre("Health +30", "Attack +5", "Defence +4"));
}

TEST_F(EquipmentTest, TheForgeLeadsDownToWhatIsFoundAndBack) {
  OpenGear("Lumi");
  player.Tap("EquipSlots/5");
  player.Tap("info/formula");
  EXPECT_FALSE(VGUSummary::current->slotsArea->ActiveSelf());
  const auto shown = [] { return ForgeStep::current->currentForgeInfo->id; };
  player.Tap("recipe/2/2");
  EXPECT_EQ(shown(), 7004);
  player.Tap("recipe/1/1");
  EXPECT_EQ(shown(), 3042);
  player.Tap("way/back");
  EXPECT_EQ(shown(), 7004);
  player.Back();
  EXPECT_EQ(shown(), 7005);
  player.Back();
  EXPECT_TRUE(VGUSummary::current->slotsArea->ActiveSelf());
}

TEST_F(EquipmentTest, ADescriptionHasTheRoomThatTheAttributesLeave) {
  OpenGear("Lumi");
  std::string text;
  for (int i = 0; i < 8; ++i) text += "Woven from the wool of clouds. ";
  EquipInfo::current->desc->SetText(text);
  player.Settle();  // and checks the size of the letters
}

TEST_F(EquipmentTest, OfALongWayDownTheForgeShowsTheEnd) {
  for (int64_t piece : {7004, 7003, 7002, 7001}) {
    auto* row = const_cast<TypeCsvServantEquip*>(GameTables().GetServantEquip(piece));
    row->compound_item = 0;
    row->compound_equip1 = piece == 7001 ? 7006 : piece - 1;
  }
  OpenGear("Lumi");
  player.Tap("EquipSlots/5");
  player.Tap("info/formula");
  player.Tap("recipe/2/2");
  for (int i = 0; i < 4; ++i) player.Tap("recipe/1/1");
  const ForgeStep& forge = *ForgeStep::current;
  EXPECT_EQ(forge.currentForgeInfo->id, 7006);
  EXPECT_EQ(forge.stepHistoryButtons.back()->forgeInfo, forge.currentForgeInfo);
  player.Tap("steps/1");
  EXPECT_EQ(forge.currentForgeInfo->id, 7004);
}

TEST_F(EquipmentTest, TheGearOfAllRanksMasksThosePassedAndReturnsToTheSlot) {
  OpenGear("Ember");
  player.Tap("EquipSlots/4");
  const std::string piece = ShownPiece();
  player.Tap("Ranks");
  std::vector<std::string> masked;
  for (const auto& row : RankUpEquip::instace->uiGrid->Owner()->Children()) {
    const Ref<SceneObject> mask = Child(row, "Mask");
    if (mask && mask->ActiveInHierarchy()) masked.push_back(row->Name());
  }
  EXPECT_THAT(masked, ElementsAre("1"));
  player.Tap("5/cells/RankUpEquipItem#2");
  EXPECT_NE(ShownPiece(), piece);
  player.Back();
  EXPECT_EQ(VGUSummary::current->selcetIndex, 4);
  EXPECT_TRUE(EquipInfo::current->Owner()->ActiveInHierarchy());
  EXPECT_EQ(ShownPiece(), piece);
}

TEST_F(EquipmentTest, TheGearOfAllRanksKeepsTheForgedPiece) {
  OpenGear("Ember");
  player.Tap("EquipSlots/2");
  player.Tap("Ranks");
  player.Tap("2/cells/RankUpEquipItem#5");
  const std::string piece = ShownPiece();
  player.Tap("info/formula");
  player.Tap("forge/forge");
  EXPECT_EQ(ShownPiece(), piece);
}

TEST_F(EquipmentTest, TheForgeClosesForTheNextServant) {
  OpenGear("Ember");
  player.Tap("EquipSlots/5");
  player.Tap("info/formula");
  player.Tap("next");
  EXPECT_FALSE(ForgeStep::current->IsOpen());
  EXPECT_TRUE(VGUSummary::current->slotsArea->ActiveSelf());
}

// As after a visit to the level where a material is found.
TEST_F(EquipmentTest, AKeptForgeOpensAgainWhereItWas) {
  OpenGear("Lumi");
  player.Tap("EquipSlots/5");
  player.Tap("info/formula");
  player.Tap("recipe/2/2");
  const auto& forge = ForgeStep::current;
  const auto kept = std::make_shared<EquipDetailPanelCacheData>(forge->rootForgeInfo, EquipDetailPanel::serviceDuct(),
                                                                forge->currentForgeInfo,
                                                                EquipInfo::current->Owner()->Parent()->Position());
  for (const char* place : {"the piece", "its page", "the servants", "the lobby"}) {
    SCOPED_TRACE(place);
    player.Back();
  }
  GoTo(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(1002, 0, kept));
  player.Settle();
  EXPECT_TRUE(ForgeStep::current->Owner()->ActiveInHierarchy());
  EXPECT_EQ(ForgeStep::current->currentForgeInfo->id, 7004);
  EXPECT_EQ(VGUSummary::current->selcetIndex, 5);
}

// As after the battle in which a material was found: the lobby is a new one, and has not shown anybody yet.
TEST_F(EquipmentTest, TheGearOfAllRanksForgesForItsServantAfterABattle) {
  GoTo(UISceneID::EQUIP_RANkUP_SCENE, std::make_shared<ServantDevelopUIData>(1002));
  player.Settle();
  EXPECT_EQ(EquipDetailPanel::current->singleServantEquipComposeView->Model().ServantCardID, 1002);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
