#include "model/servants/ServantCore.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "proto/mosaic.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ServantCore::ServantCore() = default;
ServantCore::~ServantCore() = default;

void ServantCore::AddObservableServant(const SingleServant& item) {
  auto [place, isNew] = servantsCardDict_.try_emplace(item.ServantCardID);
  auto& [stored, record] = place->second;
  stored = item;
  if (!isNew) return record->UpdateContent(item);

  auto servant = std::make_shared<ObservableSingleServant>(item);
  record = servant.get();
  observableServants_.Add(std::move(servant));
}

SingleServant ServantCore::NotOwned(int64_t id) {
  SingleServant servant{.ServantCardID = id, .Level = DefaultLevel, .Exp = DefaultExp, .Rank = DefaultRank};
  servant.Star = DefaultStar;
  servant.equipIDArr.fill(DefaultEquip);
  servant.SpellActiveLevel = DefaultSpelllActiveLv;
  servant.SpellPassiveLevel1 = servant.SpellPassiveLevel2 = servant.SpellPassiveLevel3 = DefaultPassitivellLv;
  servant.FavorabilityLevel = DefaultFavorLv;
  servant.FavorabilityExp = DefaultFavorexp;
  servant.WeaponLv = DefaultWeaponLv;
  servant.WeaponExp = DefaultWeaponExp;
  servant.CurrentImage = DefaultCurrentImage;
  servant.ImageState = DefaultImage;
  servant.ImagesForFavor = DefaultImagesForFavor;
  return servant;
}

ObservableSingleServant* ServantCore::GetObservableServantsByID(int64_t ServantID) const {
  auto found = servantsCardDict_.find(ServantID);
  return found == servantsCardDict_.end() ? nullptr : found->second.record;
}

ObservableServantWeapon* ServantCore::GetObservableServantWeaponByID(int64_t ServantID, int64_t ServantWeaponID) const {
  ObservableSingleServant* servant = GetObservableServantsByID(ServantID);
  if (!servant) return nullptr;
  auto& weapons = servant->ServantWeapons();
  auto found = std::ranges::find(weapons, ServantWeaponID, &ObservableServantWeapon::WeaponCardID);
  return found == weapons.end() ? nullptr : found->get();
}

SingleServant* ServantCore::GetInfoByServantID(int64_t cardID) {
  auto found = servantsCardDict_.find(cardID);
  return found == servantsCardDict_.end() ? nullptr : &found->second.stored;
}

std::vector<std::shared_ptr<ObservableSingleServant>> ServantCore::GetAllUnlockSv() const {
  std::vector<std::shared_ptr<ObservableSingleServant>> owned;
  std::ranges::copy_if(observableServants_, std::back_inserter(owned), &ObservableSingleServant::IsExist);
  return owned;
}

// Runes

void ServantCore::UpdateServantRuneInfos(const mosaicmod::MosaicRoleInfo& mosaicRoleInfo) {
  servantRuneInfos_.clear();
  for (const mosaicmod::ServantSlots& slots : mosaicRoleInfo.svruneinfos()) {
    ServantRuneInfo& info = servantRuneInfos_.emplace_back(slots.servantid());
    info.RuneSlots.assign(slots.commonruneid().begin(), slots.commonruneid().end());
    info.RuneSlots.insert(info.RuneSlots.end(), slots.specialruneid().begin(), slots.specialruneid().end());
  }
}

std::vector<ServantRuneSlot> ServantCore::GetServantRuneSlotInfoBySvID(int64_t svID) const {
  std::vector<ServantRuneSlot> slots;
  for (int index = 0; index < 6; ++index) slots.push_back({svID, index});
  return slots;
}

ServantRuneSlot ServantCore::GetServantRuneSlotInfoBySvIDAndIndex(int64_t svID, int index) const {
  return GetServantRuneSlotInfoBySvID(svID).at(index);
}

// The stored state

int64_t SingleServant::GetEquip(int idx) const {
  if (idx >= 0 && idx < std::ssize(equipIDArr)) return equipIDArr[idx];
  UtilLog::LogError("idx错误 :{} arr len= {}", idx, equipIDArr.size());
  return -1;
}

void SingleServant::SetEquip(int idx, int64_t val) {
  if (idx < 0 || idx >= std::ssize(equipIDArr)) return UtilLog::LogError("idx错误");
  equipIDArr[idx] = val;
}

std::array<bool, 6> SingleServant::GetEquipStateArr() const {
  std::array<bool, 6> worn;
  std::ranges::transform(equipIDArr, worn.begin(), [](int64_t equip) { return equip > 0; });
  return worn;
}

// For scripts

void ServantCore::Describe(engine::TypeInfo<ServantCore>& type) {
  METHODS(GetObservableServantsByID, GetObservableServantWeaponByID, GetAllUnlockSv, GetAllServantsCount,
          GetAllServantRuneInfos, GetServantRuneSlotInfoBySvID, GetServantRuneSlotInfoBySvIDAndIndex);
}

void SingleServant::Describe(engine::TypeInfo<SingleServant>& type) {
  type.Constructor<>();
  FIELDS(ServantCardID, IsExist, Level, Exp, Rank, Star, SpellActiveLevel, SpellPassiveLevel1, SpellPassiveLevel2,
         SpellPassiveLevel3, FavorabilityLevel, FavorabilityExp, WeaponLv, WeaponExp, WeaponCardIDs,
         WeaponSpellPromoteLvs, WpSkins, WpCurSkin, CurrentImage, ImageState, ImagesForFavor);
  METHODS(GetEquip, SetEquip);
}

void ServantRuneInfo::Describe(engine::TypeInfo<ServantRuneInfo>& type) { FIELDS(ID, RuneSlots); }

void ServantRuneSlot::Describe(engine::TypeInfo<ServantRuneSlot>& type) { FIELDS(ID, Index, HaveRune, RuneItem); }

}  // namespace Tolvane::Mirel::Data::Entity
