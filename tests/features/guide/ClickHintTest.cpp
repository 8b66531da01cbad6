#include "assets/AssetsManager.h"
#include "battle/hud/PlayedBattle.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "core/PausePool.h"
#include "features/guide/stage/ClickHintAdaptor.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

TEST(ClickHintTest, AHintStandsAtItsWeaponUntilThePlayerTakesIt) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player, Played::Layout::Line);
  const auto source = AssetsManager::LoadResources("UI/Prefab/UIPrefab/UIBattleSkillChangeWeaponHelp",
                                                   AssetsManager::AssetsType::UIPrefab);
  const Ref<SceneObject> hint = engine::AddChild(engine::Find("/UI Root (3D)"), source);
  hint->Add<ClickHintAdaptor>()->slotIdx = 1;
  player.Wait(0.2f);
  const Vec3 place = UIBattleSkill::instance()->OffsetVextor3SkillChangeWeapon(1);
  EXPECT_TRUE(engine::Near(hint->Position(), place));

  PausePool::PauseButton();
  player.Wait(0.2f);
  EXPECT_FALSE(hint->ActiveSelf());
  PausePool::ResumeButton();
  player.Wait(0.2f);
  EXPECT_TRUE(hint->ActiveSelf());

  GUtilListener::dispatch("CHANGE_WEAPON_INDEX_0", 0);
  EXPECT_TRUE(hint);
  player.Tap("btnDurability_1");
  EXPECT_FALSE(hint);
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide::Content
