#include "battle/fx/camera/UIBattleSkipAnim.h"

#include "battle/fx/camera/CallSkillAnimUnit.h"
#include "engine/input/Input.h"

namespace Tolvane {

void UIBattleSkipAnim::Start() {
  instance_ = this;
  hide();
}

void UIBattleSkipAnim::show(Ref<CallSkillAnimUnit> unit) {
  control_ = unit;
  Owner()->SetActive(true);
}

void UIBattleSkipAnim::Update() {
  using engine::Input;
  if (Input::ButtonUp(0) || Input::ButtonUp(1) || Input::ButtonUp(2)) skip();
}

void UIBattleSkipAnim::skip() {
  if (const Ref<CallSkillAnimUnit> unit = std::exchange(control_, {})) unit->skip();
  hide();
}

}  // namespace Tolvane
