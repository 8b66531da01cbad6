#include "tools/debug/retired/LogUploader.h"

#include <gtest/gtest.h>

#include "battle/hud/LogView.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

TEST(LogUploader, TheCopyLivesAsLongAsTheLock) {
  engine::World world;
  const std::string copy = engine::Files::PersistentPath() + "/outLog.txt.bak";
  for (const char* run : {"one", "two"}) {
    engine::Files::Write(LogView::outpath(), run);
    LogUploader::CopyLogFile();
    EXPECT_EQ(engine::Files::Read(copy), run);
  }
  LogUploader::DeleteLockFile();
  EXPECT_TRUE(engine::Files::Exists(copy)) << "there is no lock";
  LogUploader::CreateLockFileIfNotExist();
  EXPECT_TRUE(LogUploader::HasErrorLog());
  LogUploader::DeleteLockFile();
  EXPECT_FALSE(LogUploader::HasErrorLog());
  EXPECT_FALSE(engine::Files::Exists(copy));
}

}  // namespace
}  // namespace Tolvane
