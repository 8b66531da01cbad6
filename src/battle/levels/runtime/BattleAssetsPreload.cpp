#include "battle/levels/runtime/BattleAssetsPreload.h"

#include <list>

#include "assets/AssetsManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

constexpr size_t kKept = 4;

struct Preloaded {
  std::string path;
  Ref<SceneObject> holder;
};
struct Weapons {
  std::list<Preloaded> list;  // most recently used first
};

Ref<SceneObject> Hold(const std::string& path) {
  using engine::AnimatorController;
  auto controller = AssetsManager::LoadResources<AnimatorController>(path, AssetsManager::AssetsType::UnCare);
  Ref<SceneObject> holder = SceneObject::Create("_RuntimeAnimatorController_" + path);
  holder->KeepAcrossScenes();
  holder->SetActive(false);  // before adding the animator, which would search for the bones of its clips
  holder->Add<engine::Animator>()->SetController(controller);
  return holder;
}

}  // namespace

void BattleAssetsPreload::PreLoadWeaponAnimator(const std::string& sAnimatorControllPath) {
  std::list<Preloaded>& list = engine::Services::Get<Weapons>().list;
  auto known = std::ranges::find(list, sAnimatorControllPath, &Preloaded::path);
  if (known != list.end()) return list.splice(list.begin(), list, known);
  list.push_front({sAnimatorControllPath, Hold(sAnimatorControllPath)});
}

void BattleAssetsPreload::UnLoadWeaponAnimatorOutLen() {
  std::list<Preloaded>& list = engine::Services::Get<Weapons>().list;
  for (; list.size() > kKept; list.pop_back()) {
    engine::Destroy(list.back().holder);
    AssetsManager::UnloadByPath(list.back().path);
  }
}

}  // namespace Tolvane
