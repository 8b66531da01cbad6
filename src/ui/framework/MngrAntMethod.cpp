#include "ui/framework/MngrAntMethod.h"

#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Queue {
  Ref<MngrAntMethod> instance;
};

}  // namespace

Ref<MngrAntMethod> MngrAntMethod::instance() {
  Ref<MngrAntMethod>& queue = engine::Services::Get<Queue>().instance;
  if (queue) return queue;
  Ref<SceneObject> object = SceneObject::Create("_MngrAntMethod");
  object->KeepAcrossScenes();
  return queue = object->Add<MngrAntMethod>();
}

}  // namespace Tolvane
