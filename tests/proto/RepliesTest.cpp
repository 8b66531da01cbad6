// The replies for playing without a server, as the build makes them of content/offline.
#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/base/Text.h"
#include "proto/Reading.h"
#include "proto/basket.pb.h"
#include "proto/story.pb.h"
#include "proto/timer.pb.h"

namespace {

namespace fs = std::filesystem;

const fs::path kBuild = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
const fs::path kReplies = kBuild / "offline";

std::string Read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  EXPECT_TRUE(stream) << file;
  return {std::istreambuf_iterator<char>(stream), {}};
}

TEST(Replies, TheIndexNamesEveryReply) {
  std::set<std::string> named{"Offline.csv", "Chat.json"}, present;
  auto lines = engine::Text::Split(Read(kReplies / "Offline.csv"), "\n");
  ASSERT_EQ(lines[0], "id,val,tag,url,once");
  for (size_t line = 3; line < lines.size(); ++line) {
    if (lines[line].empty()) continue;
    auto cells = engine::Text::Split(lines[line], ",");
    ASSERT_GE(cells.size(), 4u) << lines[line];
    for (const std::string& file : engine::Text::Split(cells[3], "|")) named.insert(file);
  }
  named.erase("");
  for (const auto& file : fs::directory_iterator(kReplies)) {
    const bool isTranslated = file.path().stem().has_extension();
    if (!isTranslated) present.insert(file.path().filename());
  }
  EXPECT_EQ(named, present);
}

TEST(Replies, TextBecomesTheServersBytes) {
  EXPECT_EQ(proto::Parse<timermod::SyncTime>(Read(kReplies / "GetServerTime.pb")).time(), 1767240000);

  auto story = proto::Parse<storymod::Story>(Read(kReplies / "GetStoryInfo.pb"));
  auto groups = proto::Entries(story.storygroup());
  ASSERT_GE(groups.size(), 2u);
  EXPECT_GT(groups.begin()->first, std::next(groups.begin())->first) << "the order of the text, not of the keys";

  auto basket = proto::Parse<combatmod::Basket>(Read(kReplies / "GetMobInfoLogic.pb"));
  ASSERT_GE(basket.mobinfos_size(), 1);
  EXPECT_EQ(basket.mobinfos(0).mobtypeinfonormal(), basket.mobtypeinfos(0).id());
  EXPECT_EQ(basket.mobtypeinfos(0).mobspell1(), basket.spellinfos(0).id());
}

TEST(Replies, AMistakeIsToldWithFileAndLine) {
  const fs::path encode = kBuild.parent_path().parent_path() / "src/proto/encode-reply";
  const fs::path text = kBuild / "tests/Mistake.txtpb", bytes = kBuild / "tests/Mistake.pb";
  const std::pair<const char*, const char*> cases[] = {
      {"# proto-message: levelmod.Chap\nID: 5\nLevel { ID: 6 }\n",
       ":3:7: Message type \"levelmod.Chap\" has no field named \"Level\"."},
      {"# proto-message: levelmod.Chapter\n", ":1: no such message: levelmod.Chapter"},
      {"ID: 5\n", ":1: the first line must name the message"},
  };
  for (const auto& [content, expected] : cases) {
    std::ofstream(text) << content;
    std::string told;
    FILE* run = popen((encode.string() + " " + text.string() + " " + bytes.string() + " 2>&1").c_str(), "r");
    for (std::array<char, 256> part; std::fgets(part.data(), part.size(), run);) told += part.data();
    EXPECT_NE(pclose(run), 0) << "the build goes on";
    EXPECT_NE(told.find(text.string() + expected), std::string::npos) << told;
    EXPECT_FALSE(fs::exists(bytes));
  }
}

}  // namespace
