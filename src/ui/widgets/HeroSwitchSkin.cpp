#include "ui/widgets/HeroSwitchSkin.h"

#include <set>

#include "assets/AssetsManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "core/UtilLog.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/core/Services.h"
#include "engine/render/Renderer.h"
#include "model/GameState.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::View::Panel;
using AssetsType = AssetsManager::AssetsType;

namespace {

struct LoadedOutfits {
  std::set<int64_t> ids;  // they load without a delay
};

Ref<SceneObject> FindByName(const Ref<SceneObject>& object, std::string_view name) {
  if (object->Name() == name) return object;
  for (const Ref<SceneObject>& child : object->Children()) {
    if (const Ref<SceneObject> found = FindByName(child, name)) return found;
  }
  return nullptr;
}

}  // namespace

Ref<SceneObject> HeroSwitchSkin::Model() {
  if (!model_ && Owner()->ChildCount() > 0) model_ = Owner()->Child(0);
  return model_;
}

void HeroSwitchSkin::SetSkin(int64_t fashionID, bool loadAtOnce) {
  constexpr float kLoadSeconds = 0.2f;
  if (fashionID == currentID) return;
  currentID = fashionID;
  CancelCalls("LoadModel");
  const bool isNew = engine::Services::Get<LoadedOutfits>().ids.insert(fashionID).second;
  if (loadAtOnce || !isNew) return LoadModel();
  UITool::DisabledInput(kLoadSeconds);
  loading_ = LoadingTipsPanel::GetInstance();
  if (loading_) loading_->OpenPanel();
  CallLater("LoadModel", kLoadSeconds);
}

// An outfit without a model leaves the present one on.
void HeroSwitchSkin::LoadModel() {
  if (loading_) loading_->ClosePanel({});
  const TypeCsvFashion* outfit = NeededRow(&ManagerCsv::GetFashion, currentID);
  const Ref<SceneObject> source =
      outfit ? AssetsManager::LoadResources(MODEL_PATH + outfit->prefab, AssetsType::UIPrefab) : nullptr;
  if (!source) return;
  for (const Ref<SceneObject>& old : Owner()->Children()) engine::DestroyNow(old);
  model_ = engine::Instantiate(source, Owner());  // keeps the turn and size of its template
  UseOwnStandby();
  AddTouchRegions();
  if (isInUILayer) {
    for (const auto& part : model_->GetAllInChildren<engine::Renderer>(true))
      part->Owner()->SetLayer(UITool::GetUIMainLayer());
  }
  UITool::SetHeroInteractiveState(current, true);
  OnSkinChangeEvnt(this);
}

void HeroSwitchSkin::UseOwnStandby() {
  const Ref<engine::Animator> animator = model_->Get<engine::Animator>();
  const auto config =
      AssetsManager::LoadResources<HeroClothAnimConfig>(CLOTH_OVERRIDE_CONTROLLER_PATH, AssetsType::UIPrefab);
  if (!animator || !animator->Controller() || !config) return;
  const std::string& standby = config->ConfigOf(currentID).standby;
  if (standby.empty()) return;
  UtilLog::Log("Standby:{}", standby);
  const auto clip =
      AssetsManager::LoadResources<engine::AnimationClip>(CLOTH_OVERRIDE_ANIM_PATH + standby, AssetsType::UIPrefab);
  if (clip) animator->SetController(animator->Controller()->WithClip("standby", clip));
}

// Each region is named like the part of the model that it follows.
void HeroSwitchSkin::AddTouchRegions() {
  for (const Ref<SceneObject>& region : engine::Resources::LoadAll<SceneObject>(COLL_PATH)) {
    if (const Ref<SceneObject> part = FindByName(model_, region->Name())) engine::Instantiate(region, part);
  }
}

void HeroSwitchSkin::OnDestroy() { engine::Services::Get<LoadedOutfits>().ids.clear(); }

void HeroSwitchSkin::Describe(engine::TypeInfo<HeroSwitchSkin>& type) {
  FIELDS(isInUILayer);
  METHODS(LoadModel);
}

const HeroClothAnimConfig::SingleConfig& HeroClothAnimConfig::ConfigOf(int64_t fashionID) const {
  const auto own = std::ranges::find(configList, fashionID, &SingleConfig::id);
  return fashionID > 0 && own != configList.end() ? *own : defaultConfig;
}

void HeroClothAnimConfig::SingleConfig::Describe(engine::TypeInfo<SingleConfig>& type) { FIELDS(id, standby); }

void HeroClothAnimConfig::Describe(engine::TypeInfo<HeroClothAnimConfig>& type) { FIELDS(defaultConfig, configList); }

}  // namespace Tolvane
