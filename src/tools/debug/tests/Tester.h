// Runs the developers' test suites on the scene object that it is put on.
#pragma once

#include <string>
#include <string_view>

#include "tools/debug/tests/TestSuites.h"

namespace Tolvane {

class Tester : public engine::Component {
 public:
  void ReadKey();  // T, K: an instance comes and goes, near and far away; L: the scene "test1"
  void TestRandom();
  void TestRandomInt();
  void TestAddEffectBase();
  static void Main();

  // Shortens the numbers of an animation clip's keys to three decimals.
  void TestParse();
  void TestParseFloat() {}
  static std::string ParseLine(const std::string& line);   // unchanged unless it has a value or a slope
  static std::string GetFloat(std::string_view floatStr);  // "-.0927257538" becomes "-.093"; no number counts as 0

  ObjectInstanceCreaterTest suit1;

  void Start() override;
};

// Makes and destroys an instance in each frame while T is held.
class TestNewScene : public engine::Component {
 public:
  ObjectInstanceCreaterTest suit1;

  void Update() override;
};

}  // namespace Tolvane
