#include "engine/files/Settings.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Signal.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Options.h"

namespace engine {
namespace {

class SettingsTest : public testing::Test {
 protected:
  SettingsTest() {
    Services::Reset();
    std::filesystem::create_directories(root_ + "/data!assets");
    Folders::Set({.data = root_ + "/data", .persistent = root_ + "/kept"});
  }
  ~SettingsTest() override {
    Services::Reset();
    Folders::Set({});
    std::filesystem::remove_all(root_);
  }

  const std::string root_ = testing::TempDir() + "settings-" + std::to_string(getpid());
  const std::string file_ = root_ + "/kept/settings.json";
};

TEST_F(SettingsTest, SurviveARestart) {
  Settings::SetInt("level", -7);
  Settings::SetFloat("volume", 0.8f);
  Settings::SetText("名", "a\"b\n");
  Settings::SetText("gone", "x");
  Settings::Remove("gone");
  Services::Reset();

  EXPECT_EQ(Settings::GetInt("level"), -7);
  EXPECT_EQ(Settings::GetFloat("volume"), 0.8f);
  EXPECT_EQ(Settings::GetText("名"), "a\"b\n");
  EXPECT_FALSE(Settings::Has("gone"));
  EXPECT_EQ(Settings::GetInt("gone", 3), 3);
  EXPECT_EQ(Settings::GetText("gone", "none"), "none");
}

TEST_F(SettingsTest, NumbersAndTextsStandForEachOther) {
  Settings::SetInt("int", 5);
  Settings::SetFloat("float", 0.8f);
  Settings::SetFloat("whole", 2);
  Settings::SetText("text", "12");
  Settings::SetText("word", "twelve");
  Settings::SetText("large", "2147483648");
  EXPECT_EQ(Settings::GetText("int"), "5");
  EXPECT_EQ(Settings::GetText("float"), "0.8");
  EXPECT_EQ(Settings::GetFloat("int"), 5);
  EXPECT_EQ(Settings::GetInt("whole"), 2);
  EXPECT_EQ(Settings::GetInt("text"), 12);
  for (const char* key : {"float", "word", "large"}) EXPECT_EQ(Settings::GetInt(key, -1), -1) << key;
}

TEST_F(SettingsTest, ADamagedFileIsPutAside) {
  Files::Write(file_, "{\"level\": 3");
  EXPECT_EQ(Settings::GetInt("level"), 0);
  Settings::SetInt("level", 4);
  Settings::Save();
  EXPECT_EQ(Files::Read(file_ + ".damaged"), "{\"level\": 3");
  Services::Reset();
  EXPECT_EQ(Settings::GetInt("level"), 4);
}

TEST_F(SettingsTest, OfOptionsTheLaterOneWins) {
  auto write = [](const std::string& file,
                  std::string_view text) {  // the installation's own folder is closed to Files::Write
    std::FILE* to = std::fopen(file.c_str(), "w");
    std::fwrite(text.data(), 1, text.size(), to);
    std::fclose(to);
  };
  write(root_ + "/data!assets/options.json",
        R"({"address": "shipped", "rate": 1.5, "id": 9007199254740993, "debug": false, "list": []})");
  Files::Write(root_ + "/kept/options.json", R"({"rate": "2.5", "debug": true})");

  EXPECT_EQ(Options::Text("address"), "shipped");
  EXPECT_EQ(Options::Text("id"), "9007199254740993");
  EXPECT_EQ(Options::Number("rate"), 2.5);
  EXPECT_TRUE(Options::Flag("debug"));
  EXPECT_FALSE(Options::Flag("none"));
  EXPECT_EQ(Options::Number("none", 7), 7);

  Options::Set("address", "typed");
  Options::Set("debug", "0");
  EXPECT_EQ(Options::Text("address"), "typed");
  EXPECT_FALSE(Options::Flag("debug"));
}

TEST_F(SettingsTest, OptionsAreNeverLogged) {
  std::string logged;
  Log::Lines() += [&](const LogLine& line) { logged += line.text; };
  Files::Write(root_ + "/kept/options.json", R"({"token": "hush", "salt": hush})");
  EXPECT_EQ(Options::Text("token"), "");
  EXPECT_TRUE(logged.starts_with(root_ + "/kept/options.json cannot be read")) << logged;
  EXPECT_EQ(logged.find("hush"), std::string::npos) << logged;
}

}  // namespace
}  // namespace engine
