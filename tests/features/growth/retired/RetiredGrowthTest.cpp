// The panels that no screen opens still draw what they are given.
#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "features/chapters/LevelIcon.h"
#include "features/chapters/retired/LevelDetailUI.h"
#include "features/growth/retired/ForgeItemsPanel.h"
#include "features/growth/retired/GrowthCells.h"
#include "features/growth/retired/GrowthPanels.h"
#include "features/growth/retired/Runes.h"
#include "features/growth/retired/WeaponForgePanel.h"
#include "model/progress/LevelRecords.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

class RetiredGrowthTest : public ItemStageTest {
 protected:
  template <class T>
  Ref<T> Make(const char* name = "part") {
    return SceneObject::Create(name, stage)->Add<T>();
  }
  Ref<engine::Label> MakeLabel() { return AddPart(stage, "ui/kit/text")->Get<engine::Label>(); }
};

// An error or an exception in one of them fails the player.
TEST_F(RetiredGrowthTest, AllOpenAndCloseWithoutTheirTemplates) {
  const auto open = [&]<class... T>(std::type_identity<T>...) {
    const auto one = [](const Ref<UIPanelSingle>& panel) {
      panel->OpenPanel(nullptr);
      panel->UpdatePanel();
      panel->ClosePanel({});
    };
    (one(Make<T>()), ...);
  };
  open(std::type_identity<ARPRuneDetail>(), std::type_identity<ARPRuneIcon>(), std::type_identity<ARPSlotsItem>(),
       std::type_identity<AdornRunePanel>(), std::type_identity<CommonProps>(), std::type_identity<CommonSkill>(),
       std::type_identity<CosplayButtonItem>(), std::type_identity<ForgeItemsPanel>(),
       std::type_identity<HeroDevelopPanel>(), std::type_identity<IntensifyTreeItem>(),
       std::type_identity<RuneDevPanel>(), std::type_identity<RuneItem>(), std::type_identity<RuneSuitItem>(),
       std::type_identity<SvPrePropPanel>(), std::type_identity<SvPreWeaponItem>(),
       std::type_identity<VGUEquipmentButton>(), std::type_identity<VGUFILevel>(), std::type_identity<VGULove>(),
       std::type_identity<VGURankUpEquipmentContainer>(), std::type_identity<VGUSkill>(),
       std::type_identity<VGUStarUp>(), std::type_identity<WeaponForgePanel>(), std::type_identity<WearSuitsItem>());
}

TEST_F(RetiredGrowthTest, CellsShowTheirRecords) {
  const auto stars = Make<VGUStarUp>();
  stars->SMCZ = MakeLabel();
  stars->WGCZ = MakeLabel();
  stars->SetData(std::make_shared<VGUStarUpData>(1001, 3, VGUStarUpData::Values{12.34f, 12}, VGUStarUpData::Values{}));
  EXPECT_EQ(stars->SMCZ->Text(), "12.3");
  EXPECT_EQ(stars->WGCZ->Text(), "12");

  const auto skill = Make<CommonSkill>();
  skill->currentLevelLabel = MakeLabel();
  skill->SetData(std::make_shared<CommonSkillData>(4011, 5, 0));
  EXPECT_TRUE(skill->currentLevelLabel->Text().starts_with("Lv."));

  const auto result = Make<WeaponForgeSuccessfulPanel>();
  result->atkLabel = MakeLabel();
  result->OpenPanel(2001, 3, 1200, 1100, 0, 0);
  EXPECT_EQ(result->atkLabel->Text(), "1,200");

  const auto forge = Make<WeaponForgePanel>();
  forge->weaponImage = SceneObject::Create("picture", stage)->Add<engine::TextureWidget>();
  forge->weaponId = 2001;
  forge->UpdatePanel();
  EXPECT_TRUE(forge->weaponImage->Picture());
}

TEST_F(RetiredGrowthTest, TemplatesFillWhatTheyHold) {
  const auto slot = engine::AddChild(stage, engine::ParseTemplate(R"({"name": "slot", "components": [
    {"type": "VGUEquipmentButton", "stateType": "CanDress", "tipsLabel": "tip"}],
    "children": [{"name": "tip", "template": "ui/kit/text"}]})"));
  slot->SendMessage("SetEmptyButton");
  EXPECT_EQ(slot->Get<VGUEquipmentButton>()->tipsLabel->Text(), StaticText("可装备"));

  const auto favour = engine::AddChild(stage, engine::ParseTemplate(R"({"name": "favour", "components": [
    {"type": "FavorPanelController"}, {"type": "VGULove", "favDataController": "."}]})"));
  EXPECT_TRUE(favour->Get<VGULove>()->favDataController);
}

TEST_F(RetiredGrowthTest, AnOlderLevelButtonShowsOnePoint) {
  const auto icon = SceneObject::Create("level", stage);
  const auto points = SceneObject::Create("HardPointContainer", SceneObject::Create("PointContainer", icon));
  for (const char* name : {"GreenPoint", "RedPoint", "YellowPoint"}) SceneObject::Create(name, points);
  const auto level = icon->Add<LevelIcon>();
  level->SetLevelState(LevelIcon::LevelTypes::Hard);
  EXPECT_FALSE(points->ActiveSelf());
  level->hardId = 1;
  level->SetLevelState(LevelIcon::LevelTypes::Hard);
  EXPECT_TRUE(points->ActiveSelf());
  level->SetHardPointType(LevelIcon::HardPointTypes::CanBattle);
  EXPECT_TRUE(Child(points, "GreenPoint")->ActiveSelf());
  EXPECT_FALSE(Child(points, "RedPoint")->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
