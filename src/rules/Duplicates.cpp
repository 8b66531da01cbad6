#include "rules/Duplicates.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Data::Entity {

Duplicates::Duplicates(const std::vector<int64_t>& weapons) {
  for (int64_t id : weapons) {
    if (const auto* row = ManagerCsv::GetInstance().GetServantWeapon(id))
      weapons_.push_back({row->servant_id, id, row->weapon_rare});
    else
      UtilLog::LogError("Weapon loot is null:{}", id);
  }
}

std::optional<Piece> Duplicates::TakeServant(int64_t id) {
  constexpr const char* kCounts[] = {"SERVANT_PIECE_WITH_WEAPON_R", "SERVANT_PIECE_WITH_WEAPON_SR",
                                     "SERVANT_PIECE_WITH_WEAPON_SSR"};
  constexpr int kLowest = 2;

  auto weapon = std::ranges::find(weapons_, id, &SvAndWeapon::svID);
  if (weapon == weapons_.end()) {
    UtilLog::LogError("wp sv pair not find:{}", id);
    return std::nullopt;
  }
  const size_t rarity = weapon->weaponRare - kLowest;
  weapons_.erase(weapon);
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, id);
  if (!servant) return std::nullopt;
  return Piece{servant->item_id, rarity < std::size(kCounts) ? Constants::Number(kCounts[rarity]) : 0};
}

std::array<Piece, 3> Duplicates::OfWeapon(const TypeCsvServantWeapon& weapon) {
  return {Piece{weapon.decompose_item_id1, weapon.decompose_item_num1},
          Piece{weapon.decompose_item_id2, weapon.decompose_item_num2},
          Piece{weapon.decompose_item_id3, weapon.decompose_item_num3}};
}

std::optional<Piece> Duplicates::OfFashion(int64_t id) {
  const TypeCsvFashion* row = NeededRow(&ManagerCsv::GetFashion, id);
  if (!row) return std::nullopt;
  return Piece{row->piece_id, row->decompose_piece_num};
}

}  // namespace Tolvane::Mirel::Data::Entity
