#include "features/activities/towers/AP5_ExchangePanel.h"

#include "core/GlobalErrorCode.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Grid.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/ItemContents.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UIStyle.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr float kStepSeconds = 0.2f;

}  // namespace

// A key

void AP5_ExchangeKey::Awake() {
  UIPanelSingle::Awake();
  button = Owner()->Get<ButtonEx>();
  ScreenTools::OnClick(button, {this, [this] { OnClick(this); }});
}

void AP5_ExchangeKey::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AP5_ExchangeKeyData>();
  if (!data) return;
  RuleScreens::ShowItem(lotteryLoot, icon, data->id, 1);
  const std::string owned = fmt::format("{}/{}", Grouped(data->num), AP5_ExchangePanel::NEED_COUNT);
  SetText(numLabel, itemKind == ItemKinds::Dest                 ? CountText(data->num)
                    : data->num < AP5_ExchangePanel::NEED_COUNT ? Tinted(owned, UIStyle::Text_Zero)
                                                                : owned);
}

void AP5_ExchangeKey::UpdateNum() {
  const auto data = DataAs<AP5_ExchangeKeyData>();
  if (!data) return;
  data->num = CurrentUser().GetPackage().GetItemOrEquipNum(data->id);
  UpdatePanel();
}

void AP5_ExchangeKey::SetSelectState(bool isSelect) { Show(select, isSelect); }
void AP5_ExchangeKey::SetNumState(bool isActive) { Show(numLabel, isActive); }

void AP5_ExchangeKey::SetAlpha(float alpha) {
  if (const auto widget = Owner()->Get<engine::Widget>()) engine::Tween::Fade(widget, alpha, kStepSeconds);
}

void AP5_ExchangeKey::Describe(engine::TypeInfo<AP5_ExchangeKey>& type) { FIELDS(icon, numLabel, select); }

// The panel

AP5_ExchangePanel::Keys AP5_ExchangePanel::ConvertData(const std::vector<std::shared_ptr<AP5_KeyData>>& sourceList) {
  Keys keys;
  for (const auto& key : sourceList) keys.push_back(std::make_shared<AP5_ExchangeKeyData>(key->id, key->num));
  return keys;
}

void AP5_ExchangePanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(confirmButton, {this, &AP5_ExchangePanel::Confirm});
  OnClick(cancelButton, BackAction());
}

ApRule5View& AP5_ExchangePanel::View() const { return *Owner()->Get<ApRule5View>(); }

Function AP5_ExchangePanel::BackAction() {
  return {this, [this] { ClosePanel({}); }};
}

void AP5_ExchangePanel::OpenPanel(Function onClose, UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  onCloseEvent = std::move(onClose);
  for (const auto& cell : dest->Create(ConvertData(AP5_TowerPanelBase::GetKeyDataList())))
    cell.As<AP5_ExchangeKey>()->OnClick = {this, &AP5_ExchangePanel::OnDestItemClick};
  GotoInitState();
  const Ref<engine::Label> labels[] = {Activity5Combination1, Activity5Combination2, Activity5Combination3,
                                       Activity5Combination4};
  for (int i = 0; i < std::ssize(labels); ++i)
    SetText(labels[i], StaticText(fmt::format("Activity5Combination{}", i + 1)));
  SetText(Activity5Combination42, StaticText("Activity5Combination4"));
}

void AP5_ExchangePanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  std::exchange(onCloseEvent, {})();
}

void AP5_ExchangePanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel({}, nullptr);
}

void AP5_ExchangePanel::MoveWanted(float height) {
  const Ref<SceneObject> table = destTable->Owner();
  const Vec3 place = table->LocalPosition();
  engine::Tween::LocalMove(table, {place.x, height, place.z}, kStepSeconds);
}

// The wanted key

void AP5_ExchangePanel::GotoInitState() {
  for (const auto& each : dest->Children()) {
    const auto key = each.As<AP5_ExchangeKey>();
    engine::Tween::Scale(key->Owner(), Vec3(1), kStepSeconds);
    key->SetSelectState(false);
    key->SetNumState(true);
    key->SetAlpha(1);
    key->itemKind = AP5_ExchangeKey::ItemKinds::Dest;
    key->UpdateNum();
  }
  MoveWanted(0);
  Show(step1);
  Hide(step2);
  srcKeySelect = destKeySelect = nullptr;
}

void AP5_ExchangePanel::OnDestItemClick(Ref<AP5_ExchangeKey> key) {
  if (key == destKeySelect) return;
  constexpr float kSmall = 0.8f, kFaded = 0.3f, kRaised = 150;
  destKeySelect = key;
  srcKeySelect = nullptr;
  for (const auto& each : dest->Children()) {
    const auto other = each.As<AP5_ExchangeKey>();
    const bool isWanted = other == key;
    other->SetSelectState(isWanted);
    other->SetNumState(false);
    other->SetAlpha(isWanted ? 1 : kFaded);
    engine::Tween::Scale(other->Owner(), Vec3(isWanted ? 1 : kSmall), kStepSeconds);
  }
  MoveWanted(kRaised);

  Keys others = ConvertData(AP5_TowerPanelBase::GetKeyDataList());
  std::erase_if(others, [&](const auto& each) { return each->id == key->id; });
  for (const auto& each : src->Create(others)) {
    const auto given = each.As<AP5_ExchangeKey>();
    given->OnClick = {this, &AP5_ExchangePanel::OnSrcItemClick};
    given->SetSelectState(false);
    given->itemKind = AP5_ExchangeKey::ItemKinds::Src;
    given->UpdateNum();
  }
  Hide(step1);
  Show(step2);
  RuleScreens::SetUsable(confirmButton, false);
}

// What is given for it

void AP5_ExchangePanel::OnSrcItemClick(Ref<AP5_ExchangeKey> key) {
  if (key == srcKeySelect) return;
  if (key->DataAs<AP5_ExchangeKeyData>()->num < NEED_COUNT) return Warn("数量不足！");
  srcKeySelect = key;
  for (const auto& each : src->Children()) each.As<AP5_ExchangeKey>()->SetSelectState(each == key);
  RuleScreens::SetUsable(confirmButton, true);
}

void AP5_ExchangePanel::Confirm() {
  if (!srcKeySelect || !destKeySelect) return Warn("未选择合成的道具！");
  if (!HasRoomForItem(destKeySelect->id)) return Warn(GlobalErrorCode::COMPOSE_EQUIP_OVER_MAX);
  ChangeKeyArg keys;
  keys.SetItem({srcKeySelect->id});
  keys.SetNum({NEED_COUNT});
  keys.SetTarget(destKeySelect->id);
  View().ExecuteChangeKey(keys);
}

void AP5_ExchangePanel::OnChangeFinished() {
  Warn("兑换成功！");
  GotoInitState();
}

void AP5_ExchangePanel::Describe(engine::TypeInfo<AP5_ExchangePanel>& type) {
  FIELDS(src, dest, step1, step2, destTable, confirmButton, cancelButton, Activity5Combination1, Activity5Combination2,
         Activity5Combination3, Activity5Combination4);
  OPTIONALS(Activity5Combination42);
}

}  // namespace Tolvane::Mirel::View::Panel
