#include "tools/debug/tests/Tester.h"

#include <gmock/gmock.h>

#include "battle/skills/targets/Utils.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "support/TestLog.h"
#include "tools/debug/tests/AnimationFileTests.h"

namespace Tolvane {
namespace {

TEST(Tester, LeavesOnlyTwoWallsBehind) {
  engine::World world;
  engine::TestLog log;
  const Ref<SceneObject> test = SceneObject::Create("test");
  test->Add<Tester>();
  world.Steps(3);
  int walls = 0;
  while (const auto block = engine::Find("block")) {
    ++walls;
    block->SetActive(false);
  }
  EXPECT_EQ(walls, 2);
  for (const char* effect : {"102_p_e_passive_hit", "104_m_e_projectile"}) EXPECT_FALSE(engine::Find(effect)) << effect;
  EXPECT_EQ(log.All(), "");
}

TEST(Tester, AHeldKeyMakesAndDestroysAnInstance) {
  engine::World world;
  const auto test = SceneObject::Create("test")->Add<TestNewScene>();
  engine::Input::Feed({.kind = engine::InputEvent::KeyDown, .key = engine::KeyCode::T});
  world.Steps(2);
  EXPECT_FALSE(test->suit1.obj) << "it is gone again";
  EXPECT_FALSE(engine::Find("102_p_e_passive_hit"));
}

TEST(Tester, ShortensNumbers) {
  const std::pair<const char*, const char*> numbers[] = {
      {"0", "0"},        {"-0.0001", "-0"},        {"2.5", "2.500"}, {"word", "0"}, {"-1.2345", "-1.235"},
      {".0927", ".093"}, {"-.0927257538", "-.093"}};
  for (const auto& [number, shortened] : numbers) EXPECT_EQ(Tester::GetFloat(number), shortened) << number;
}

TEST(Tester, ShortensTheKeysOfAClip) {
  const std::pair<const char*, const char*> lines[] = {
      {"  value: {x: -.0927257538, y: .914741158, z: .38999933, w: .0505086072}",
       "  value: {x: -.093, y: .915, z: .390, w: .051}"},
      {"value: {x: 1, y: 1.00000012, z: 1.00000012}", "value: {x: 1, y: 1, z: 1}"},
      {"inSlope: 3.75967687e-07", "inSlope: 0"},
      {"    outSlope: {x: 0, y: 0, z: 0, w: 0}", "    outSlope: {x: 0, y: 0, z: 0, w: 0}"},
      {"tangents: 0.12345", "tangents: 0.12345"}};
  for (const auto& [line, shortened] : lines) EXPECT_EQ(Tester::ParseLine(line), shortened);
}

TEST(AnimationFileModifyTest, MovesCurvesBelowTheRootOnce) {
  using Clip = AnimationFileModifyTest;
  const engine::World world;
  std::vector<std::string> lines = engine::Text::Split(Clip::Document, "\n");
  lines.pop_back();
  EXPECT_EQ(Utils::CombinList(Utils::ConvertAll(lines)), Clip::Document_changed);
  EXPECT_EQ(Utils::CombinList(Utils::ConvertAll(lines)), Clip::Document_changed);

  engine::TestLog log;
  Clip().TestAll();
  EXPECT_EQ(log.Count("time passed: "), 4);
  EXPECT_EQ(engine::Files::List(engine::Files::TemporaryPath(), ".anim").size(), 1u) << "only the measured sample";
}

}  // namespace
}  // namespace Tolvane
