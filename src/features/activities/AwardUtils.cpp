#include "features/activities/AwardUtils.h"

#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShop.h"
#include "core/GUtilListener.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "features/login/IdCardCheckControl.h"
#include "features/shop/ShopPurse.h"
#include "features/shop/goods/BuyItem.h"
#include "features/shop/payment/ActivityBuyView.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetIOErrorCode.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ShopRequests.h"
#include "proto/loot_info.pb.h"
#include "rules/RewardEntries.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelBase.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::Common::Utils {
namespace {

using namespace Data::Entity;
using namespace Data::NetIO;
using namespace View::Panel;
using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

constexpr int64_t kOperationsShop = 47000014;

// A name of GlobalEnum::ResType, or a number.
std::optional<ResType> ParseResType(const std::string& text) {
#define RES_TYPE(name, number) \
  if (text == #name) return ResType::name;
#include "core/ResTypes.inc"
#undef RES_TYPE
  const std::optional<int32_t> number = engine::Text::ToInt(text);
  return number ? std::optional(static_cast<ResType>(*number)) : std::nullopt;
}

// The copies of the result share one call.
AwardUtils::ClaimCallback Once(AwardUtils::ClaimCallback callback) {
  auto pending = std::make_shared<AwardUtils::ClaimCallback>(std::move(callback));
  return [pending](bool succeeded, Value message) { std::exchange(*pending, nullptr)(succeeded, std::move(message)); };
}

}  // namespace

AwardUtils& AwardUtils::GetInstance() { return engine::Services::Get<AwardUtils>(); }

AwardUtils::AssetsType AwardUtils::TakeLoaderType() {
  const AssetsType asked = std::exchange(tempAssetsType, AssetsType::Temp_Acitve);
  return AssetsManager::isMemoryUnloadOnClose() ? asked : AssetsType::UIPrefab;
}

Ref<SceneObject> AwardUtils::LoadAwardSprite(int64_t id, const std::string& typeName, int count,
                                             Ref<SceneObject> parent, int64_t value, float scale) {
  if (const std::optional<ResType> type = ParseResType(typeName))
    return LoadAwardSpriteEx(id, *type, count, parent, value, scale);
  TakeLoaderType();
  engine::Log::Error("\"{}\" is no kind of resource", typeName);
  return nullptr;
}

Ref<SceneObject> AwardUtils::LoadAwardSpriteEx(int64_t id, ResType type, int count, Ref<SceneObject> parent,
                                               int64_t value, float scale) {
  const AssetsType asked = tempAssetsType;
  Ref<UIPanelBase> cell = UIPanelBase::Create(std::make_shared<LotteryLootData>(id, type, value, count, false), scale,
                                              parent, TakeLoaderType());
  if (!cell) return nullptr;
  cell->myAssetType = asked;
  return cell->Owner();
}

void AwardUtils::LoadShopGoodsAwardSprite(int64_t setId, int64_t shopId, int64_t goodId, Ref<SceneObject> parent,
                                          float scale) {
  const AssetsType type = GetInstance().TakeLoaderType();
  for (const UIRawResData& part : GetShopGoods(setId, shopId, goodId))
    UIPanelBase::Create(std::make_shared<LotteryLootData>(part.rawID, part.rawType, part.rawValue, part.rawNum, false),
                        scale, parent, type);
}

void AwardUtils::SetUITexture(Ref<engine::TextureWidget> widget, const std::string& name) {
  const AssetsType type = TakeLoaderType();
  if (!widget) return;
  widget->SetDepth(engine::Widget::NextDepth(widget->Owner()));
  widget->SetPicture(AssetsManager::LoadResources<engine::Texture>("UI/UIImage/ActivityImg/Bg/" + name, type));
}

std::vector<UIRawResData> AwardUtils::GetShopGoods(int64_t setId, int64_t shopId, int64_t goodId) {
  return ShopInfoHelper::GetGoodsInfo(setId, shopId, goodId);
}

std::vector<LotteryLootData> AwardUtils::GetLevelAward(int64_t levelId) {
  return GameDataHelper::GetInstanceLoots(levelId);
}

void AwardUtils::DeleteObj(Ref<SceneObject> parent) { UITool::DestroyChildren(parent); }

void AwardUtils::SegmentationLabel(Ref<engine::Label> label) {
  std::u32string letters = label ? engine::Text::Points(label->Text()) : U"";
  if (letters.size() == 2) label->SetText(engine::Text::FromPoints(letters.insert(1, U"  ")));
}

void AwardUtils::GoYunyingShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, kOperationsShop), StateOf(UISceneID::MAIN_SCENE_NEW));
}

// Tells the player why not.
bool AwardUtils::MayBuy(const Purchase& purchase) {
  if (IsBusy()) return false;
  const TypeCsvShop* shop = GameTables().GetShop(purchase.shopID);
  return !WarnIfRefused(ShopInfoHelper::CanBuyGood(purchase.setID, purchase.shopID, purchase.goodID, purchase.num,
                                                   shop ? shop->currency_id : 0));
}

void AwardUtils::BuyShop(Ref<SceneObject> buyView, int64_t setId, int64_t shopId, int64_t goodId, int payKind) {
  shopHelperObj_ = buyView;
  forMoney_ = {setId, shopId, goodId, 1};
  payType_ = payKind;
  const TypeCsvShop* shop = GameTables().GetShop(shopId);
  const bool isReminded = shop && BuyItem::QuestionFor(shop->price_type) == BuyItem::Question::RealName;
  const Ref<IdCardCheckControl> check = isReminded ? IdCardCheckControl::GetInstance() : nullptr;
  if (check)
    check->OpenIdCardRemindPanel({this, &AwardUtils::BuyAction});
  else
    BuyAction();
}

void AwardUtils::BuyAction() {
  if (!shopHelperObj_ || !shopHelperObj_->Get<ActivityBuyView>())
    return UtilLog::LogError("the object given to BuyShop has no ActivityBuyView");
  if (MayBuy(forMoney_)) ShopPurse::PayWithMoney({this, &AwardUtils::Pay});
}

void AwardUtils::Pay() {
  Ref<ActivityBuyView> view = shopHelperObj_ ? shopHelperObj_->Get<ActivityBuyView>() : nullptr;
  if (!view || IsBusy()) return;  // its panel may have closed while the question was open
  view->itemid = forMoney_.goodID;
  GUtilListener::dispatch(kPurchaseStarted);  // first, since the payment may end at once
  view->ExecuteCreatePay({forMoney_.setID, forMoney_.shopID, forMoney_.goodID, forMoney_.num, payType_});
}

void AwardUtils::BuyGood(int64_t setId, int64_t shopId, int64_t goodId, int count) {
  datas.clear();
  weapons.clear();
  const Purchase purchase{setId, shopId, goodId, count};
  if (!MayBuy(purchase)) return;
  GUtilListener::dispatch(kPurchaseStarted);
  forCurrency_ = purchase;
  terms_ = std::make_shared<ShopGood>(*ShopInfoHelper::GetShopGoodByID(setId, shopId, goodId));

  auto request = std::make_shared<ShopBuy>(setId, shopId, goodId, count);
  request->DealResult += {this, &AwardUtils::DealResultBuy};
  request->OnFailedDelegate += {this, &AwardUtils::FailhBuy};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void AwardUtils::DealResultBuy(const std::string& result, const std::string&, const LootObjects& loots) {
  if (result != NetIOErrorCode::SHOP_BUY_SUCCESS) {
    if (result == NetIOErrorCode::SHOP_BUY_NO_GOODS) Warn(GlobalErrorCode::SHOP_BUY_NO_SUCH_GOOD);
    if (result == NetIOErrorCode::SHOP_BUY_SOLD_OUT) Warn(GlobalErrorCode::SHOP_BUY_SOLD_OUT);
    return FailhBuy(result);
  }
  BookPurchase();
  RewardEntries bought = RewardEntries::Take(loots, true);
  datas = std::move(bought.loots);
  weapons = std::move(bought.weapons);
  GetAwardsPanel::ShowShopFallItem(datas, weapons);
  GUtilListener::dispatch(kPurchaseSucceeded);
}

void AwardUtils::FailhBuy(const std::string&) { GUtilListener::dispatch(kPurchaseFailed); }

void AwardUtils::BookPurchase() {
  if (!terms_) return engine::Log::Error("a purchase was not charged, since none has begun");
  const auto& [setID, shopID, goodID, num] = forCurrency_;
  ShopInfoHelper::TakeFromStock(setID, shopID, goodID, num);
  ShopInfoHelper::ChargePurchase(shopID, *terms_, num);
}

void AwardUtils::GetTaskRewardByID(int64_t questId, ClaimCallback callback) {
  const ClaimCallback finish = Once(std::move(callback));
  luaFunc_ = finish;
  if (IsBusy()) return finish(false, "another request is under way");
  const TypeCsvAchievement* quest = NeededRow(&ManagerCsv::GetAchievement, questId);
  if (!quest) return finish(false, fmt::format("there is no quest {}", questId));

  auto claim = std::make_shared<UpdateQuest>(std::to_string(questId), std::to_string(quest->achievement_type));
  claim->DearResult += {this, &AwardUtils::DealNormalQuestResult};
  claim->OnFailedDelegate += [finish](const std::string& message) { finish(false, message); };
  const auto fetch = std::make_shared<GetAllQuest>();
  fetch->OnFailedDelegate += [finish](const std::string&) { finish(true, {}); };  // the reward is booked
  ProtocolManager::GetInstance().SendNormalMessageSeq({claim, fetch}, [finish] { finish(true, {}); });
}

void AwardUtils::DealNormalQuestResult(int, const LootObjects& loots) {
  std::vector<DrawResultData> shown = RewardEntries::Take(loots, true).loots;
  std::erase_if(
      shown, [](const DrawResultData& loot) { return static_cast<ResType>(loot.LootType) == ResType::GuildVitality; });
  GetAwardsPanel::ShowQuastFallItem(std::move(shown));
}

void AwardUtils::Describe(engine::TypeInfo<AwardUtils>& type) {
  using Self = AwardUtils;
  type.Static("GetInstance", &GetInstance);
  METHODS(Init);
  FIELDS(tempAssetsType);
  METHODS(LoadAwardSprite, LoadAwardSpriteEx);
  type.Static("LoadShopGoodsAwardSprite", &LoadShopGoodsAwardSprite);
  METHODS(SetUITexture);
  type.Static("GetShopGoods", &GetShopGoods).Static("GetLevelAward", &GetLevelAward);
  METHODS(DeleteObj, SegmentationLabel, ActivityUnloadResource);
  type.Method("ActivityUnloadResource", &Self::UnloadActivityAssets);
  METHODS(GoYunyingShop, BuyShop, BuyAction, BuyGood, DealResultBuy, FailhBuy, GetTaskRewardByID, DealNormalQuestResult,
          FinishReceiveAndGetAll, FailReceiveQuest);
  DescribeQueries(type);
}

}  // namespace Tolvane::Mirel::Common::Utils
