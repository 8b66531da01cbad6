#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Signal.h"
#include "engine/core/Arrivals.h"
#include "engine/core/Services.h"

namespace engine {
namespace {

class LogTest : public testing::Test {
 protected:
  LogTest() {
    Services::Reset();
    Log::Lines() += [this](const LogLine& line) { lines_.push_back(line); };
  }
  ~LogTest() override { Services::Reset(); }
  std::vector<LogLine> lines_;
};

TEST_F(LogTest, TellsWhatWasRunning) {
  const std::string label = "Top/gold Label";
  {
    Log::Running phase("Update");
    Log::Running hook("OnEnable", &label, [](const void* text) { return *static_cast<const std::string*>(text); });
    Log::Warning("{} is {}", "gold", -1);
  }
  Log::Info("later");

  ASSERT_EQ(lines_.size(), 2u);
  EXPECT_EQ(lines_[0].level, LogLevel::Warning);
  EXPECT_EQ(lines_[0].text, "gold is -1");
  EXPECT_EQ(lines_[0].stack, "OnEnable Top/gold Label\nUpdate");
  EXPECT_EQ(lines_[1].stack, "");
}

TEST_F(LogTest, AHandlerThatLogsDoesNotLoop) {
  Log::Lines() += [](const LogLine& line) { Log::Info("heard {}", line.text); };
  Log::Lines() += [](const LogLine&) { throw std::runtime_error("a broken handler"); };
  Log::Lines() += [this](const LogLine&) { lines_.push_back({}); };
  Log::Error("once");
  EXPECT_EQ(lines_.size(), 2u);
  Log::Error("twice");
  EXPECT_EQ(lines_.size(), 4u);
}

TEST_F(LogTest, OtherThreadsLinesComeWithArrivals) {
  std::thread([] { Log::Info("from afar"); }).join();
  EXPECT_TRUE(lines_.empty());
  Arrivals::Deliver();
  ASSERT_EQ(lines_.size(), 1u);
  EXPECT_EQ(lines_[0].text, "from afar");
}

TEST_F(LogTest, NamesWhatWasThrown) {
  try {
    throw std::runtime_error("no such row");
  } catch (...) {
    Log::Caught();
  }
  ASSERT_EQ(lines_.size(), 1u);
  EXPECT_EQ(lines_[0].level, LogLevel::Error);
  EXPECT_EQ(lines_[0].text, "no such row");
}

}  // namespace
}  // namespace engine
