#include "app/sample/Counter.h"

#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"

namespace Tolvane {

void CounterView::OnClickMore() { Model().Add(1); }
void CounterView::OnClickLess() { Model().Add(-1); }

void CounterView::Bind(CounterViewModel& vm) { Watch(vm.Count, {this, &CounterView::ShowCount}); }

void CounterView::ShowCount(int count) { number->SetText(engine::Text::Of(count)); }

void CounterView::Describe(engine::TypeInfo<CounterView>& type) {
  FIELDS(number);
  METHODS(OnClickMore, OnClickLess);
}

}  // namespace Tolvane
