#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ZipFile.h"
#include "engine/content/pack/NamedBox.h"
#include "engine/content/pack/PictureAtlas.h"
#include "engine/content/pack/Tone.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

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

TEST(PictureAtlas, KeepsEachPictureWithItsEdges) {
  Image red{3, 2, {}}, blue{40, 30, {}};
  for (int i = 0; i < 6; ++i) red.rgba.insert(red.rgba.end(), {255, 0, 0, 255});
  for (int i = 0; i < 1200; ++i) blue.rgba.insert(blue.rgba.end(), {0, 0, 255, 255});
  auto atlas = PictureAtlas::Make(
      {{"red", red.Png()}, {"blue", blue.Png()}},
      R"({"sprites": {"red": {"border": [1, 0, 1, 0]}, "box": {"size": [20, 10], "color": "#00FF00"}}})", "x.png");
  Json json = Json::parse(atlas.json);
  EXPECT_EQ(json["image"], "x.png");
  EXPECT_EQ(json["sprites"]["red"]["border"], Json({1, 0, 1, 0}));
  const Image& picture = atlas.picture;
  for (auto [name, width, height, color] : {std::tuple("red", 3, 2, 0xFF0000), {"blue", 40, 30, 0x0000FF}}) {
    Json rect = json["sprites"][name]["rect"];
    ASSERT_EQ(rect[2], width);
    ASSERT_EQ(rect[3], height);
    for (int y = -1; y <= height; ++y) {
      for (int x = -1; x <= width; ++x) {
        const uint8_t* pixel = &picture.rgba[4 * ((rect[1].get<int>() + y) * picture.width + rect[0].get<int>() + x)];
        ASSERT_EQ(pixel[0] << 16 | pixel[1] << 8 | pixel[2], color) << name << " " << x << "," << y;
      }
    }
  }
  EXPECT_EQ(json["sprites"]["box"]["rect"][2], 20);
}

TEST(PictureAtlas, TellsWhatIsWrong) {
  EXPECT_THROW(PictureAtlas::Make({{"a", "no picture"}}, "", "x.png"), std::exception);
  EXPECT_THROW(PictureAtlas::Make({}, R"({"sprites": {"a": {"border": [1, 1, 1, 1]}}})", "x.png"), std::exception);
  EXPECT_THROW(PictureAtlas::Make({}, R"({"sprites": {"a": {"size": [5000, 5]}}})", "x.png"), std::exception);
  EXPECT_THROW(NamedBox("a", 10, 10, "red"), std::exception);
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
