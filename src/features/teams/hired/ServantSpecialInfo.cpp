#include "features/teams/hired/ServantSpecialInfo.h"

#include "battle/levels/expedition/ExpeditionMode.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/servants/ServantIcons.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/servants/ObservableSingleServant.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::SelectCardsController;
using Mirel::View::Panel::SelectExpeditionViewControl;

namespace {

SelectCardsController& Screen() { return *SelectCardsController::current; }
SelectCardsData& Battle() { return *Screen().currentData; }

}  // namespace

void ServantSpecialInfo::Awake() {
  OnClick(selectBtn, {this, &ServantSpecialInfo::ServantOnClick});
  OnClick(addServantBtn, {this, &ServantSpecialInfo::AddServant});
}

// What it shows

void ServantSpecialInfo::SetExpeditionInfo(const Mirel::Data::Entity::ObservableSingleServant& servant) {
  SetSpriteName(typeBg1, "Maze_Team_Prepare_Vireen");
  SetInfo(servant.ServantCardID(), servant.Rank(), servant.Star(), servant.CurrentImage(), servant.Level(), 0, 0,
          servant.WeaponLevel());
  currentType = ServantType::servant;
}

void ServantSpecialInfo::SetExpeditionMercenaryInfo(const Mirel::Data::Entity::MercenaryServant& servant) {
  SetSpriteName(typeBg1, "Maze_Team_Prepare_Mercenary");
  SetInfo(servant.ServantCardID, servant.Rank, servant.Star, servant.CurrentFashion, servant.Level, servant.RID,
          servant.ServantWeapons ? servant.ServantWeapons->WeaponCardID() : 0, servant.WeaponLevel);
  currentType = ServantType::servantMercenary;
}

void ServantSpecialInfo::SetNull() { SetEmpty(ServantType::servant, "Maze_Team_Not_Prepare_Vireen"); }
void ServantSpecialInfo::SetMercenaryNull() {
  SetEmpty(ServantType::servantMercenary, "Maze_Team_Not_Prepare_Mercenary");
}

void ServantSpecialInfo::SetEmpty(ServantType type, const char* ground) {
  id = rid = wid = 0;
  UIUtil::SetIsAcitonTran(ExsitType, NullType, false);
  SetSpriteName(typeBg2, ground);
  currentType = type;
}

void ServantSpecialInfo::SetInfo(int64_t id, int rank, int star, int fashion, int level, int64_t rid, int64_t wid,
                                 int wpLv) {
  this->id = id;
  this->rid = rid;
  this->wid = wid;
  UIUtil::SetIsAcitonTran(ExsitType, NullType, true);
  SetKey(selectBtn, id);
  icon->SetIconInfo(id, rank, star, fashion);
  SetText(nameLabel, NicknameOf(id));
  SetText(svLevel, std::to_string(level));
  SetText(wpLevel, std::to_string(wpLv));
  const ServantPropertyInfo strength =
      rid == 0 ? ServantPropertyInfo(id, 0, false, false) : ServantPropertyInfo(id, wid, rid, true, false);
  SetText(hp, fmt::format("HP+{}", Grouped(strength.SSVHP)));

  const bool hasFought = SelectCardsData::IsUsed(id);
  Show(hp, !hasFought);
  for (const Part part : std::initializer_list<Part>{readyLabel, useIcon}) Show(part, hasFought);
  SetText(readyLabel, StaticText("SelectReady"));
  constexpr float kFullEnergy = 1000;
  SetFill(energySlider, static_cast<float>(GetEnergy(id)) / kFullEnergy);

  const int place = Battle().FindPick(id);
  place == SelectCardsData::kNoPick ? Unmark() : MarkPlace(place);
  if (hasFought) selectBtn->sndType = UIBtnSoundType::cancel;
}

void ServantSpecialInfo::MarkPlace(int place) {
  Show(selectIcon);
  SetSpriteName(ChildAt<engine::Sprite>(selectIcon, 0), "Prepare_Standby_Number_" + std::to_string(place + 1));
  selectBtn->sndType = UIBtnSoundType::cancel;
}

void ServantSpecialInfo::Unmark() {
  Hide(selectIcon);
  selectBtn->sndType = UIBtnSoundType::click;
}

int ServantSpecialInfo::GetEnergy(int64_t id) {
  return Mirel::Playmode::ExpeditionMode::ExpeditionInfoStruct::GetEnergy(id);
}

// Taps

bool ServantSpecialInfo::IsFull() { return Battle().FindFreePick() == SelectCardsData::kNoPick; }

bool ServantSpecialInfo::IsMercenaryMaxCount() {
  return std::ranges::any_of(Battle().rids, [](int64_t owner) { return owner > 0; });
}

void ServantSpecialInfo::ServantOnClick() {
  auto& battle = dynamic_cast<SelectExpeditionData&>(Battle());
  if (const int place = battle.FindPick(id); place != SelectCardsData::kNoPick) {
    battle.ClearPick(place);
    Unmark();
    return Screen().FreshPicks();
  }
  if (IsFull()) return Warn(GlobalErrorCode::SV__BATTLE_LISTIS_FULL);
  if (rid != 0 && IsMercenaryMaxCount()) return Warn(GlobalErrorCode::EXPEDITION_ONLY_USE_ONE_MERCENARY);
  const int place = battle.FindFreePick();
  MarkPlace(place);
  battle.servants[place] = id;
  battle.rids[place] = rid;
  battle.weapons[place] = rid != 0 ? wid : Screen().currmode->GetSelectedWeaponIdByServantCardId(id);
  battle.energys[place] = GetEnergy(id);
  Screen().FreshPicks();
}

void ServantSpecialInfo::AddServant() {
  const auto& expedition = SelectExpeditionViewControl::current;
  if (!expedition) return;
  const bool isForHire = currentType == ServantType::servantMercenary;
  if (isForHire && !SelectExpeditionViewControl::IsGuild())
    return Warn(GlobalErrorCode::EXPEDITION_NO_GUILD_CANNOT_HIRE);
  expedition->team->OpenPanel(nullptr);
  if (isForHire) {
    expedition->team->OpenSelectMercenaryView();
    expedition->view->ExecuteFreshCanHireList();  // ends in the same, with the present list
  } else {
    expedition->team->OpenSelectMyView();
  }
  expedition->HideTeam();
}

void ServantSpecialInfo::Describe(engine::TypeInfo<ServantSpecialInfo>& type) {
  FIELDS(NullType, ExsitType, typeBg1, typeBg2, icon, nameLabel, svLevel, wpLevel, hp, readyLabel, energySlider,
         selectIcon, useIcon, selectBtn, addServantBtn);
}

}  // namespace Tolvane
