#include "features/guild/mercenaries/GuildMyServantInfo.h"

#include "features/guild/mercenaries/GuildMercenaryControl.h"
#include "features/servants/ServantIcons.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::GuildMercenaryControl;

void GuildMyServantInfo::Awake() {
  OnClick(Btn, {this, &GuildMyServantInfo::ServantClickEvent});
  for (const auto& icon : wpWidgets) icon->delegateBtnClick += {this, &GuildMyServantInfo::SelectWp};
}

void GuildMyServantInfo::SetMyServantInfo(Mirel::Data::Entity::ObservableSingleServant& _sv) {
  currentSID_ = _sv.ServantCardID();
  servantIcon->SetIconInfo(currentSID_, _sv.Rank(), _sv.Star(), _sv.CurrentImage());
  SetText(nameText, NicknameOf(currentSID_));
  SetText(level, fmt::format("Lv{}", _sv.Level()));
  SetText(wpLevel, std::to_string(_sv.WeaponLevel()));
  const auto& weapons = _sv.ServantWeapons();
  for (int i = 0; i < std::ssize(wpWidgets); ++i) {
    Show(wpWidgets[i], i < weapons.Count());
    if (i >= weapons.Count()) continue;
    const auto& weapon = *weapons[i];
    wpWidgets[i]->SetWpIconInfo(weapon.WeaponCardID(), weapon.WaponSpellPromoteLv(), weapon.WpCurSkin(),
                                weapon.IsUnLock());
  }
  MarkChosen();
}

void GuildMyServantInfo::MarkChosen() {
  const GuildMercenaryControl& tab = *GuildMercenaryControl::current;
  const int64_t weapon = tab.ChosenWeapon(currentSID_);
  Show(selectIcon, std::ranges::count(tab.selectID, currentSID_) > 0);
  Show(lentMark, tab.IsLent(currentSID_));
  for (const auto& icon : wpWidgets) Show(icon->selecWpIcon, weapon != 0 && icon->wID == weapon);
}

void GuildMyServantInfo::SelectWp(int64_t _wid) {
  GuildMercenaryControl::current->SaveSelectID(currentSID_, _wid, false);
}

void GuildMyServantInfo::ServantClickEvent() {
  GuildMercenaryControl::current->SaveSelectID(currentSID_, UIUtil::GetIsExsitWP(currentSID_), true);
}

void GuildMyServantInfo::Describe(engine::TypeInfo<GuildMyServantInfo>& type) {
  FIELDS(Btn, servantIcon, nameText, level, wpLevel, wpWidgets, selectIcon, lentMark);
}

}  // namespace Tolvane
