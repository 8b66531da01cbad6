// One step of the sample hero and a crowd of slimes whose trees run, with nothing drawn. The budgets:
//   with 40 monsters a step costs at most 2 ms, with 80 at most 2.5 times as much
//   while nobody casts, a step allocates nothing outside the path searches
#include "Allocations.h"
#include "app/Game.h"
#include "battle/skills/StateVO.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/types/TypeRegistry.h"
#include "support/SampleFight.h"

namespace Tolvane {
namespace {

constexpr int kStepsToSettle = 60;  // the spawns, and the first second after them
constexpr float kRingRadius = 25;

// The slimes start on a wide ring and run at the hero, who cannot be killed and does not strike back.
class Crowd {
 public:
  explicit Crowd(int count) {
    RegisterTypes(engine::TypeRegistry::Instance());
    fight_.emplace();
    fight_->AddWall({0, 0, 18}, {12, 0.5f});
    fight_->hero->SetEnableAIProxy(false);
    fight_->hero->GetState().isNoDeath = 1;
    for (int i = 0; i < count; ++i) {
      starts_.push_back(Turned({0, 0, kRingRadius}, 360.0f * static_cast<float>(i) / static_cast<float>(count)));
      monsters_.push_back(fight_->Spawn(SampleFight::kSlime, starts_.back()));
    }
    fight_->Steps(kStepsToSettle);
  }

  void Step() { fight_->Steps(1); }

  // Whoever comes near starts again, so that nobody ever casts.
  void KeepThemRunning() {
    for (size_t i = 0; i < monsters_.size(); ++i) {
      if (glm::length(monsters_[i]->feetPosition()) < kRingRadius / 2) monsters_[i]->Owner()->SetPosition(starts_[i]);
    }
  }
  void StopSearching() {
    for (const auto& monster : monsters_) monster->actionMngr->canSearch = false;
  }

  // A crowd that stands idle would be measured as fast.
  bool IsThinking() const {
    return std::ranges::all_of(monsters_, [](const auto& each) { return each && each->aiTree && each->currentTarget; });
  }

 private:
  std::optional<SampleFight> fight_;
  MonsterList monsters_;
  std::vector<Vec3> starts_;
};

void Measure(benchmark::State& state, Crowd& crowd, bool keepRunning) {
  if (!crowd.IsThinking()) return state.SkipWithError("the monsters have no trees or no target");
  CountAllocations count(state);
  for (auto _ : state) {
    if (keepRunning) crowd.KeepThemRunning();
    crowd.Step();
  }
}

// They arrive, crowd round the hero and bite.
void Melee(benchmark::State& state) {
  Crowd crowd(static_cast<int>(state.range(0)));
  Measure(state, crowd, false);
}

void Chase(benchmark::State& state) {
  Crowd crowd(static_cast<int>(state.range(0)));
  Measure(state, crowd, true);
}

// They keep the paths that they have: "allocations" must be 0.
void ChaseWithoutSearches(benchmark::State& state) {
  Crowd crowd(static_cast<int>(state.range(0)));
  crowd.StopSearching();
  Measure(state, crowd, true);
}

constexpr int kStepsAMinute = 1800;
BENCHMARK(Melee)->Arg(40)->Arg(80)->Iterations(kStepsAMinute)->Unit(benchmark::kMillisecond);
BENCHMARK(Chase)->Arg(40)->Arg(80)->Iterations(kStepsAMinute)->Unit(benchmark::kMillisecond);
BENCHMARK(ChaseWithoutSearches)->Arg(40)->Iterations(kStepsAMinute)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane
