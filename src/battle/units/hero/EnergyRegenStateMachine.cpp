#include "battle/units/hero/EnergyRegenStateMachine.h"

#include "battle/skills/BattleEvents.h"
#include "battle/units/EnergyRegenEvents.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/hero/ListenOnce.h"

namespace Tolvane {

using Mirel::Battle::Event::EnergyRegenActiveEvent;
using Mirel::Battle::Event::EnergyRegenFadeoutEvent;

void EnergyRegenStateMachine::Reset() {
  mode = Mode::DeActived;
  currCountdownFrame = origCountdownFrame;
}

void EnergyRegenStateMachine::AddListener() {
  ListenOnce<EnergyRegenActiveEvent>({this, &EnergyRegenStateMachine::OnEnergyRegenActive});
  ListenOnce<EnergyRegenFadeoutEvent>({this, &EnergyRegenStateMachine::OnEnergyRegenFadeout});
}

void EnergyRegenStateMachine::OnEnergyRegenActive(const EnergyRegenActiveEvent&) {
  mode = Mode::Actived;
  currCountdownFrame = origCountdownFrame;
}

void EnergyRegenStateMachine::OnEnergyRegenFadeout(const EnergyRegenFadeoutEvent&) {
  if (mode == Mode::Actived) mode = Mode::Fading;
}

void EnergyRegenStateMachine::Update() {
  if (mode != Mode::Fading) return;
  --currCountdownFrame;
  if (currCountdownFrame <= 0) DeactiveEnergyRegen();
}

void EnergyRegenStateMachine::DeactiveEnergyRegen() {
  Reset();
  role.battleStateDelegate(BattleStateEvent(BattleStateEvent::TYPE_EXIST));
  role.anegyDelegate(AnegyStateEvent(AnegyStateEvent::TYPE_EXIST));
}

}  // namespace Tolvane
