#include "ui/widgets/layout/retired/UITestPanel.h"

#include "engine/app/App.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "model/bag/LotteryLootData.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {

void UITestPanel::Fill() {
  constexpr int kRecords = 500;
  constexpr int kFirstItem = 40130001;
  constexpr int kBeyondItems = 40130020;
  constexpr int kNoCount = -1;
  UIResSpriteExGrid::Records records;
  for (int i = 0; i < kRecords; ++i) {
    const int item = engine::Random::Shared().Int(kFirstItem, kBeyondItems);
    records.push_back(std::make_shared<LotteryLootData>(item, GlobalEnum::ResType::Item, kNoCount));
  }
  grid_->SetData(std::move(records));  // pools the present cells first
}

void UITestPanel::Awake() { grid_ = Owner()->GetOrAdd<UIResSpriteExGrid>(); }

void UITestPanel::Update() {
  if (engine::Input::KeyUp(engine::KeyCode::Space) && engine::App::IsDeveloper()) Fill();
}

}  // namespace Tolvane::Mirel::View::Panel
