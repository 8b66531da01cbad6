#include "ui/framework/buttons/SuperUIButton.h"

#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/lesson/GuideRound.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

std::string SuperUIButton::ListenerName(const SceneObject& control, std::string_view event) {
  std::string name = engine::Text::Replace(engine::Text::Replace(control.Name(), "(Clone)", ""), " ", "");
  return name.insert(std::min(name.find('_'), name.size()), event);
}

bool SuperUIButton::IsHeldByLesson() const {
  using namespace Mirel::Guide;
  const GuideLessonExecutor& lessons = GuideLessonExecutor::GetInstance();
  if (!lessons.isRunning() || !lessons.IsCurrTriggerAsButtonEx() || GuideRound::IsOverTriggerObj(Owner())) return false;
  return !btnEx || !(btnEx->ignoresLessons || lessons.CurrentLessonTree->IsValidButtonExObj(btnEx));
}

void SuperUIButton::Report(std::string_view event) {
  if (superObject && !IsHeldByLesson()) superObject->SendMessage("doneEventListener", {ListenerName(*Owner(), event)});
}

void SuperUIButton::Describe(engine::TypeInfo<SuperUIButton>& type) {
  OPTIONALS(superObject, btnEx);
  METHODS(OnClick);
}

}  // namespace Tolvane
