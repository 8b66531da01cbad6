#include "ui/framework/layers/LessonStage.h"

#include "core/UtilLog.h"

namespace Tolvane {

void LessonStage::MoveIntoRoot() {
  Owner()->SetParent(nullptr);
  Owner()->KeepAcrossScenes();
}

void LessonStage::MoveTo(Ref<SceneObject> parent) {
  if (!parent) return UtilLog::LogError(" cant move into Battle uicamera");
  Owner()->SetParent(parent, false);
  Owner()->SetLocalPosition(Vec3(0));
  Owner()->SetLocalScale(Vec3(1));
}

}  // namespace Tolvane
