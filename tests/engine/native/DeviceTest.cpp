/*
 * Checks what the engine tells about the machine and how it hands addresses to the desktop. The
 * fixture gives each run its own persistent folder and resets the services around it, so no id is
 * carried in from elsewhere. The tests on opening pages put a script named xdg-open in that folder
 * and point PATH at it, then restore PATH.
 */
#include "engine/native/Device.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/app/World.h"
#include "engine/core/Services.h"
#include "engine/files/Folders.h"
#include "engine/files/Options.h"

namespace engine {
namespace {

class DeviceTest : public testing::Test {
 protected:
  DeviceTest() {
    Services::Reset();
    std::filesystem::create_directories(root_);
    Folders::Set({.persistent = root_});
  }
  ~DeviceTest() override {
    Services::Reset();
    Folders::Set({});
    std::filesystem::remove_all(root_);
  }
  // The process id keeps test processes that run side by side out of each other's folder.
  const std::string root_ = testing::TempDir() + "device-" + std::to_string(getpid());
};

TEST_F(DeviceTest, KeepsItsId) {
  std::string id = Device::UniqueId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(id.find_first_not_of("0123456789abcdef"), std::string::npos);
  // After the reset the id can only come from the file; once that is removed as well, a new one is
  // drawn.
  Services::Reset();
  EXPECT_EQ(Device::UniqueId(), id);

  Services::Reset();
  std::filesystem::remove(root_ + "/device.id");
  EXPECT_NE(Device::UniqueId(), id);
}

TEST_F(DeviceTest, KnowsTheMachine) {
  EXPECT_GT(Device::MemoryMegabytes(), 0);
  for (const std::string& text : {Device::Model(), Device::Name(), Device::Kind(), Device::System()})
    EXPECT_NE(text, "");
  Options::Set("packageId", "com.example.game");
  EXPECT_EQ(Device::PackageId(), "com.example.game");
  Options::Set("online", "false");
  EXPECT_FALSE(Device::Online());
  Options::Set("online", "true");
  EXPECT_TRUE(Device::Online());
}

// In place of the desktop's opener stands a script that tells its arguments through a pipe.
TEST_F(DeviceTest, OpensAddressesAsOneArgument) {
  const std::string pipe = root_ + "/pipe", script = root_ + "/xdg-open", path = std::getenv("PATH");
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  std::ofstream(script) << "#!/bin/sh\nprintf '%s|' \"$#\" \"$@\" > '" << pipe << "'\n";
  std::filesystem::permissions(script, std::filesystem::perms(0700));
  // Opened without blocking, since no writer exists yet and a plain open would wait for one. The
  // script in turn needs this reader before it can write.
  int told = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  setenv("PATH", (root_ + ":" + path).c_str(), 1);

  for (const char* url : {"file:///etc/passwd", "javascript:alert(1)", "-h", "", "httpx://a", "mail@example.com"}) {
    EXPECT_FALSE(Device::OpenUrl(url)) << url;
  }
  // A scheme in capitals counts too. The quotes, $(id), & and space must arrive unchanged in a
  // single argument, which the leading "1|" confirms.
  EXPECT_TRUE(Device::OpenUrl("HTTPS://example.com/?q='\";$(id)&x y"));
  setenv("PATH", path.c_str(), 1);

  pollfd ready{told, POLLIN, 0};
  ASSERT_EQ(poll(&ready, 1, 20'000), 1);
  char text[200] = {};
  EXPECT_GT(read(told, text, sizeof text - 1), 0);
  close(told);
  EXPECT_STREQ(text, "1|HTTPS://example.com/?q='\";$(id)&x y|");
}

// The desktop's opener is missing, finds no browser, or hands the page to one.
TEST_F(DeviceTest, TellsWhenNothingOpensAPage) {
  const std::string script = root_ + "/xdg-open", path = std::getenv("PATH");
  // The empty case comes first because the later ones leave their script in the folder.
  const std::pair<const char*, int> cases[] = {{"", 1}, {"#!/bin/sh\nexit 3\n", 1}, {"#!/bin/sh\nexit 0\n", 0}};
  for (const auto& [text, expected] : cases) {
    World world;
    int told = 0;
    Device::NothingOpens() += [&] { ++told; };
    if (*text) std::ofstream(script) << text;
    if (*text) std::filesystem::permissions(script, std::filesystem::perms(0700));
    // PATH holds nothing but the test's folder, so an opener installed on the machine is not
    // found.
    setenv("PATH", root_.c_str(), 1);
    Device::OpenUrl("https://example.com");
    setenv("PATH", path.c_str(), 1);
    for (int i = 0; i < 200 && told == 0; ++i) {
      // An expected call gets up to 200 * 10 ms = 2 s; where none is due, 0.2 s of silence is
      // enough.
      usleep(expected ? 10'000 : 1'000);
      world.Steps(1);
    }
    EXPECT_EQ(told, expected) << text;
  }
}

}  // namespace
}  // namespace engine
