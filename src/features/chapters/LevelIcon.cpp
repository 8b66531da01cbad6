#include "features/chapters/LevelIcon.h"

#include "engine/ui/DragScrollView.h"
#include "features/chapters/map/LevelIcons.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

constexpr const char *kNormalPoints = "NormalPointContainer", *kHardPoints = "HardPointContainer";

}  // namespace

// A drag that begins on it does not move the map.
void LevelIcon::Awake() {
  bossLevel = Owner()->GetInChildren<BossLevelIcon>(true);
  for (const auto& drag : Owner()->GetAllInChildren<engine::DragScrollView>(true)) drag->SetEnabled(false);
}

Ref<SceneObject> LevelIcon::Points(const char* container) const {
  return Child(Owner(), std::string("PointContainer/") + container);
}

void LevelIcon::SetLevelState(LevelTypes state) {
  levelState_ = state;
  const bool isNormal = state == LevelTypes::Normal, isHard = state == LevelTypes::Hard;
  Show(Points(kNormalPoints), isNormal);
  Show(Points(kHardPoints), isHard && hardId != 0);
  if (bossLevel && (isNormal || isHard)) bossLevel->SetLevelId(isNormal ? normalId : hardId);
}

void LevelIcon::ShowPoint(const char* container, const char* point) {
  const Ref<SceneObject> points = Points(container);
  if (!points) return;
  for (const Ref<SceneObject>& each : points->Children()) Show(each, each->Name() == point);
}

void LevelIcon::SetHardPointType(HardPointTypes type) {
  constexpr const char* kNames[] = {HARD_PASS_POINT, HARD_CANBATTLE_POINT, HARD_CANNOTBATTLE_POINT};
  hardPointType_ = type;
  ShowPoint(kHardPoints, kNames[static_cast<int>(type)]);
}

void LevelIcon::SetNormalPointType(NormalPointTypes type) {
  constexpr const char* kNames[] = {NORMAL_NOPASS_POINT, NORMAL_CANBATTLE_POINT, NORMAL_CANNOTBATTLE_POINT};
  normalPointType_ = type;
  ShowPoint(kNormalPoints, kNames[static_cast<int>(type)]);
}

void LevelIcon::SetLock(bool isLocked) {
  lock_ = isLocked;
  if (bossLevel) bossLevel->Lock = isLocked;
}

void LevelIcon::Describe(engine::TypeInfo<LevelIcon>& type) { OPTIONALS(normalId, hardId); }

}  // namespace Tolvane::Mirel::View::Panel
