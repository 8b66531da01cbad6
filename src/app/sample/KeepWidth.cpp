#include "app/sample/KeepWidth.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiRoot.h"

namespace Tolvane {

constexpr float kDesignHeight = 750;

void KeepWidth::LateUpdate() {
  float reach = std::tan(glm::radians(fieldOfView) / 2) * engine::ScreenUnits().height / kDesignHeight;
  Owner()->Get<engine::Camera>()->SetFieldOfView(glm::degrees(std::atan(reach)) * 2);
}

void KeepWidth::Describe(engine::TypeInfo<KeepWidth>& type) {
  type.Require<engine::Camera>();
  FIELDS(fieldOfView);
}

}  // namespace Tolvane
