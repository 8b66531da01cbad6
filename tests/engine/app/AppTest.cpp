#include "engine/app/CommandLine.h"
#include "engine/app/Pace.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(CommandLine, ReadsItsFlags) {
  std::string reason;
  auto line = CommandLine::Parse({"--headless", "--frames", "90", "--set", "title=a=b", "--size", "1024x768", "--pack", "from", "to"}, reason);
  ASSERT_TRUE(line) << reason;
  EXPECT_TRUE(line->headless);
  EXPECT_EQ(line->frames, 90);
  EXPECT_EQ(line->options, (std::vector<std::pair<std::string, std::string>>{{"title", "a=b"}}));
  EXPECT_EQ(line->width * 10000 + line->height, 10240768);
  EXPECT_EQ(line->content + line->target, "fromto");
}

TEST(CommandLine, RefusesWhatMakesNoSense) {
  for (std::vector<std::string> arguments : std::vector<std::vector<std::string>>{
           {"--fullscreen"}, {"headless"}, {"--frames"}, {"--frames", "0"}, {"--frames", "many"}, {"--pack", "from"}, {"--set", "=x"},
           {"--set", "title"}, {"--size", "10"}, {"--size", "0x10"}, {"--seed", "-1"}, {"--seed", "4294967296"}}) {
    std::string reason;
    EXPECT_FALSE(CommandLine::Parse(arguments, reason)) << arguments[0];
    EXPECT_NE(reason.find(arguments[0]), reason.npos) << reason;
  }
}

TEST(Pace, StepsAsTheyFallDue) {
  Pace pace;
  EXPECT_EQ(pace.DueSteps(10, 0.1), 1);
  EXPECT_EQ(pace.DueSteps(10.05, 0.1), 0);
  EXPECT_EQ(pace.DueSteps(10.31, 0.1), 3);
  EXPECT_EQ(pace.DueSteps(20.31, 0.1), 5);  // a stall of ten seconds
  EXPECT_EQ(pace.DueSteps(20.35, 0.1), 0);
  EXPECT_EQ(pace.DueSteps(20.42, 0.1), 1);
}

}  // namespace
}  // namespace engine
