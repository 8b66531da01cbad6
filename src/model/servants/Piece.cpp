#include "model/servants/Piece.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Piece::Describe(engine::TypeInfo<Piece>& type) { FIELDS(ID, Num); }

}  // namespace Tolvane
