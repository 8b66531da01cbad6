#include <gmock/gmock.h>

#include "config/FileUtils.h"
#include "config/StreamingAssetReader.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::Files;
using testing::ElementsAre;
using testing::Optional;
using Lines = FileUtils::Lines;

// An installation with some shipped files and built-in texts.
class FilesTest : public testing::Test {
 protected:
  FilesTest() {
    content_.Write("files/m.version", "\uFEFF1.0.0.1");
    content_.Write("files/rows.csv", "a,b\r\n\r\n1,2\n3,4\r\n");
    content_.Write("resources/conf/broken.txt", "a=1;b;c=3");
    EXPECT_EQ(content_.Pack(), "");
    world_ = std::make_unique<engine::World>(engine::WorldOptions{.data = content_.Data()});
  }
  std::string LastError() const { return UtilLog::Logs().empty() ? "" : UtilLog::Logs().back().myValue; }

  engine::TestContent content_;
  std::unique_ptr<engine::World> world_;
};

TEST_F(FilesTest, ShippedFilesAreReadWhole) {
  auto& reader = StreamingAssetReader::getInstance();
  EXPECT_THAT(reader.LoadFileBySAPath("/m.version"), Optional(std::string("1.0.0.1")));
  EXPECT_THAT(reader.LoadCSVLines(Files::ShippedPath() + "/rows.csv"), Optional(ElementsAre("a,b", "1,2", "3,4")));
  for (const char* path : {"/missing", "/../data!assets/m.version", "//m.version"}) {
    EXPECT_FALSE(reader.LoadFileBySAPath(path)) << path;
    EXPECT_EQ(LastError(), "file is not exist:" + Files::ShippedPath() + path);
  }
}

TEST_F(FilesTest, AShippedFileIsCopiedOnce) {
  auto& reader = StreamingAssetReader::getInstance();
  std::string target = Files::PersistentPath() + "/assetbundle/m.version";
  EXPECT_TRUE(reader.WritePerfile("/m.version", target, false));
  EXPECT_TRUE(reader.WritePerfile("/missing", target, false));
  EXPECT_THAT(Files::Read(target), Optional(std::string("1.0.0.1")));
  EXPECT_TRUE(reader.WritePerfile("/missing", target, true));
  EXPECT_THAT(Files::Read(target), Optional(std::string()));
  EXPECT_FALSE(reader.WritePerfile("/m.version", Files::ShippedPath() + "/new", true));
}

TEST_F(FilesTest, SmallFilesGrowAndAreReplaced) {
  const std::string& folder = FileUtils::APPLICATION_PERSIST_DATA_PATH();
  EXPECT_FALSE(FileUtils::LoadFile(folder, "notes"));
  EXPECT_EQ(LastError().substr(0, 6), "error:");
  FileUtils::DeleteFile(folder, "notes");

  EXPECT_TRUE(FileUtils::WriteToFile(folder, "notes", "one"));
  EXPECT_TRUE(FileUtils::CreateOrAppendFile(folder, "notes", {"", "three"}));
  EXPECT_THAT(FileUtils::LoadFile(folder, "notes"), Optional(ElementsAre("one", "", "three")));
  EXPECT_TRUE(FileUtils::CreateAndWriteFile(folder, "notes", Lines{"anew"}));
  EXPECT_THAT(FileUtils::LoadFile2String(folder, "notes"), Optional(std::string("anew\n")));
  EXPECT_TRUE(FileUtils::CreateAndWriteFile(folder, "notes", FileUtils::KeyValues{{"b", "1"}, {"a", "2"}}));
  EXPECT_THAT(FileUtils::LoadFile2String(folder, "notes"), Optional(std::string("b=1\na=2\n")));
  FileUtils::DeleteFile(folder, "notes");
  EXPECT_FALSE(Files::Exists(folder + "/notes"));
  EXPECT_FALSE(FileUtils::CreateOrAppendFile(Files::ShippedPath(), "notes", {"x"}));
}

TEST_F(FilesTest, KeysAndValuesAreReadByLine) {
  std::string file = Files::PersistentPath() + "/values";
  EXPECT_FALSE(FileUtils::ReadFileToKeyValues(file));
  Files::Write(file, "x=1\r\ny\rz=2=3");
  EXPECT_THAT(FileUtils::ReadFileToKeyValues(file), Optional(FileUtils::KeyValues{{"x", "1"}, {"z", "2"}}));
  Files::Write(file, "x=1\nx=2");
  EXPECT_THROW(FileUtils::ReadFileToKeyValues(file), std::invalid_argument);
  EXPECT_THAT(FileUtils::ReadFileToString("conf/broken"), Optional(std::string("a=1;b;c=3")));
  EXPECT_FALSE(FileUtils::ReadFileToString("conf/none"));
}

}  // namespace
}  // namespace Tolvane
