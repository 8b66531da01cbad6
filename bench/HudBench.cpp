// One frame of the battle's displays, with nothing drawn: monsters that move about under ten buff icons each, and 60
// floating numbers. The units themselves do not step. The budgets, on one core of 2.5 GHz:
//   with 40 monsters a frame allocates nothing and takes less than 3.3 ms, a tenth of a battle's step
//   80 monsters cost at most 2.2 times as much
#include "Allocations.h"
#include "app/Game.h"
#include "assets/AssetsManager.h"
#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/hud/bars/UIBattleHpEnemy.h"
#include "battle/hud/bars/UIBuffBattle.h"
#include "battle/hud/numbers/BattleNumberItem.h"
#include "battle/hud/numbers/BattleNumberPanel.h"
#include "battle/hud/status/UIMonsterOutScreen.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GameApp.h"
#include "engine/app/World.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {
namespace {

// A monster with hit points, and without a body, a model or a mind.
class Dummy : public unit::MonsterEntity {
 public:
  static constexpr float kHP = 1000;

  void Awake() override {
    monsterVO = std::make_shared<MonsterVO>();
    monsterVO->property.BHP.SetBasicValue(kHP);
    monsterVO->property.HP = kHP;
    height = 1;
  }
  void Start() override {}
  void Update() override {}
  void LateUpdate() override {}

  void AddBuffs() {
    constexpr int kScriptOnly = 99, kStacks = 12;
    const auto poison = std::make_shared<BuffProperty>();
    poison->ID = 5402;
    poison->maxDuration = 900;
    while (std::ssize(buffs) < UIBuffBattle::kMostIcons) {
      buffs.push_back(BuffUtil::GetBuffByType(kScriptOnly));
      buffs.back()->OnInitialize(poison, *this, kStacks, this);
      buffs.back()->Start();
    }
  }
};

class BusyHud {
 public:
  explicit BusyHud(int monsters) {
    constexpr int kFramesToSettle = 900;  // until every pooled item has shown the longest number
    RegisterTypes(engine::TypeRegistry::Instance());
    engine::TypeRegistry::Instance().Add<Dummy>();
    world_.emplace();
    SceneObject::Create("GameApp")->Add<GameApp>();
    for (const char* scene : {"BattleCommonAddictive", "BattleUIAddictive"})
      AssetsManager::LoadScene(scene, engine::SceneMode::Additive);
    world_->Steps(5);
    engine::Camera::Main()->Owner()->SetPosition({0, 10, -11});
    engine::Camera::Main()->Owner()->LookAt(Vec3(0));

    for (int i = 0; i < monsters; ++i) {
      const Ref<Dummy> monster = monsters_.emplace_back(SceneObject::Create("monster")->Add<Dummy>());
      monster->AddBuffs();
      UIBattleHpEnemy::ApplyEnemyHpTo(monster);
      UIMonsterOutScreen::PointAt(monster);
    }
    for (int i = 0; i < kFramesToSettle; ++i) Frame();
  }

  // A number lives for 23 frames, so 8 in every three frames keep about 60 alive.
  void Frame() {
    for (int i = 0; i < (frame_ % 3 == 0 ? 2 : 3); ++i) Hit(*monsters_[hits_++ % monsters_.size()]);
    for (float place = 0; const Ref<Dummy>& monster : monsters_) {
      const float angle = static_cast<float>(frame_) / 100 + ++place;
      monster->Owner()->SetPosition(Vec3(std::cos(angle), 0, std::sin(angle)) * (1 + std::fmod(place, 5.0f)));
    }
    world_->Steps(1);
    ++frame_;
  }

  static double Icons() {
    const auto isIcon = [](const Ref<engine::Sprite>& sprite) { return sprite->Owner()->Name() == "fore"; };
    return static_cast<double>(std::ranges::count_if(engine::FindAll<engine::Sprite>(), isIcon));
  }
  static double Numbers() { return static_cast<double>(engine::FindAll<BattleNumberItem>().size()); }

 private:
  void Hit(Dummy& monster) const {
    constexpr int kDamage = 123;
    float& hp = monster.GetProperty()->HP;
    hp = hp > kDamage ? hp - kDamage : Dummy::kHP;
    BattleNumberPanel::Show({.target = monster.Owner(),
                             .player = BattleNumberPanel::current->Owner(),
                             .isDamage = true,
                             .physicValue = kDamage + frame_ % 100,
                             .isHit = true});
  }

  std::optional<engine::World> world_;
  std::vector<Ref<Dummy>> monsters_;
  int frame_ = 0;
  size_t hits_ = 0;
};

void AHudFrame(benchmark::State& state) {
  BusyHud hud(static_cast<int>(state.range(0)));
  state.counters["icons"] = BusyHud::Icons();
  state.counters["numbers"] = BusyHud::Numbers();
  if (BusyHud::Icons() == 0 || BusyHud::Numbers() == 0) return state.SkipWithError("the HUD shows nothing");
  CountAllocations count(state);
  for (auto _ : state) hud.Frame();
}
BENCHMARK(AHudFrame)->Arg(40)->Arg(80)->Iterations(600)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane
