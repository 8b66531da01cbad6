#include "features/chapters/retired/QuestFinish.h"

#include "core/UtilLog.h"
#include "engine/ui/UiTween.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

void QuestFinish::SetContent(const std::string& name, const std::string& firstLoot, const std::string& secondLoot,
                             const std::string& thirdLoot, Ref<SceneObject> targetPosition, int index) {
  SetText(nameText, "[00FFFF]恭喜达成了新的星级目标[00FF00]");
  SetText(detailText, name);
  SetSpriteName(loot1, firstLoot);
  SetSpriteName(loot2, secondLoot);
  SetSpriteName(loot3, thirdLoot);
  target_ = targetPosition;
  starIndex_ = index;
}

void QuestFinish::SetTargetPostion() {
  constexpr float kBetweenStars = 120;
  Vec3 end = star->Owner()->Parent()->ToLocal(target_->Position());
  end.x += kBetweenStars * static_cast<float>(starIndex_);
  toPostion->to = end;
  toPostion->SetEnabled(true);
  UtilLog::Log("{}, {}, {}", end.x, end.y, end.z);
}

void QuestFinish::Describe(engine::TypeInfo<QuestFinish>& type) {
  FIELDS(nameText, detailText, loot1, loot2, loot3, toPostion, star);
}

}  // namespace Tolvane
