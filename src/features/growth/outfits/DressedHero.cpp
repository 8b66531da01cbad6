#include "features/growth/outfits/DressedHero.h"

#include "assets/AssetsManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Widget.h"
#include "model/GameState.h"
#include "model/UserInfo.h"

namespace Tolvane {

// An outfit without a model leaves the present one on.
void DressedHero::OnEnable() {
  constexpr const char *kBodies = "characters/1_b/", *kBodyName = "__root__";
  const int64_t chosen = CurrentUser().FashionID();
  if (std::exchange(worn_, chosen) == chosen) return;
  const TypeCsvFashion* outfit = NeededRow(&ManagerCsv::GetFashion, chosen);
  const Ref<SceneObject> body =
      outfit ? AssetsManager::LoadResources(kBodies + outfit->prefab, AssetsManager::AssetsType::UIPrefab) : nullptr;
  if (!body) return;
  for (const Ref<SceneObject>& old : Owner()->Children()) engine::DestroyNow(old);
  engine::AddChild(Owner(), body)->SetName(kBodyName);
  Owner()->Get<engine::Animator>()->Rebind();
}

}  // namespace Tolvane
