#include "features/lobby/HeroInfoControl.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextLayout.h"
#include "features/lobby/UserPlayerHeadIconView.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/items/PlayerIcons.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr float kPortraitScale = 0.37f;
const Vec3 kPortraitPosition{9, -2, 0};

}  // namespace

void HeroInfoControl::Awake() {
  UIPanelBase::Awake();
  const auto source =
      AssetsManager::LoadResources("UI/Prefab/UserSetting/UserIcon", AssetsManager::AssetsType::UIPrefab);
  if (!source) return;
  const Ref<SceneObject> portrait = engine::AddChild(HeroWidget, source);
  portrait->SetLocalScale(Vec3(kPortraitScale));
  portrait->SetLocalPosition(kPortraitPosition);
  headIconPrefab_ = portrait->Get<UserIconPrefab>();
}

void HeroInfoControl::SetHeroInfo(Ref<UserPlayerHeadIconView> view) {
  if (headIconPrefab_) headIconPrefab_->SetInfo();
  if (view && engine::ViewModelContainer::Current().Find<UserPlayerManagerViewModel>())
    ShowExperience(view->Model().Level, view->Model().Exp);
  else
    ShowExperience(CurrentPlayer().Level(), CurrentPlayer().Exp());
  nameLabel->SetText(engine::TextLayout::Escape(CurrentPlayer().Rolename()));
}

void HeroInfoControl::ShowExperience(int level, int64_t exp) {
  const TypeCsvCharacterLevelInfo* row = GameTables().GetCharacterLevelInfo(level);
  if (!row) UtilLog::LogError(" player Tabledata null ");
  const int limit = row ? row->levelup_exp : 0;
  levelLabel->SetText(std::to_string(level));
  expBar->SetFillAmount(limit > 0 ? static_cast<float>(exp) / static_cast<float>(limit) : 0);
  expPercentLabel->SetText(fmt::format("{}%", limit > 0 ? exp * 100 / limit : 0));
}

void HeroInfoControl::Describe(engine::TypeInfo<HeroInfoControl>& type) {
  FIELDS(expBar, expPercentLabel, levelLabel, nameLabel, HeroWidget);
}

}  // namespace Tolvane::Mirel::View::Panel
