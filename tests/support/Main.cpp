// The main function of all test programs of the game.
#include <gtest/gtest.h>

#include "app/Game.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  Tolvane::RegisterTypes(engine::TypeRegistry::Instance());
  Tolvane::UtilLog::OpenFromTheStart(true);
  return RUN_ALL_TESTS();
}
