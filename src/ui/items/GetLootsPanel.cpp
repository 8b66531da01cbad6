#include "ui/items/GetLootsPanel.h"

#include "audio/AudioManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "core/GUtilListener.h"
#include "engine/ui/ScrollView.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/QueuedRewards.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;

Ref<GetLootsPanel> GetLootsPanel::current_;

void GetLootsPanel::ShowOpenChestFallItem(int64_t chestID, int64_t) {
  constexpr int kPack = 5;
  const TypeCsvItem* chest = NeededRow(&ManagerCsv::GetItem, chestID);
  if (chest && chest->item_sub_type == kPack) GetAwardsPanel::Announce(GetAwardsPanel::ContentsOf(*chest, 0, 1));
}

Ref<GetLootsPanel> GetLootsPanel::GetInstance() {
  if (!current_) Show(SharedPopup(current_, PREFAB_PATH, AssetsType::Temp_GetAwardsPanel), false);
  return current_;
}

void GetLootsPanel::Awake() {
  current_ = this;
  UIPanelSingle::Awake();
}

void GetLootsPanel::Start() {
  OnClick(closeButton, {this, &GetLootsPanel::DirectClosePanel});
  OnClick(skipButton, {this, &GetLootsPanel::SkipAnim});
}

// Opening

void GetLootsPanel::OpenPanel(const Rewards& rewards, Function onCloseEvent, std::optional<LevelUpFigures> levelUp) {
  constexpr float kOpeningSeconds = 0.5f;
  isSkipAnim_ = false;
  onCloseEvent_ = std::move(onCloseEvent);
  levelUp_ = levelUp;
  dataList_.clear();
  for (const LotteryLootData& loot : rewards) dataList_.push_back(std::make_shared<LotteryLootData>(loot));
  UIPanelSingle::OpenPanel(Data());
  Show(skipButton);
  CancelCalls();
  skip_.Stop();
  reveal_.Stop();
  lootContainer->sourceType = AssetsType::Temp_GetAwardsPanel;
  lootContainer->Create(std::vector<UIDataPtr>());  // removes the cells of the last opening
  CallLater("ShowLootOneByOne", kOpeningSeconds);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  FitBox();
}

void GetLootsPanel::FitBox() {
  constexpr int kCell = 150, kMargin = 200, kLeastWidth = 800, kGreatestWidth = 1100, kMostRows = 3;
  const int count = static_cast<int>(dataList_.size());
  const int rows = std::min(kMostRows, count / 7 + 1);
  SetSize(box, count <= 5 ? std::max(kCell * count + kMargin, kLeastWidth) : kGreatestWidth, kCell * rows + kMargin);
}

// The reveal

void GetLootsPanel::SkipAnim() {
  Show(skipButton, false);
  CancelCalls("ShowLootOneByOne");
  isSkipAnim_ = true;
  skip_ = StartRoutine(RevealSoon());
}

engine::Routine GetLootsPanel::RevealSoon() {
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  ShowLootOneByOne();
}

void GetLootsPanel::ShowLootOneByOne() {
  Show(skipButton, false);
  const LootReveal::Cells& cells = lootContainer->Create(dataList_);
  LootReveal::HideAll(cells);
  if (const auto view = lootContainer->Owner()->GetInChildren<engine::ScrollView>()) {
    view->ResetPosition();
    view->RestrictWithinBounds(true);
  }
  reveal_.Start(cells);
}

// Closing

void GetLootsPanel::ClosePanel(Function) {
  constexpr float kClosingSeconds = 0.2f;
  if (!isOpen) return;
  CancelCalls();
  skip_.Stop();
  reveal_.Stop();
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  UIPanelSingle::ClosePanel({});
  if (isSkipAnim_) {
    if (levelUp_) LevelUp();
    Hide();
  } else {
    CallLater(levelUp_ ? "LevelUp" : "Hide", kClosingSeconds);
  }
  GUtilListener::dispatch("ActivityCloseAwardsPanelListener", isSkipAnim_);
}

void GetLootsPanel::LevelUp() {
  if (const auto up = std::exchange(levelUp_, {}))
    QueuedRewards::showLevelUp(up->BeforeLv, up->AfterLv, up->BeforeStamina, up->AfterStamina);
  engine::Destroy(Owner());
}

void GetLootsPanel::Hide() {
  std::exchange(onCloseEvent_, {})();
  if (!isOpen) HideOrDestroy();  // the callback may have opened it again
}

void GetLootsPanel::Describe(engine::TypeInfo<GetLootsPanel>& type) {
  FIELDS(lootContainer, box, closeButton, skipButton);
  METHODS(ShowLootOneByOne, LevelUp, Hide);
}

}  // namespace Tolvane::Mirel::View::Panel
