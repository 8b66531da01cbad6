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
  type.Method("GetObservableServantsByID", &ServantCore::GetObservableServantsByID);
  type.Method("GetObservableServantWeaponByID", &ServantCore::GetObservableServantWeaponByID);
  type.Method("GetAllUnlockSv", &ServantCore::GetAllUnlockSv);
  type.Method("GetAllServantsCount", &ServantCore::GetAllServantsCount);
  type.Method("GetAllServantRuneInfos", &ServantCore::GetAllServantRuneInfos);
  type.Method("GetServantRuneSlotInfoBySvID", &ServantCore::GetServantRuneSlotInfoBySvID);
  type.Method("GetServantRuneSlotInfoBySvIDAndIndex", &ServantCore::GetServantRuneSlotInfoBySvIDAndIndex);
}

void SingleServant::Describe(engine::TypeInfo<SingleServant>& type) {
  using Self = SingleServant;
  type.Constructor<>().Field("ServantCardID", &Self::ServantCardID).Field("IsExist", &Self::IsExist);
  type.Field("Level", &Self::Level).Field("Exp", &Self::Exp).Field("Rank", &Self::Rank).Field("Star", &Self::Star);
  type.Field("SpellActiveLevel", &Self::SpellActiveLevel).Field("SpellPassiveLevel1", &Self::SpellPassiveLevel1);
  type.Field("SpellPassiveLevel2", &Self::SpellPassiveLevel2).Field("SpellPassiveLevel3", &Self::SpellPassiveLevel3);
  type.Field("FavorabilityLevel", &Self::FavorabilityLevel).Field("FavorabilityExp", &Self::FavorabilityExp);
  type.Field("WeaponLv", &Self::WeaponLv).Field("WeaponExp", &Self::WeaponExp);
  type.Field("WeaponCardIDs", &Self::WeaponCardIDs).Field("WeaponSpellPromoteLvs", &Self::WeaponSpellPromoteLvs);
  type.Field("WpSkins", &Self::WpSkins).Field("WpCurSkin", &Self::WpCurSkin);
  type.Field("CurrentImage", &Self::CurrentImage).Field("ImageState", &Self::ImageState);
  type.Field("ImagesForFavor", &Self::ImagesForFavor);
  type.Method("GetEquip", &Self::GetEquip).Method("SetEquip", &Self::SetEquip);
}

void ServantRuneInfo::Describe(engine::TypeInfo<ServantRuneInfo>& type) {
  type.Field("ID", &ServantRuneInfo::ID).Field("RuneSlots", &ServantRuneInfo::RuneSlots);
}

void ServantRuneSlot::Describe(engine::TypeInfo<ServantRuneSlot>& type) {
  type.Field("ID", &ServantRuneSlot::ID).Field("Index", &ServantRuneSlot::Index);
  type.Field("HaveRune", &ServantRuneSlot::HaveRune).Field("RuneItem", &ServantRuneSlot::RuneItem);
}

}  // namespace Tolvane::Mirel::Data::Entity
