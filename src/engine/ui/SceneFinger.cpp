#include "engine/ui/SceneFinger.h"

#include "engine/ui/UiEvents.h"

namespace engine {

const Touch* SceneFinger::Follow() {
  const Touch* followed = nullptr;
  for (const Touch& touch : Input::Touches()) {
    const bool isNew = touch.phase == TouchPhase::Began;  // perhaps with the number of one that has been lifted
    if (isNew ? !UiEvents::IsOverUi(touch.finger) : touch.finger == finger_) followed = &touch;
  }
  finger_ = followed ? followed->finger : kNone;
  return followed;
}

}  // namespace engine
