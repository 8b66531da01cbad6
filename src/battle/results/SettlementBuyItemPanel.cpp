#include "battle/results/SettlementBuyItemPanel.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/results/SettlementCells.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDiamond.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "net/NetworkAlertUI.h"
#include "rules/ItemContents.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/motion/UIRandomAnim.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using Playmode::WeaponDailyMode;

WeaponDailyMode* Mode() { return dynamic_cast<WeaponDailyMode*>(Playmode::PlayModeMngr::CurrentMode()); }

int PriceOfDraw(int64_t number) {
  const TypeCsvDiamond* row = GameTables().GetDiamond(number);
  return row ? row->weapon_piece_num_diamond : 0;
}

}  // namespace

// SBIP_Item

void SBIP_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  UITool::DestroyChildren(itemIconContainer);
  const auto candidate = DataAs<SBIP_ItemData>();
  if (!candidate) return;
  Create(candidate->resData, 1, itemIconContainer, AssetsManager::AssetsType::UIPrefab);
  unlockState->SetActive(candidate->isBuy);
  lockState->SetActive(!candidate->isBuy);
  lockMask->SetSpriteName(candidate->resData->rawIconFrameSpriteCloseName());
  lockMask->FitPicture();
}

void SBIP_Item::SetMaskState(bool isActive) { lockMask->SetAlpha(isActive ? 0 : 1); }

void SBIP_Item::Describe(engine::TypeInfo<SBIP_Item>& type) {
  FIELDS(itemIconContainer, lockMask, unlockState, lockState);
}

// SettlementBuyItemPanel

void SettlementBuyItemPanel::Awake() {
  UIPanelSingle::Awake();
  chooseButton->onClick.Add({this, &SettlementBuyItemPanel::OnBuyButtonClick});
}

void SettlementBuyItemPanel::Update() {
  if (isDebug && engine::Input::KeyDown(engine::KeyCode::Space)) OpenPanel(nullptr);
}

void SettlementBuyItemPanel::OpenPanel(UIDataPtr data) {
  currentSelectBox->SetActive(false);
  if (!ReadCandidates()) return Owner()->SetActive(false);
  std::vector<UIDataPtr> records;
  for (int i = 0; i < std::ssize(rawList); ++i) {
    const auto material = std::make_shared<LotteryLootData>(rawList[i], GlobalEnum::ResType::Item, 1);
    // Inserting at a random place shuffles them.
    const auto place = records.begin() + engine::Random::Shared().Int(0, i + 1);
    records.insert(place, std::make_shared<SBIP_ItemData>(rawList[i], i, material, PriceOfDraw(1), buyStateList[i]));
  }
  engine::Sequence popIn;
  popIn.Owner(this);
  for (int index = 0; const auto& cell : itemContainer->Create(records))
    InsertPopIn(popIn, index++, cell->Owner(), SettlementLoot::kPopInScale,
                [cell] { SettlementLoot::Flash(cell->Owner()); });
  UIPanelSingle::OpenPanel(std::move(data));
}

bool SettlementBuyItemPanel::ReadCandidates() {
  if (!isDebug) {
    if (!Mode()) return false;
    const BattleResult& result = Mode()->GetBattleResult();
    currentRandomLootID = result.currentRandomLootID;
    rawList = result.weaponRandomLootList;
    rawList.insert(rawList.begin(), currentRandomLootID);
  }
  buyStateList.assign(rawList.size(), false);
  if (!rawList.empty()) buyStateList.front() = true;
  return true;
}

void SettlementBuyItemPanel::UpdatePanel() {
  const int64_t owned = std::ranges::count(buyStateList, true);
  currencyLabel->SetText(std::to_string(PriceOfDraw(owned + 1)));
  for (const Ref<UIPanelBase>& cell : itemContainer->Children()) {
    const auto candidate = cell->DataAs<SBIP_ItemData>();
    candidate->isBuy = buyStateList[candidate->index];
    cell->SetData(candidate);
  }
  const bool isDrawnOut = Mode() && Mode()->IsEnoughTimeGetWeaponMaterail();
  const bool mayDraw = owned < std::ssize(itemContainer->Children()) && !isDrawnOut;
  chooseButton->Owner()->SetActive(mayDraw);
  money->SetActive(mayDraw);
}

void SettlementBuyItemPanel::OnBuyButtonClick() {
  if (isSelectRunning) return;
  Ask(StaticText("确认购买"), StaticText(HasRoomForEach() ? "确认购买此物品?" : "DrawTooMuch"),
      {this, &SettlementBuyItemPanel::Draw});
}

// The draw brings one of those that are left.
bool SettlementBuyItemPanel::HasRoomForEach() const {
  for (size_t i = 0; i < rawList.size(); ++i) {
    if (!buyStateList[i] && !HasRoomForItem(rawList[i])) return false;
  }
  return true;
}

void SettlementBuyItemPanel::Draw() {
  constexpr int kTooFewDiamonds = -1;
  if (isDebug) {
    const auto next = std::ranges::find(buyStateList, false);
    if (next != buyStateList.end()) currentRandomLootID = rawList[next - buyStateList.begin()];
    return GetChooseResult();
  }
  WeaponDailyMode* mode = Mode();
  if (!mode) return;
  // Both checks return true when the draw is not possible.
  if (mode->IsEnoughDiamondGetWeaponMaterail()) return NetworkAlertUI::TryShowWarningTipByErrorCode(kTooFewDiamonds);
  if (mode->IsEnoughTimeGetWeaponMaterail()) return;
  isSelectRunning = true;
  mode->GetchooseMaterial({this, &SettlementBuyItemPanel::OnDrawn}, {this, [this] { isSelectRunning = false; }});
}

void SettlementBuyItemPanel::OnDrawn() {
  if (WeaponDailyMode* mode = Mode()) currentRandomLootID = mode->GetBattleResult().currentRandomLootID;
  GetChooseResult();
}

void SettlementBuyItemPanel::GetChooseResult() {
  std::vector<Ref<SceneObject>> open;
  Ref<SceneObject> target;
  for (const Ref<UIPanelBase>& cell : itemContainer->Children()) {
    if (cell->DataAs<SBIP_ItemData>()->isBuy) continue;
    open.push_back(cell->Owner());
    if (cell->Data()->id == currentRandomLootID) target = cell->Owner();
  }
  if (!target) return EndDraw();
  isSelectRunning = true;
  currentSelectBox->SetActive(true);
  randomSelectItem->OnCurrentSelect = {this, &SettlementBuyItemPanel::Highlight};
  randomSelectItem->OnAnimComplete = {this, [this](Ref<SceneObject>) { EndDraw(); }};
  randomSelectItem->PlayAnim(std::move(open), target);
}

void SettlementBuyItemPanel::Highlight(Ref<SceneObject> cell) {
  if (currentSelectItem_) currentSelectItem_->Get<SBIP_Item>()->SetMaskState(false);
  currentSelectItem_ = cell;
  if (cell) cell->Get<SBIP_Item>()->SetMaskState(true);
}

void SettlementBuyItemPanel::EndDraw() {
  Highlight(nullptr);
  currentSelectBox->SetActive(false);
  UpdateBuyState();
  UpdatePanel();
  isSelectRunning = false;
}

void SettlementBuyItemPanel::UpdateBuyState() {
  for (size_t i = 0; i < rawList.size(); ++i) {
    if (buyStateList[i] || rawList[i] != currentRandomLootID) continue;
    buyStateList[i] = true;
    return;
  }
}

void SettlementBuyItemPanel::Describe(engine::TypeInfo<SettlementBuyItemPanel>& type) {
  FIELDS(randomSelectItem, itemContainer, chooseButton, currencyLabel, currentSelectBox, money, rawList, isDebug);
}

}  // namespace Tolvane::Mirel::View::Panel
