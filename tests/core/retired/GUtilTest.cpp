#include "core/retired/GUtil.h"

#include <gtest/gtest.h>

#include "core/GUtilData.h"
#include "core/GUtilListener.h"
#include "core/StringUtil.h"
#include "core/retired/CipherProvider.h"
#include "core/retired/ObjectCopier.h"
#include "core/retired/StringUtils.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"

namespace Tolvane {
namespace {

namespace Utils = Mirel::View::Common::Utils;
using Texts = std::vector<std::string>;

std::string Pieces(std::string_view text, int length) {
  Texts list;
  std::string first = Utils::StringUtil::GetSubStringList(text, length, list);
  EXPECT_EQ(first, list.empty() ? "" : list[0]);
  return engine::Text::Join(list, "|");
}

TEST(GUtilTest, FormsAndCutsTexts) {
  const std::pair<std::string, std::string> cases[] = {
      {GUtil::stringFormat(7, "00"), "07"},
      {GUtil::stringFormat(123, "00"), "23"},
      {GUtil::stringFormat(5, "000"), "005"},
      {GUtil::stringFormat("两字", "00"), "两字"},
      {GUtil::stringFormat(5, ""), "5"},
      {GUtil::stringFormat({}, "00"), ""},
      {GUtil::stringFormatNum(3.14159f, 2), "3.14"},
      {GUtil::stringFormatNum(2.5f, 3), "2.500"},
      {GUtil::stringFormatNum(7, 1), "7.0"},
      {GUtil::stringFormatNum(9.99f, 0), "9"},
      {GUtil::stringFormatNum(0.125f, 2), "0.12"},
      {GUtil::stringFormatNum(0.29f, 2), "0.29"},
      {GUtil::stringFormatNum(-1.999f, 2), "-1.99"},
      {GUtil::stringFormatNum(0, 2), "0.00"},
      {GUtil::stringFormatNum(20'000'000, 2), "20000000.00"},
      {GUtil::stringFormatNum(0.00001f, 2), "0.00"},
      {GUtil::stringClone("ab", 3), "ababab"},
      {GUtil::stringClone("ab", -1), ""},
      {GUtil::bytesToString("a\xFF"), "a\uFFFD"},
      {StringUtil::ToHex("\x0A\xFF"), "0aff"},
      {StringUtil::Fill("{1}{0}{2}", {"a{0}", "b"}), "ba{0}{2}"},
      {StringUtil::format("{0}{1}{2}{1}", {"a{1}", "b"}), "{0}a{1}ba{1}"},
      {Utils::StringUtil::ListAndSplitTagToString(std::vector<int64_t>{3, 5, 8}, "|"), "3|5|8"},
      {Utils::StringUtil::ListAndSplitTagToString(Texts{"one"}, "||"), "one"},
      {Utils::StringUtil::ListAndSplitTagToString(std::vector<int>(), "|"), ""},
      {Pieces("abcdefghij", 10), "abcdefghij"},
      {Pieces("一二三四五六七八九十", 10), "一二三四五|六七八九十"},
      {Pieces("ab一二三四", 6), "ab一二|三四"},
      {Pieces("一二", 1), "一|二"},
      {Pieces("", 4), ""},
      {StringUtils::ToISOByteArray("é一"), "\xE9?"},
      {StringUtils::GetASCIIByteArray("aé"), "a?"},
      {CipherProvider::SHA1Data("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d"},
  };
  for (const auto& [is, wanted] : cases) EXPECT_EQ(is, wanted);
  EXPECT_EQ(GUtil::stringToArray2("1,2;3", ";", ","), (std::vector<Texts>{{"1", "2"}, {"3"}}));
}

TEST(GUtilTest, ReadsNumbersWithoutEverFailing) {
  for (auto [text, wanted] : {std::pair("3.9", 3), {"-3.9", -3}, {"x", 0}, {"1e99", INT_MAX}, {"", 0}}) {
    EXPECT_EQ(GMath::toInt(text), wanted) << text;
  }
  for (auto [number, wanted] : {std::pair(2.5f, 3), {2.49f, 2}, {-2.5f, -2}, {-1.7f, -1}, {3e9f, INT_MAX}}) {
    EXPECT_EQ(GMath::RoundToInt(number), wanted) << number;
  }
  EXPECT_EQ(GMath::toFloat("0.5"), 0.5f);
  EXPECT_EQ(GMath::toFloat({}), 0);
  EXPECT_EQ(GMath::distanceXZ({3, 99, 4}), 5);
  EXPECT_EQ(GMath::Sum(5, -7), -2);
  EXPECT_EQ(GMath::Sum(5, int64_t{1} << 40), INT_MAX);
  EXPECT_EQ(GMath::Difference(5, 7), -2);
  for (auto [number, more] : {std::pair(int64_t{-5}, INT64_MIN), {INT64_MIN, int64_t{-1}}})
    EXPECT_EQ(GMath::Sum(number, more), INT64_MIN) << number;
  EXPECT_EQ(GMath::Difference(int64_t{5}, INT64_MIN), INT64_MAX);
  EXPECT_EQ(GMath::Difference(-5, INT64_MAX), INT_MIN);
  EXPECT_EQ(GMath::IdOfLevel(1001, 7, 100), 100107);
  EXPECT_EQ(GUtil::indexOf(3, std::vector{1, 2}), -1);

  EXPECT_EQ(GUtil::stringToVector3({"1", "2"}, 0), Vec3());
  EXPECT_EQ(GUtil::stringToVector3({"9", "1", "2", "3"}, 1), Vec3(1, 2, 3));
  EXPECT_EQ(GUtil::stringToVector3({"9", "1", "2", "3"}, -1), Vec3());
  EXPECT_EQ(GUtil::stringToQuaternion4({"1", "2", "3", "4"}, 0), Quat(4, 1, 2, 3));
  EXPECT_TRUE(engine::Near(GUtil::stringToQuaternion3({"0", "90", "0"}, 0) * Vec3(0, 0, 1), Vec3(1, 0, 0)));

  auto parts = [](Color color) { return std::vector{color.r, color.g, color.b, color.a}; };
  std::vector<float> orange{255, 128, 0, 255}, white{1, 1, 1, 1};
  EXPECT_EQ(parts(GUtil::stringToColor("0xFF8000FF")), orange);
  EXPECT_EQ(parts(GUtil::stringToColor("ff8000ff")), orange);
  for (const char* text : {"", "red", "FF8000FF0"}) EXPECT_EQ(parts(GUtil::stringToColor(text)), white) << text;
}

TEST(GUtilTest, ShowsTheDevicesTime) {
  engine::World world;
  const char* before = std::getenv("TZ");
  std::string kept = before ? before : "";
  for (auto [zone, wanted] :
       {std::pair("UTC0", "00 : 01 : 05.25"), {"XXX-9", "09 : 01 : 05.25"}, {"XXX5", "19 : 01 : 05.25"}}) {
    setenv("TZ", zone, 1);
    EXPECT_EQ(GUtil::formatTime(65.25), wanted) << zone;
  }
  before ? setenv("TZ", kept.c_str(), 1) : unsetenv("TZ");
}

TEST(GUtilTest, FindsActiveChildrenAndTagsAll) {
  engine::World world;
  auto root = SceneObject::Create("Root"), hidden = SceneObject::Create("Hidden", root);
  SceneObject::Create("Gold", hidden);
  auto gold = SceneObject::Create("Gold", SceneObject::Create("Shown", root));
  hidden->SetActive(false);
  EXPECT_EQ(GUtil::depthFindChild(root, "Gold"), gold);
  EXPECT_EQ(GUtil::depthFindChild(root, "Root"), root);
  EXPECT_FALSE(GUtil::depthFindChild(root, "Hidden"));
  EXPECT_FALSE(GUtil::depthFindChild({}, "Gold"));
  GUtil::setTagAll(root, "Tagged");
  EXPECT_EQ(hidden->Child(0)->Tag(), "Tagged");
  EXPECT_EQ(GUtil::screenToWorld({}, {1, 2, 3}), Vec3(1, 2, 3));
}

TEST(GUtilTest, AVideoEndsByItselfOrByATouch) {
  engine::World world;
  engine::Files::Write(engine::Files::PersistentPath() + "/assetbundle/video/opening.mp4", "2");
  GUtil::PlayVideo("opening");
  world.Step(1 / 30.0, true);
  EXPECT_TRUE(engine::Find("Video"));
  world.Steps(62);
  EXPECT_FALSE(engine::Find("Video"));

  GUtil::PlayVideo("opening");
  engine::Input::Feed({.kind = engine::InputEvent::Down});
  world.Steps(2);
  EXPECT_FALSE(engine::Find("Video"));
}

TEST(ObjectCopierTest, CopiesDescribedRecordsOnly) {
  auto event = std::make_shared<GUtilListenerEvent>(GUtilListenerEvent{"bell", 5, {}, {}});
  auto copy = ObjectCopier::Clone(event);
  event->eventName = "changed";
  EXPECT_EQ(copy->eventName + copy->eventArgs.Text(), "bell5");
  EXPECT_THROW(ObjectCopier::Clone(std::make_shared<int>(5)), std::invalid_argument);
}

TEST(GUtilDataTest, CountsIdsAndTime) {
  engine::World world;
  for (int64_t id = 1; id <= 3; ++id) EXPECT_EQ(GUtilData::IDSign(), id);
  EXPECT_EQ(GUtilData::time(), 0);
  world.Steps(61);
  EXPECT_NEAR(GUtilData::time(), 2, 0.05);
}

}  // namespace
}  // namespace Tolvane
