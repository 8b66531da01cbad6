// Replies come while the player waits: reading one must cost no more than the library's own parse.
#include <benchmark/benchmark.h>
#include <google/protobuf/message.h>

#include <random>

#include "proto/Reading.h"
#include "proto/basket.pb.h"

namespace {

// Every field filled, as in the server's bundles.
void Fill(google::protobuf::Message& record, std::minstd_rand& random) {
  // Reflection lets one function fill messages of any type. The branches hold for records whose
  // repeated fields are int64 and whose other fields are int32, int64 or string, as a setter that
  // doesn't match its field's type makes the library abort.
  const auto* reflection = record.GetReflection();
  const auto* type = record.GetDescriptor();
  for (int i = 0; i < type->field_count(); ++i) {
    const auto* field = type->field(i);
    const int value = static_cast<int>(random() % 10000);
    if (field->is_repeated()) {
      reflection->AddInt64(&record, field, 70000000 + value);
    } else if (field->type() == field->TYPE_INT32) {
      // Multiples of 3 become 0: 9 gives 0, 10 gives 10. About a third of these fields thus hold a
      // plain zero.
      reflection->SetInt32(&record, field, value % 3 ? value : 0);
    } else if (field->type() == field->TYPE_INT64) {
      reflection->SetInt64(&record, field, 70000000 + value);
    } else {
      reflection->SetString(&record, field, "effect_" + std::to_string(value));
    }
  }
}

const std::string& Bundle() {
  // Built at the first call and kept for the whole run. The fixed seed gives the benchmarks the
  // same bytes in each run, so their times can be compared.
  static const std::string bundle = [] {
    combatmod::Basket basket;
    std::minstd_rand random(1);
    // The size is checked once a round of 44 records, so the bundle ends with the first round that
    // reaches 2,000,000 bytes.
    while (basket.ByteSizeLong() < 2'000'000) {
      for (int i = 0; i < 10; ++i) {
        Fill(*basket.add_spellinfos(), random);
        Fill(*basket.add_buffinfos(), random);
        Fill(*basket.add_triggerinfos(), random);
        Fill(*basket.add_effectargumentinfos(), random);
      }
      Fill(*basket.add_mobinfos(), random);
      Fill(*basket.add_mobtypeinfos(), random);
      Fill(*basket.add_behaviortreeargumentinfos(), random);
      Fill(*basket.add_agentinfos(), random);
    }
    return basket.SerializeAsString();
  }();
  return bundle;
}

void BareParse(benchmark::State& state) {
  for (auto _ : state) {
    // A new basket each time, so that its memory is allocated and freed within the measured time.
    combatmod::Basket basket;
    benchmark::DoNotOptimize(basket.ParseFromString(Bundle()));
  }
}
BENCHMARK(BareParse)->Unit(benchmark::kMillisecond);

void Parse(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(proto::Parse<combatmod::Basket>(Bundle()));
}
BENCHMARK(Parse)->Unit(benchmark::kMillisecond);  // at most 1.1 times the bare parse

void ErrorTest(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(proto::ErrorOf(Bundle(), "e7f2k9d4m1c8x3b6v5n0a2s4"));
}
BENCHMARK(ErrorTest)->Unit(benchmark::kMillisecond);  // at most a quarter of it

}  // namespace
