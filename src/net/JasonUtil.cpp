#include "net/JasonUtil.h"

#include "core/UtilLog.h"
#include "model/SingleServant.h"
#include "proto/Reading.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

Entity::SingleServant JasonUtil::ParseSvData2SingleServant(const svmod::ServantInstanceProto& sv) {
  auto spell = [&sv](svmod::Spell which) { return proto::At(sv.spelllv(), which); };
  Entity::SingleServant servant{
      .ServantCardID = sv.servantcardid(),
      .Level = sv.level(),
      .Exp = sv.exp(),
      .Rank = sv.rank(),
      .Star = sv.star(),
      .SpellActiveLevel = spell(svmod::SPELL_ACTIVE),
      .SpellPassiveLevel1 = spell(svmod::SPELL_PASSIVE1),
      .SpellPassiveLevel2 = spell(svmod::SPELL_PASSIVE2),
      .SpellPassiveLevel3 = spell(svmod::SPELL_PASSIVE3),
      .FavorabilityLevel = sv.favorlevel(),
      .FavorabilityExp = sv.favorexp(),
      .WeaponLv = sv.weaponlv(),
      .WeaponExp = sv.weaponexp(),
      .IsExist = true,
      .CurrentImage = sv.curimage(),
      .ImageState = sv.images(),
      .ImagesForFavor = sv.imagesforfavor(),
      .equipIDArr = parseEquip(sv.equips()),
  };
  for (const svmod::WeaponInstance& weapon : sv.weapons()) {
    servant.WeaponCardIDs.push_back(weapon.weaponcardid());
    servant.WeaponSpellPromoteLvs.push_back(weapon.weaponspellpromotelv());
    servant.WpSkins.push_back(weapon.skins());
    servant.WpCurSkin.push_back(weapon.curskin());
  }
  return servant;
}

std::array<int64_t, 6> JasonUtil::parseEquip(int equipBitCode) {
  std::array<int64_t, 6> worn;
  for (size_t slot = 0; slot < worn.size(); ++slot) worn[slot] = equipBitCode >> slot & 1;
  return worn;
}

int JasonUtil::CombineEquip(std::span<const bool> flags) {
  if (flags.size() != 6) return UtilLog::LogError("入参错误"), 0;
  int bits = 0;
  for (size_t slot = 0; slot < flags.size(); ++slot) bits |= flags[slot] << slot;
  return bits;
}

}  // namespace Tolvane::Mirel::Data::NetIO
