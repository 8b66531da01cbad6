#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ZipFile.h"
#include "engine/content/pack/Tone.h"

namespace engine {
namespace {

TEST(ZipFile, GivesBackWhatWasWritten) {
  std::string large(100'000, 'x');
  std::vector<std::pair<std::string, Bytes>> files = {
      {"bundle.json", "{}"}, {"ui/名.png", std::string("\0\1", 2)}, {"empty", ""}, {"large", large}};
  Bytes zip = ZipFile::Write(files);
  EXPECT_EQ(zip, ZipFile::Write(files));
  EXPECT_LT(zip.size(), 2000u);
  auto opened = ZipFile::Open(zip);
  ASSERT_TRUE(opened);
  for (const auto& [name, bytes] : files) EXPECT_EQ(opened->Read(name), bytes) << name;
  EXPECT_FALSE(opened->Read("other"));
}

TEST(ZipFile, NoticesDamage) {
  Bytes zip = ZipFile::Write({{"a.png", "the picture"}});
  EXPECT_FALSE(ZipFile::Open(zip.substr(0, zip.size() - 5)));
  EXPECT_FALSE(ZipFile::Open(zip.substr(zip.size() / 2)));
  EXPECT_FALSE(ZipFile::Open(""));
  EXPECT_FALSE(ZipFile::Open("an error page"));
  zip[zip.find("picture")] = 'P';
  auto opened = ZipFile::Open(zip);
  EXPECT_FALSE(opened && opened->Read("a.png"));
}

TEST(Tone, LastsAsLongAsItsNotes) {
  World world;
  EXPECT_NEAR(AudioClip("bell", Tone(R"({"notes": [[440, 0.25], [0, 0.5], [880, 0.25]]})")).Length(), 1, 0.001);
  for (const char* broken :
       {"", "{}", R"({"notes": [[440]]})", R"({"notes": [[440, -1]]})", R"({"notes": [[440, 1e9]]})"}) {
    EXPECT_THROW(Tone(broken), std::exception) << broken;
  }
}

}  // namespace
}  // namespace engine
