#include "model/servants/Piece.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Piece::Describe(engine::TypeInfo<Piece>& type) { type.Field("ID", &Piece::ID).Field("Num", &Piece::Num); }

}  // namespace Tolvane
