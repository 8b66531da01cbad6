// The main function of all test programs of the game.
#include <gtest/gtest.h>

#include <iostream>
#include <sstream>

#include "app/Game.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"

namespace {

// Tests log much, also the errors that they provoke. What has failed is told once more at the end, where it is found.
class FailuresLast : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo& test) override {
    for (int i = 0; i < test.result()->total_part_count(); ++i) {
      const testing::TestPartResult& part = test.result()->GetTestPartResult(i);
      if (part.failed()) failures_ << '\n' << test.test_suite_name() << '.' << test.name() << ": " << part;
    }
  }
  void OnTestProgramEnd(const testing::UnitTest&) override { std::cout << failures_.str() << std::flush; }

  std::ostringstream failures_;
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new FailuresLast);
  Tolvane::RegisterTypes(engine::TypeRegistry::Instance());
  Tolvane::UtilLog::OpenFromTheStart(true);
  return RUN_ALL_TESTS();
}
