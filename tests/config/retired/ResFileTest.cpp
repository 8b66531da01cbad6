#include "config/retired/ResFile.h"

#include <gmock/gmock.h>

#include "config/retired/PropertyFile.h"
#include "config/retired/Translater.h"
#include "config/retired/XMLFile.h"
#include "core/UtilLog.h"
#include "core/retired/Binary.h"
#include "core/retired/CipherProvider.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::Files;
using testing::Optional;

// An installation with some shipped files and built-in texts.
class ResFileTest : public testing::Test {
 protected:
  ResFileTest() {
    content_.Write("files/cdn.xml", "<!-- where --><cdn><url>x</url></cdn>");
    content_.Write("resources/conf/words.txt", " a = 1 ;;b=2=3;");
    content_.Write("resources/conf/broken.txt", "a=1;b;c=3");
    EXPECT_EQ(content_.Pack(), "");
    world_ = std::make_unique<engine::World>(engine::WorldOptions{.data = content_.Data()});
  }

  engine::TestContent content_;
  std::unique_ptr<engine::World> world_;
};

TEST_F(ResFileTest, PropertyFilesAreKeptByPath) {
  auto file = ResFile::ReadPropertyFile("conf/words", 2);
  ASSERT_TRUE(file);
  EXPECT_EQ(file->GetProeprty("a") + file->GetProeprty("b") + file->GetProeprty("c"), "12");
  EXPECT_EQ(ResFile::ReadPropertyFile("conf/words", 2), file);
  EXPECT_FALSE(ResFile::ReadXMLFile("conf/words", 2)) << "another kind of file";
  EXPECT_FALSE(ResFile::ReadPropertyFile("conf/other", 1));
  EXPECT_FALSE(ResFile::ReadPropertyFile("conf/other", 2));
  Translater::GetInstance().Init("conf/words");
  EXPECT_EQ(Translater::GetInstance()._("a") + Translater::GetInstance()._("z"), "1z");

  EXPECT_THROW(ResFile::ReadPropertyFile("conf/broken", 2), std::invalid_argument);
  PropertyFile broken;
  EXPECT_THROW(broken.ConvertToDic("a=1;b;c=3"), std::invalid_argument);
  EXPECT_TRUE(broken.ContainsKey("c") && !broken.ContainsKey("a") && !broken.fileIsLoaded);
  EXPECT_THROW(broken.ConvertToDic("a=1;a=2"), std::invalid_argument);
}

TEST_F(ResFileTest, ABrokenXmlFileIsNone) {
  EXPECT_TRUE(ResFile::ReadXMLFile(Files::ShippedPath() + "/cdn.xml", 2));
  const std::string broken = Files::PersistentPath() + "/broken.xml";
  ASSERT_TRUE(Files::Write(broken, "<cdn><url>x"));
  EXPECT_FALSE(ResFile::ReadXMLFile(broken, 2));
  EXPECT_THAT(UtilLog::Logs().back().myValue, testing::HasSubstr("broken.xml"));
}

TEST_F(ResFileTest, StreamsGoToFilesAndBack) {
  std::string file = Files::PersistentPath() + "/bytes";
  std::stringstream stream = Binary::BytesToStream(std::string("a\0b", 3));
  stream.get();
  EXPECT_TRUE(Binary::StreamToFile(stream, file));
  EXPECT_EQ(stream.get(), 'a') << "it stands at its start";
  EXPECT_EQ(Binary::FileToStream(file).str(), std::string("\0b", 2));
  EXPECT_THAT(CipherProvider::SHA1File(file), Optional(CipherProvider::SHA1Data(std::string_view("\0b", 2))));
  EXPECT_FALSE(CipherProvider::SHA1File(file + "2"));
}

}  // namespace
}  // namespace Tolvane
