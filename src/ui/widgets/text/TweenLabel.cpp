#include "ui/widgets/text/TweenLabel.h"

#include "engine/ui/Label.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

void TweenLabel::Change(int64_t _from, int64_t _to) {
  from = to = _to;
  m_Tweener.Kill();
  // In doubles: a float would end on a wrong amount from 17 million up.
  m_Tweener =
      engine::Tween::Of<double>(_from, _to, duration, {this, &TweenLabel::LabelUpdate}).By(easeType).Owner(this);
}

void TweenLabel::SetValue(int64_t value) { ScreenTools::SetText(uilabel, ScreenTools::Grouped(value)); }

void TweenLabel::LabelUpdate(double _value) {
  ScreenTools::SetText(uilabel, prefix + ScreenTools::Grouped(engine::RoundEven64(std::trunc(_value))));
  onUpdateEvent(engine::Truncate(_value));
}

void TweenLabel::Describe(engine::TypeInfo<TweenLabel>& type) {
  using Self = TweenLabel;
  FIELDS(from, to, duration, easeType, prefix);
  OPTIONALS(uilabel);
  type.Method("Change", static_cast<void (Self::*)()>(&Self::Change));
}

}  // namespace Tolvane
