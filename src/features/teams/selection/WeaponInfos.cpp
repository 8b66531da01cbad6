/*
 * Shows the weapons of the team and lets the player change them. Each weapon box draws its weapon
 * in a wide cell beneath it, and a tap opens the chooser, which offers the servant's weapons in
 * cells of the same kind. Choosing one updates the mode, the shared team data and the box, then
 * closes the chooser and refreshes the screen. Boxes are numbered by place, trial servants
 * included, while rids and weapons are indexed by pick, so PickAt must translate a place before
 * either is touched.
 */
#include "features/teams/selection/WeaponInfos.h"

#include <algorithm>

#include "audio/CharacterVoice.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/servants/ServantIcons.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/ServantPrefab.h"
#include "model/GameState.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::ObservableServantWeapon;
using Mirel::View::Panel::SelectCardsController;

namespace {

SelectCardsController& Screen() { return *SelectCardsController::current; }

bool IsCarried(int64_t weaponID) {
  const auto* mode = TeamTools::CurrentMode();
  return mode && std::ranges::count(mode->GetSelectedWpCardIDArr(), weaponID) > 0;
}

// The servant who speaks is taken from the weapon's table row. Positions count from 1, so position
// 3 plays kVoices[2]; a position outside 1 to 4 is logged and nothing plays.
void PlayChangeVoice(int64_t weaponID) {
  using Mirel::Core::Manager::Audio::CharacterVoice;
  using enum CharacterVoice::CVEventType;
  constexpr std::array kVoices = {CV_TYPE_CHANGE_WEAPON1, CV_TYPE_CHANGE_WEAPON2, CV_TYPE_CHANGE_WEAPON3,
                                  CV_TYPE_CHANGE_WEAPON4};
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weaponID);
  if (!row) return UtilLog::LogError("武器id错误:{}", weaponID);
  const int position = Mirel::View::Panel::UITool::GetWeaponIndex(weaponID);
  if (position < 1 || position > std::ssize(kVoices)) return UtilLog::LogError("第{}把武器音效暂未支持。", position);
  CharacterVoice::GetInstance().PlayCV(row->servant_id, kVoices[position - 1], -1, -1, false, false);
}

}  // namespace

// The cell

Ref<WeaponWidePrefabInfo> WeaponWidePrefabInfo::Under(Ref<SceneObject> parent) {
  // A cell made earlier is used again, so repeated fillings do not pile up cells. The result is
  // null if the prefab could not be made, and callers have to check for that.
  if (auto cell = parent->GetInChildren<WeaponWidePrefabInfo>(true)) return cell;
  const Ref<SceneObject> made = UIUtil::InitPrefab("UI/Prefab/SelectFighting/weaponWidePrefab", parent, 1);
  return made ? made->Get<WeaponWidePrefabInfo>() : nullptr;
}

void WeaponWidePrefabInfo::SetNull() {
  Show(nullType);
  Hide(exsitType);
}

// A trial weapon comes without a skin, so its promotion level selects both the type sprite and the
// icon's skin. The level is left to the box, which has the label for it.
void WeaponWidePrefabInfo::SetInfo(int64_t _wid, int, int _wpPromote) { Draw(_wid, _wpPromote, _wpPromote); }

void WeaponWidePrefabInfo::SetInfo(const ObservableServantWeapon* weapon, bool UnLock, bool canAcitonSelect) {
  if (!weapon) return SetNull();
  Draw(weapon->WeaponCardID(), weapon->WaponSpellPromoteLv(), weapon->WpCurSkin());
  const bool isInUse = canAcitonSelect && IsCarried(weapon->WeaponCardID());
  // These follow Draw, which hides all three state icons. Where canAcitonSelect is false the cell
  // only displays a weapon and never marks it as in use.
  Show(selectIcon, isInUse);
  Show(useIcon, isInUse);
  Show(lockIcon, !UnLock);
}

void WeaponWidePrefabInfo::Draw(int64_t weaponID, int promoteLevel, int skin) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weaponID);
  // An id without a table row gives the empty face, not a half-drawn cell.
  if (!row) return SetNull();
  Show(exsitType);
  for (const auto& part : {nullType, selectIcon, useIcon, lockIcon}) Hide(part);
  SetSpriteName(type, WeaponSprites::Type(row->weapon_type, promoteLevel));
  FitSprite(rune, UIUtil::GetWeaponRareSR(row->weapon_rare));
  SetIcon(icon, WeaponSprites::InSkin(row->weapon_wide_icon, skin));
  SetText(nameLabel, GameTables().GetName(row->weapon_name));
}

void WeaponWidePrefabInfo::Describe(engine::TypeInfo<WeaponWidePrefabInfo>& type) {
  type.Field("typeIcon", &WeaponWidePrefabInfo::type);  // "type" names the component in a template
  FIELDS(exsitType, nullType, selectIcon, useIcon, lockIcon, rune, icon);
  OPTIONALS(nameLabel);
}

// The box

void WeaponInfos::Awake() { ScreenTools::OnClick(Owner()->Get<ButtonEx>(), {this, &WeaponInfos::OnClick}); }

void WeaponInfos::SetInfo(int64_t _servantID, int64_t _weaponID, int64_t _rid, int _wpLv, int _wpPromote) {
  servant = _servantID;
  weapon = _weaponID;
  // A servant without a weapon counts as empty too, and the button's key then becomes 0.
  const bool isEmpty = servant == 0 || weapon == 0;
  Show(nullIcon, isEmpty);
  SetKey(Owner()->Get<ButtonEx>(), isEmpty ? 0 : weapon);
  const auto cell = WeaponWidePrefabInfo::Under(Owner());
  if (!cell) return;
  // Emptied first, because DrawCell may return without drawing; the weapon shown before would
  // otherwise remain beside a hidden level.
  cell->SetNull();
  const std::optional<int> level = isEmpty ? std::nullopt : DrawCell(*cell, _rid, _wpLv, _wpPromote);
  Show(lv, level.has_value());
  if (level) SetText(lv, std::to_string(*level));
}

// Returns the weapon's level, or nothing if its servant is gone.
std::optional<int> WeaponInfos::DrawCell(WeaponWidePrefabInfo& cell, int64_t rid, int trialLevel,
                                         int trialPromote) const {
  // The source is chosen in a fixed order: an owner id means a mercenary, then a trial level other
  // than 0 means a trial servant, and what remains is the player's own. With rid 0 and a trial
  // level of 30, the trial weapon is drawn and 30 returned.
  if (rid != 0) {
    const auto* hired = SelectCardsData::GetMercenaryWeaponData(servant, rid);
    if (!hired) return std::nullopt;
    cell.SetInfo(hired->ServantWeapons.get(), true, false);
    return hired->WeaponLevel;
  }
  if (trialLevel != 0) {
    cell.SetInfo(weapon, trialLevel, trialPromote);
    return trialLevel;
  }
  const auto* own = SelectCardsData::GetObservableServant(servant);
  if (!own) return std::nullopt;
  cell.SetInfo(SelectCardsData::GetWeaponData(servant, weapon), true, false);
  // The level belongs to the servant, not to the single weapon, so changing weapons leaves the
  // number as it is.
  return own->WeaponLevel();
}

void WeaponInfos::OnClick() {
  SelectCardsController& screen = Screen();
  // The box finds its place by its position in weaponBoxs, so it must be listed there, in the same
  // order as servantBoxs. IsMercenaryWp reads this index and may be asked only after it is set.
  index = static_cast<int>(std::ranges::find(screen.weaponBoxs, Ref<WeaponInfos>(this)) - screen.weaponBoxs.begin());
  if (screen.servantBoxs.at(index)->id == 0) return Warn(GlobalErrorCode::BATTLE_NEED_SELECT_SV);
  // A place without a pick belongs to a trial servant, whose weapon is prescribed. Stopping here
  // also means that the chooser opens only for places that have a pick.
  if (screen.currentData->PickAt(index) == SelectCardsData::kNoPick)
    return Warn(GlobalErrorCode::BATTLE_TEAM_RESTRICT_SV_CANNOT_CHANGE);
  if (IsMercenaryWp()) return Warn(GlobalErrorCode::BATTLE_TEAM_RESTRICT_SV_WEAPON_FIX);
  screen.weaponSelectView->OpenSelectView(servant, weapon, index);
}

bool WeaponInfos::IsMercenaryWp() const {
  const SelectCardsData& team = *Screen().currentData;
  const int pick = team.PickAt(index);
  // A trial place has no pick and so gives false; the test also keeps kNoPick from being used as
  // an index into rids.
  return pick != SelectCardsData::kNoPick && team.rids[pick] != 0;
}

void WeaponInfos::Describe(engine::TypeInfo<WeaponInfos>& type) { FIELDS(lv, nullIcon); }

// The chooser

void SelectWeaponSingle::Awake() { ScreenTools::OnClick(weaponBtn, {this, &SelectWeaponSingle::SwitchWeapon}); }

// Two indexes are kept: _index is the position among the chooser's widgets, _weaponBoxIndex the
// team place whose weapon will change. A _wp of 0 marks a widget with nothing to offer.
void SelectWeaponSingle::SetId(int64_t _wp, int _index, int _weaponBoxIndex, bool _unlock) {
  wp = _wp;
  index = _index;
  weaponBoxIndex = _weaponBoxIndex;
  unlock = _unlock;
  weaponBtn->btnType = wp == 0 ? UIBtnType::Empty : UIBtnType::selected_weapon_icons;  // that type needs a key
  SetKey(weaponBtn, wp);
}

void SelectWeaponSingle::SwitchWeapon() {
  SelectCardsController& screen = Screen();
  // A tap on an empty widget just closes the chooser, while a locked weapon gives a warning and
  // leaves it open.
  if (wp == 0) return screen.weaponSelectView->Close();
  if (!unlock) return Warn(GlobalErrorCode::BATTLE_TEAM_SV_WEAPON_LOCK);
  // The chooser was opened by WeaponInfos::OnClick, which turns away places without a pick, so a
  // pick is expected here.
  const int pick = screen.currentData->PickAt(weaponBoxIndex);
  // The mode has to learn of the change as well as the team data: TakeIn asks it for the weapon
  // when the servant is next put into the team. Both are updated before ReSetFightingUI refreshes
  // the screen.
  screen.currmode->SwitchWeapon(pick, wp);
  screen.currentData->weapons.at(pick) = wp;
  screen.weaponBoxs.at(weaponBoxIndex)->SelectWeapon(wp);
  screen.weaponSelectView->Close();
  screen.ReSetFightingUI();
  PlayChangeVoice(wp);
}

void SelectWeaponSingle::Describe(engine::TypeInfo<SelectWeaponSingle>& type) { FIELDS(weaponBtn); }

void SelectWeaponControl::Awake() { ScreenTools::OnClick(closeFrameBg, {this, &SelectWeaponControl::Close}); }
void SelectWeaponControl::OnEnable() {
  UIWindowsManager::GetInstance().Open(this, {this, &SelectWeaponControl::Close});
}
// Undoes the Open in OnEnable, so that the window manager holds the chooser and its Close callback
// only while it is enabled.
void SelectWeaponControl::OnDisable() { UIWindowsManager::GetInstance().Close(*this); }

void SelectWeaponControl::OpenSelectView(int64_t _sv, int64_t _wp, int _index) {
  sv = _sv;
  wp = _wp;
  index = _index;
  Vec3 position = weapon->Position();
  // Only x is taken from the servant's card, so the chooser lines up with the tapped place and
  // keeps its height.
  position.x = Screen().servantBoxs.at(index)->Owner()->Position().x;
  weapon->SetPosition(position);
  SetInfo();
}

void SelectWeaponControl::SetInfo() {
  weaponClone->SetInfo(SelectCardsData::GetWeaponData(sv, wp), true, false);
  Owner()->SetActive(true);
  auto* servant = SelectCardsData::GetObservableServant(sv);
  // A servant the player does not have counts as having no weapons, so all widgets are emptied.
  const int count = servant ? servant->ServantWeapons().Count() : 0;
  for (int i = 0; i < std::ssize(wpWidgets); ++i) {
    // Widgets past the last weapon are filled as well: with 4 widgets and 3 weapons, the last gets
    // null, thus id 0 and the empty face, and does not keep a weapon of the servant shown before.
    const ObservableServantWeapon* offered = i < count ? servant->ServantWeapons()[i].get() : nullptr;
    const bool isUnlocked = offered && offered->IsUnLock();
    wpWidgets[i]->SetId(offered ? offered->WeaponCardID() : 0, i, index, isUnlocked);
    if (const auto cell = WeaponWidePrefabInfo::Under(wpWidgets[i]->Owner())) cell->SetInfo(offered, isUnlocked, true);
  }
}

void SelectWeaponControl::Describe(engine::TypeInfo<SelectWeaponControl>& type) {
  FIELDS(weaponClone, closeFrameBg, wpWidgets, weapon);
}

}  // namespace Tolvane
