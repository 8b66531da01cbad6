#include "battle/units/hero/EnergyRegenStateMachine.h"

#include "battle/skills/BattleEvents.h"
#include "battle/units/EnergyRegenEvents.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/hero/ListenOnce.h"

namespace Tolvane {

using Mirel::Battle::Event::EnergyRegenActiveEvent;
using Mirel::Battle::Event::EnergyRegenFadeoutEvent;

void EnergyRegenStateMachine::Reset() {
  mode_ = Mode::DeActived;
  currCountdownFrame_ = origCountdownFrame;
}

void EnergyRegenStateMachine::AddListener() {
  ListenOnce<EnergyRegenActiveEvent>({this, &EnergyRegenStateMachine::OnEnergyRegenActive});
  ListenOnce<EnergyRegenFadeoutEvent>({this, &EnergyRegenStateMachine::OnEnergyRegenFadeout});
}

void EnergyRegenStateMachine::OnEnergyRegenActive(const EnergyRegenActiveEvent&) {
  mode_ = Mode::Actived;
  currCountdownFrame_ = origCountdownFrame;
}

void EnergyRegenStateMachine::OnEnergyRegenFadeout(const EnergyRegenFadeoutEvent&) {
  if (mode_ == Mode::Actived) mode_ = Mode::Fading;
}

void EnergyRegenStateMachine::Update() {
  if (mode_ != Mode::Fading) return;
  --currCountdownFrame_;
  if (currCountdownFrame_ <= 0) DeactiveEnergyRegen();
}

void EnergyRegenStateMachine::DeactiveEnergyRegen() {
  Reset();
  role_.battleStateDelegate(BattleStateEvent(BattleStateEvent::TYPE_EXIST));
  role_.anegyDelegate(AnegyStateEvent(AnegyStateEvent::TYPE_EXIST));
}

}  // namespace Tolvane
