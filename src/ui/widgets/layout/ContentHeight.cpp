#include "ui/widgets/layout/ContentHeight.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Shapes.h"

namespace Tolvane {

void ContentHeight::Awake() { widget_ = Owner()->Get<engine::Widget>(); }

void ContentHeight::LateUpdate() {
  if (!widget_) return;
  float tallest = 0;
  for (const Ref<SceneObject>& each : content)
    if (each && each->ActiveInHierarchy()) tallest = std::max(tallest, engine::Widget::Around(each, each).Size().y);
  const int height = std::clamp(static_cast<int>(std::ceil(tallest)) + margin, least, std::max(least, most));
  widget_->SetHeight(height);
  if (centred) Owner()->SetLocalPosition({Owner()->LocalPosition().x, height / 2, 0});
}

void ContentHeight::Describe(engine::TypeInfo<ContentHeight>& type) {
  FIELDS(content);
  OPTIONALS(margin, least, most, centred);
}

}  // namespace Tolvane
