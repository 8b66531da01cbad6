#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantCfg.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/TextLayout.h"
#include "features/guild/mercenaries/LentServantFace.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

std::string PowerText(int score) { return StaticText("SelectSVFighting") + Tinted(Grouped(score), Kit::kCream); }

}  // namespace

void GuildMercenaryServantInfo::Awake() { OnClick(btn, {this, &GuildMercenaryServantInfo::Click}); }

void GuildMercenaryServantInfo::SetServantInfo(const GuildMercenarySv& sv) {
  servant_.reset();
  face->SetServant(sv.ID(), sv.Fashion(), sv.Level(), sv.Rank(), sv.Star());
  face->SetWeapon(sv.WeaponCardID(), sv.WeaponSpellPromoteLv(), sv.WpCurSkin);
  SetText(Name, engine::TextLayout::Escape(sv.RoleName));
  SetText(HP, PowerText(ServantPropertyInfo(sv.ID(), sv.WeaponCardID(), sv.User(), false, false).SVCS));
  for (const auto& mark : {SelectIcon, lockIcon, lockClose}) Hide(mark);
}

void GuildMercenaryServantInfo::SetServantInfo(const Mercenary& sv) { SetForTeam(sv, true); }
void GuildMercenaryServantInfo::SetActivityServantInfo(const Mercenary& sv) { SetForTeam(sv, false); }

const TypeCsvServantCfg* GuildMercenaryServantInfo::CapOf(int level) {
  const int cap = CurrentPlayer().Level() + Constants::Number("CSC_MERCENARY_LEVEL_UPPER");
  return level > cap ? NeededRow(&ManagerCsv::GetServantCfg, cap) : nullptr;
}

void GuildMercenaryServantInfo::SetForTeam(const Mercenary& sv, bool showsLife) {
  servant_.emplace(sv.ServantCardID, sv.RID, sv.AddTime, sv, false);
  for (const auto& mark : {SelectIcon, lockIcon, lockClose}) Hide(mark);
  SetText(Name, engine::TextLayout::Escape(sv.RoleName));

  const auto* weapon = sv.ServantWeapons.get();
  const int64_t weaponID = weapon ? weapon->WeaponCardID() : 0;
  int level = sv.Level, rank = sv.Rank, star = sv.Star, promoteLevel = weapon ? weapon->WaponSpellPromoteLv() : 0;
  ServantPropertyInfo strength(sv.ServantCardID, weaponID, sv.RID, false, false);
  if (const TypeCsvServantCfg* row = CapOf(level)) {
    level = static_cast<int>(row->servant_level);
    rank = row->servant_rank;
    star = std::max(row->servant_star, sv.Star);
    promoteLevel = row->servant_weapon_spell_promote;
    strength = ServantPropertyInfo(
        sv.ServantCardID, level, rank, star, row->servant_favorability, row->servant_spell_level_active,
        row->servant_spell_level_passive1, row->servant_equip1, row->servant_equip2, row->servant_equip3,
        row->servant_equip4, row->servant_equip5, row->servant_equip6, weaponID, row->servant_weapon, promoteLevel);
  }
  face->SetServant(sv.ServantCardID, sv.CurrentFashion, level, rank, star);
  face->SetWeapon(weaponID, promoteLevel, weapon ? weapon->WpCurSkin() : 1);
  SetText(HP, showsLife ? fmt::format("HP+{}", Grouped(strength.SSVHP)) : PowerText(strength.SVCS));
}

void GuildMercenaryServantInfo::Click() {
  if (!servant_) return;
  if (IsShown(lockIcon)) return Warn(GlobalErrorCode::GUILD_LEVEL_NOT_FIT);
  if (IsShown(lockClose)) return Warn(GlobalErrorCode::GUILD_IN_TEAM);
  onChoose(*servant_);
}

void GuildMercenaryServantInfo::Describe(engine::TypeInfo<GuildMercenaryServantInfo>& type) {
  FIELDS(btn, face, Name, HP, SelectIcon, lockIcon, lockClose);
}

}  // namespace Tolvane
