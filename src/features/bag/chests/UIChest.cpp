#include "features/bag/chests/UIChest.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/bag/PackageItem.h"
#include "features/bag/PackageManagerView.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/ChestItemCell.h"
#include "features/bag/chests/UIChestChooseItemInfo.h"
#include "features/shop/goods/GoodsPage.h"
#include "model/GameState.h"
#include "rules/ItemContents.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using Kind = GlobalEnum::ResConsumableItemType;

constexpr const char* kCell = "UI/Prefab/Package/ChestItem";
constexpr float kSingleScale = 0.9f;

}  // namespace

Ref<UIChest> UIChest::instance;

Ref<UIChest> UIChest::GetInstance() { return SharedPopup(instance, "UI/Prefab/Package/UIChest"); }

void UIChest::Awake() {
  OnClick(closeBtn, {this, &UIChest::Close});
  OnClick(cannelBtn, {this, &UIChest::Close});
  OnClick(chestItemGetAwardBtn, {this, &UIChest::GetAward});
}

void UIChest::OnEnable() { UIWindowsManager::GetInstance().Open(this, {this, &UIChest::GoBack}); }
void UIChest::OnDisable() { UIWindowsManager::GetInstance().Close(*this); }

void UIChest::GoBack() {
  if (IsShown(infoView))
    ShowChoice();
  else
    Close();
}

void UIChest::Open(int _type, int64_t _id) {
  dataID = _id;
  dataNum = 1;
  dataType = _type;
  dataTargetID = 0;
  Show(Owner());
  Hide(infoView);
  const bool isChoice = _type == static_cast<int>(Kind::ChooseItemChest);
  Show(chooseOneWidget, isChoice);
  Show(itemWdiget, !isChoice);
  for (const Ref<engine::Label>& title : titles) SetText(title, PackageItemDetail(_id).ItemName());

  const std::vector<LotteryLootData> contents = GetChestItemDatas(_id);
  if (isChoice) return CreateChestItems(grid, contents);
  std::string text = StaticText("ChestItemText");
  for (size_t i = 1; i < contents.size(); ++i) {
    const LotteryLootData& each = contents[i];
    text += fmt::format("\n+ {} {}", each.rawName, CountText(GoodsPage::CheckTypeForNum(each.rawType, each.rawNum)));
  }
  SetText(chestItemText, text);
  if (contents.empty()) return UtilLog::LogError("data error:约定的第一个道具id为0");
  CreateItem(contents.front());
}

std::vector<LotteryLootData> UIChest::GetChestItemDatas(int64_t _chestID) {
  std::vector<LotteryLootData> contents;
  const TypeCsvItem* chest = GameTables().GetItem(_chestID);
  if (!chest) return contents;
  for (const ItemContent& each : ContentsOf(*chest))
    contents.emplace_back(each.id, static_cast<GlobalEnum::ResType>(each.type), each.value, each.num, false);
  return contents;
}

int UIChest::CountOf(int64_t _targetId) const {
  const std::vector<LotteryLootData> contents = GetChestItemDatas(dataID);
  const auto found = std::ranges::find(contents, _targetId, &LotteryLootData::rawID);
  return found == contents.end() ? 0 : found->rawNum;
}

void UIChest::CreateChestItems(Ref<SceneObject> _grid, const std::vector<LotteryLootData>& _list) {
  while (_grid->ChildCount() > 0) engine::DestroyNow(_grid->Child(0));
  for (const LotteryLootData& content : _list) {
    const Ref<SceneObject> cell = engine::AddChild(_grid, AssetsManager::LoadResources(kCell, AssetsType::UIPrefab));
    const Ref<ChestItemCell> card = cell->Get<ChestItemCell>();
    card->hasClickAction = true;
    card->action = {this, [this, id = content.rawID](int64_t) { Select(id); }};
    card->SetData(std::make_shared<LotteryLootData>(content));
  }
  _grid->Get<engine::Grid>()->Reposition();
}

void UIChest::CreateItem(const LotteryLootData& _data) {
  const Ref<SceneObject> cell = engine::AddChild(itemBg, AssetsManager::LoadResources(kCell, AssetsType::UIPrefab));
  Scale(cell, kSingleScale);
  const Ref<ChestItemCell> card = cell->Get<ChestItemCell>();
  card->SetData(std::make_shared<LotteryLootData>(_data));
  Hide(card->nameLabel);  // it stands beside the card
  SetText(itemName, _data.rawName);
}

void UIChest::Select(int64_t _targetId) {
  dataTargetID = _targetId;
  UtilLog::Log("选中道具：{}", _targetId);
  Show(infoView);
  Hide(chooseOneWidget);
  infoView->SetInfo(_targetId);
}

void UIChest::ShowChoice() {
  Hide(infoView);
  Show(chooseOneWidget);
}

void UIChest::GetAward() {
  if (IsBusy()) return;
  const Ref<PackagePanelController> bag = PackagePanelController::current;
  if (!bag) return UtilLog::LogError("不应该出现");
  if (WarnIfRefused(Data::Entity::UserInfoHelper::CanOpenChestItem(dataID, dataNum, dataType, dataTargetID))) return;
  SellArgument chest;
  chest.SetId(dataID);
  chest.SetNum(dataNum);
  chest.SetItemType(dataType);
  chest.TargetItem = dataTargetID;
  bag->View()->ExecuteOpenChest(chest);
}

void UIChest::CallBackGetAward(const SellArgument& opened) {
  GetAwardsPanel::ShowOpenChestFallItem(opened.id(), opened.TargetItem, opened.num());
  if (instance && instance->dataID == opened.id()) instance->Close();
}

void UIChest::Close() {
  instance = nullptr;
  engine::Destroy(Owner());
}

void UIChest::Describe(engine::TypeInfo<UIChest>& type) {
  FIELDS(closeBtn, cannelBtn, chestItemGetAwardBtn, chooseOneWidget, itemWdiget, grid, itemBg, chestItemText, itemName,
         titles, infoView);
  METHODS(Close);
}

}  // namespace Tolvane::Mirel::View::Panel
