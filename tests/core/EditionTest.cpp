#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "core/EnumName.h"
#include "core/GUtilListener.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/files/Settings.h"

namespace Tolvane {
namespace {

using Language = ManagerCsv::Language;

TEST(EditionTest, EachChannelGivesItsEditionsValues) {
  struct Case {
    int channel;
    const char *platform, *language;
    int group;
  } cases[] = {
      {22, "ios_taptap", "cn", 22},
      {23, "android_taptap", "cn", 23},
      {24, "android_taptap", "cn", 25},
      {25, "android_taptap", "cn", 25},
      {40, "android_taptap", "cn", 40},
      {60, "android_tw", "tw", 25},
      {61, "ios_tw", "cn", 25},
      {62, "android_en", "en", 25},
      {63, "ios_en", "en", 25},
      {70, "android_jp", "jp", 70},
      {71, "ios_jp", "jp", 70},
      {72, "android_jp_test", "jp", 70},
      {73, "ios_jp_test", "jp", 70},
      {80, "android_kr_google", "kr", 80},
      {81, "android_taptap", "cn", 80},
      {82, "ios_kr", "kr", 80},
      {83, "android_kr_google_test", "kr", 80},
      {85, "ios_kr_test", "kr", 80},
      {99, "android_taptap", "cn", 25},
      {120, "android_taptap", "cn", 25},
  };
  for (const Case& each : cases) {
    engine::World world;
    engine::Options::Set("channelId", std::to_string(each.channel));
    EXPECT_EQ(ManagerCsv::CID(), each.channel);
    EXPECT_EQ(EnumName(ManagerCsv::sdkPlatform()), each.platform) << each.channel;
    EXPECT_EQ(EnumName(ManagerCsv::languageDefault()), each.language) << each.channel;
    EXPECT_EQ(ManagerCsv::channel_group(), each.group) << each.channel;
  }
}

TEST(EditionTest, ThePackageTellsTheChannelThatNobodyGave) {
  struct Case {
    const char *package, *given;
    int channel;
    const char* platform;
  } cases[] = {
      {"com.brevandor.zr.one.kr", "", 80, "android_kr_one"},
      {"com.brevandor.zr.google.kr", "0", 80, "android_kr_google"},
      {"com.brevandor.zr.apple", "-3", 22, "ios_taptap"},
      {"com.brevandor.zr.android.cn99", "", 99, "android_taptap"},
      {"com.brevandor.zr.one.kr", "83", 83, "android_kr_one_test"},
      {"org.example.kr.test", "", 83, "android_kr_one_test"},
      {"org.example.unknown", "", 25, "android_taptap"},
      {"", "", 25, "android_taptap"},
  };
  for (const Case& each : cases) {
    engine::World world;
    engine::Options::Set("packageId.kr.one.test", "org.example.kr.test");
    engine::Options::Set("packageId", each.package);
    engine::Options::Set("channelId", each.given);
    EXPECT_EQ(ManagerCsv::CID(), each.channel) << each.package;
    EXPECT_EQ(EnumName(ManagerCsv::sdkPlatform()), each.platform) << each.package;
  }
}

TEST(EditionTest, AChangeOfLanguageIsToldAndRemembered) {
  engine::World world;
  engine::Options::Set("channelId", "70");
  int told = 0;
  GUtilListener::addEventListener(ManagerCsv::LISTENER_CHANGE_LANGUAGE, [&](const GUtilListenerEvent&) { ++told; });
  ManagerCsv::SetLanguage(Language::jp);
  EXPECT_EQ(told, 0) << "it is the present one";
  ManagerCsv::SetLanguage(Language::kr);
  ManagerCsv::SetLanguage(Language::kr);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(ManagerCsv::language(), Language::kr);
  EXPECT_EQ(engine::Settings::GetInt("com.brevandor.language"), 3);
}

TEST(EditionTest, AStoredLanguageHoldsWhateverItIs) {
  engine::World world;
  engine::Settings::SetInt("com.brevandor.language", 9);
  EXPECT_EQ(static_cast<int>(ManagerCsv::language()), 9);
}

}  // namespace
}  // namespace Tolvane
