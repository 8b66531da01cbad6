// The main function of all test programs of the game.
#include <gtest/gtest.h>

#include "app/Game.h"
#include "engine/types/TypeRegistry.h"
#include "core/UtilLog.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  Tolvane::RegisterTypes(engine::TypeRegistry::Instance());
  Tolvane::UtilLog::OpenFromTheStart(true);
  return RUN_ALL_TESTS();
}
