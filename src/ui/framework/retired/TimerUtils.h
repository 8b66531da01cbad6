// A repeating timer in real time. Its callbacks run on the main thread.
#pragma once

#include "core/Function.h"

namespace Tolvane::Mirel::View::Panel {

class TimerUtils : public engine::Component {
 public:
  static Ref<TimerUtils> GetInstance();  // a new timer with each call
  static Ref<TimerUtils> Find(int key);  // null once it is disposed

  // Elapses `repeat` times, every `interval` milliseconds: the last calls OnComplete, the others OnElapsed.
  void Start(double interval, int repeat);
  void Stop();
  void Dispose() { engine::Destroy(Owner()); }

  int id = 0;
  Function OnElapsed, OnComplete;

  using Component::Start;
  void Update() override;

 private:
  double period_ = 0;  // seconds
  double due_ = 0;
  int remaining_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
