#include "ui/items/GetAwardsPanel.h"

#include "audio/AudioManager.h"
#include "audio/SettlementSounds.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/ui/ScrollView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/QueuedRewards.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using AssetsType = AssetsManager::AssetsType;
using Core::Manager::Audio::AudioManager;
using Data::Entity::UserInfoHelper;
using QueuedAward = QueuedRewards::IMngrAntMethod_ShowAward;
using ResType = GlobalEnum::ResType;
using Rewards = GetAwardsPanel::Rewards;

void PlayRewardSound() { AudioManager::PlaySound(SettlementSounds::kReward); }

LotteryLootData Amount(ResType kind, int64_t value) { return {0, kind, value, 0, false}; }

int64_t BonusDiamonds(const TypeCsvGoods& goods, bool isFirstPurchase) {
  if (!isFirstPurchase)
    return std::ranges::count(UserInfoHelper::GetGOODS_RMB_DIAMOND(), goods.ID) > 0 ? goods.good_desc_value : 0;
  for (const auto& [id, bonus] : UserInfoHelper::GetGoodToGoodPlus()) {
    if (id == goods.ID) return bonus;
  }
  return 0;
}

bool IsBetween(int type, ResType first, ResType last) {
  return type >= static_cast<int>(first) && type <= static_cast<int>(last);
}

// The currencies that the slot layout knows.
bool IsSlotCurrency(int type) {
  using enum GlobalEnum::ResType;
  return type == static_cast<int>(RoleExp) || IsBetween(type, Gold, ActivityStamina) ||
         IsBetween(type, StoryCurrency, ActivityStoryCurrency) || IsBetween(type, RealDiamond, Diamond);
}

}  // namespace

Ref<GetAwardsPanel> GetAwardsPanel::current_;

// The builders

void GetAwardsPanel::ShowAwards(Rewards dataList, Function onCloseEvent) {
  MngrAntMethod::instance()->AddAnt(std::make_shared<QueuedAward>(std::move(dataList), std::move(onCloseEvent)));
}

void GetAwardsPanel::Announce(Rewards dataList, Function onCloseEvent) {
  if (dataList.empty()) return onCloseEvent();
  PlayRewardSound();
  ShowAwards(std::move(dataList), std::move(onCloseEvent));
}

void GetAwardsPanel::ShowStamina() {
  Announce({LotteryLootData(ResType::Stamina, Constants::Number("STAMINA_TIME_GAIN"))});
}
void GetAwardsPanel::ShowAPStamina(int count) { Announce({LotteryLootData(ResType::ActivityStamina, count)}); }
void GetAwardsPanel::ShowQuastFallItem(Results items) { Announce(UITool::GetLootDataList(std::move(items))); }

void GetAwardsPanel::ShowQuastFallItem(int64_t, int bLV, int aLV, int bVIT, int aVIT, Results items) {
  PlayRewardSound();
  const auto award = std::make_shared<QueuedAward>(UITool::GetLootDataList(std::move(items)));
  award->levelUp = LevelUpFigures{bLV, aLV, bVIT, aVIT};
  MngrAntMethod::instance()->AddAnt(award);
  PlayRewardSound();
}

void GetAwardsPanel::ShowGuildServantReward(int64_t guild, int64_t gold) {
  Rewards rewards;
  if (guild > 0) rewards.push_back(Amount(ResType::Guild, guild));
  if (gold > 0) rewards.push_back(Amount(ResType::Gold, gold));
  Announce(std::move(rewards));
}

void GetAwardsPanel::ShowShopFallItem(Results items, const Results& weapons) {
  Announce(UITool::GetLootDataList(weapons, std::move(items)));
}

void GetAwardsPanel::ShowShowPayFallItem(int64_t goodsID, bool isFirstPurchase) {
  constexpr int kPack = 5;
  const TypeCsvGoods* goods = NeededRow(&ManagerCsv::GetGoods, goodsID);
  if (!goods) return;
  const bool isItem = goods->type == static_cast<int>(ResType::Item);
  const TypeCsvItem* item = isItem ? GameTables().GetItem(goods->goods_id) : nullptr;
  if (item && item->item_sub_type == kPack) return Announce(ContentsOf(*item, 0, 1));

  Rewards rewards{GenerateLotteryLootData(goods->goods_id, goods->type, goods->goods_value, 1)};
  if (const int64_t bonus = BonusDiamonds(*goods, isFirstPurchase); bonus > 0)
    rewards.push_back(Amount(ResType::Diamond, bonus));
  Announce(std::move(rewards));
}

void GetAwardsPanel::ShowMailFallItem(const Results& attachments) {
  Rewards rewards;
  for (const DrawResultData& each : attachments)
    rewards.push_back(GenerateLotteryLootData(each.LootID, each.LootType, each.Value, each.Num));
  Announce(std::move(rewards));
}

void GetAwardsPanel::ShowOpenChestFallItem(int64_t chestID, int64_t chosenID, int count) {
  constexpr int kFirstChestType = 13, kLastChestType = 15;
  PlayRewardSound();
  const TypeCsvItem* chest = NeededRow(&ManagerCsv::GetItem, chestID);
  if (chest && chest->item_sub_type >= kFirstChestType && chest->item_sub_type <= kLastChestType)
    ShowAwards(ContentsOf(*chest, chosenID, count));
}

Rewards GetAwardsPanel::ContentsOf(const TypeCsvItem& box, int64_t chosenID, int count) {
  constexpr int kSlots = 15;
  Rewards contents;
  for (int slot = 1; slot <= kSlots; ++slot) {
    const int kind = box.item_set_type(slot);
    if (kind == 0 || (chosenID != 0 && box.item_set_id(slot) != chosenID)) continue;
    const bool isAmount = LotteryLootData::IsSimpleResType(static_cast<ResType>(kind));
    const int64_t value = box.item_set_value(slot);
    contents.push_back(GenerateLotteryLootData(box.item_set_id(slot), kind, isAmount ? count * value : value,
                                               GMath::Sum(0, int64_t{count} * box.item_set_num(slot))));
  }
  return contents;
}

LotteryLootData GetAwardsPanel::GenerateLotteryLootData(int64_t id, int type, int64_t value, int count) {
  const auto kind = static_cast<ResType>(type);
  const TypeCsvServantWeapon* row = kind == ResType::Weapon ? NeededRow(&ManagerCsv::GetServantWeapon, id) : nullptr;
  if (!row) return {id, kind, value, count, false};
  const auto& roster = CurrentUser().GetServantInfo();
  const auto* servant = roster.GetObservableServantsByID(row->servant_id);
  const auto* weapon = roster.GetObservableServantWeaponByID(row->servant_id, id);
  const bool isServantNew = !servant || !servant->IsExist();
  const bool isWeaponNew = !weapon || !weapon->IsUnLock();
  return {row->servant_id, isServantNew, id, isWeaponNew, false};
}

// The pop-up

Ref<GetAwardsPanel> GetAwardsPanel::GetInstance() {
  if (current_) return current_;
  ScreenTools::Hide(ScreenTools::SharedPopup(current_, PREFAB_PATH, AssetsType::Temp_GetAwardsPanel));
  return current_;
}

void GetAwardsPanel::Awake() {
  current_ = this;
  UIPanelSingle::Awake();
}

void GetAwardsPanel::Start() {
  closeButton->onClick.Add({this, &GetAwardsPanel::DirectClosePanel});
  skipButton->onClick.Add({this, &GetAwardsPanel::SkipAnim});
}

void GetAwardsPanel::OpenPanel(const Rewards& dataList, Function onCloseEvent, std::optional<LevelUpFigures> levelUp) {
  constexpr int kWidestBox = 5;
  constexpr float kOpeningSeconds = 1.5f;
  isSkipAnim_ = false;
  onCloseEvent_ = std::move(onCloseEvent);
  levelUp_ = levelUp;
  UIPanelSingle::OpenPanel(Data());
  skipButton->Owner()->SetActive(true);
  CancelCalls();

  itemCount_ = std::clamp(static_cast<int>(dataList.size()), 1, kWidestBox);
  bgAnim->Owner()->SetActive(false);
  bgAnim->Owner()->SetActive(true);
  bgAnim->Play(BoxState());
  bgAnim->Advance(0);  // the list needs its size before it is filled

  lootContainer->sourceType = AssetsType::Temp_GetAwardsPanel;
  LootReveal::HideAll(lootContainer->Create(dataList));

  CallLater("ShowLootOneByOne", kOpeningSeconds);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
}

std::string GetAwardsPanel::BoxState() const { return fmt::format("box_{}", itemCount_); }

void GetAwardsPanel::SkipAnim() {
  skipButton->Owner()->SetActive(false);
  bgAnim->Play(BoxState(), 0, 1);
  CancelCalls("ShowLootOneByOne");
  isSkipAnim_ = true;
  skip_ = StartRoutine(RevealSoon());
}

engine::Routine GetAwardsPanel::RevealSoon() {
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  ShowLootOneByOne();
}

void GetAwardsPanel::ShowLootOneByOne() {
  skipButton->Owner()->SetActive(false);
  if (const auto view = lootContainer->Owner()->GetInChildren<engine::ScrollView>()) view->RestrictWithinBounds(true);
  // The box shows one row at a time.
  reveal_.Start(lootContainer->Children(), {this, [this](Ref<UIPanelBase> cell) { lootContainer->CenterChild(cell); }});
}

void GetAwardsPanel::ClosePanel(Function) {
  constexpr float kHideSeconds = 0.7f, kLevelUpSeconds = 1;
  if (!std::exchange(isOpen, false)) return;
  CancelCalls("ShowLootOneByOne");
  skip_.Stop();
  reveal_.Stop();
  skipButton->Owner()->SetActive(false);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  const bool isMoreToCome = levelUp_ || MngrAntMethod::instance()->GetCurrPlayListLen() > 1;
  if (!isMoreToCome) LeaveBackKey();  // else the key waits, and does not close the screen below
  if (isSkipAnim_) {
    if (levelUp_) LevelUp();
    Hide();
  } else {
    bgAnim->Play(BoxState() + "_down");
    CallLater(levelUp_ ? "LevelUp" : "Hide", levelUp_ ? kLevelUpSeconds : kHideSeconds);
  }
  GUtilListener::dispatch("ActivityCloseAwardsPanelListener", isSkipAnim_);
}

void GetAwardsPanel::LevelUp() {
  if (const auto up = std::exchange(levelUp_, {}))
    QueuedRewards::showLevelUp(up->BeforeLv, up->AfterLv, up->BeforeStamina, up->AfterStamina);
  engine::Destroy(Owner());
}

void GetAwardsPanel::Hide() {
  std::exchange(onCloseEvent_, {})();
  Owner()->SetActive(false);
  UIPanelSingle::ClosePanel({});
}

// The layout with slots

void GetAwardsPanel::Init() {
  current_ = this;
  levelUp_.reset();
  if (item) return;
  item = AssetsManager::LoadResources("UI/Prefab/Shop/fallItem", AssetsType::UIPrefab);
  closeButton->onClick.Add({this, &GetAwardsPanel::DirectClosePanel});
}

Ref<SceneObject> GetAwardsPanel::GetItem() const {
  const auto slot = std::ranges::find_if(items, [](const auto& each) { return each && each->ChildCount() == 0; });
  return slot == items.end() ? nullptr : *slot;
}

void GetAwardsPanel::SetInfo(Ref<SceneObject> slot, const DrawResultData& data) {
  constexpr int kLastPlannedCurrency = 28;
  const int type = data.LootType;
  if (IsBetween(type, ResType::Equip, ResType::Item) || type == static_cast<int>(ResType::GuildVitality))
    return SetChest(slot, type, data.LootID, data.Value, data.Num);
  if (IsSlotCurrency(type) || (type > static_cast<int>(ResType::ActivityStoryCurrency) && type <= kLastPlannedCurrency))
    return UtilLog::Log("待增加处理");
  UtilLog::LogError("类型不对{}", data.Num);
}

void GetAwardsPanel::SetChest(Ref<SceneObject> slot, int type, int64_t id, int64_t value, int num) {
  const auto kind = static_cast<ResType>(type);
  if (kind == ResType::Equip || kind == ResType::Item) return CreateGo(slot, {id, kind, num});
  if (IsSlotCurrency(type) || kind == ResType::GuildVitality) return CreateGo(slot, Amount(kind, value));
  UtilLog::LogError("类型不对{}", type);
}

void GetAwardsPanel::CreateGo(Ref<SceneObject> slot, const LotteryLootData& loot) {
  if (slot) Create(std::make_shared<LotteryLootData>(loot), 1, slot, AssetsType::UIPrefab);
}

void GetAwardsPanel::Describe(engine::TypeInfo<GetAwardsPanel>& type) {
  FIELDS(lootContainer, bgAnim, closeButton, skipButton, items);
  OPTIONALS(item);
  METHODS(ShowLootOneByOne, LevelUp, Hide);
}

}  // namespace Tolvane::Mirel::View::Panel
