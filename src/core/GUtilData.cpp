#include "core/GUtilData.h"

#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct State {
  int64_t idSign = 1;
  Ref<GUtilData> valueObject;
};

}  // namespace

int64_t GUtilData::IDSign() { return engine::Services::Get<State>().idSign++; }
float GUtilData::time() { return valueObject()->time_; }

Ref<GUtilData> GUtilData::valueObject() {
  Ref<GUtilData>& object = engine::Services::Get<State>().valueObject;
  if (!object) object = SceneObject::Create("_GUtilData")->Add<GUtilData>();
  return object;
}

}  // namespace Tolvane
