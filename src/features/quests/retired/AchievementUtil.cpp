#include "features/quests/retired/AchievementUtil.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

void AchievementUtil::CharacterLevelChange() {
  if (const auto label = ChildAt<engine::Label>(CharacterLevel, 0)) UtilLog::Log("角色等级为：{}", label->Text());
}

void AchievementUtil::ServantNumberChange() { Change(ServantNumber, "UI/Prefab/AchievementUtil/Select", 120); }
void AchievementUtil::ServantLevelNumberChange() { Change(ServantLevelNumber); }
void AchievementUtil::ServantRankNumberChange() { Change(ServantRankNumber); }
void AchievementUtil::ServantStarNumberChange() { Change(ServantStarNumber); }
void AchievementUtil::ServantFavorNumberChange() { Change(ServantFavorNumber); }

void AchievementUtil::Change(Ref<SceneObject> row, const char* selector, float spacing) {
  constexpr int kMost = 100;
  constexpr float kFirst = 290;
  const auto label = ChildAt<engine::Label>(row, 0);
  const auto count = label ? engine::Text::ToInt(label->Text()) : std::nullopt;
  if (!count || *count < 0) return;
  UtilLog::Log("{}", *count);
  while (row->ChildCount() > 1) engine::DestroyNow(row->Child(row->ChildCount() - 1));
  const Ref<SceneObject> source = AssetsManager::LoadResources(selector, AssetsType::UIPrefab);
  for (int i = 0; source && i < std::min(*count, kMost); ++i)
    Place(engine::AddChild(row, source), {kFirst + spacing * static_cast<float>(i), 0});
}

void AchievementUtil::Describe(engine::TypeInfo<AchievementUtil>& type) {
  FIELDS(CharacterLevel, ServantNumber, ServantLevelNumber, ServantRankNumber, ServantStarNumber, ServantFavorNumber);
  METHODS(CharacterLevelChange, ServantNumberChange, ServantLevelNumberChange, ServantRankNumberChange,
          ServantStarNumberChange, ServantFavorNumberChange);
}

}  // namespace Tolvane
