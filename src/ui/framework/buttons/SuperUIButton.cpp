#include "ui/framework/buttons/SuperUIButton.h"

#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/lesson/GuideRound.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {

std::string SuperUIButton::ListenerName(const SceneObject& control, std::string_view event) {
  std::string name = engine::Text::Replace(engine::Text::Replace(control.Name(), "(Clone)", ""), " ", "");
  return name.insert(std::min(name.find('_'), name.size()), event);
}

// The awaited button cannot be reached before an alert that lies over it is answered.
bool SuperUIButton::AnswersAlert() const {
  const Ref<UIAlert> alert = superObject->Get<UIAlert>();
  const Ref<SceneObject> awaited = Mirel::Guide::GuideRound::GetCurrTriggerObj();
  return alert && !(awaited && awaited->GetInParents<UIAlert>() == alert);
}

bool SuperUIButton::IsHeldByLesson() const {
  const auto& lessons = Mirel::Guide::GuideLessonExecutor::GetInstance();
  if (!lessons.isRunning() || !lessons.IsCurrTriggerAsButtonEx() || AnswersAlert()) return false;
  return !btnEx || !lessons.CurrentLessonTree->IsValidButtonExObj(btnEx);
}

void SuperUIButton::Report(std::string_view event) {
  if (superObject && !IsHeldByLesson()) superObject->SendMessage("doneEventListener", {ListenerName(*Owner(), event)});
}

void SuperUIButton::Describe(engine::TypeInfo<SuperUIButton>& type) {
  OPTIONALS(superObject, btnEx);
  METHODS(OnClick);
}

}  // namespace Tolvane
