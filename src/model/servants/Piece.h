// So many of an item, as a duplicate turns into them.
#pragma once

namespace Tolvane {

struct Piece {
  int64_t ID = 0;
  int Num = 0;

  bool operator==(const Piece&) const = default;
  static void Describe(engine::TypeInfo<Piece>& type);
};

}  // namespace Tolvane
