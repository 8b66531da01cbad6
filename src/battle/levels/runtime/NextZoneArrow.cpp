#include "battle/levels/runtime/NextZoneArrow.h"

#include <glm/trigonometric.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/hero/ListenOnce.h"
#include "model/progress/IPlayMode.h"

namespace Tolvane {

using Mirel::Level::BattleFieldManager;
using Mirel::Level::Event::MonsterInZoneClearEvent;
using Mirel::Level::Event::PlayerEnterZoneEvent;

void NextZoneArrow::AddListener() {
  zoneIdx = 0;
  ListenOnce<PlayerEnterZoneEvent>({this, &NextZoneArrow::OnPlayerEnterZone});
  ListenOnce<MonsterInZoneClearEvent>({this, &NextZoneArrow::OnZoneClear});
}

void NextZoneArrow::OnPlayerEnterZone(const PlayerEnterZoneEvent&) { Owner()->SetActive(false); }

void NextZoneArrow::OnZoneClear(const MonsterInZoneClearEvent& event) {
  if (event.isCombatOver || BattleFieldManager::GetInstance().IsClear()) return;
  zoneIdx = event.GetZoneIdx() + 1;
  Owner()->SetActive(true);
}

// It follows the hero instead of being her child, where her flashes and material swaps would reach it.
void NextZoneArrow::LateUpdate() {
  constexpr float kUnturnedAngle = 270;
  const Mirel::Playmode::IPlayMode* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const BattleFieldManager& field = BattleFieldManager::GetInstance();
  const Ref<Mirel::Level::ZoneState> next = field.FindNextZone(field.currAreaIdx, zoneIdx);
  if (!mode || !next || !HeroEntity::instance) return;
  const Vec3 hero = HeroEntity::instance->Owner()->Position();
  const Vec3 way = mode->GetNavPoint(next->GetAreaIdx(), next->GetZoneIdx()) - hero;
  Owner()->SetPosition(hero);
  Owner()->SetEulerAngles({0, kUnturnedAngle - GetWorldAngle(way.x, way.z), 0});
}

float NextZoneArrow::GetWorldAngle(float disX, float disY) {
  if (disX == 0) return disY > 0 ? 90 : 270;
  return glm::degrees(std::atan(disY / disX)) + (disX < 0 ? 180.0f : 0.0f);
}

}  // namespace Tolvane
