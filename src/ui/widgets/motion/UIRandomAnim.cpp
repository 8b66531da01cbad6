#include "ui/widgets/motion/UIRandomAnim.h"

namespace Tolvane::Mirel::View::Panel {

void UIRandomAnim::PlayAnim(std::vector<Ref<SceneObject>> posList, Ref<SceneObject> selectAtLast) {
  const int count = static_cast<int>(posList.size());
  const int chosen = static_cast<int>(std::ranges::find(posList, selectAtLast) - posList.begin());
  if (!selectAtLast || chosen == count) {
    engine::Log::Error("参数无效");
    return;
  }
  run_.Complete();
  const int steps = chosen + count * std::max(loop - 1, 0);
  const float seconds = count > 1 && rate > 0 ? steps / rate : 0;
  run_ = engine::Tween::Of(0, steps, seconds,
                           [this, posList, count](int step) { Highlight(posList[std::max(step, 0) % count]); });
  run_.Owner(this).By(ease).OnComplete([this, selectAtLast] { OnAnimComplete(selectAtLast); });
}

void UIRandomAnim::Highlight(Ref<SceneObject> position) {
  if (!select || !position) return;
  select->SetPosition(position->Position());
  OnCurrentSelect(position);
}

void UIRandomAnim::Describe(engine::TypeInfo<UIRandomAnim>& type) {
  FIELDS(ease, rate, loop);
  OPTIONALS(select);
  METHODS(PlayAnim);
}

}  // namespace Tolvane::Mirel::View::Panel
