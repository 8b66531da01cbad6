#include "features/teams/hired/SelectedTeamItemInfo.h"

#include "assets/AtlasPool.h"
#include "config/Constants.h"
#include "config/TypeCsvServantCfg.h"
#include "config/TypeCsvServantClient.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/servants/ServantIcons.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;

void SelectedTeamItemInfo::Awake() { OnClick(btn, {this, &SelectedTeamItemInfo::Click}); }

void SelectedTeamItemInfo::SetInfo(const SelectedServant& sv) {
  UIUtil::SetIsAcitonTran(ExsitType, NullType, true);
  Show(btn);
  servant_ = sv;
  Show(myIconLock, sv.isConfirm && sv.servant);
  Show(mercenaryIconLock, sv.isConfirm && sv.mercenary);
  Show(newMark, !sv.isConfirm);
  if (sv.servant)
    SetOwn(*sv.servant);
  else if (sv.mercenary)
    SetMercenary(*sv.mercenary);
  else
    SetNull();
}

void SelectedTeamItemInfo::SetNull() {
  UIUtil::SetIsAcitonTran(ExsitType, NullType, false);
  Hide(btn);
  servant_.reset();
}

void SelectedTeamItemInfo::SetOwn(const SelectedServant::Own& own) {
  SetIcon(own.ServantCardID(), own.CurrentImage());
  SetSpriteName(bg, "Team_Vireen");
  Hide(weapon);
  SetInfoBase(own.Rank(), own.Star(), own.Level());
}

void SelectedTeamItemInfo::SetMercenary(const SelectedServant::Mercenary& hired) {
  SetIcon(hired.ServantCardID, hired.CurrentFashion);
  SetSpriteName(bg, "Team_Mercenary");
  Show(weapon);
  if (const auto* carried = hired.ServantWeapons.get())
    weapon->SetWpIconInfo(carried->WeaponCardID(), carried->WaponSpellPromoteLv(), carried->WpCurSkin(), true);
  else
    weapon->SetWpIconInfo();
  if (const auto* cap = GuildMercenaryServantInfo::CapOf(hired.Level))
    SetInfoBase(cap->servant_rank, std::max(cap->servant_star, hired.Star), static_cast<int>(cap->servant_level));
  else
    SetInfoBase(hired.Rank, hired.Star, hired.Level);
}

void SelectedTeamItemInfo::SetIcon(int64_t servantID, int outfit) {
  const TypeCsvServantClient* look = ServantClientOf(servantID);
  Show(icon, look);
  if (!look) return;
  icon->SetSheet(AtlasPool::getInstance().getAtlast(look->wide_icon, outfit));
  icon->SetSpriteName(look->wide_icon);
}

void SelectedTeamItemInfo::SetInfoBase(int rankLevel, int stars, int servantLevel) {
  SetSpriteName(rank, UIUtil::GetSpriteForRank(rankLevel));
  SetText(level, fmt::format("Lv.{}", servantLevel));
  for (int i = 0; i < Constants::Number("CHARACTER_MAX_STAR"); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(star, i), i < stars ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
}

void SelectedTeamItemInfo::Click() {
  const auto& team = SetTeamPanelControl::current;
  if (!team || !servant_) return;
  team->ReSetSelected(SelectedServant(*servant_));  // a copy, since this slot is drawn anew
  team->SetSelectedViewUI();
  team->FreshView();
}

void SelectedTeamItemInfo::Describe(engine::TypeInfo<SelectedTeamItemInfo>& type) {
  FIELDS(ExsitType, NullType, btn, level, bg, rank, icon, star, myIconLock, mercenaryIconLock);
  OPTIONALS(newMark);
  FIELDS(weapon);
}

}  // namespace Tolvane
