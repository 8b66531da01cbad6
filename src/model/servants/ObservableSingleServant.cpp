#include "model/servants/ObservableSingleServant.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/NewMarks.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

bool HasSerial(int bits, int serial) { return static_cast<unsigned>(bits) >> (serial - 1) % 32 & 1; }

}  // namespace

// What replies say

ObservableSingleServant::ObservableSingleServant() {
  UserInfo& info = CurrentUser();
  info.AddBinding(info.GetPlayer().Subscribe({this, &ObservableSingleServant::UpdatePlayer}));
}

ObservableSingleServant::ObservableSingleServant(const SingleServant& servant) : ObservableSingleServant() {
  servantCardID_ = servant.ServantCardID;
  if (const TypeCsvServant* row = GameTables().GetServant(servantCardID_))
    svClientTableData_ = GameTables().GetServantClient(row->client_id);

  const auto& weapons = GameDataHelper::GetInstance().GetServantWeaponByServantID(servantCardID_);
  if (weapons.empty()) UtilLog::LogError("servantCardID={} 未配置武器表中的相关信息", servantCardID_);
  for (const TypeCsvServantWeapon* row : weapons) {
    bool owned = std::ranges::count(servant.WeaponCardIDs, row->ID) > 0;
    auto weapon = std::make_shared<ObservableServantWeapon>(row->ID, servantCardID_, owned, 0, 0, 0);
    CurrentUser().AddBinding(weapon->Subscribe({this, &ObservableSingleServant::UpdateWeapon}));
    servantWeapons_.Add(std::move(weapon));
  }
  UpdateContent(servant);
}

void ObservableSingleServant::UpdateContent(const SingleServant& servant) {
  svTableData_ = NeededRow(&ManagerCsv::GetServant, servantCardID_);
  IsExist_ = servant.IsExist;
  level_ = servant.Level;
  Exp_ = servant.Exp;
  Star_ = servant.Star;
  SpellActiveLevel_ = servant.SpellActiveLevel;
  SpellPassiveLevel1_ = servant.SpellPassiveLevel1;
  SpellPassiveLevel2_ = servant.SpellPassiveLevel2;
  SpellPassiveLevel3_ = servant.SpellPassiveLevel3;
  favorabilityLevel_ = servant.FavorabilityLevel;
  FavorabilityExp_ = servant.FavorabilityExp;
  WeaponLevel_ = servant.WeaponLv;
  WeaponExp_ = servant.WeaponExp;
  equipIDArr_ = servant.GetEquipIDArr();
  CurrentImage_ = servant.CurrentImage;
  TakeRank(servant.Rank);
  TakeImages(servant);
  TakeWeapons(servant);  // last: those that change publish the servant
  SelfChange();
}

void ObservableSingleServant::TakeRank(int rank) {
  rank_ = rank;
  svRankTableData_ =
      svTableData_ ? GameTables().GetServantRankInfo(GMath::IdOfLevel(svTableData_->rank_info, rank, 100)) : nullptr;
}

// A weapon that the client holds as locked stays so, whatever a later reply says.
void ObservableSingleServant::TakeWeapons(const SingleServant& servant) {
  for (const WeaponPtr& weapon : servantWeapons_) {
    auto place = std::ranges::find(servant.WeaponCardIDs, weapon->WeaponCardID());
    if (place == servant.WeaponCardIDs.end()) {
      weapon->Update(false, ServantCore::DefaultWeaponSpellPromoteLv, ServantCore::DefaultWeaponSkins,
                     ServantCore::DefaultWeaponCurSkin);
      continue;
    }
    size_t i = place - servant.WeaponCardIDs.begin();
    auto at = [i](const std::vector<int>& list) { return i < list.size() ? list[i] : 0; };
    weapon->Update(weapon->IsUnLock(), at(servant.WeaponSpellPromoteLvs), at(servant.WpSkins), at(servant.WpCurSkin));
  }
}

void ObservableSingleServant::TakeImages(const SingleServant& servant) {
  constexpr int kLastSerial = 99;  // it has two digits
  ServantImageList_.clear();
  ServantImageFavState_.clear();
  for (int serial = 1; svTableData_ && serial <= std::min(svTableData_->image_num, kLastSerial); ++serial) {
    std::string id = fmt::format("{}{:02}", svTableData_->image_info, serial);
    ServantImageList_.push_back({engine::Text::ToInt64(id).value_or(0), serial, HasSerial(servant.ImageState, serial),
                                 NewMarks::IsNewServantImage(servantCardID_, serial)});
    ServantImageFavState_.push_back(HasSerial(servant.ImagesForFavor, serial));
  }
}

// Levels

void ObservableSingleServant::SetIsExist(bool value) {
  if (value && !IsExist_) LevelSpells();
  IsExist_ = value;
  SelfChange();
}

void ObservableSingleServant::LevelSpells() {
  SpellActiveLevel_ = SpellPassiveLevel1_ = SpellPassiveLevel2_ = SpellPassiveLevel3_ = level_;
}

void ObservableSingleServant::SetLevel(int value) {
  bool known = level_.HasValue();
  level_ = value;
  if (known) UpdateWhenAddLv(value);
  SelfChange();
}

// The spells follow, and a weapon whose next level was waiting for the servant's rises with it.
void ObservableSingleServant::UpdateWhenAddLv(int value) {
  LevelSpells();
  if (!svTableData_ || WeaponLevel_ >= Constants::Number("CHARACTER_MAX_WEAPON_LEVEL")) return;
  auto row = [&](int level) {
    return GameTables().GetServantWeaponAttr(GMath::IdOfLevel(svTableData_->weapon_info, level, 1000));
  };
  const int before = level_.LastValue().value_or(value);
  for (;;) {
    const TypeCsvServantWeaponAttr *present = row(WeaponLevel_), *next = row(GMath::Sum(WeaponLevel_, 1));
    if (!present || !next || next->levelup_exp == 0) return;
    bool wasWaiting = before < next->min_level && value >= next->min_level;
    if (!wasWaiting || WeaponExp_ < present->levelup_exp) return;
    ++WeaponLevel_;
    WeaponExp_ = GMath::Difference(WeaponExp_, present->levelup_exp);
    UtilLog::LogError("######英灵升级联动英灵武器升级######{}|{}", WeaponLevel_, WeaponExp_);
  }
}

void ObservableSingleServant::UpdatePlayer(PropertyChangeedObservable& target) {
  auto& level = static_cast<ObservablePlayer&>(target).ObservarLevel();
  if (!level.LastValue() || level.Get() <= *level.LastValue() || Level() != *level.LastValue()) return;
  const TypeCsvServantLevelInfo* bar = GameTables().GetServantLevelInfo(Level());
  if (!bar || Exp_ < bar->levelup_exp) return;
  UtilLog::LogError("######联动角色升级######");
  SetLevel(GMath::Sum(Level(), 1));
  SetExp(0);
}

void ObservableSingleServant::UpdateWeapon(PropertyChangeedObservable&) { SelfChange(); }

void ObservableSingleServant::SetRank(int value) {
  TakeRank(value);
  SelfChange();
}

void ObservableSingleServant::SetFavorabilityLevel(int value) {
  favorabilityLevel_ = value;
  SelfChange();
}

// Equipment

int64_t ObservableSingleServant::GetEquip(int idx) const {
  if (idx >= 0 && idx < std::ssize(equipIDArr_)) return equipIDArr_[idx];
  UtilLog::LogError("idx错误 :{} arr len= {}", idx, equipIDArr_.size());
  return -1;
}

void ObservableSingleServant::SetEquip(int idx, int64_t val) {
  if (idx < 0 || idx >= std::ssize(equipIDArr_)) return UtilLog::LogError("idx错误");
  equipIDArr_[idx] = val;
  SelfChange();
}

void ObservableSingleServant::SetEquipIDArrByIndex(int index, int64_t id) {
  if (index < 0 || index >= std::ssize(equipIDArr_))
    return UtilLog::LogError("SetEquipIDArrByIndex index out of range");
  SetEquip(index, id);
}

void ObservableSingleServant::SetEquipIDArr(int64_t e1, int64_t e2, int64_t e3, int64_t e4, int64_t e5, int64_t e6) {
  equipIDArr_ = {e1, e2, e3, e4, e5, e6};
  SelfChange();
}

std::array<bool, 6> ObservableSingleServant::GetEquipStateArr() const {
  std::array<bool, 6> worn;
  std::ranges::transform(equipIDArr_, worn.begin(), [](int64_t equip) { return equip > 0; });
  return worn;
}

// Outfits

bool ObservableSingleServant::ChechServantImage(int serial) const {
  auto image = std::ranges::find(ServantImageList_, serial, &ServantImage::Serial);
  return image != ServantImageList_.end() && image->Unlock;
}

void ObservableSingleServant::UnlockServantImage(int serial) {
  auto image = std::ranges::find(ServantImageList_, serial, &ServantImage::Serial);
  if (image == ServantImageList_.end()) return;
  image->Unlock = image->IsNew = true;
  SelfChange();
}

void ObservableSingleServant::SetServantImageNotNew(int serial) {
  auto image = std::ranges::find(ServantImageList_, serial, &ServantImage::Serial);
  if (image == ServantImageList_.end()) return;
  image->IsNew = false;
  SelfChange();
}

namespace {

bool HasFavState(const ObservableSingleServant& servant, int serial) {
  if (serial >= 1 && serial <= std::ssize(servant.ServantImageFavState())) return true;
  UtilLog::LogError("servant {} has no outfit {}", servant.ServantCardID(), serial);
  return false;
}

}  // namespace

bool ObservableSingleServant::getServantImageFavStateBySerial(int serial) const {
  return HasFavState(*this, serial) && ServantImageFavState_[serial - 1];
}

void ObservableSingleServant::UnlockServantImageFavState(int serial) {
  if (!HasFavState(*this, serial)) return;
  ServantImageFavState_[serial - 1] = true;
  SelfChange();
}

// Table rows

const TypeCsvServantStarInfo* ObservableSingleServant::GetStarTD() const {
  return svTableData_ ? GameTables().GetServantStarInfo(GMath::IdOfLevel(svTableData_->star_info, Star_, 100))
                      : nullptr;
}

const TypeCsvServantFavorability* ObservableSingleServant::GetFavTD() const {
  if (!svTableData_) return nullptr;
  return GameTables().GetServantFavorability(
      GMath::IdOfLevel(svTableData_->favorability_info, FavorabilityLevel(), 100));
}

const TypeCsvServantEquip* ObservableSingleServant::GetEquipTD(int eqSlotNum) const {
  return svRankTableData_ ? GameTables().GetServantEquip(svRankTableData_->GetEquipID(eqSlotNum)) : nullptr;
}

const TypeCsvServantEquipClient* ObservableSingleServant::GetEquipCTD(int eqSlotNum) const {
  const TypeCsvServantEquip* equip = GetEquipTD(eqSlotNum);
  return equip ? GameTables().GetServantEquipClient(equip->client_id) : nullptr;
}

// For scripts

void ObservableSingleServant::Describe(engine::TypeInfo<ObservableSingleServant>& type) {
  using Self = ObservableSingleServant;
  type.Property("ServantCardID", &Self::ServantCardID, nullptr);
  PROPERTY(IsExist);
  PROPERTY(Level);
  PROPERTY(Exp);
  PROPERTY(Rank);
  PROPERTY(Star);
  PROPERTY(SpellActiveLevel);
  PROPERTY(SpellPassiveLevel1);
  PROPERTY(SpellPassiveLevel2);
  PROPERTY(SpellPassiveLevel3);
  PROPERTY(FavorabilityLevel);
  PROPERTY(FavorabilityExp);
  PROPERTY(WeaponLevel);
  PROPERTY(WeaponExp);
  PROPERTY(CurrentImage);
  PROPERTY(ServantImageList);
  PROPERTY(ServantImageFavState);
  METHODS(GetEquip, SetEquip, ChechServantImage, UnlockServantImage, getServantImageFavStateBySerial);
}

void ServantImage::Describe(engine::TypeInfo<ServantImage>& type) { FIELDS(ID, Serial, Unlock, IsNew); }

}  // namespace Tolvane::Mirel::Data::Entity
