// The main function of all benchmarks. It fails when a benchmark has, or when a player in it could not do a step.
#include <benchmark/benchmark.h>
#include <gtest/gtest.h>

namespace {

// Version 1.8 of the library has renamed the member.
bool HasFailed(const auto& run) {
  if constexpr (requires { run.skipped; })
    return run.skipped != 0;
  else
    return run.error_occurred;
}

// Reports as the flags ask, and notes failures.
class Reporter : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context& context) override { return usual_.ReportContext(context); }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) hasFailed |= HasFailed(run);
    usual_.ReportRuns(runs);
  }
  void Finalize() override { usual_.Finalize(); }

  bool hasFailed = false;

 private:
  BenchmarkReporter& usual_ = *benchmark::CreateDefaultDisplayReporter();
};

}  // namespace

int main(int argc, char** argv) {
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  Reporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  return reporter.hasFailed || testing::UnitTest::GetInstance()->Failed();
}
