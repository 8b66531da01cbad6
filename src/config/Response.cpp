#include "config/Response.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Response::Describe(engine::TypeInfo<Response>& type) {
  type.Constructor<>();
  FIELDS(bytes, length, url, tag, data, lootResult, repeatedField, loots);
  METHODS(ToString);
}

}  // namespace Tolvane
