/*
 * Fills the servant list's entries from the user's records and keeps them in step. Initialize
 * binds the servants, the bag, the player and the quest jobs; AddServant then turns a servant's
 * record into an entry and subscribes to it. Later changes come in through the Update methods,
 * which write the entry's properties and, where needed, ask the rules again what can be composed
 * or promoted. Most of these paths end in CheckRedStar, whose flag ReminderComposeView shows on
 * the main screen. The screens' commands arrive through Wire.
 */
#include "features/servants/ServantListManager.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/InstanceManager.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/Allowed.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::GlobalConstant;

namespace {

// Being on one of the two lists is enough, as UpdateItem refreshes both the compose and the
// promote flags.
bool IsWeaponMaterial(int64_t item) {
  const GameDataHelper& weapons = GameDataHelper::GetInstance();
  return std::ranges::count(weapons.GetComposeServantWeaponNeedItem(), item) > 0 ||
         std::ranges::count(weapons.GetPromoteServantWeaponNeedItem(), item) > 0;
}

// "1001,1002"; empty if one of them is no number.
std::vector<int64_t> Numbers(const std::string& text) {
  std::vector<int64_t> numbers;
  for (const std::string& part : engine::Text::Split(text, ",")) {
    const std::optional<int64_t> number = engine::Text::ToInt64(part);
    // Returning the part read so far would let "1001,x" pass as a choice of servant 1001 alone.
    if (!number) return {};
    numbers.push_back(*number);
  }
  return numbers;
}

}  // namespace

// Nothing recomputes the flag by itself, so a handler whose change may matter to it has to call
// this.
void ServantListManagerViewModel::CheckRedStar() {
  SetIfChanged(NeedShowRedStar, ReminderInfoHelper::IsNeedToShowSvRedStarOnMainUIOrPhone());
}

// What it follows

void ServantListManagerController::Initialize(ViewModel& vm) {
  using Self = ServantListManagerController;
  UserInfo& user = CurrentUser();
  // Servants come first because the item, gold and quest handlers work by walking through the
  // entries made here.
  engine::BindCollection(user.GetServantInfo().ObservableServants(), vm, {this, &Self::AddServant}, {});
  const auto removed = [this](const std::shared_ptr<Stack>& item) { UpdateItem(item->ID()); };
  engine::BindCollection<std::shared_ptr<Stack>>(user.GetPackage().ObservableItems(), vm, {this, &Self::AddItem},
                                                 {this, removed});
  // Read before subscribing, so that the first notice is compared with the real amount and not
  // with 0.
  lastUserGold_ = user.GetPlayer().Gold();
  vm.AddBinding(user.GetPlayer().Subscribe({this, &Self::UpdatePlayer}));
  engine::BindCollection(user.GetQuest().QuestJob, vm, {this, &Self::AddQuestJob}, {});
  vm.CheckRedStar();
  InstanceManager::GetInstance().SetSvListVM(&vm);
  KeepWithPlayer(vm);
}

// The steps depend on each other: weapon ids are set before weapon states, which are matched by
// id, and isExist before the promotion flags, which are skipped without it.
void ServantListManagerController::AddServant(const std::shared_ptr<Servant>& record) {
  const int64_t id = record->ServantCardID();
  if (!record->GetSvTD() || !record->GetSvCTD())
    return UtilLog::LogError("servant {} is not listed: it has no row in the tables", id);

  const auto entry = entries_->CreateServantListItem();
  entry->ServantID = id;
  entry->Info = std::make_shared<ServantListItemInfo>(id);
  entry->FavQuestID = record->GetSvTD()->favorability_quest;
  const Job* job = CurrentUser().GetQuest().GetJobByID(entry->FavQuestID);
  // A favour quest without a job counts as not finished.
  entry->FavQuestStatus = job ? job->Status() : GlobalConstant::QUEST_STATUS_NOT_FINISH;

  const auto& rows = GameDataHelper::GetInstance().GetServantWeaponByServantID(id);
  auto row = rows.begin();
  // Slots and table rows are paired in order. With two rows and three slots, the third slot gets
  // the default promote level but no id; rows beyond the last slot are dropped.
  for (const Entry::Weapon& slot : entry->Weapons()) {
    // Before "::" only types and namespaces are looked up, so this is the model's class, not the
    // view model reached by "ServantCore->".
    slot.promoteLv = ServantCore::DefaultWeaponSpellPromoteLv;
    if (row != rows.end()) slot.id = (*row++)->ID;
  }
  UpdateCurrentServant(*entry, *record);
  for (const auto& weapon : record->ServantWeapons()) {
    if (weapon->IsUnLock()) UpdateServantWeapon(*entry, *weapon);
  }
  // Comes after the unlock states, since unlocked weapons are not asked about.
  FreshCanCompose(*entry);
  // Added only when filled, so that whoever follows the list meets a complete entry.
  ServantCore->UserServants.Add(entry);

  // Holds plain references. The entry stays valid because UserServants keeps it and never drops
  // it.
  const auto update = [this, &shown = *entry, &servant = *record](Record&) {
    UpdateCurrentServant(shown, servant);
    ServantCore->CheckRedStar();
  };
  ServantCore->AddBinding(record->Subscribe({this, update}));
  const auto addWeapon = [this, &shown = *entry](const std::shared_ptr<Weapon>& weapon) {
    AddServantWeapon(shown, weapon);
  };
  engine::BindCollection<std::shared_ptr<Weapon>>(record->ServantWeapons(), *ServantCore, {this, addWeapon}, {});
}

// Only subscribes. AddServant has already copied the unlocked weapons into their slots.
void ServantListManagerController::AddServantWeapon(Entry& entry, const std::shared_ptr<Weapon>& weapon) {
  const auto update = [this, &entry, &changed = *weapon](Record&) { UpdateServantWeapon(entry, changed); };
  ServantCore->AddBinding(weapon->Subscribe({this, update}));
}

void ServantListManagerController::UpdateCurrentServant(Entry& entry, const Servant& record) {
  // Compared before the writes below, after which both sides would be equal. A step from rank 2 to
  // 3 asks the promotion rules again; one from level 11 to 12 does not.
  const bool mayPromoteAnew = entry.Rank != record.Rank() || entry.isExist != record.IsExist();
  SetIfChanged(entry.Lv, record.Level());
  SetIfChanged(entry.WeaponLevel, record.WeaponLevel());
  SetIfChanged(entry.Rank, record.Rank());
  SetIfChanged(entry.Star, record.Star());
  SetIfChanged(entry.isExist, record.IsExist());
  SetIfChanged(entry.Fashion, record.CurrentImage());
  if (mayPromoteAnew) FreshCanWeaponSpellPromote(entry);
}

// A weapon whose id is in none of the slots changes nothing.
void ServantListManagerController::UpdateServantWeapon(Entry& entry, const Weapon& weapon) {
  for (const Entry::Weapon& slot : entry.Weapons()) {
    if (slot.id != weapon.WeaponCardID()) continue;
    const bool mayPromoteAnew = slot.unlock != weapon.IsUnLock() || slot.promoteLv != weapon.WaponSpellPromoteLv();
    SetIfChanged(slot.unlock, weapon.IsUnLock());
    SetIfChanged(slot.promoteLv, weapon.WaponSpellPromoteLv());
    // Refreshes the whole entry, after the slot has its new values, because the check reads them.
    if (mayPromoteAnew) FreshCanWeaponSpellPromote(entry);
  }
}

// An unlocked weapon's canCompose keeps its last value, so the flag means something only together
// with unlock.
void ServantListManagerController::FreshCanCompose(Entry& entry) {
  for (const Entry::Weapon& slot : entry.Weapons()) {
    if (!slot.unlock) SetIfChanged(slot.canCompose, IsAllowed(ServantInfoHelper::CanComposeWeapon(slot.id)));
  }
}

void ServantListManagerController::FreshCanWeaponSpellPromote(Entry& entry) {
  if (!entry.isExist) return;
  for (const Entry::Weapon& slot : entry.Weapons()) {
    // Only an unlocked weapon still at the default level can be promoted. Otherwise the rule is
    // not asked and the flag becomes false.
    const bool isOpen = slot.unlock && slot.promoteLv == ServantCore::DefaultWeaponSpellPromoteLv;
    SetIfChanged(slot.canPromote, isOpen && IsAllowed(ServantInfoHelper::CanPromoteWeaponSpell(slot.id)));
  }
}

// Items that no weapon takes are not even watched.
void ServantListManagerController::AddItem(const std::shared_ptr<Stack>& item) {
  if (!IsWeaponMaterial(item->ID())) return;
  if (ServantCore->BindMemory) UpdateItem(item->ID());  // what the bag held before is in the entries already
  // The handler captures the id by value and so does not need the stack itself.
  ServantCore->AddBinding(item->Subscribe({this, [this, id = item->ID()](Record&) { UpdateItem(id); }}));
}

void ServantListManagerController::UpdateItem(int64_t id) {
  // Checked here too, because removed items arrive without passing through AddItem.
  if (!IsWeaponMaterial(id)) return;
  // The id does not tell which weapons take the item, so each entry is refreshed.
  for (const auto& entry : ServantCore->UserServants) {
    FreshCanCompose(*entry);
    FreshCanWeaponSpellPromote(*entry);
  }
  ServantCore->CheckRedStar();
}

// The notice does not say what changed, so the gold is compared: 500 followed by 500 ends here,
// while 450 refreshes the mark and the promotion flags.
void ServantListManagerController::UpdatePlayer(Record&) {
  const int64_t gold = CurrentPlayer().Gold();
  if (gold == lastUserGold_) return;
  lastUserGold_ = gold;
  ServantCore->CheckRedStar();
  for (const auto& entry : ServantCore->UserServants) FreshCanWeaponSpellPromote(*entry);
}

void ServantListManagerController::AddQuestJob(const std::shared_ptr<Job>& job) {
  const TypeCsvAchievement* row = GameTables().GetAchievement(job->ID());
  if (!row) return UtilLog::LogError("add QuestJob fail, id={}", job->ID());
  // Only favour quests have a status in the entries; other jobs are not followed.
  if (row->quest_type != GlobalConstant::QUEST_TYPE_FAVOR) return;
  ServantCore->AddBinding(job->Subscribe({this, [this, &changed = *job](Record&) { UpdateJobInfo(changed); }}));
}

void ServantListManagerController::UpdateJobInfo(const Job& job) {
  ServantCore->CheckRedStar();
  // Goes on after a match, so servants that share a quest are all updated.
  for (const auto& entry : ServantCore->UserServants) {
    if (entry->isExist && entry->FavQuestID == job.ID()) SetIfChanged(entry->FavQuestStatus, job.Status());
  }
}

// The commands

void ServantListManagerController::Wire(ViewModel& vm) {
  using Self = ServantListManagerController;
  On(vm.TestChangeServant, &Self::TestChangeServant);
  On(vm.SelectSvFoDevelop, &Self::SelectSvFoDevelop);
  On(vm.SelectServantForBattle, &Self::SelectServantForBattle);
  On(vm.ComposeSv, &Self::ComposeSv);
}

void ServantListManagerController::TestChangeServant(ViewModel&, const std::string& values) {
  const std::vector<int64_t> numbers = Numbers(values);
  // Also turns away text with a part that is no number, for which Numbers returns nothing.
  if (numbers.size() != 4) return;
  Servant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(numbers[0]);
  if (!servant) return;
  // Only the record is written; the entry follows through the subscription made in AddServant.
  servant->SetLevel(static_cast<int>(numbers[1]));
  servant->SetRank(static_cast<int>(numbers[2]));
  servant->SetStar(static_cast<int>(numbers[3]));
}

// Just stores the id. Opening the screen is up to the caller, as in SelectServantDevelop.
void ServantListManagerController::SelectSvFoDevelop(ViewModel&, int64_t id) { SingleServant->ServantCardID = id; }

void ServantListManagerController::SelectServantForBattle(ViewModel&, const std::string& ids) {
  std::vector<int64_t> chosen = Numbers(ids);
  // An empty or unreadable choice leaves the earlier selection in place.
  if (!chosen.empty()) InstanceManager::GetInstance().SetSelectedServantsForNormal(std::move(chosen));
}

// Still wired, so that a use of it shows up in the log.
void ServantListManagerController::ComposeSv(ViewModel&, int64_t) { UtilLog::LogError("废弃命令"); }

// The main screen's mark

void ReminderComposeView::Bind(ServantListManagerViewModel& vm) {
  Watch(vm.NeedShowRedStar, [](bool shown) {
    // The flag can change while there is no main screen, and then there is no icon to switch.
    if (GlobalObjects::MainUIRoot) ScreenTools::Show(GlobalObjects::MainUIRoot->servantIcon, shown);
  });
}

}  // namespace Tolvane
