#include "model/GameDataHelper.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvAttributeValue.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvKrGoods.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalConstant.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

void AddOnce(GameDataHelper::Ids& ids, int64_t id) {
  if (std::ranges::count(ids, id) == 0) ids.push_back(id);
}

template <class Map>
const typename Map::mapped_type& At(const Map& map, const typename Map::key_type& key) {
  static const typename Map::mapped_type none{};
  auto found = map.find(key);
  return found == map.end() ? none : found->second;
}

}  // namespace

GameDataHelper& GameDataHelper::GetInstance() { return engine::Services::Get<GameDataHelper>(); }

// Where several rows name one thing, the first counts.
GameDataHelper::GameDataHelper() {
  ManagerCsv& tables = ManagerCsv::GetInstance();
  for (size_t i = 0; i < attributeValue_.size(); ++i) {
    const TypeCsvAttributeValue* row = NeededRow(&ManagerCsv::GetAttributeValue, static_cast<int64_t>(i) + 1);
    attributeValue_[i] = row ? row->attr_value / 10000.0 : 0;
  }

  for (const auto* row : tables.GetServantImageTable()) svIDToImageList_[row->servant].push_back(row);
  for (const auto* row : tables.GetServantWeaponTable()) {
    if (row->can_see == 1) servantIdToWeapon_[row->servant_id].push_back(row);
  }
  for (const auto* row : tables.GetServantDictionary()) servantItemToServant_.try_emplace(row->item_id, row->ID);
  for (const auto* row : tables.GetServantWeaponDictionary()) {
    for (int i = 1; i <= 3; ++i) AddOnce(composeItems_, row->compose_item_id(i));
    for (int i = 1; i <= 3; ++i) AddOnce(promoteItems_, row->promote1_item(i));
  }
  for (const auto* row : tables.GetAllItemData()) {
    if (row->item_sub_type == GlobalConstant::ITEM_SUB_TYPE_SP_STAMINA) spStaminaItems_.push_back(row->ID);
  }
  for (const auto* row : tables.GetKrGoodsAll()) goodToKrInfo_.try_emplace(row->ID, row);

  for (const auto* row : tables.GetAllInstanceSet()) {
    if (row->instance_set_type == GlobalConstant::INSTANCE_SET_TYPE_MAIN && row->instance_set_next != 0)
      frontInstance_.try_emplace(row->instance_set_next, row->front_instance);
  }
  coreInstanceNum_ = Constants::Number("CORE_INSTANCE_NUM");
  coreInstanceCumulation_ = Constants::Number("CORE_INSTANCE_CUMULATION");

  constexpr int kSpecialRound = 6;
  for (const auto* row : tables.GetActivityGameDataDictionary()) {
    for (int round = 1; round < kSpecialRound; ++round) {
      if (int64_t buff = row->rule5_type_confirm_buff(round)) ap5RoundTypeToBuffs_[round].push_back(buff);
    }
    if (int64_t buff = row->rule5_type_special_confirm_buff) ap5RoundTypeToBuffs_[kSpecialRound].push_back(buff);
  }
  for (const auto* row : tables.GetAllActivityGameData()) {
    if (row->add_attribute_type1 == 0 || row->ID == 0) break;
    ++apAttrLevelMax_;
  }
}

const GameDataHelper::RowList<TypeCsvServantWeapon>& GameDataHelper::GetServantWeaponByServantID(int64_t id) const {
  return At(servantIdToWeapon_, id);
}

const TypeCsvServantImage* GameDataHelper::GetServantImageByIdAndSerial(int64_t id, int serial) const {
  for (const TypeCsvServantImage* row : At(svIDToImageList_, id)) {
    if (row->serial == serial) return row;
  }
  return nullptr;
}

int64_t GameDataHelper::GetServantByPieceItemID(int64_t id) const { return At(servantItemToServant_, id); }

const TypeCsvKrGoods* GameDataHelper::GetKrGood(int64_t id) const { return At(goodToKrInfo_, id); }

const GameDataHelper::Ids& GameDataHelper::GetAP5ConfirmBuffByRoundType(int roundType) {
  return At(GetInstance().ap5RoundTypeToBuffs_, roundType);
}

const GameDataHelper::Ids& GameDataHelper::GetAP5SpecialConfirmBuffe() { return GetAP5ConfirmBuffByRoundType(6); }

}  // namespace Tolvane::Mirel::Data::Entity
