#include "battle/units/ai/AITreePool.h"

#include "engine/core/Services.h"

namespace Tolvane {

bool AITreePool::AITreePoolData::done(AITreeType kind) {
  if (type_ == AITreeType::releaseSkill) return false;
  type_ = kind;
  return true;
}

void AITreePool::AITreePoolData::finished(AITreeType kind, bool success) {
  if (success && kind != type_) return;
  if (const Listener listener = ListenerOf(kind)) listener(success);  // a copy: it may register another
  if (kind == type_) type_ = AITreeType::Null;
}

void AITreePool::AITreePoolData::addListener(AITreeType kind, Listener listener) {
  ListenerOf(kind) = std::move(listener);
}

// Null takes the place of the unused number 0.
AITreePool::AITreePoolData::Listener& AITreePool::AITreePoolData::ListenerOf(AITreeType kind) {
  const auto index = static_cast<size_t>(kind);
  return listeners_[index < listeners_.size() ? index : 0];
}

AITreePool& AITreePool::instance() { return engine::Services::Get<AITreePool>(); }

AITreePool::AITreePoolData* AITreePool::Item(const Ref<SceneObject>& object) {
  if (!object) return nullptr;
  const auto [slot, isNew] = data_.try_emplace(object);
  if (isNew) std::erase_if(data_, [](const auto& each) { return !each.first.GetHandle().Reachable(); });
  return &slot->second;
}

}  // namespace Tolvane
