// A label whose number rolls from one value to another.
#pragma once

#include <string>

#include "engine/tween/Ease.h"
#include "engine/tween/Tween.h"

namespace Tolvane {

// The base of components that tween a value on request.
class TweenObject : public engine::Component {
 public:
  virtual void Change() = 0;

 protected:
  engine::Tween m_Tweener;
};

class TweenLabel : public TweenObject {
 public:
  // A new roll replaces the running one. Afterwards `from` is its end, where the next one starts.
  void Change() override { Change(from, to); }
  void Change(int64_t _to) { Change(from, _to); }
  void Change(int64_t _from, int64_t _to);
  void SetValue(int64_t value);     // shows it without the prefix, and leaves `from` alone
  void LabelUpdate(double _value);  // shows its whole part

  int64_t from = 0;
  int64_t to = 0;
  float duration = 0.8f;
  engine::Ease easeType = engine::Ease::Linear;
  std::string prefix;
  Ref<engine::Label> uilabel;
  Delegate<void(int)> onUpdateEvent;  // receives every value of a roll

  static void Describe(engine::TypeInfo<TweenLabel>& type);
};

}  // namespace Tolvane
