#include "features/growth/equipment/ForgeStep.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Grid.h"
#include "features/chapters/AcquiringWay.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/VGUSummary.h"
#include "features/growth/servant/SingleServantViews.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

std::string CountOf(const ForgeInfo& material, int needed) {
  const std::string owned = Grouped(material.num);
  return (material.num < needed ? Tinted(owned, Kit::kRose) : owned) + "/" + Grouped(needed);
}

}  // namespace

// Opening and closing

void ForgeStep::Awake() {
  UIPanelSingle::Awake();
  current = this;
  ScreenTools::OnClick(forgeButton, {this, &ForgeStep::Forge});
  ScreenTools::OnClick(backButton, {this, &ForgeStep::GotoNextStep});
}

void ForgeStep::OnEnable() {
  UIPanelSingle::OnEnable();
  if (LiesOverSummary()) Hide(VGUSummary::current->slotsArea);
}

bool ForgeStep::LiesOverSummary() { return VGUSummary::current && VGUSummary::current->Owner()->ActiveInHierarchy(); }

void ForgeStep::OnDisable() {
  Hide(maskObj);
  if (VGUSummary::current) {
    Show(VGUSummary::current->slotsArea);
    VGUSummary::current->UpdatePanelDelay();  // a sweep may have found what was missing
  }
  UIPanelSingle::OnDisable();
}

void ForgeStep::OpenPanel(int64_t id) {
  UIPanelSingle::OpenPanel(UIDataPtr());
  stepHistoryButtons = stepHistoryButtonContainer->GetAllInChildren<ForgeStepButton>(true);
  const auto root = std::make_shared<ForgeInfo>(id);
  ForgeInfo::AnalyAllStep(root);
  ForgeTarget(root);
}

// The node that is shown

void ForgeStep::RefreshPanel() {
  if (rootForgeInfo && currentForgeInfo) ForgeTarget(currentForgeInfo);
}

void ForgeStep::ForgeTarget(const ForgeInfoPtr& info) {
  currentForgeInfo = info;
  rootForgeInfo = FindChild2RootStep(info).back();  // which holds the steps in between
  ForgeInfo::UpdateAllStepNum(*rootForgeInfo);
  currentEquip->SetData(std::make_shared<ArticleData>(info->id));
  Hide(currentEquip->count);
  SetText(equipName, currentEquip->aData ? currentEquip->aData->name : "");
  HideAllButton();
  ShowWay();
  Show(stepContainer, !info->infoList.empty());
  Show(acquiringWay, info->infoList.empty());
  Show(maskObj, !info->infoList.empty() && !LiesOverSummary());  // the sources have a ground of their own
  if (info->infoList.empty())
    ShowSource();
  else
    ShowRecipe();
}

std::vector<ForgeInfoPtr> ForgeStep::FindChild2RootStep(ForgeInfoPtr info) {
  std::vector<ForgeInfoPtr> steps;
  for (; info; info = info->Target()) steps.push_back(info);
  return steps;
}

void ForgeStep::ShowWay() {
  std::vector<ForgeInfoPtr> steps = FindChild2RootStep(currentForgeInfo);
  steps.resize(std::min(steps.size(), stepHistoryButtons.size()));  // the last ones of a longer way
  std::ranges::reverse(steps);
  for (size_t i = 0; i < stepHistoryButtons.size(); ++i) {
    const Ref<ForgeStepButton>& button = stepHistoryButtons[i];
    Show(button, i < steps.size());
    if (i >= steps.size()) continue;
    button->SetForgeInfo(steps[i]);
  }
  if (const auto grid = stepHistoryButtonContainer->Get<engine::Grid>()) grid->Reposition();
  if (!steps.empty()) selectBox->SetPosition(stepHistoryButtons[steps.size() - 1]->Owner()->Position());
}

Ref<SceneObject> ForgeStep::Layout() const {
  const size_t materials = currentForgeInfo->forgeInfoList.size();
  return materials >= 1 && materials <= needNumContainer.size() ? needNumContainer[materials - 1] : nullptr;
}

void ForgeStep::ShowRecipe() {
  Show(forgeButton);
  forgeButton->SetState(
      CanCompose(currentForgeInfo->id, false) == GlobalErrorCode::kAllowed ? ButtonEx::Normal : ButtonEx::Disabled,
      true);
  const Ref<SceneObject> layout = Layout();
  for (const Ref<SceneObject>& each : needNumContainer) Show(each, each == layout);
  if (!layout) return;
  const std::vector<Ref<ForgeStepButton>> cells = layout->GetAllInChildren<ForgeStepButton>(true);
  const std::vector<ForgeInfoPtr>& materials = currentForgeInfo->forgeInfoList;
  for (size_t i = 0; i < std::min(cells.size(), materials.size()); ++i) {
    cells[i]->SetForgeInfo(materials[i]);
    SetText(cells[i]->article->count, CountOf(*materials[i], currentForgeInfo->infoList[i].needNum));
    Show(cells[i]->article->count);
  }
}

void ForgeStep::ShowSource() {
  Show(backButton);
  acquiringWay->OpenPanel(currentForgeInfo);
}

void ForgeStep::HideAllButton() {
  Hide(backButton);
  Hide(forgeButton);
}

void ForgeStep::GotoNextStep() {
  if (!currentForgeInfo) return;
  if (const ForgeInfoPtr above = currentForgeInfo->Target()) return ForgeTarget(above);
  ClosePanel({});
  EquipInfo::current->OpenPanel(rootForgeInfo->id, {});
}

// Forging

std::string ForgeStep::CanCompose(int64_t id, bool isRecursionMode) {
  OrderedMap<int64_t, int> used;
  return Data::Entity::ServantInfoHelper::CheckCanCompose(id, used, isRecursionMode);
}

void ForgeStep::Forge() {
  if (IsBusy() || !currentForgeInfo) return;
  if (WarnIfRefused(CanCompose(currentForgeInfo->id, false))) return;
  EquipDetailPanel::current->singleServantEquipComposeView->ExecuteComposeEquip(currentForgeInfo->id);
  for (const Ref<ForgeStepButton>& button : Owner()->GetAllInChildren<ForgeStepButton>(false)) button->Refreash();
}

void ForgeStep::ComposeSucc() {
  if (!rootForgeInfo || !currentForgeInfo || !Owner()->ActiveInHierarchy()) return;
  RefreshPanel();
  PlayForgeAnim();
}

void ForgeStep::PlayForgeAnim() {
  constexpr int kMostCopies = 5;
  constexpr float kFlight = 0.5f, kGap = 0.1f;
  const Ref<SceneObject> layout = Layout();
  if (!layout) return;
  const std::vector<Ref<Article>> cells = layout->GetAllInChildren<Article>(false);
  for (size_t i = 0; i < std::min(cells.size(), currentForgeInfo->infoList.size()); ++i) {
    const int copies = std::min(currentForgeInfo->infoList[i].needNum, kMostCopies);
    for (int copy = 0; copy < copies; ++copy) {
      const Ref<SceneObject> flying = engine::AddChild(tempPanel, cells[i]->Owner());
      flying->SetPosition(cells[i]->Owner()->Position());
      flying->SetLocalScale(cells[i]->Owner()->LocalScale());
      Hide(flying->Get<Article>()->count);
      engine::Tween::Move(flying, currentEquip->Owner()->Position(), kFlight)
          .Delay(static_cast<float>(copy) * kGap)
          .OnComplete([flying] { engine::Destroy(flying); });
    }
  }
}

void ForgeStep::Describe(engine::TypeInfo<ForgeStep>& type) {
  FIELDS(selectBox, equipName, currentEquip, stepContainer, acquiringWay, stepHistoryButtonContainer, needNumContainer,
         backButton, forgeButton, tempPanel);
  OPTIONALS(maskObj);
  METHODS(Forge, GotoNextStep);
}

// A cell

void ForgeStepButton::Awake() { ScreenTools::OnClick(Owner()->Get<ButtonEx>(), {this, &ForgeStepButton::OnClick}); }

void ForgeStepButton::Init() {
  if (!article) article = Owner()->Get<Article>();
}

void ForgeStepButton::SetForgeInfo(const ForgeInfoPtr& forgeInfo) {
  Init();
  this->forgeInfo = forgeInfo;
  SetKey(Owner()->Get<ButtonEx>(), forgeInfo->id);
  article->SetData(std::make_shared<ArticleData>(forgeInfo->id));
  Hide(article->count);
  Refreash();
}

void ForgeStepButton::Refreash() {
  const bool isEquip = forgeInfo && GameTables().GetServantEquip(forgeInfo->id);
  Show(canCompseIcon, isEquip && ForgeStep::CanCompose(forgeInfo->id, true) == GlobalErrorCode::kAllowed);
}

void ForgeStepButton::OnClick() {
  if (forgeInfo) ForgeStep::current->ForgeTarget(forgeInfo);
}

void ForgeStepButton::Describe(engine::TypeInfo<ForgeStepButton>& type) { FIELDS(canCompseIcon); }

}  // namespace Tolvane::Mirel::View::Panel
