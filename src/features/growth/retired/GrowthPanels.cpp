#include "features/growth/retired/GrowthPanels.h"

#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/UiTween.h"
#include "features/growth/development/PropertyController.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/retired/ForgeItemsPanel.h"
#include "features/growth/retired/Runes.h"
#include "features/growth/retired/ServantParts.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/Article.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/retired/SwitchButton.h"
#include "ui/widgets/text/TweenLabel.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// Parts of the growth screen

void VGUStarUp::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  sData = DataAs<VGUStarUpData>();
  if (!sData) return;
  int place = 0;
  for (const auto& each : star ? star->GetAllInChildren<engine::Sprite>(true) : std::vector<Ref<engine::Sprite>>())
    SetSpriteName(each, place++ < sData->star ? "Icon_Star_1" : "Icon_Star_2");

  constexpr const char* kNames[] = {"生命值上限", "物理攻击力", "物理防御力", "魔法攻击力", "魔法防御力"};
  const Ref<engine::Label> growth[] = {SMCZ, WGCZ, WFCZ, MGCZ, MFCZ}, gain[] = {hp, wg, wf, mg, mf};
  for (size_t i = 0; i < std::size(kNames); ++i) {
    std::string value = engine::Text::Fixed(sData->growth[i], 1);
    if (value.ends_with(".0")) value.resize(value.size() - 2);
    SetText(growth[i], value);
    SetText(gain[i], "（" + StaticText(kNames[i]) + " +" + engine::Text::Fixed(sData->gain[i], 0) + ")");
  }
}

void VGUStarUp::Describe(engine::TypeInfo<VGUStarUp>& type) {
  OPTIONALS(star, SMCZ, WGCZ, WFCZ, MGCZ, MFCZ, love, hp, wg, wf, mg, mf);
}

void VGUSkill::Awake() {
  UIPanelSingle::Awake();
  current = this;
}

void VGUSkill::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  UpdateGold();
}

void VGUSkill::UpdateGold() {
  if (goldTween) goldTween->Change(CurrentPlayer().Gold());
}

void VGUSkill::Describe(engine::TypeInfo<VGUSkill>& type) { OPTIONALS(skillDetailContainer, goldTween); }
void VGULove::Describe(engine::TypeInfo<VGULove>& type) { OPTIONALS(favDataController); }
void VGUProperty::Describe(engine::TypeInfo<VGUProperty>& type) { OPTIONALS(propertyShow); }

// Equipment

void VGUEquipment::Describe(engine::TypeInfo<VGUEquipment>& type) {
  OPTIONALS(LightList);
  METHODS(LightFlash, RankUp);
}

void VGUEquipmentButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (!Data() || !article) return;
  article->SetData(std::make_shared<ArticleData>(Data()->id));
  Show(article);
}

void VGUEquipmentButton::SetEmptyButton() {
  constexpr const char* kTexts[] = {"无装备", "可合成", "可装备"};
  SetText(tipsLabel, StaticText(kTexts[static_cast<int>(stateType)]));
}

void VGUEquipmentButton::OnClick() {
  const Ref<EquipDetailPanel> detail = article ? EquipDetailPanel::GetInstance() : nullptr;
  if (detail) detail->OpenPanel(article->id, static_cast<int>(id), {});
}

void VGUEquipmentButton::Describe(engine::TypeInfo<VGUEquipmentButton>& type) {
  OPTIONALS(article, emptybutton, tipsLabel);
  FIELDS(stateType);
  METHODS(SetEmptyButton, OnClick);
}

void VGURankUpEquipmentContainer::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  if (switchButton) switchButton->isOpen = true;
}

void VGURankUpEquipmentContainer::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  if (switchButton) switchButton->isOpen = false;
}

void VGURankUpEquipmentContainer::Describe(engine::TypeInfo<VGURankUpEquipmentContainer>& type) {
  OPTIONALS(switchButton, currentEquipment);
  METHODS(Show);
}

void VGUFILevel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  lData = DataAs<VGUFILevelData>();
  if (!lData) return;
  SetText(chapterLabel, lData->chapter);
  SetText(levelNameLabel, lData->levelName);
  if (levelIcon) levelIcon->SetImage(lData->levelIcon);
}

void VGUFILevel::OnClick() {
  if (const auto forge = Owner()->GetInParents<ForgeItemsPanel>()) forge->ClosePanel({});
}

void VGUFILevel::Describe(engine::TypeInfo<VGUFILevel>& type) {
  OPTIONALS(chapterLabel, levelNameLabel, levelIcon);
  METHODS(OnClick);
}

void ServantDevelopPanelController::Describe(engine::TypeInfo<ServantDevelopPanelController>& type) {
  OPTIONALS(Main, Summary, Skill, Favor, Weapon, Stars);
  METHODS(FreshChildPanel);
}

// The lead character

void HeroDevelopPanel::Awake() {
  UIPanelSingle::Awake();
  ScreenTools::OnClick(changeRuneButton, {this, [this] {
                                            const auto runes =
                                                adornRunePanelLoader
                                                    ? adornRunePanelLoader->GetUIPanelSingle(AssetsType::UIPrefab)
                                                    : nullptr;
                                            if (runes) runes->OpenPanel(nullptr);
                                          }});
}

void HeroDevelopPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel(nullptr);
}

void HeroDevelopPanel::UpdatePanel() {
  constexpr int kSlots = 9, kCostumes = 10;
  UIPanelSingle::UpdatePanel();
  SetText(nameLabel, "服装名城");
  SetText(descLabel, "服装描述信息");
  if (slotsContainer)
    SlotsItem::FillWithSamples(*slotsContainer,
                               {this, [](Ref<SlotsItem> slot) { UtilLog::Log("{}", slot->Owner()->Name()); }});
  if (!cosplayContainer) return;
  std::vector<UIDataPtr> costumes;
  for (int i = 0; i < kCostumes; ++i) {
    std::vector<int64_t> states(kSlots);
    for (int64_t& state : states) state = engine::Random::Shared().Unit() > 0.5f ? 1 : 0;
    costumes.push_back(std::make_shared<CosplayButtonItemData>(1, std::move(states)));
  }
  for (const Ref<UIPanelBase>& cell : cosplayContainer->Create(costumes))
    cell.As<CosplayButtonItem>()->OnClickEvent = {this, &HeroDevelopPanel::ChangeCloth};
}

void HeroDevelopPanel::ChangeCloth(Ref<CosplayButtonItem> button) { UtilLog::Log("{}", button->Owner()->Name()); }

void HeroDevelopPanel::Describe(engine::TypeInfo<HeroDevelopPanel>& type) {
  OPTIONALS(cosplayContainer, slotsContainer, nameLabel, descLabel, changeRuneButton, adornRunePanelLoader,
            runeIntensifyPanelLoader);
}

}  // namespace Tolvane::Mirel::View::Panel
