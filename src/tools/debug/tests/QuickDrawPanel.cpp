#include "tools/debug/tests/QuickDrawPanel.h"

#include "engine/ui/PopupList.h"
#include "features/gacha/DrawSystemManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using State = QuickDrawPanel::State;

constexpr float kPauseSeconds = 2;
constexpr std::pair<const char*, State> kStates[] = {{"Gold", State::Gold},         {"Gold10", State::Gold10},
                                                     {"Diamond", State::Diamond},   {"Diamond10", State::Diamond10},
                                                     {"Activity", State::Activity}, {"Activity10", State::Activity10}};

}  // namespace

Ref<QuickDrawPanel> QuickDrawPanel::GetInstance() {
  return ScreenTools::SharedPopup(current_, "UI/Prefab/QuickDrawPanel", AssetsManager::AssetsType::Temp_QuickDrawPanel);
}

void QuickDrawPanel::Start() {
  drawView = Owner()->Get<DrawSystemManagerView>();
  ScreenTools::OnClick(drawButton, {this, &QuickDrawPanel::Draw});
  ScreenTools::OnClick(stopButton, {this, &QuickDrawPanel::Stop});
  ScreenTools::OnClick(closeButton, BackAction());
  for (const auto& [name, kind] : kStates) popupList->Add(name);
  popupList->SetValue(kStates[0].first);
  popupList->onChange.Add({this, &QuickDrawPanel::OnChange});
  OnChange();
}

void QuickDrawPanel::OpenPanel(UIDataPtr mData) {
  UIPanelSingle::OpenPanel(std::move(mData));
  Stop();
}

void QuickDrawPanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  Stop();
}

void QuickDrawPanel::OnChange() {
  for (const auto& [name, kind] : kStates) {
    if (popupList->Value() == name) state = kind;
  }
}

void QuickDrawPanel::Draw() {
  ScreenTools::Hide(drawButton);
  ScreenTools::Show(stopButton);
  DrawLoop();
}

void QuickDrawPanel::DrawLoop() { drawView->ExecuteDraw({static_cast<int>(state), 0}); }

void QuickDrawPanel::OnDrawFinished() {
  DrawSystemManagerViewModel& draws = drawView->Model();
  if (!Owner()->ActiveInHierarchy() || draws.DrawResult.Get() == DrawSystemManagerViewModel::kNotDrawn) return;
  const std::vector<LotteryLootData> loots = UITool::GetLootDataList(
      {draws.ExtraWeapon.begin(), draws.ExtraWeapon.end()}, {draws.DrawLoot.begin(), draws.DrawLoot.end()});
  lootContainer->Create(loots);
  if (std::ranges::find(loots, GlobalEnum::ResType::Servant, &LotteryLootData::rawType) != loots.end())
    return engine::Log::Error("掉落单独Vireen！");
  CallLater("DrawLoop", kPauseSeconds);
}

void QuickDrawPanel::Stop() {
  ScreenTools::Show(drawButton);
  ScreenTools::Hide(stopButton);
  CancelCalls();
}

void QuickDrawPanel::Describe(engine::TypeInfo<QuickDrawPanel>& type) {
  FIELDS(popupList, drawButton, stopButton, closeButton, lootContainer);
  METHODS(DrawLoop, OnDrawFinished);
}

}  // namespace Tolvane::Mirel::View::Panel
