#include "features/activities/settlement/ActivityAwards.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Grid.h"
#include "features/activities/rule3/AGP_Cells.h"
#include "features/activities/rule3/ActivityGamePanel.h"
#include "features/activities/towers/AGMF_Cells.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Cells = UIPanelSingleContainer::Cells;

void ActivityAwardPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, [this] { ClosePanel({}); }});
}

void ActivityAwardPanel::OnEnable() {
  UIPanelSingle::OnEnable();
  isInputEnabled = true;
}

Function ActivityAwardPanel::BackAction() {
  return {this, [this] { ClosePanel({}); }};
}

void ActivityAwardPanel::Open(const std::vector<UIDataPtr>& awards, Function onCloseCallback) {
  UIPanelSingle::OpenPanel(nullptr);
  buff->Create(awards);
  if (mainGrid) mainGrid->Reposition();
  OnCloseCallback = std::move(onCloseCallback);
  const Ref<engine::Label> labels[] = {victory1Label, victory2Label, victory3Label, victory4Label};
  for (int i = 0; i < std::ssize(labels); ++i) SetText(labels[i], StaticText(fmt::format("Activity5Victory{}", i + 1)));
}

void ActivityAwardPanel::ClosePanel(Function) {
  if (!std::exchange(isInputEnabled, false)) return;
  if (buff->Children().empty()) return CallClosePanel();
  const Ref<UIPanelBase> won = buff->Children().front();
  const Cells places = Places();
  const auto place = std::ranges::find_if(places, [&](const auto& each) { return each && each->id == won->id; });
  if (place != places.end()) {
    const Ref<SceneObject> copy = engine::Instantiate(won->Owner(), effectPanel);
    copy->SetLocalScale(Vec3(1));
    copy->SetPosition(won->Owner()->Position());
    engine::Tween::Move(copy, (*place)->Owner()->Position(), FlightSeconds());
    engine::Destroy(copy, FlightSeconds());
  }
  CallLater("CallClosePanel", FlightSeconds());
}

void ActivityAwardPanel::CallClosePanel() {
  UIPanelSingle::ClosePanel({});
  std::exchange(OnCloseCallback, {})();
}

void ActivityAwardPanel::Describe(engine::TypeInfo<ActivityAwardPanel>& type) {
  FIELDS(closeButton, buff, victory1Label, victory2Label, victory3Label, victory4Label, effectPanel);
  OPTIONALS(loot, extra, mainGrid, scoreLabel);
  METHODS(CallClosePanel);
}

// The rules

void AP3_AwardPanel::OpenPanel(const std::vector<std::shared_ptr<BuffIconData>>& awards, Function onCloseCallback) {
  Open({awards.begin(), awards.end()}, std::move(onCloseCallback));
}

Cells AP3_AwardPanel::Places() const {
  const auto screen = Owner()->GetInParents<ActivityGamePanel>();
  return screen ? screen->hardLevel->buffIconContainer->Children() : Cells();
}

void AP4_AwardPanel::OpenPanel(const std::vector<std::shared_ptr<AGMF_AwardData>>& awards, Function onCloseCallback) {
  Open({awards.begin(), awards.end()}, std::move(onCloseCallback));
}

Cells AP4_AwardPanel::Places() const {
  const auto screen = Owner()->GetInParents<ActivityGameModeFourPanel>();
  return screen ? screen->clearLevelAward->Children() : Cells();
}

void AP5_AwardPanel::OpenPanel(int towerType, const std::vector<std::shared_ptr<AGMF_AwardData>>& awards,
                               Function onCloseCallback) {
  Open({awards.begin(), awards.end()}, std::move(onCloseCallback));
  const auto& data = CurrentUser().getActivityPlay().ActivityData();
  const auto* round = data ? data->GetR5RoundDataByType(towerType) : nullptr;
  const int score = round ? round->CurBattleScore : 0;
  SetText(scoreLabel, StaticText("SettlementActivityGameScore6") + " " + Grouped(score));
  Show(scoreLabel, score > 0);
}

Cells AP5_AwardPanel::Places() const {
  const auto screen = Owner()->GetInParents<AP5_TowerPanelBase>();
  return screen ? screen->clearLevelAward->Children() : Cells();
}

}  // namespace Tolvane::Mirel::View::Panel
