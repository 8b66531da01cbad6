// Whether the hero is fighting hard enough for servant power to rise faster and for resting weapons to recover.
#pragma once

namespace Tolvane::Mirel::Battle::Event {
struct EnergyRegenActiveEvent;
struct EnergyRegenFadeoutEvent;
}  // namespace Tolvane::Mirel::Battle::Event

namespace Tolvane {

class HeroEntity;

// An attack makes it active, the end of a blow lets it fade, and 1.5 seconds without another attack end it.
class EnergyRegenStateMachine : public engine::Object {
 public:
  enum class Mode { DeActived, Actived, Fading };
  static constexpr float CountDownTime = 1.5f;
  static constexpr int FPS = 30;
  static constexpr int origCountdownFrame = static_cast<int>(CountDownTime * FPS);

  explicit EnergyRegenStateMachine(HeroEntity& hero) : role_(hero) {}

  void Reset();
  void AddListener();
  void OnEnergyRegenActive(const Mirel::Battle::Event::EnergyRegenActiveEvent&);
  void OnEnergyRegenFadeout(const Mirel::Battle::Event::EnergyRegenFadeoutEvent&);
  void Update();  // in each step of the hero, so that the countdown stands still during a pause

  Mode currState() const { return mode_; }
  bool isRegenActived() const { return mode_ != Mode::DeActived; }
  int GetCurrCountdownFrame() const { return currCountdownFrame_; }

 private:
  void DeactiveEnergyRegen();

  HeroEntity& role_;
  Mode mode_ = Mode::DeActived;
  int currCountdownFrame_ = origCountdownFrame;
};

}  // namespace Tolvane
