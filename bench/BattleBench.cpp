// Casts, blows, buffs and bullets on the field of sixty, with nothing drawn. The budgets, on one core of 2.5 GHz:
//   a step takes 1 ms on average, 99 of 100 stay under 2.5 ms and none passes 8 ms; of three runs the quietest counts
//   sixty units cost at most three times as much as thirty
//   a step in which nothing is cast, hit, born or killed allocates nothing
//   a blow goes from its tag to the lost hit points in 10 µs, and an idle buff costs 0.1 µs a step
// In a level, with behaviour trees, waves and judge:
//   a step takes 2 ms on average, 99 of 100 stay under 5 ms and none passes 16 ms, not even the birth of a wave of 20
//   field, judge and wave triggers take under 0.05 ms of it, and allocate nothing
//   a step in which nothing is cast, hit, born or killed and no path is sought allocates nothing
//   a level file of 200 KB becomes its model in 20 ms
//   its load-in takes 1.5 s of processor time and no frame of it more than 250 ms; a restart takes 250 ms
//   twice the placements take at most 2.2 times as long
#include <ctime>
#include <numeric>

#include "Allocations.h"
#include "FieldOfSixty.h"
#include "MeasuredLevel.h"
#include "app/Game.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/ActionMngr.h"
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

template <class Work>
double MillisecondsOf(Work work) {
  const double start = CpuMilliseconds();
  work();
  return CpuMilliseconds() - start;
}

void ReportSteps(benchmark::State& state, std::vector<double> steps) {
  std::ranges::sort(steps);
  state.counters["mean_ms"] = std::reduce(steps.begin(), steps.end()) / static_cast<double>(steps.size());
  state.counters["p99_ms"] = steps[steps.size() * 99 / 100];
  state.counters["worst_ms"] = steps.back();
}

// A field that has fallen apart would be measured as fast.
bool IsWhole(const FieldOfSixty& field) {
  const auto isLoaded = [](const Ref<Entity>& unit) {
    return unit && !unit->isDead() && unit->buffs.size() == 6 && unit->triggerManager->GetTriggers().size() == 3;
  };
  return std::ranges::all_of(field.Units(), isLoaded) && field.Bullets() >= std::ssize(field.Units()) * 8 / 10;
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
  const FieldOfSixty& operator*() const { return *field_; }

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
      step = MillisecondsOf([&] { field.Step(); });
      bullets += field->Bullets();
    }
  }
  const auto isHurt = [](const Ref<Entity>& unit) { return unit->GetHPRate() < 1; };
  if (!IsWhole(*field) || !std::ranges::all_of(field->Units(), isHurt)) return state.SkipWithError("no whole battle");

  ReportSteps(state, steps);
  state.counters["bullets"] = bullets / kStepsAMinute;
}
BENCHMARK(AMinuteOfBattle)->Arg(30)->Arg(60)->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

void AQuietStep(benchmark::State& state) {
  SettledField field({.isQuiet = true});
  if (!IsWhole(*field)) return state.SkipWithError("no whole field");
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

// In a level

// Without the agents of bullets.
EntityList Fighters() {
  EntityList units = EntityPool::GetInstance().GetAllEntities();
  std::erase_if(units, [](const Ref<Entity>& unit) { return !unit->IsHero() && !unit->IsMonster(); });
  return units;
}

// 39 monsters enter at once, since 40 would hold the next wave back; 20 more are born into their fight.
void LevelOfSixty(benchmark::State& state) {
  MeasuredLevel level(MeasuredLevel::File({39, 20, 1}, 1), [] { FieldOfSixty::StoreRecords(); });
  level.EnterFight();
  while (Fighters().size() < 40) level.Step();
  FieldOfSixty field(Fighters());
  const auto step = [&] {
    field.Command();
    level.Step();
  };
  double creation = 0;
  while (level.Zone().GetCurrWaveIdx() == 0) creation = MillisecondsOf(step);
  const double birth = std::max(creation, MillisecondsOf(step));  // new units start a step later
  field = FieldOfSixty(Fighters());
  for (int i = 0; i < FieldOfSixty::kStepsToSettle; ++i) step();

  std::vector<double> steps;
  steps.reserve(kStepsAMinute);
  double bullets = 0;
  for (auto _ : state) {
    steps.push_back(MillisecondsOf(step));
    bullets += field.Bullets();
  }
  ReportSteps(state, steps);
  state.counters["birth_ms"] = birth;
  state.counters["bullets"] = bullets / kStepsAMinute;
  if (!level.IsFighting() || field.Units().size() != 60 || !IsWhole(field)) state.SkipWithError("no whole battle");
}
BENCHMARK(LevelOfSixty)->Iterations(kStepsAMinute)->Repetitions(3)->Unit(benchmark::kMillisecond);

// The trees run and want to reach the hero, who stands on the other isle; without path searches they never do.
void AQuietStepInALevel(benchmark::State& state) {
  constexpr Vec3 kEasternPlaza{14, 0, 0};
  MeasuredLevel level(MeasuredLevel::File({39, 20, 1}, 1), &FieldOfSixty::StoreQuietRecords);
  level.EnterFight();
  HeroEntity::instance->Owner()->SetPosition(kEasternPlaza);
  const auto stepWithoutSearches = [&] {
    level.Step();
    for (const Ref<Entity>& unit : EntityPool::GetInstance().GetAllEntities()) {
      if (unit->actionMngr) unit->actionMngr->canSearch = false;
    }
  };
  while (level.Zone().GetCurrWaveIdx() == 0) stepWithoutSearches();
  for (int i = 0; i < FieldOfSixty::kStepsToSettle; ++i) stepWithoutSearches();
  if (!level.IsFighting()) return state.SkipWithError("the battle has ended");
  state.counters["units"] = static_cast<double>(EntityPool::GetInstance().GetAllEntities().size());

  CountAllocations count(state);
  for (auto _ : state) level.Step();
}
BENCHMARK(AQuietStepInALevel)->Iterations(kStepsAMinute)->Unit(benchmark::kMicrosecond);

// With 39 monsters, so that the wave triggers are asked as well.
void TheChecksOfALevel(benchmark::State& state) {
  MeasuredLevel level(MeasuredLevel::File({1, 38, 1}, 1), [] { FieldOfSixty::StoreRecords(); });
  level.EnterFight();
  while (level.Zone().GetCurrWaveIdx() == 0) level.Step();
  level.Step();
  level.Step();
  CountAllocations count(state);
  for (auto _ : state) level.mode->UpdateLoop4CoreCombat();
}
BENCHMARK(TheChecksOfALevel)->Iterations(kStepsAMinute)->Unit(benchmark::kMicrosecond);

constexpr int kKinds = 15;

std::string LargeLevelFile(int64_t placements) {
  constexpr int kWaveSize = 10;
  return MeasuredLevel::File(std::vector<int>(placements / kWaveSize, kWaveSize), kKinds);
}

// Further kinds of monsters, and 300 each of skills and buffs.
void StoreLargeBasket() {
  constexpr int kRows = 300, kFirstRow = 1000;
  FieldOfSixty::StoreRecords();
  std::string rows;
  for (int kind = 1; kind < kKinds; ++kind) {
    rows += fmt::format(R"(MobInfos {{ ID: {} Level: 1 CurType: 1 MobTypeInfoNormal: 42 Model: "{}" Hp: 100 }})",
                        MeasuredLevel::kFirstMob + kind, MeasuredLevel::TemplateOf(kind));
  }
  for (int id = kFirstRow; id < kFirstRow + kRows; ++id) {
    rows += fmt::format(R"(SpellInfos {{ ID: {0} SpellType: 2 SpellTempletId: "strike" SpellEffectArgu: 1 }}
                           BuffInfos {{ ID: {0} BuffType: 99 BuffTempletId: "count" }})",
                        id);
  }
  BattleDataStore::GetInstance().StoreBasket(MessageOf<combatmod::Basket>(rows));
}

void ReadingALevelFile(benchmark::State& state) {
  const std::string file = LargeLevelFile(state.range(0));
  for (auto _ : state) benchmark::DoNotOptimize(Mirel::Level::Model::InstanceSettingData::Parse(file));
  state.counters["KB"] = static_cast<double>(file.size()) / 1000;
}
BENCHMARK(ReadingALevelFile)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

void LoadingALevel(benchmark::State& state) {
  MeasuredLevel level(LargeLevelFile(state.range(0)), &StoreLargeBasket);
  std::vector<double> frames;
  for (auto _ : state) {
    frames.push_back(MillisecondsOf([&] { level.mode->OnLoadInBegin(); }));
    while (level.IsLoading()) frames.push_back(MillisecondsOf([&] { level.Step(); }));
  }
  if (!Mirel::Level::MonsterManager::CheckPlaymodeState()) return state.SkipWithError("the level does not load");
  state.counters["worst_frame_ms"] = std::ranges::max(frames);
  state.counters["restart_ms"] = MillisecondsOf([&] {
    level.mode->RestartProcess();
    level.Step();
  });
}
BENCHMARK(LoadingALevel)->Arg(300)->Arg(600)->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane
