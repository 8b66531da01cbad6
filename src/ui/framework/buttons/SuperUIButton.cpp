#include "ui/framework/buttons/SuperUIButton.h"

#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

std::string SuperUIButton::ListenerName(const SceneObject& control, std::string_view event) {
  std::string name = engine::Text::Replace(engine::Text::Replace(control.Name(), "(Clone)", ""), " ", "");
  return name.insert(std::min(name.find('_'), name.size()), event);
}

bool SuperUIButton::IsHeldByLesson() const {
  const RunningLesson* lesson = RunningLesson::Get();
  if (!lesson || !lesson->IsCurrTriggerAsButtonEx() || lesson->IsOverTriggerObj(Owner())) return false;
  return !btnEx || !(btnEx->ignoresLessons || lesson->IsValidButtonExObj(btnEx));
}

void SuperUIButton::Report(std::string_view event) {
  if (superObject && !IsHeldByLesson()) superObject->SendMessage("doneEventListener", {ListenerName(*Owner(), event)});
}

void SuperUIButton::Describe(engine::TypeInfo<SuperUIButton>& type) {
  OPTIONALS(superObject, btnEx);
  METHODS(OnClick);
}

}  // namespace Tolvane
