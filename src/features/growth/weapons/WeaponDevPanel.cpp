#include "features/growth/weapons/WeaponDevPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Controls.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void WeaponPanel::BindData() {
  servantInfo = Hub().servantInfo;
  weaponInfo = servantInfo->GetWeapon(servantInfo->currentWeaponID);
}

void WeaponPanel::UpdatePanel() {
  ServantPanel::UpdatePanel();
  BindData();
}

// Opening and closing

void WeaponDevPanel::Awake() {
  WeaponPanel::Awake();
  OnClick(switchWatchmenButton, {this, [this] { GotoServantDevPanel(); }});
  OnClick(prevButton, {this, [this] { Prev(); }});
  OnClick(nextButton, {this, [this] { Next(); }});
  for (const Ref<ButtonEx>& button : {mainButton, compoundButton, skillButton, switchSkinButton, awakeButton})
    OnClick(button, {this, [this, button] { OpenChild(button); }});
}

void WeaponDevPanel::OnDisable() {
  WeaponPanel::OnDisable();
  RemoveModel();
}

void WeaponDevPanel::OpenPanel(UIDataPtr data) {
  current = this;
  childName.clear();
  BindData();
  WeaponPanel::OpenPanel(std::move(data));
  OpenChild(MAIN);
}

// The pages

std::array<WeaponDevPanel::Page, 4> WeaponDevPanel::Pages() const {
  return {{{SKILL, skillButton, skillLoader},
           {COMPOUND, compoundButton, compoundLoader},
           {SWITCH_SKIN, switchSkinButton, switchSkinLoader},
           {AWAKE, awakeButton, awakeLoader}}};
}

void WeaponDevPanel::OpenChild(const std::string& childName) {
  if (childName == this->childName) return;
  this->childName = childName;
  if (const auto left = std::exchange(currentChild, nullptr)) left->ClosePanel({});
  for (const Page& page : Pages()) {
    const bool isOpened = childName == page.name;
    if (page.button) page.button->SetState(isOpened ? ButtonEx::Normal : ButtonEx::Disabled, true);
    if (isOpened && page.loader) currentChild = page.loader->GetUIPanelSingle(AssetsType::UIPrefab);
  }
  if (currentChild)
    stand->PlayForward();
  else
    stand->PlayReverse();
  UpdateButtonState();
  if (currentChild) currentChild->OpenPanel(nullptr);
}

void WeaponDevPanel::OpenChild(Ref<ButtonEx> button) {
  const std::string name = engine::Text::Split(button->Owner()->Name(), "_").at(1);
  OpenChild(name == childName ? MAIN : name);
}

std::string WeaponDevPanel::StepPage() const {
  if (!weaponInfo || !weaponInfo->isUnlock) return COMPOUND;
  return weaponInfo->isAwake ? SWITCH_SKIN : AWAKE;
}

void WeaponDevPanel::UpdateButtonState() {
  const std::string step = StepPage();
  for (const Page& page : Pages()) {
    if (page.name != std::string_view(SKILL)) Show(page.button, page.name == step);
  }
}

// Drawing

void WeaponDevPanel::UpdatePanel() {
  WeaponPanel::UpdatePanel();
  ShowWeapons();
  Show(awakeRedPoint, weaponInfo && weaponInfo->canAwake);
  // A servant that the player does not own yet comes with the first level and rank.
  svIcon->SetData(std::make_shared<WDP_SvIconData>(servantInfo->id, std::max(servantInfo->level, 1),
                                                   std::max(servantInfo->rank, 1), servantInfo->star));
  ShowModel();
  ShowWeapon();
  if (std::ranges::count(devStepList, childName) > 0) OpenChild(StepPage());
  UpdateButtonState();
}

void WeaponDevPanel::ShowWeapons() {
  WeaponButtonItem::ShowRow(*weaponContainer, servantInfo->weaponInfos, weaponInfo ? weaponInfo->id : 0,
                            {this, [this](int64_t weapon) { SwitchWeapon(weapon); }});
}

namespace {

// No camera smooths the interface. Instead the model is drawn twice more, two thirds and one third of a pixel wider and
// see-through, so that its edges fade out.
void SmoothEdges(const SceneObject& model) {
  static const engine::ShaderId kSwell("_Swell");
  constexpr std::pair<float, float> kRims[] = {{0.00048f, 0.33f}, {0.00024f, 0.5f}};
  for (const auto& renderer : model.GetAllInChildren<engine::MeshRenderer>(true)) {
    std::vector<Asset<engine::Material>> materials = renderer->SharedMaterials();
    if (materials.empty() || !materials[0] || !materials[0]->Has(kSwell)) continue;
    for (const auto& [width, alpha] : kRims) {
      const Asset<engine::Material>& rim = materials.emplace_back(materials[0]->Copy());
      rim->SetFloat(kSwell, width);
      rim->SetMainColor({1, 1, 1, alpha});
    }
    renderer->SetMaterials(std::move(materials));
  }
}

void TurnGrey(const SceneObject& model, bool isGrey) {
  static const engine::ShaderId kEffectAmount("_EffectAmount"), kBrightness("_Brightness");
  for (const auto& renderer : model.GetAllInChildren<engine::MeshRenderer>(true)) {
    for (const Asset<engine::Material>& material : renderer->Materials()) {
      material->SetFloat(kEffectAmount, isGrey ? 0.8f : 0);
      material->SetFloat(kBrightness, isGrey ? 0.7f : 1);
    }
  }
}

}  // namespace

// The model's object is named after its template, which tells whether it still is the right one.
void WeaponDevPanel::ShowModel() {
  const std::string path = weaponInfo ? UITool::GetWeaponPrefab(weaponInfo->id, weaponInfo->currentSkinIndex) : "";
  const Ref<SceneObject> holder = image->Owner(), present = holder->Child(0);
  if (!present || present->Name() != path) {
    RemoveModel();
    if (!weaponInfo) return;
    const auto type = AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_1 : AssetsType::UIPrefab;
    const Ref<SceneObject> source = path.empty() ? nullptr : AssetsManager::LoadResources(path, type);
    if (!source) return UtilLog::LogError("武器模型丢失：{}", weaponInfo->id);
    const Ref<SceneObject> model = engine::AddChild(holder, source);
    model->SetName(path);
    model->SetLayer(holder->Layer(), true);
    const auto turn = model->Add<engine::TweenRotation>();
    turn->to = {0, 360, 0};
    turn->duration = 5;
    turn->style = engine::UiTween::Loop;
    SmoothEdges(*model);
    image->UpdateChildrenDepth(true);
  }
  TurnGrey(*holder, !weaponInfo->isUnlock);
}

void WeaponDevPanel::RemoveModel() {
  const Ref<SceneObject> holder = image->Owner();
  if (holder->ChildCount() == 0) return;
  const std::string path = holder->Child(0)->Name();
  UITool::DestroyChildren(holder);
  AssetsManager::UnloadByPath(path);
}

void WeaponDevPanel::ShowWeapon() {
  const TypeCsvServantWeapon* row = weaponInfo ? NeededRow(&ManagerCsv::GetServantWeapon, weaponInfo->id) : nullptr;
  Show(lockIcon, row && !weaponInfo->isUnlock);
  if (!row) return;
  FitSprite(rareIcon, UITool::GetWeaponRareIcon(row->weapon_rare, "Icon_Weapon_Big_"));
  SetText(nameLabel, GameTables().GetName(row->weapon_name));
  SetSpriteName(weaponTypeIcon, UITool::GetWeaponTypeIcon(row->weapon_type) + (weaponInfo->isAwake ? "_S" : ""));
  if (!weaponInfo->isUnlock) FitSprite(lockIcon, weaponInfo->canCompound ? "Icon_Synthesis_B" : "Icon_Lock_B");
}

// Ways to others

void WeaponDevPanel::GotoServantDevPanel() { GoTo(UISceneID::SERVANT_DEVELOP_SCENE); }

void WeaponDevPanel::SwitchWeapon(int64_t weaponID) {
  Owner()->Get<CurrentServantWeaponInfoView>()->ExecuteSelectWeapon(weaponID);
  SingleServantEvent::GetInstance().Rebind();
}

void WeaponDevPanel::Next() {
  Owner()->Get<SingleServantWeaponView>()->ExecuteGotoNextServant();
  SingleServantEvent::GetInstance().Rebind();
}

void WeaponDevPanel::Prev() {
  Owner()->Get<SingleServantWeaponView>()->ExecuteGotoPreServant();
  SingleServantEvent::GetInstance().Rebind();
}

void WeaponDevPanel::Describe(engine::TypeInfo<WeaponDevPanel>& type) {
  FIELDS(image, stand, rareIcon, weaponTypeIcon, lockIcon, nameLabel, svIcon, weaponContainer, switchWatchmenButton,
         prevButton, nextButton, compoundButton, skillButton, mainButton, compoundLoader, skillLoader);
  OPTIONALS(switchSkinButton, awakeButton, awakeRedPoint, switchSkinLoader, awakeLoader, awakeEffect);
}

}  // namespace Tolvane::Mirel::View::Panel
