#include "battle/hud/retired/UIBattleEnemy.h"

#include "battle/hud/pause/PauseWindow.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMob.h"
#include "core/PausePool.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"

namespace Tolvane {

// UIBattleEnemy

bool UIBattleEnemy::isHasEnemy() const { return isShow_ && !EnemyList::OfField().entries.empty(); }

void UIBattleEnemy::Update() {
  constexpr int kFramesPerCheck = 5;
  constexpr float kSeconds = 0.7f;
  constexpr Vec3 kIn{0, -70, 0}, kOut{300, -100, 0};
  if (updateTimes_++ % kFramesPerCheck != 0) return;
  const bool hasEnemy = isHasEnemy();
  if (std::exchange(isHasEnemyPre_, hasEnemy) == hasEnemy) return;
  if (const auto slide = engine::TweenPosition::Begin(Part("pause"), kSeconds, hasEnemy ? kIn : kOut))
    slide->curve = hasEnemy ? PauseWindow::Overshoot() : PauseWindow::SwingBack();
}

void UIBattleEnemy::pause() {
  if (PausePool::SkillPaused()) return;
  if (const Ref<UIBattleEnemyInfo> open = getUI<UIBattleEnemyInfo>()) return open->close();
  if (GUtilUISuper::show<UIBattleEnemyInfo>("UIBattleEnemyInfo")) PausePool::PauseButton();
}

void UIBattleEnemy::Describe(engine::TypeInfo<UIBattleEnemy>& type) { METHODS(pause); }

// UIBattleEnemyInfo

void UIBattleEnemyInfo::Start() {
  HudWindow::Start();
  listEntity_ = EnemyList::OfField();
  StackIcons();
  if (const auto collider = Part<engine::Collider>("Center/monsterInfo")) collider->SetEnabled(false);
  const bool hasEnemies = !listEntity_.entries.empty();
  Hud::Show(Part("Center/scrollView/select"), hasEnemies);
  Hud::Show(Part("Center/monsterInfo"), hasEnemies);
  if (hasEnemies) animMonsterView();
}

void UIBattleEnemyInfo::StackIcons() {
  constexpr int kGap = 10;
  const Ref<SceneObject> templet = Part("Center/scrollView/icon");
  listEntity_.CreateIcons(templet);
  Vec3 position = Hud::PositionOf(templet);
  for (const EnemyList::Entry& enemy : listEntity_.entries) {
    Hud::SetPosition(enemy.icon, position);
    if (const auto head = Hud::Child<engine::Widget>(enemy.icon, "icon"))
      position.y -= static_cast<float>(head->Height() + kGap);
  }
}

void UIBattleEnemyInfo::icon(const std::vector<std::string>& sArg) {
  if (listEntity_.Select(sArg)) animMonsterView();
}

void UIBattleEnemyInfo::animMonsterView() const {
  constexpr float kSeconds = 0.3f;
  const EnemyList::Entry& enemy = listEntity_.Selected();
  Hud::FadeIn(Part<engine::Widget>("Center/monsterInfo"), kSeconds);
  if (const Ref<SceneObject> stage = Part("Center/monsterInfo/pointEnemy")) engine::Destroy(stage->Child(0));
  Hud::SetText(Part<engine::Label>("Center/monsterInfo/labelName"),
               Mirel::Level::BattleQuestManager::GetMonsterUIName(enemy.row->ID));
  Hud::SetText(Part<engine::Label>("Center/monsterInfo/labelInfo"),
               GameTables().GetName(enemy.row->description_battle));

  const Ref<SceneObject> marker = Part("Center/scrollView/select");
  const Vec3 position = Hud::PositionOf(marker);
  Hud::SetPosition(marker, {position.x, Hud::PositionOf(enemy.icon).y, position.z});
}

void UIBattleEnemyInfo::close() {
  PausePool::ResumeButton();
  animClose();
}

void UIBattleEnemyInfo::Describe(engine::TypeInfo<UIBattleEnemyInfo>& type) {
  using Self = UIBattleEnemyInfo;
  METHODS(icon, close);
  type.Method("back", &Self::close);
}

}  // namespace Tolvane
