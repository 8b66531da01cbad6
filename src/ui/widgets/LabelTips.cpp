#include "ui/widgets/LabelTips.h"

#include "engine/animation/Animator.h"
#include "engine/app/App.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"

namespace Tolvane {

void LabelTips::Open(const std::string& text) {
  constexpr float kShownSeconds = 1.3f;
  std::erase_if(childList, [](const Ref<engine::Animator>& tip) { return !tip; });
  if (childList.empty() || !isCanInput_) return;
  const Ref<engine::Animator> tip = childQueue_.emplace_back(childList.front());
  childList.erase(childList.begin());
  tip->Owner()->SetActive(true);
  if (const Ref<engine::Label> label = tip->Owner()->GetInChildren<engine::Label>()) label->SetText(text);
  tip->Play("Open");

  isCanInput_ = false;
  CallLater("HideChild", kShownSeconds);
  CallLater("SetInput", inputTimeLimit);
}

void LabelTips::HideChild() {
  if (childQueue_.empty()) return;
  childList.push_back(childQueue_.front());
  childQueue_.pop_front();
}

void LabelTips::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::T))
    Open(fmt::format("dsdfsdf{}", engine::Random::Shared().Int(0, 100)));
}

void LabelTips::Describe(engine::TypeInfo<LabelTips>& type) {
  FIELDS(childList, inputTimeLimit);
  METHODS(Open, HideChild, SetInput);
}

}  // namespace Tolvane
