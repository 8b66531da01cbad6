#include "battle/fx/MngrSharder.h"

#include <algorithm>

#include "battle/fx/MngrSharderData.h"
#include "battle/fx/SharderEffects.h"
#include "engine/render/Renderer.h"

namespace Tolvane {
namespace {

constexpr float kLoopHalfPeriod = 0.3f;

template <class Effect>
void End(const SceneObject& object) {
  if (const Ref<Effect> effect = object.Get<Effect>()) effect->destroy();
}

// Returns whether the object can take a new effect, and saves its materials if so.
bool Prepare(const Ref<SceneObject>& object) {
  if (!object || object->Get<SharderDeath>()) return false;
  MngrSharder::saveData(object);
  return true;
}

Ref<SharderFlash> ReplaceFlash(const Ref<SceneObject>& object, Color from, Color to, float time, bool fromNormal) {
  End<SharderFlash>(*object);
  if (fromNormal) MngrSharder::resetData(object);
  const Ref<SharderFlash> flash = object->Add<SharderFlash>();
  flash->fromColor = from;
  flash->toColor = to;
  flash->timeTotal = time;
  return flash;
}

}  // namespace

// A weapon or an outfit may arrive after the unit's first save, and must come back from a flash as well.
void SavedMaterials::SaveNewRenderers() {
  std::erase_if(entries_, [](const Entry& entry) { return !entry.renderer; });
  for (const Ref<engine::Renderer>& renderer : Owner()->GetAllInChildren<engine::Renderer>()) {
    if (std::ranges::find(entries_, renderer, &Entry::renderer) != entries_.end()) continue;
    std::vector materials = renderer->SharedMaterials();
    materials.resize(MngrSharderData::instance().BaseCountOf(*renderer));
    entries_.push_back({renderer, std::move(materials)});
  }
}

void SavedMaterials::Restore() const {
  for (const auto& [renderer, saved] : entries_) {
    if (!renderer || renderer->SharedMaterials() == saved) continue;
    std::vector materials = renderer->SharedMaterials();
    std::copy_n(saved.begin(), std::min(saved.size(), materials.size()), materials.begin());
    renderer->SetMaterials(std::move(materials));
  }
}

void MngrSharder::saveData(Ref<SceneObject> object) {
  if (object) object->GetOrAdd<SavedMaterials>()->SaveNewRenderers();
}

void MngrSharder::resetData(Ref<SceneObject> object) {
  const Ref<SavedMaterials> saved = object ? object->Get<SavedMaterials>() : nullptr;
  if (!saved) return;
  End<SharderFlash>(*object);
  End<SharderFlashLoop>(*object);
  End<SharderDeath>(*object);
  saved->Restore();
}

void MngrSharder::playDeath(Ref<SceneObject> object, FunctionUnArgs done) {
  if (!Prepare(object)) return;
  resetData(object);
  object->Add<SharderDeath>()->_listener = std::move(done);
}

void MngrSharder::playFlash(Ref<SceneObject> object, Color from, Color to, float time, bool fromNormal) {
  if (!Prepare(object)) return;
  const Ref<SharderFlash> running = object->Get<SharderFlash>();
  if (!running || running->isCanReflash) ReplaceFlash(object, from, to, time, fromNormal);
}

void MngrSharder::playFlash(Ref<SceneObject> object, Color from, Color mid, Color to, float time, bool fromNormal) {
  if (!Prepare(object)) return;
  const Ref<SharderFlash> flash = ReplaceFlash(object, from, to, time, fromNormal);
  flash->midColor = mid;
  flash->isMathMid = false;
  flash->isCanReflash = false;
}

void MngrSharder::playFlashWhite(Ref<SceneObject> object, float time) {
  playFlash(object, {1, 1, 1, 0.5f}, kRestingTint, time, true);
}

void MngrSharder::playFlashRed(Ref<SceneObject> object, float time) {
  playFlash(object, {1, 0.5f, 0.5f, 0.5f}, kRestingTint, time, true);
}

void MngrSharder::playFlashLoop(Ref<SceneObject> object, float) {
  if (!Prepare(object)) return;
  End<SharderFlash>(*object);
  object->GetOrAdd<SharderFlashLoop>()->timeDelat = kLoopHalfPeriod;
}

void MngrSharder::stopFlashLoop(Ref<SceneObject> object) {
  if (!object || !object->Get<SharderFlashLoop>()) return;
  End<SharderFlashLoop>(*object);
  if (!object->Get<SharderFlash>() && !object->Get<SharderDeath>()) resetData(object);
}

}  // namespace Tolvane
