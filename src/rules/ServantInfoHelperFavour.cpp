// Favour, and the outfits of servants and weapons.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

ObservableSingleServant* ServantOf(int64_t id) { return CurrentUser().GetServantInfo().GetObservableServantsByID(id); }

int64_t FirstQuestOf(int64_t servant) {
  const TypeCsvServant* row = GameTables().GetServant(servant);
  return row ? row->favorability_quest : 0;
}

}  // namespace

// Favour

// Each level takes as much as the other. At the top the experience goes on growing.
void ServantInfoHelper::AddFavor(int64_t id, int favorExp) {
  ObservableSingleServant* sv = ServantOf(id);
  if (!sv || !sv->GetSvTD()) return UtilLog::LogError("no favour for servant {}: it is unknown", id);
  const int step = Constants::Number("FAVORABILITY_VALUE");
  int64_t exp = GMath::Sum(sv->FavorabilityExp(), favorExp);
  int level = sv->FavorabilityLevel();
  for (; step > 0 && exp >= step && level < sv->GetSvTD()->favorability_level; ++level) exp -= step;
  sv->SetFavorabilityExp(exp);
  sv->SetFavorabilityLevel(level);
}

bool ServantInfoHelper::CanReceiveFavQuest(int64_t svid) {
  const ObservableJob* job = CurrentUser().GetQuest().GetJobByID(FirstQuestOf(svid));
  return job && job->Status() == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE;
}

std::vector<const TypeCsvAchievement*> ServantInfoHelper::GetServantFavorQuest(int64_t id) {
  std::vector<const TypeCsvAchievement*> chain;
  for (int64_t quest = FirstQuestOf(id); quest != 0; quest = chain.back()->next_achievement) {
    if (std::ranges::count(chain, quest, &TypeCsvAchievement::ID) > 0) {
      UtilLog::LogError("favour quest {} of servant {} leads back to itself", quest, id);
      break;
    }
    const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, quest);
    if (!row) break;
    chain.push_back(row);
  }
  return chain;
}

std::vector<int64_t> ServantInfoHelper::GetAllSvQuestID() {
  std::vector<int64_t> quests;
  for (const TypeCsvServant* row : GameTables().GetAllServant()) {
    if (row->favorability_quest != 0) quests.push_back(row->favorability_quest);
  }
  return quests;
}

FavQuest ServantInfoHelper::getFavQuest(int64_t svid) {
  const int64_t quest = FirstQuestOf(svid);
  const ObservableJob* job = CurrentUser().GetQuest().GetJobByID(quest);
  const ObservableMetaInfo* meta = CurrentUser().GetQuest().GetMetaByID(quest);
  return {quest, job ? job->Status() : 0, meta ? meta->Meta() : 0};
}

// Outfits of servants

std::string ServantInfoHelper::CanChangeServantImage(int64_t sv, int index) {
  const ObservableSingleServant* servant = ServantOf(sv);
  if (!servant || index < 1 || index > std::ssize(servant->ServantImageList()))
    return GlobalErrorCode::SERVAN_IMAGE_INDEX_ERROR;
  return servant->ServantImageList()[index - 1].Unlock ? GlobalErrorCode::kAllowed
                                                       : GlobalErrorCode::SERVAN_IMAGE_NOT_GET;
}

std::string ServantInfoHelper::CanReceiveServantImageFav(int64_t sv, int index) {
  const ObservableSingleServant* servant = ServantOf(sv);
  if (!servant || index < 1 || index > std::ssize(servant->ServantImageFavState()))
    return GlobalErrorCode::SERVAN_IMAGE_INDEX_ERROR;
  return servant->ServantImageFavState()[index - 1] ? GlobalErrorCode::SERVAN_IMAGE_FAV_ALREADY_GET
                                                    : GlobalErrorCode::kAllowed;
}

bool ServantInfoHelper::HaveServantImageFavReward(int64_t sv) {
  const ObservableSingleServant* servant = ServantOf(sv);
  return servant && std::ranges::any_of(servant->ServantImageList(), [&](const ServantImage& image) {
           return image.Unlock && !servant->getServantImageFavStateBySerial(image.Serial);
         });
}

bool ServantInfoHelper::HaveServantImage(int64_t sv) {
  const ObservableSingleServant* servant = ServantOf(sv);
  return servant && std::ranges::any_of(servant->ServantImageList(),
                                        [](const ServantImage& image) { return image.Unlock && image.IsNew; });
}

// Outfits of weapons

namespace {

int BitOf(int serial) { return static_cast<int>(1u << ((static_cast<unsigned>(serial) - 1) & 31)); }

ObservableServantWeapon* Weapon(int64_t id) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(id);
  return row ? CurrentUser().GetServantInfo().GetObservableServantWeaponByID(row->servant_id, id) : nullptr;
}

}  // namespace

std::string ServantInfoHelper::CanSwitchWeaponSkin(int64_t svId, int64_t weaponId, int index) {
  constexpr int kNever = 3;
  const ObservableServantWeapon* weapon = CurrentUser().GetServantInfo().GetObservableServantWeaponByID(svId, weaponId);
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weaponId);
  if (!weapon || !row) return GlobalErrorCode::SERVAN_WEAPON_NULL;
  if (index < 1 || index > row->weapon_skin_num) return GlobalErrorCode::SERVAN_WEAPON_INDEX_ERROR;
  if (index == kNever) return GlobalErrorCode::SERVAN_WEAPON_INDEX_PROMOTE_2_NOT_OPEN;
  return weapon->WpSkins() & BitOf(index) ? GlobalErrorCode::kAllowed : GlobalErrorCode::SERVAN_WEAPON_SKINS_IS_LOCK;
}

void ServantInfoHelper::UnlockWeaponFashion(int64_t weaponID, int serial) {
  ObservableServantWeapon* weapon = Weapon(weaponID);
  if (!weapon) return UtilLog::LogError("no outfit {} for weapon {}: it is unknown", serial, weaponID);
  weapon->SetWpSkins(weapon->WpSkins() | BitOf(serial));
}

bool ServantInfoHelper::CheckWeaponFashion(int64_t weaponID, int serial) {
  const ObservableServantWeapon* weapon = Weapon(weaponID);
  return weapon && weapon->WpSkins() & BitOf(serial);
}

// For scripts

namespace {

Value FavorQuestRows(int64_t id) {
  const engine::Type& type = engine::TypeOfRecord<TypeCsvAchievement>();
  Value::List rows;
  for (const TypeCsvAchievement* row : ServantInfoHelper::GetServantFavorQuest(id))
    rows.push_back(engine::RecordPlace{&type, const_cast<TypeCsvAchievement*>(row)});
  return rows;
}

}  // namespace

void ServantInfoHelper::DescribeFavour(engine::TypeInfo<ServantInfoHelper>& type) {
  STATICS(AddFavor, CanReceiveFavQuest, GetAllSvQuestID, getFavQuest);
  type.Static("GetServantFavorQuest", &FavorQuestRows);
  STATICS(CanChangeServantImage, CanReceiveServantImageFav, HaveServantImageFavReward, HaveServantImage,
          CanSwitchWeaponSkin, UnlockWeaponFashion, CheckWeaponFashion);
}

}  // namespace Tolvane::Mirel::Data::Entity
