// What rewards are converted into if the player already owns them.
#pragma once

#include "model/servants/Piece.h"
#include "model/servants/SvAndWeapon.h"

namespace Tolvane {
struct TypeCsvServantWeapon;
}

namespace Tolvane::Mirel::Data::Entity {

class Duplicates {
 public:
  explicit Duplicates(const std::vector<int64_t>& weapons);  // of the whole reward

  // A servant becomes as many pieces as the next weapon says that came for it; nullopt if no weapon is left.
  std::optional<Piece> TakeServant(int64_t id);
  static std::array<Piece, 3> OfWeapon(const TypeCsvServantWeapon& weapon);  // id 0: nothing
  static std::optional<Piece> OfFashion(int64_t id);

 private:
  std::vector<SvAndWeapon> weapons_;
};

}  // namespace Tolvane::Mirel::Data::Entity
