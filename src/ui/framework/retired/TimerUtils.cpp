#include "ui/framework/retired/TimerUtils.h"

#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

struct Timers {
  int keyID = 0;
};

}  // namespace

Ref<TimerUtils> TimerUtils::GetInstance() {
  const Ref<SceneObject> object = SceneObject::Create("TimerUtils");
  object->KeepAcrossScenes();
  const Ref<TimerUtils> timer = object->Add<TimerUtils>();
  timer->id = engine::Services::Get<Timers>().keyID++;
  return timer;
}

Ref<TimerUtils> TimerUtils::Find(int key) {
  for (const Ref<TimerUtils>& timer : engine::FindAll<TimerUtils>()) {
    if (timer->id == key) return timer;
  }
  return nullptr;
}

void TimerUtils::Start(double interval, int repeat) {
  period_ = interval / 1000;
  due_ = engine::Time::UnscaledNow() + period_;
  remaining_ = repeat;
}

void TimerUtils::Stop() { remaining_ = 0; }

// At most once a frame.
void TimerUtils::Update() {
  if (remaining_ <= 0 || engine::Time::UnscaledNow() < due_) return;
  due_ += period_;
  if (--remaining_ > 0)
    OnElapsed();
  else
    OnComplete();
}

}  // namespace Tolvane::Mirel::View::Panel
