// Decides when a bullet is over, and destroys it after its template's delay.
#pragma once

namespace Tolvane {

class Bullet;
struct CompleteListenerTPL;

class CompleteListener {
 public:
  // The bullet owns the listener and keeps the template alive.
  CompleteListener(const CompleteListenerTPL& tpl, Bullet& bullet) : tpl_(tpl), bullet_(bullet) {}
  void Update();

 private:
  bool ShouldComplete() const;
  void Complete();
  void CheckDestroy();

  const CompleteListenerTPL& tpl_;
  Bullet& bullet_;
  float timeSinceComplete_ = 0;
};

}  // namespace Tolvane
