#include "battle/fx/GEffectLine.h"

#include "assets/AssetsManager.h"
#include "battle/skills/script/ScriptAssets.h"

namespace Tolvane {

Ref<GEffectLine> GEffectLine::show(int64_t sID, Ref<SceneObject> sSource, std::vector<Ref<Entity>> sTarget,
                                   FunctionEntity sHD) {
  if (!sSource || sTarget.empty()) return nullptr;
  const std::string* path = ScriptAssets::EffectPath(sID);
  if (!path) return nullptr;
  const Ref<SceneObject> model = AssetsManager::LoadResources(*path, AssetsManager::AssetsType::Effect);
  if (!model || !model->Get<GEffectLine>()) return nullptr;

  const Ref<GEffectLine> line = engine::Instantiate(model->Get<GEffectLine>());
  line->_source = sSource;
  line->_entity = std::move(sTarget);
  line->_finishedHD = std::move(sHD);
  return line;
}

}  // namespace Tolvane
