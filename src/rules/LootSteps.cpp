#include "rules/LootSteps.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/bag/LootList.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {

LootSteps::LootSteps(const LootList& loot)
    : loot_(loot),
      duplicates_(loot.LootSvWeaponDict),
      player_(UserInfo::GetInstance().GetPlayer()),
      servants_(UserInfo::GetInstance().GetServantInfo()),
      bag_(UserInfo::GetInstance().GetPackage()) {}

void LootSteps::Gain(const Piece& piece) { bag_.ChangeItemCount(piece.ID, piece.Num); }

void LootSteps::AddItems() {
  for (const auto& [id, count] : loot_.LootItemsDict) bag_.ChangeItemCount(id, count);
  for (const auto& [id, count] : loot_.LootSvEquipDict) bag_.ChangeEquipCount(id, count);
}

void LootSteps::AddServants() {
  for (int64_t id : loot_.LootSvCardIDList) {
    ObservableSingleServant* servant = servants_.GetObservableServantsByID(id);
    if (!servant)
      UtilLog::LogError("SV loot  is null:{}", id);
    else if (!servant->IsExist())
      servant->SetIsExist(true);
    else if (const auto pieces = duplicates_.TakeServant(id))
      Gain(*pieces);
  }
}

void LootSteps::AddWeapons() {
  for (int64_t id : loot_.LootSvWeaponDict) {
    const TypeCsvServantWeapon* row = ManagerCsv::GetInstance().GetServantWeapon(id);
    if (!row) continue;  // it is in the log already
    ObservableServantWeapon* weapon = servants_.GetObservableServantWeaponByID(row->servant_id, id);
    if (!weapon)
      UtilLog::LogError("nobody has the weapon of this reward: {}|{}", id, row->servant_id);
    else if (!weapon->IsUnLock())
      weapon->SetIsUnLock(true);
    else
      for (const Piece& piece : Duplicates::OfWeapon(*row)) Gain(piece);
  }
}

void LootSteps::AddFashions() {
  for (int64_t id : loot_.LootFashionList) {
    if (!player_.GetFashionByID(id))
      player_.AddFashion(id);
    else if (const auto pieces = Duplicates::OfFashion(id))
      Gain(*pieces);
  }
}

// Outward appearance

namespace {

template <class Look>
void Unlock(std::vector<Look>& looks, const std::vector<int64_t>& ids, const char* kind) {
  for (int64_t id : ids) {
    if (std::ranges::count(looks, id, &Look::ID) == 0)
      UtilLog::LogError("a reward names {} {}: it is unknown", kind, id);
    for (Look& look : looks) look.Unlock |= look.ID == id;
  }
}

}  // namespace

void LootSteps::UnlockHeads() {
  Unlock(player_.HeadList(), loot_.LootHeadList, "head");
  Unlock(player_.HeadBoxList(), loot_.LootHeadFrameList, "frame");
}

void LootSteps::UnlockGestures() {
  Unlock(player_.ActionList(), loot_.LootCharactorGestureList, "gesture");
  Unlock(player_.BoardActionList(), loot_.LootSvDisplayGestureList, "servant's gesture");
}

void LootSteps::UnlockTitles() { Unlock(player_.TitleList(), loot_.LootTitleList, "title"); }

void LootSteps::UnlockServantImages() {
  for (const auto& [servant, serial] : loot_.LootServantImageList) {
    UnlockServantImage(servant, serial);
    const TypeCsvServantImage* row = GameDataHelper::GetInstance().GetServantImageByIdAndSerial(servant, serial);
    if (!row) continue;
    UnlockServantImage(row->link_image_servant1, row->link_image_serial1);
    UnlockServantImage(row->link_image_servant2, row->link_image_serial2);
  }
}

void LootSteps::UnlockServantImage(int64_t servant, int serial) {
  if (servant == 0 || serial == 0) return;
  if (ObservableSingleServant* sv = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(servant))
    sv->UnlockServantImage(serial);
  else
    UtilLog::LogError("nobody can wear outfit {} of servant {}", serial, servant);
}

}  // namespace Tolvane::Mirel::Data::Entity
