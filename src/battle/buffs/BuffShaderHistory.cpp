#include "battle/buffs/BuffShaderHistory.h"

#include "battle/units/MngrData.h"
#include "core/UtilLog.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace Tolvane {

void BuffShaderHistory::SaveHistory(Ref<SceneObject> entity, const std::string& oldShader,
                                    const std::string& newShader) {
  History& entry = history_.try_emplace(entity, History{.origin = oldShader}).first->second;
  entry.replacements.push_back(newShader);
}

void BuffShaderHistory::RestoreHistory(Ref<SceneObject> entity, const std::string& curShader) {
  const auto entry = history_.find(entity);
  if (entry == history_.end()) return UtilLog::LogWarning("Error: to restore shader");
  auto& [origin, replacements] = entry->second;

  // The oldest use goes first, so a shader that was put on twice stays in view.
  const auto use = std::ranges::find(replacements, curShader);
  if (use == replacements.end()) return;
  const bool wasInView = use + 1 == replacements.end();
  replacements.erase(use);
  if (wasInView) SetShader(entity, replacements.empty() ? origin : replacements.back());
  if (replacements.empty() && entity) MngrData::instance().Item(entity)->lockFlash = false;
}

void BuffShaderHistory::SetShader(Ref<SceneObject> obj, const std::string& shader) {
  const Ref<engine::Renderer> renderer = obj ? obj->Get<engine::Renderer>() : nullptr;
  const Asset<engine::Material> material = renderer ? renderer->OwnMaterial() : nullptr;
  if (!material) return;
  if (Asset<engine::Shader> program = engine::Shader::Find(shader)) material->SetProgram(std::move(program));
}

}  // namespace Tolvane
