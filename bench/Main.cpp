// The main function of all benchmarks. It fails when a benchmark has, or when a player in it could not do a step.
#include <benchmark/benchmark.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

class Reporter : public benchmark::ConsoleReporter {
 public:
  Reporter() : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_Defaults : OO_Tabular) {}
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) hasFailed |= run.error_occurred;
    ConsoleReporter::ReportRuns(runs);
  }

  bool hasFailed = false;
};

}  // namespace

int main(int argc, char** argv) {
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  Reporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  return reporter.hasFailed || testing::UnitTest::GetInstance()->Failed();
}
