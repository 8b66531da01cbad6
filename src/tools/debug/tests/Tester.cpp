#include "tools/debug/tests/Tester.h"

#include <regex>

#include "assets/AssetsManager.h"
#include "assets/SceneParts.h"
#include "battle/fx/EffectProbes.h"
#include "battle/skills/CLRMath.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "tools/debug/tests/AnimationFileTests.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::KeyCode;

constexpr int kDraws = 10000;
constexpr float kFarAway = 10000;

void CreateAndDestroy(ObjectInstanceCreaterTest& suite, float place) {
  suite.SetUp();
  suite.TestCreateInstance(place, place, place);
  suite.TearDown();
}

}  // namespace

void Tester::Start() {
  suit1 = ObjectInstanceCreaterTest();
  ConditionPhaseTest().TestAll();
  EffectBaseTest().TestAll();
  NamespaceTest().TestAll();
  StepMotionTest().TestAll();
  TestRandom();
  TestRandomInt();
  EmptyPlaceTest().TestAll();
  StateTest().TestAll();
  AssetsBundleTest().TestAll();
  ChallageTest().TestAll();
  AnimationFileKeyModifyTest().TestAll();
  TestParse();
}

void Tester::ReadKey() {
  if (Input::Key(KeyCode::T)) CreateAndDestroy(suit1, 0);
  if (Input::Key(KeyCode::L)) AssetsManager::LoadScene("test1");
  if (Input::Key(KeyCode::K)) CreateAndDestroy(suit1, kFarAway);
}

void Tester::TestRandom() {
  for (int i = 0; i < kDraws; ++i) CLRMath::RandomValue(0);
}

void Tester::TestRandomInt() {
  for (int i = 0; i < kDraws; ++i) CLRMath::RandomInt(0, 4);
}

void Tester::TestAddEffectBase() {
  const Ref<SceneObject> effect = AssetsManager::LoadAndInstantiate(
      "prefab/3d/characters/unit_100/effects/100_m_e_attack", AssetsManager::AssetsType::Effect);
  if (!effect) return;
  effect->SetPosition({6, 5, 3});
  effect->Add<EffectTest>();
}

void Tester::Main() { engine::Log::Info("Hello World!"); }

void TestNewScene::Update() {
  if (Input::Key(KeyCode::T)) CreateAndDestroy(suit1, 0);
}

// Shorter numbers

std::string Tester::GetFloat(std::string_view floatStr) {
  std::string text = fmt::format("{:.3f}", engine::Text::ToFloat(floatStr).value_or(0));
  if (text.ends_with(".000")) return text.substr(0, text.size() - 4);
  if (text.starts_with("0.")) return text.substr(1);
  if (text.starts_with("-0.")) return "-" + text.substr(2);
  return text;
}

// All matches of the first pattern that fits become what the first match gives.
std::string Tester::ParseLine(const std::string& line) {
  constexpr const char* kNumber = R"(([0-9|\-|e|\.]+))";
  static const auto pattern = [](const char* rest) {
    return std::regex("(value|inSlope|outSlope): " + engine::Text::Replace(rest, "#", kNumber));
  };
  static const std::regex patterns[] = {pattern(R"(\{x: #, y: #, z: #\})"), pattern(R"(\{x: #, y: #, z: #, w: #\})"),
                                        pattern("#")};
  constexpr const char* kNames[] = {"", "", ", y: ", ", z: ", ", w: "};
  for (const std::regex& each : patterns) {
    std::smatch found;
    if (!std::regex_search(line, found, each)) continue;
    const bool isVector = found.size() > 3;
    std::string key = found.str(1) + (isVector ? ": {x: " : ": ");
    for (size_t i = 2; i < found.size(); ++i) key += kNames[i - 1] + GetFloat(found.str(i));
    return std::regex_replace(line, each, isVector ? key + "}" : key);
  }
  return line;
}

void Tester::TestParse() {
  for (const char* line : {"value: {x: -.0927257538, y: .914741158, z: .38999933, w: .0505086072}",
                           "value: {x: 1, y: 1.00000012, z: 1.00000012}", "inSlope: 3.75967687e-07"})
    ParseLine(line);
}

}  // namespace Tolvane
