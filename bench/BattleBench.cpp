// Casts, blows, buffs and bullets on the field of sixty, with nothing drawn. The budgets, on one core of 2.5 GHz:
//   a step takes 1 ms on average, 99 of 100 stay under 2.5 ms and none passes 8 ms; of three runs the quietest counts
//   sixty units cost at most three times as much as thirty
//   a step in which nothing is cast, hit, born or killed allocates nothing
//   a blow goes from its tag to the lost hit points in 10 µs, and an idle buff costs 0.1 µs a step
#include <ctime>
#include <numeric>

#include "Allocations.h"
#include "FieldOfSixty.h"
#include "app/Game.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

constexpr int kStepsAMinute = 60 * FieldOfSixty::kStepsASecond;

// Of this thread, so that other programs disturb it less.
double CpuMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

class SettledField {
 public:
  explicit SettledField(FieldOfSixty::Options options) {
    RegisterTypes(engine::TypeRegistry::Instance());
    world_.emplace();
    FieldOfSixty::BuildStage();
    field_.emplace(options);
    for (int i = 0; i < FieldOfSixty::kStepsToSettle; ++i) Step();
  }

  void Step() {
    field_->Command();
    world_->Steps(1);
  }
  const FieldOfSixty* operator->() const { return &*field_; }

  // A field that has fallen apart would be measured as fast.
  bool IsWhole() const {
    const auto isLoaded = [](const Ref<Entity>& unit) {
      return unit && !unit->isDead() && unit->buffs.size() == 6 && unit->triggerManager->GetTriggers().size() == 3;
    };
    return std::ranges::all_of(field_->Units(), isLoaded) && field_->Bullets() >= std::ssize(field_->Units()) * 8 / 10;
  }

 private:
  std::optional<engine::World> world_;
  std::optional<FieldOfSixty> field_;
};

void AMinuteOfBattle(benchmark::State& state) {
  SettledField field({.units = static_cast<int>(state.range(0))});
  std::vector<double> steps(kStepsAMinute);
  double bullets = 0;
  for (auto _ : state) {
    for (double& step : steps) {
      const double start = CpuMilliseconds();
      field.Step();
      step = CpuMilliseconds() - start;
      bullets += field->Bullets();
    }
  }
  const auto isHurt = [](const Ref<Entity>& unit) { return unit->GetHPRate() < 1; };
  if (!field.IsWhole() || !std::ranges::all_of(field->Units(), isHurt)) return state.SkipWithError("no whole battle");

  std::ranges::sort(steps);
  state.counters["mean_ms"] = std::reduce(steps.begin(), steps.end()) / kStepsAMinute;
  state.counters["p99_ms"] = steps[kStepsAMinute * 99 / 100];
  state.counters["worst_ms"] = steps.back();
  state.counters["bullets"] = bullets / kStepsAMinute;
}
BENCHMARK(AMinuteOfBattle)->Arg(30)->Arg(60)->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

void AQuietStep(benchmark::State& state) {
  SettledField field({.isQuiet = true});
  if (!field.IsWhole()) return state.SkipWithError("no whole field");
  CountAllocations count(state);
  for (auto _ : state) field.Step();
}
BENCHMARK(AQuietStep)->Iterations(kStepsAMinute)->Unit(benchmark::kMicrosecond);

// Each blow also bears a third of its cast.
void ABlow(benchmark::State& state) {
  constexpr int kBlowsACast = 3;
  SettledField field({.isQuiet = true});
  Entity &attacker = *field->Units()[1], &defender = *field->Units()[2];
  while (state.KeepRunningBatch(kBlowsACast)) {
    attacker.currentTarget = &defender;
    attacker.ReleaseSkill(FieldOfSixty::kStrikeAtOnce);
    defender.packCombiner->CombinCaculate();
    for (Entity* unit : {&attacker, &defender})
      while (!unit->skillCache.empty()) std::shared_ptr(unit->skillCache.back())->DestroyControl();
  }
  if (defender.GetHPRate() == 1 || defender.isDead()) state.SkipWithError("no blows");
}
BENCHMARK(ABlow)->Iterations(30'000)->Unit(benchmark::kMicrosecond);

void AnIdleBuff(benchmark::State& state) {
  SettledField field({.isQuiet = true});
  Entity& unit = *field->Units()[1];
  while (state.KeepRunningBatch(std::ssize(unit.buffs))) BuffUtil::UpdateBuffs(unit);
}
BENCHMARK(AnIdleBuff)->Iterations(6'000'000);

}  // namespace
}  // namespace Tolvane
