#include "features/guide/stage/ClickHintAdaptor.h"

#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "core/PausePool.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Guide::Content {

using Framework::Event::EventEngine;
using Level::Event::PlayerExitBattleFieldFromAreaEvent;

constexpr const char* kLayoutEvent = "GUILD_UI_SKILL_CHANGE";

std::string ClickHintAdaptor::WeaponEvent() const { return fmt::format("CHANGE_WEAPON_INDEX_{}", slotIdx); }

void ClickHintAdaptor::Start() {
  if (const Ref<UIBattleSkill> skills = UIBattleSkill::instance()) skills->SetEventWeaponChangeHelpIsShow(false);
  Place({});
  GUtilListener::addEventListener(WeaponEvent(), {this, &ClickHintAdaptor::OnWeaponChanged});
  GUtilListener::addEventListener(kLayoutEvent, {this, &ClickHintAdaptor::Place});
  EventEngine::NewListener<PlayerExitBattleFieldFromAreaEvent>({this, &ClickHintAdaptor::OnBattleLeft});
  EventEngine::NewListener<PauseEvent>({this, &ClickHintAdaptor::OnPaused});
}

void ClickHintAdaptor::Place(const GUtilListenerEvent&) {
  if (const Ref<UIBattleSkill> skills = UIBattleSkill::instance())
    Owner()->SetPosition(skills->OffsetVextor3SkillChangeWeapon(slotIdx));
}

void ClickHintAdaptor::OnWeaponChanged(const GUtilListenerEvent& event) {
  if (event.GetEventArgs<int>() == slotIdx) engine::Destroy(Owner());
}

void ClickHintAdaptor::OnPaused(const PauseEvent& event) {
  if (!event.isCausedBySkill) Owner()->SetActive(!event.isPause);
}

void ClickHintAdaptor::OnDestroy() {
  if (const Ref<UIBattleSkill> skills = UIBattleSkill::instance()) skills->SetEventWeaponChangeHelpIsShow(true);
  GUtilListener::removeListener(WeaponEvent(), {this, &ClickHintAdaptor::OnWeaponChanged});
  GUtilListener::removeListener(kLayoutEvent, {this, &ClickHintAdaptor::Place});
  EventEngine::RmListener<PlayerExitBattleFieldFromAreaEvent>({this, &ClickHintAdaptor::OnBattleLeft});
  EventEngine::RmListener<PauseEvent>({this, &ClickHintAdaptor::OnPaused});
}

void ClickHintAdaptor::Describe(engine::TypeInfo<ClickHintAdaptor>& type) { FIELDS(slotIdx); }

}  // namespace Tolvane::Mirel::Guide::Content
