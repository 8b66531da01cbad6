#include "config/Response.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Response::Describe(engine::TypeInfo<Response>& type) {
  type.Constructor<>();
  type.Field("bytes", &Response::bytes).Field("length", &Response::length);
  type.Field("url", &Response::url).Field("tag", &Response::tag).Field("data", &Response::data);
  type.Field("lootResult", &Response::lootResult).Field("repeatedField", &Response::repeatedField);
  type.Field("loots", &Response::loots).Method("ToString", &Response::ToString);
}

}  // namespace Tolvane
