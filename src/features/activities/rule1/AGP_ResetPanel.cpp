#include "features/activities/rule1/AGP_ResetPanel.h"

#include <cmath>

#include "battle/levels/modes/APInfoHelper.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/ProgressBar.h"
#include "features/activities/RuleScreens.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;
using Data::Entity::APInfoHelper;

void AGP_ResetPanel::Awake() {
  UIPanelSingle::Awake();
  for (const Ref<ButtonEx>& button : {cancelButton, bgCloseButton}) OnClick(button, {this, &AGP_ResetPanel::Leave});
  OnClick(confirmButton, {this, &AGP_ResetPanel::ResetLayer});
  OnClick(prevButton, {this, [this] { Step(-1); }});
  OnClick(nextButton, {this, [this] { Step(1); }});
  layerSlider->onChange.Add({this, &AGP_ResetPanel::OnSliderChange});
  SetText(warningLabel, StaticText("重置"));
}

void AGP_ResetPanel::OpenPanel(int current, int highest, int64_t, Delegate<std::string(int)> checkCanReset,
                               Delegate<void(int)> onReset) {
  CheckCanReset = std::move(checkCanReset);
  OnReset = std::move(onReset);
  myMaxLayer = std::max(highest, 1);
  currentLayer = current;
  layerSlider->SetSteps(myMaxLayer + 1);  // first, since it may move the slider, which the choice follows
  selectLayer = std::clamp(current, 1, myMaxLayer);
  MoveSlider();
  UIPanelSingle::OpenPanel(mData);
}

// The choice always follows the slider, which stands at the chosen share of the way up.
void AGP_ResetPanel::MoveSlider() {
  layerSlider->SetValue(static_cast<float>(selectLayer) / static_cast<float>(myMaxLayer));
}

void AGP_ResetPanel::Step(int floors) {
  selectLayer = std::clamp(selectLayer + floors, 1, myMaxLayer);
  MoveSlider();
  UpdatePanel();
}

void AGP_ResetPanel::OnSliderChange() { UpdatePanel(); }

void AGP_ResetPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const long floor = std::lround(layerSlider->Value() * static_cast<float>(myMaxLayer));
  selectLayer = std::clamp(static_cast<int>(floor), 1, myMaxLayer);
  SetText(selectLayerLabel, Grouped(selectLayer));
  SetText(currentLayerLabel, Grouped(currentLayer));
  SetText(maxLayerLabel, Grouped(myMaxLayer));
  SetUsable(confirmButton, APInfoHelper::CanResetAP(selectLayer, 0) == GlobalErrorCode::kAllowed);
  SetUsable(nextButton, selectLayer < myMaxLayer);
  SetUsable(prevButton, selectLayer > 1);
  ShowPrice();
}

void AGP_ResetPanel::ShowPrice() {
  const APInfoHelper::Resets resets = APInfoHelper::GetResets();
  SetText(freeCountLabel, Grouped(resets.free));
  SetText(currencyLabel, Grouped(resets.cost));
  Show(free, resets.free > 0);
  Show(currency, resets.free <= 0);

  constexpr float kIconScale = 0.36f;
  constexpr int kWithoutCount = -1;
  UITool::DestroyChildren(currencyIcon);
  const TypeCsvActivityGames* activity = CurrentUser().getActivityPlay().CsvActivityGames();
  if (!activity) return;
  const auto item = std::make_shared<LotteryLootData>(activity->currency_id, kWithoutCount);
  const auto cell = UIPanelBase::Create(item, kIconScale, currencyIcon, AssetsType::UIPrefab).As<LotteryLoot>();
  if (cell) cell->SetDisplayState(true);
}

void AGP_ResetPanel::ResetLayer() {
  if (CheckCanReset && WarnIfRefused(CheckCanReset(selectLayer))) return;
  OnReset(selectLayer);
  Leave();
}

void AGP_ResetPanel::Describe(engine::TypeInfo<AGP_ResetPanel>& type) {
  FIELDS(cancelButton, confirmButton, prevButton, nextButton, currentLayerLabel, maxLayerLabel, selectLayerLabel,
         warningLabel, layerSlider, free, currency, freeCountLabel, currencyLabel, currencyIcon);
  OPTIONALS(bgCloseButton, sliderBar);
}

}  // namespace Tolvane::Mirel::View::Panel
