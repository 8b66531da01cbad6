#include "rules/TeamProperty.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvSpell.h"
#include "core/GMath.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane {

TeamProperty::TeamProperty(int level, int64_t outfit, std::span<const ServantPropertyInfo> servants) {
  for (const ServantPropertyInfo& servant : servants) AddServant(servant);
  AddOutfit(level, outfit);
  static const TypeCsvCharacterLevelInfo kUnknown;
  const TypeCsvCharacterLevelInfo* hero = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  AddTo(hero ? *hero : kUnknown);
}

void TeamProperty::AddServant(const ServantPropertyInfo& servant) {
  const int values[] = {servant.SSVHP,  servant.SSVPATK, servant.SSVMATK, servant.SSVPDEF, servant.SSVMDEF,
                        servant.SSVHV,  servant.SSVDV,   servant.SSVIPDV, servant.SSVIMDV, servant.SSVPCV,
                        servant.SSVMCV, servant.SSVPCMV, servant.SSVMCMV};
  for (size_t kind = 0; kind < kKinds; ++kind) added[kind] = GMath::Sum(added[kind], values[kind]);
}

// An outfit may carry a spell that adds attributes.
void TeamProperty::AddOutfit(int level, int64_t outfit) {
  constexpr int kAttributes = 3;
  const TypeCsvFashion* worn = outfit != 0 ? NeededRow(&ManagerCsv::GetFashion, outfit) : nullptr;
  const TypeCsvSpell* spell = worn && worn->spell != 0 ? NeededRow(&ManagerCsv::GetSpell, worn->spell) : nullptr;
  if (!spell || spell->is_attribute_type != 1) return;
  for (int i = 1; i <= kAttributes; ++i) {
    const int kind = spell->attribute_type(i);
    if (kind < 1 || kind > std::ssize(added)) continue;
    const int64_t grown = int64_t{spell->attribute_grow_value(i)} * level;
    added[kind - 1] = GMath::Sum(added[kind - 1], spell->attribute_init_value(i) + grown);
  }
}

void TeamProperty::AddTo(const TypeCsvCharacterLevelInfo& hero) {
  const int own[] = {hero.hp, hero.physical_attack, hero.magical_attack, hero.physical_defense, hero.magical_defense};
  for (size_t kind = 0; kind < std::size(own); ++kind) whole[kind] = 1.0 * own[kind] + added[kind];

  // A rate is measured against the constant of the hero's level, if there is one.
  const struct {
    int constant;
    const char* base = nullptr;
  } rates[] = {{hero.hit_const, "DEFAULT_HIT_RATE"},
               {hero.dodge_const},
               {hero.ignore_physical_defense_const},
               {hero.ignore_magical_defense_const},
               {hero.physical_critical_const, "DEFAULT_PHYSICAL_CRITICAL_RATE"},
               {hero.magical_critical_const, "DEFAULT_MAGICAL_CRITICAL_RATE"}};
  size_t kind = std::size(own);
  for (const auto& rate : rates) {
    whole[kind] = rate.constant > 0 ? 100.0 * added[kind] / rate.constant : 0;
    if (rate.base) whole[kind] += Constants::Percent(rate.base);
    ++kind;
  }
  for (const char* base : {"DEFAULT_PHYSICAL_CRITICAL_MODULUS", "DEFAULT_MAGICAL_CRITICAL_MODULUS"}) {
    whole[kind] = added[kind] + Constants::Percent(base);
    ++kind;
  }
}

}  // namespace Tolvane
