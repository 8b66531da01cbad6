// Items, chests, outfits.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvItem.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ItemContents.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Types = GlobalConstant;

}  // namespace

std::string UserInfoHelper::CanUseItem(int64_t id, int num) {
  const TypeCsvItem* item = GameTables().GetItem(id);
  const bool givesStamina = item && (item->item_sub_type == Types::ITEM_SUB_TYPE_STAMINA ||
                                     item->item_sub_type == Types::ITEM_SUB_TYPE_SP_STAMINA);
  if (!givesStamina) return GlobalErrorCode::USE_ITEM_TYPE_ERROR;
  if (GetItemNum(id) < num) return GlobalErrorCode::USE_ITEM_NOT_ENOUGH;
  const int64_t stamina = CurrentUser().GetPlayer().Stamina() + int64_t{num} * item->stamina;
  return stamina > Constants::Number("STAMINA_CAP_INSIDE") ? GlobalErrorCode::USE_ITEM_STAMINA_OVER_MAX
                                                           : GlobalErrorCode::kAllowed;
}

// Chests: one gives all its items, another the one that the player chooses, a third gives outfits.

std::string UserInfoHelper::CanOpenChestItem(int64_t id, int num, int, int64_t TargetItem) {
  const TypeCsvItem* chest = GameTables().GetItem(id);
  if (!chest) return GlobalErrorCode::USE_ITEM_NOT_ENOUGH;
  const int type = chest->item_sub_type;
  const bool isChoice = type == Types::ITEM_SUB_TYPE_CHOOSE_ITEM_CHEST;
  const bool hasOutfits = type == Types::ITEM_SUB_TYPE_SV_FASHION_CHEST;
  if (!isChoice && !hasOutfits && type != Types::ITEM_SUB_TYPE_ITEM_CHEST) return GlobalErrorCode::USE_ITEM_TYPE_ERROR;
  if (isChoice && TargetItem == 0) return GlobalErrorCode::CHEST_NEED_CHOOSE_TARGET;
  if (GetItemNum(id) < num) return GlobalErrorCode::USE_ITEM_NOT_ENOUGH;

  const std::vector<ItemContent> contents = ContentsOf(*chest, isChoice ? TargetItem : 0);
  if (hasOutfits)
    return contents.empty() ? GlobalErrorCode::kAllowed : CheckCanAddSvFashion(contents[0].id, contents[0].value);
  if (isChoice && contents.empty()) return GlobalErrorCode::CHEST_NOT_HAVE_TARGET;
  return TimesThatFit(contents) < num ? GlobalErrorCode::COMPOSE_EQUIP_OVER_MAX : GlobalErrorCode::kAllowed;
}

std::string UserInfoHelper::CheckCanAddSvFashion(int64_t svID, int Serial) {
  const ObservableSingleServant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(svID);
  if (!servant || !servant->IsExist()) return GlobalErrorCode::SERVAN_SERVANT_NULL;
  return servant->ChechServantImage(Serial) ? GlobalErrorCode::CHEST_SV_HAVE_UNLOCK_FASHION : GlobalErrorCode::kAllowed;
}

void UserInfoHelper::AddChestSVFashion(int64_t id, int64_t value) {
  const int serial = GMath::Sum(0, value);
  if (CheckCanAddSvFashion(id, serial) == GlobalErrorCode::kAllowed)
    CurrentUser().GetServantInfo().GetObservableServantsByID(id)->UnlockServantImage(serial);
}

// The player's appearance

std::string UserInfoHelper::CanBuyFashion(int64_t id) {
  const TypeCsvFashion* row = GameTables().GetFashion(id);
  const bool canPay = row && GetItemNum(Types::FASHION_EXCHANGE_CERTIFICATE) >= row->compose_piece_num;
  return canPay ? GlobalErrorCode::kAllowed : GlobalErrorCode::UNLOCK_FASHION_NEED_ITEM;
}

bool UserInfoHelper::CanChangeName() { return GetItemNum(Constants::Id("RENAME_ITEM")) > 0; }
int UserInfoHelper::CanChangeHead(int id) { return CurrentUser().GetPlayer().GetHeadStateById(id) ? 0 : -1; }
int UserInfoHelper::CanChangeHeadBox(int id) { return CurrentUser().GetPlayer().GetHeadBoxStateById(id) ? 0 : -1; }

void UserInfoHelper::DescribeItems(engine::TypeInfo<UserInfoHelper>& type) {
  STATICS(CanUseItem, CanOpenChestItem, AddOpenChestLoot, AddChestSVFashion, CanBuyFashion, CanChangeName,
          CanChangeHead, CanChangeHeadBox);
}

}  // namespace Tolvane::Mirel::Data::Entity
