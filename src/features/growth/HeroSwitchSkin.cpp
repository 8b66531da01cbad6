#include "features/growth/HeroSwitchSkin.h"

#include <set>

#include "assets/AssetsManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "engine/core/Services.h"
#include "model/GameState.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::View::Panel;

namespace {

struct LoadedOutfits {
  std::set<int64_t> ids;  // they load without a delay
};

}  // namespace

Ref<SceneObject> HeroSwitchSkin::Model() {
  if (!m_Model && Owner()->ChildCount() > 0) m_Model = Owner()->Child(0);
  return m_Model;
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
      outfit ? AssetsManager::LoadResources(MODEL_PATH + outfit->prefab, AssetsManager::AssetsType::UIPrefab) : nullptr;
  if (!source) return;
  for (const Ref<SceneObject>& old : Owner()->Children()) engine::DestroyNow(old);
  m_Model = engine::Instantiate(source, Owner());  // keeps the turn and size of its template
  UITool::SetHeroInteractiveState(this, true);
  OnSkinChangeEvnt(this);
}

void HeroSwitchSkin::Describe(engine::TypeInfo<HeroSwitchSkin>& type) { METHODS(LoadModel); }

}  // namespace Tolvane
