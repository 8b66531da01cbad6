#include "core/GameApp.h"

#include <gtest/gtest.h>

#include "core/FileTemplate.h"
#include "core/WebTemplate.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

TEST(GameAppTest, CountsFramesOfTheTargetRate) {
  engine::World world;
  engine::Time::SetTargetRate(60);
  SceneObject::Create("App")->Add<GameApp>();
  world.Steps(1, 0.04);
  EXPECT_EQ(GameApp::curFrame(), 2);
  world.Steps(1, 0.011);
  EXPECT_EQ(GameApp::curFrame(), 3) << "the rest of the first frame counts";
  GameApp::Pause();
  world.Steps(10, 0.04);
  GameApp::Resume();
  world.Steps(1, 0.001);
  EXPECT_EQ(GameApp::curFrame(), 3) << "the pause is lost";
  EXPECT_EQ(GameApp::GetTargetFrame(0.51f), 33);
  EXPECT_EQ(GameApp::GetTargetFrame(1e9f), INT_MAX) << "content writes such numbers for what never ends";
  GameApp::Reset();
  EXPECT_EQ(GameApp::GetTargetFrame(0), 0);
}

TEST(TemplatesTest, TellLevelAndTime) {
  engine::World world;
  SceneObject::Create("App")->Add<GameApp>();
  world.Step(12.5);
  std::string frame = std::to_string(GameApp::curFrame());
  FileTemplate lines;
  EXPECT_EQ(lines.Format(2, "hit", 2), "[WARN] [12.5:" + frame + "] \t\thit");
  EXPECT_EQ(lines.Format(7, lines.Bold("hit"), 0), " [12.5:" + frame + "] [hit]");
  WebTemplate page;
  EXPECT_EQ(page.Format(3, page.Color("hit", WebTemplate::COLOR_ERROR), 2),
            R"([ERROR] [12.5] <span style="text-indent:20px"><font color="red">hit</font></span>)");
  EXPECT_EQ(page.Color("hit", 4), "hit");
}

}  // namespace
}  // namespace Tolvane
