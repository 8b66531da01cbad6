#include "engine/files/Files.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/files/Folders.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

class FilesTest : public testing::Test {
 protected:
  FilesTest() {
    fs::create_directories(root_);
    Folders::Set({.data = root_ + "/data/", .persistent = root_ + "/kept"});
  }
  ~FilesTest() override {
    Folders::Set({});
    fs::remove_all(root_);
  }
  std::string Kept(const std::string& name) { return Files::PersistentPath() + "/" + name; }

  const std::string root_ = testing::TempDir() + "files-" + std::to_string(getpid());
};

TEST_F(FilesTest, KnowsItsFolders) {
  EXPECT_EQ(Files::DataPath(), root_ + "/data");
  EXPECT_EQ(Files::ShippedPath(), root_ + "/data!assets");
  EXPECT_EQ(Files::PersistentPath(), root_ + "/kept");
  EXPECT_EQ(Files::TemporaryPath(), root_ + "/kept/temporary");
}

TEST_F(FilesTest, EachUserHasAFolderAlsoWithoutHome) {
  const std::string home = getenv("HOME") ? getenv("HOME") : "";
  unsetenv("HOME");
  Folders::Set({});
  if (!home.empty()) setenv("HOME", home.c_str(), 1);
  EXPECT_TRUE(Files::PersistentPath().starts_with(getpwuid(getuid())->pw_dir)) << Files::PersistentPath();
}

TEST_F(FilesTest, AMappedFileStaysAsItWasWhenItIsReplaced) {
  const std::string file = Kept("bundle.ab");
  ASSERT_TRUE(Files::Write(file, "old"));
  const SharedBytes bytes = Files::Map(file);
  ASSERT_TRUE(Files::Write(file, "new and longer"));
  EXPECT_EQ(*bytes, "old");
  EXPECT_EQ(*Files::Map(file), "new and longer");
  EXPECT_FALSE(Files::Map(Kept("missing.ab")));
}

TEST_F(FilesTest, WritesAndReadsBack) {
  const std::string file = Kept("a/b/c.bin"), bytes("\0x\n\xFF", 4);
  EXPECT_TRUE(Files::Write(file, bytes));
  EXPECT_EQ(Files::Read(file), bytes);
  EXPECT_EQ(fs::status(file).permissions(), fs::perms(0600));
  EXPECT_TRUE(Files::Append(file, "more"));
  EXPECT_EQ(Files::Size(file), 8);
  EXPECT_TRUE(Files::Copy(file, Kept("d.bin")));
  EXPECT_EQ(Files::Read(Kept("d.bin")), bytes + "more");
  EXPECT_TRUE(Files::Write(Kept("d.bin"), ""));
  EXPECT_EQ(Files::Read(Kept("d.bin")), "");
  EXPECT_EQ(Files::List(Files::PersistentPath()), (std::vector<std::string>{"d.bin"}));
  EXPECT_EQ(Files::List(Files::PersistentPath(), ".bin", true), (std::vector<std::string>{"a/b/c.bin", "d.bin"}));
  EXPECT_TRUE(Files::List(Files::PersistentPath(), ".txt", true).empty());

  EXPECT_FALSE(Files::Read(Kept("none")));
  EXPECT_FALSE(Files::Read(Files::PersistentPath()));
  EXPECT_FALSE(Files::Copy(Kept("none"), Kept("d.bin")));
  EXPECT_EQ(Files::Size(Kept("none")), -1);
  EXPECT_FALSE(Files::Read("/proc/meminfo")->empty()) << "files that tell no size";
  EXPECT_FALSE(Files::Write(Files::ShippedPath() + "/x", "")) << "it is read-only";
}

// In a process of its own, for which the disk is full after 1000 bytes: the write fails, or the process dies in it.
int StatusOfLargeWrite(const std::string& file, bool dies) {
  pid_t child = fork();
  if (child == 0) {
    rlimit small{1000, 1000};
    setrlimit(RLIMIT_FSIZE, &small);
    std::signal(SIGXFSZ, dies ? SIG_DFL : SIG_IGN);
    _exit(Files::Write(file, std::string(5000, 'x')));
  }
  int status = -1;
  waitpid(child, &status, 0);
  return status;
}

TEST_F(FilesTest, AWriteCutShortLeavesTheOldFile) {
  ASSERT_TRUE(Files::Write(Kept("score"), "old"));
  EXPECT_EQ(StatusOfLargeWrite(Kept("score"), false), 0) << "it answers that it failed";
  EXPECT_EQ(Files::Read(Kept("score")), "old");
  EXPECT_EQ(Files::List(Files::PersistentPath()).size(), 1u) << "nothing half written stays";

  EXPECT_TRUE(WIFSIGNALED(StatusOfLargeWrite(Kept("score"), true)));
  EXPECT_EQ(Files::Read(Kept("score")), "old");
}

TEST_F(FilesTest, SweepsWhatAKillLeftAnHourAgo) {
  ASSERT_TRUE(WIFSIGNALED(StatusOfLargeWrite(Kept("deep/score"), true)));
  ASSERT_TRUE(Files::Write(Kept("deep/.new-year"), "a file of its own"));
  const auto kept = [] { return Files::List(Files::PersistentPath(), "", true); };
  ASSERT_EQ(kept().size(), 2u);
  Folders::RemoveHalfWritten();
  EXPECT_EQ(kept().size(), 2u) << "another run may still be writing it";

  for (const std::string& file : kept())
    fs::last_write_time(Kept(file), fs::file_time_type::clock::now() - std::chrono::minutes(61));
  Folders::RemoveHalfWritten();
  EXPECT_EQ(kept(), std::vector<std::string>{"deep/.new-year"});
}

TEST_F(FilesTest, DeletesOnlyWhatIsItsOwn) {
  ASSERT_TRUE(Files::Write(Kept("a/b"), "x"));
  ASSERT_TRUE(Files::Write(root_ + "/outside", "x"));
  fs::create_directory_symlink(root_, Kept("link"));

  for (auto path : {root_ + "/outside", Kept("../outside"), Kept("link/outside"), Files::PersistentPath(),
                    std::string("/"), std::string()}) {
    EXPECT_FALSE(Files::Delete(path)) << path;
  }
  EXPECT_TRUE(Files::Delete(Kept("link"))) << "the link, not what it names";
  EXPECT_TRUE(Files::Exists(root_ + "/outside"));
  EXPECT_TRUE(Files::Delete(Kept("a")));
  EXPECT_FALSE(Files::Exists(Kept("a")));
  EXPECT_TRUE(Files::Delete(Kept("a"))) << "nothing is there, as wished";
}

TEST_F(FilesTest, KeepsNamesFromOutsideInside) {
  const std::string folder = Files::PersistentPath();
  ASSERT_TRUE(Files::Write(Kept("deep/file"), "x"));
  fs::create_directory_symlink(root_, Kept("out"));
  fs::create_symlink(root_ + "/missing", Kept("dangling"));
  fs::create_directory_symlink(Kept("deep"), Kept("in"));

  for (std::string name : {"a.txt", "deep/file", "new/er.txt", "a..b", "in/file", "./a", "英雄.json", "a\\b"}) {
    EXPECT_EQ(Files::Inside(folder, name), folder + "/" + name);
  }
  for (std::string name :
       {"", ".", "..", "../a", "a/../../b", "deep/..", "/etc/passwd", "a\nb", "a\x7F", "out/a", "out", "dangling"}) {
    EXPECT_FALSE(Files::Inside(folder, name)) << name;
  }
  EXPECT_FALSE(Files::Inside(folder, std::string_view("a\0b", 3)));
  EXPECT_FALSE(Files::Inside(folder, std::string(300, 'x')));
  EXPECT_FALSE(Files::Inside("", "etc/passwd"));
}

}  // namespace
}  // namespace engine
