// Small components of the first HUD, which no shipped scene uses any more.
#pragma once

#include <string>

namespace Tolvane {

namespace Mirel::View::Panel {
class NetworkWatingBoxBase;
}

// The defeat panel with its two buttons.
class FailureController : public engine::Component {
 public:
  void Init(int level, float exp_value) const;
  void ReturnButton();  // restarts the battle
  void AginButton();    // leaves it

  Ref<SceneObject> levelLabel, expSider;

  static void Describe(engine::TypeInfo<FailureController>& type);
};

// Slows the whole game down for a while. The time runs out only while such a component is active.
class GlobalEffects : public engine::Component {
 public:
  static constexpr float DEF_SLOW_SCALE = 0.5f;

  static void Slow(float time, float scale);  // `time` is game time, so it passes slowly too
  static void ResetSlow() { engine::Time::SetScale(1); }

  void Update() override;
};

// Stays hidden: tips have been retired.
class BattleTipsPanel : public engine::Component {
 public:
  static inline Ref<BattleTipsPanel> current;

  void ShowText(const std::string& text) {}
  void Hide() { Owner()->SetActive(false); }

  Ref<engine::Label> tipsText;

  void Awake() override;
  static void Describe(engine::TypeInfo<BattleTipsPanel>& type);
};

// Holds the connecting box of a scene.
template <class Self>
class WaitBoxHolder : public engine::Component {
 public:
  static Ref<Self> getInstance() { return instance_; }
  Ref<Mirel::View::Panel::NetworkWatingBoxBase> GetNetworWatingBoxBase() const { return box; }

  Ref<Mirel::View::Panel::NetworkWatingBoxBase> box;

  void Start() override { instance_ = static_cast<Self*>(this); }

 private:
  static inline Ref<Self> instance_;
};

struct BattleWaitBox : WaitBoxHolder<BattleWaitBox> {
  static void Describe(engine::TypeInfo<BattleWaitBox>& type);
};

struct BattleLoadingWaitBox : WaitBoxHolder<BattleLoadingWaitBox> {
  static void Describe(engine::TypeInfo<BattleLoadingWaitBox>& type);
};

// Old templates may still name these three, which do nothing.
struct EnemyTips : engine::Component {};
struct MobStatePanel : engine::Component {};
struct BattleUITestPanel : engine::Component {
  void TestHpBar() {}
  int hp = 1000, maxHp = 1000;
};

// Opens the scripted library with the key L, in developer builds.
struct BTestScene : engine::Component {
  void Update() override;
};

}  // namespace Tolvane
