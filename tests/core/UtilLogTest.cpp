#include "core/UtilLog.h"

#include <gtest/gtest.h>
#include <imgui/imgui.h>

#include <stdexcept>

#include "engine/app/World.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "support/PlayersLog.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class UtilLogTest : public testing::Test {
 protected:
  PlayersLog closed_;
  engine::World world_;
  engine::TestLog platform_;
};

TEST_F(UtilLogTest, IsSilentUntilItIsOpened) {
  UtilLog::SetOutFile(true);
  for (const auto& log : {UtilLog::Log, UtilLog::LogWarning, UtilLog::LogError}) log("lost");
  EXPECT_TRUE(UtilLog::Logs().empty());
  EXPECT_EQ(platform_.Count(), 0);
}

TEST_F(UtilLogTest, KeepsTheTextOfAnyValue) {
  UtilLog::SetLogOpen(true);
  UtilLog::Log("as {it} is");
  UtilLog::LogWarning("{} of {}", 3, "five");
  UtilLog::LogError(std::out_of_range("too far"));
  UtilLog::Log(nullptr);
  UtilLog::Log(0.5f);
  std::string all;
  for (const UIScreenLogInfo& entry : UtilLog::Logs()) all += std::to_string(entry.myType) + entry.myValue + "|";
  EXPECT_EQ(all, "0as {it} is|13 of five|2too far|0null|00.5|");
  EXPECT_EQ(platform_.Count(), 0) << "only when asked for";

  UtilLog::SetOutFile(true);
  UtilLog::SetLogStackTrace(true);
  UtilLog::Log("seen");
  EXPECT_EQ(platform_.Count("seen"), 1);
  EXPECT_FALSE(UtilLog::Logs().back().myStackTrace.empty());
}

TEST_F(UtilLogTest, KeepsTheNewest200) {
  UtilLog::SetLogOpen(true);
  for (int i = 0; i < 205; ++i) UtilLog::Log(i);
  EXPECT_EQ(UtilLog::Logs().size(), 200u);
  EXPECT_EQ(UtilLog::Logs().front().myValue, "5");
  UtilLog::clear();
  EXPECT_TRUE(UtilLog::Logs().empty());
}

// The height at which the window shows a colour first, or -1.
float TopOf(ImU32 color) {
  float top = -1;
  const ImDrawData& data = *ImGui::GetDrawData();
  for (int i = 0; i < data.CmdListsCount; ++i) {
    for (const ImDrawVert& corner : data.CmdLists[i]->VtxBuffer) {
      if (corner.col == color && (top < 0 || corner.pos.y < top)) top = corner.pos.y;
    }
  }
  return top;
}

TEST_F(UtilLogTest, TheWindowShowsTheNewestFirst) {
  constexpr ImU32 kWhite = IM_COL32(255, 255, 255, 255), kRed = IM_COL32(255, 0, 0, 255);
  UtilLog::SetLogOpen(true);
  UtilLog::Log("old");
  UtilLog::LogError("new");
  for (int i = 0; i < 2; ++i) UtilLog::SetLogView(true);
  EXPECT_EQ(engine::FindAll<UtilLog>().size(), 1u);
  world_.Step(1 / 30.0, true);
  float red = TopOf(kRed), white = TopOf(kWhite);
  EXPECT_NEAR(red, 18, 6);
  EXPECT_NEAR(white, red + 18, 3);

  engine::Input::Feed({.kind = engine::InputEvent::Wheel, .wheel = 5});
  world_.Step(1 / 30.0, true);
  EXPECT_EQ(TopOf(kRed), red) << "it does not scroll beyond its top";
  engine::Input::Feed({.kind = engine::InputEvent::Wheel, .wheel = -0.1f});
  world_.Step(1 / 30.0, true);
  EXPECT_NEAR(TopOf(kWhite), white - 10, 0.01);

  for (int i = 0; i < 2; ++i) UtilLog::SetLogView(false);
  EXPECT_FALSE(UtilLog::isLogView());
  EXPECT_FALSE(engine::Find("____screenLog"));
}

}  // namespace
}  // namespace Tolvane
