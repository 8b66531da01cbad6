/*
 * Answers questions about a Linux machine from the kernel, the interface list and small files, and
 * passes wishes on to SDL and the desktop. Options can override what the machine would say about
 * the network and about opening pages. An address goes from OpenUrl to a spawned `xdg-open`, and a
 * detached thread waits for its exit code. Early and late failures end in the same signal, which
 * is posted to the main thread.
 */
#include "engine/native/Device.h"

#include <SDL2/SDL.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <thread>

#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"

extern char** environ;

namespace engine {
namespace {

// A stored id counts only if it has 32 characters, the length of an MD5 sum in hex. A missing,
// unreadable or cut-off file therefore leads to a new id, which is written back for the next
// start.
struct Installation {
  Installation() {
    std::string file = Files::PersistentPath() + "/device.id";
    if (Files::Exists(file)) id = Files::Read(file).value_or("");
    if (id.size() == 32) return;
    id = Md5Hex(RandomBytes(32));
    Files::Write(file, id);
  }
  std::string id;
};

utsname Kernel() {
  utsname kernel{};
  uname(&kernel);
  return kernel;
}

bool MayOpen(const std::string& url) {
  std::string lower = Text::Lower(url);
  return lower.starts_with("http://") || lower.starts_with("https://") || lower.starts_with("mailto:");
}

struct Opening {
  Signal<> failed;
};

// The desktop's opener says by its exit code that it found no program for the address, or that this did not start.
bool HasFailed(int status) { return WIFEXITED(status) && (WEXITSTATUS(status) == 3 || WEXITSTATUS(status) == 4); }

void TellThatNothingOpens() {
  MainThread::Post([] { Device::NothingOpens()(); });
}

// Whether there is a window system to ask.
bool HasDesktop() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

}  // namespace

std::string Device::UniqueId() { return Services::Get<Installation>().id; }

std::string Device::Model() {
  const std::string file = "/sys/class/dmi/id/product_name";
  std::string model = Files::Exists(file) ? Text::Trim(Files::Read(file).value_or("")) : "";
  return model.empty() ? Kernel().machine : model;
}

std::string Device::Name() { return Kernel().nodename; }
std::string Device::Kind() { return "Desktop"; }
std::string Device::System() { return fmt::format("{} {}", Kernel().sysname, Kernel().release); }
std::string Device::PackageId() { return Options::Text("packageId"); }
std::string Device::Version() { return Options::Text("version"); }
int Device::MemoryMegabytes() {
  // One factor is widened first, so that the product in bytes does not overflow where long has 32
  // bits: 4194304 pages of 4096 bytes, shifted down by 20, give 16384.
  return static_cast<int>(int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE) >> 20);
}

bool Device::Online() {
  if (!Options::Text("online").empty()) return Options::Flag("online");
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool online = false;
  for (const ifaddrs* at = all; at; at = at->ifa_next) {
    // An interface can have a null address. Loopback is left out below because it runs without any
    // network.
    bool hasAddress = at->ifa_addr && (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
    online |= hasAddress && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(all);
  return online;
}

Signal<>& Device::NothingOpens() { return Services::Get<Opening>().failed; }

bool Device::OpenUrl(const std::string& url) {
  if (!MayOpen(url)) {
    Log::Warning("only web and mail addresses can be opened");
    return false;
  }
  if (!Options::Text("opensPages").empty() && !Options::Flag("opensPages")) {
    TellThatNothingOpens();
    return false;
  }
  posix_spawn_file_actions_t silent;
  posix_spawn_file_actions_init(&silent);
  for (int stream : {0, 1, 2}) posix_spawn_file_actions_addopen(&silent, stream, "/dev/null", O_RDWR, 0);
  char program[] = "xdg-open";
  char* const arguments[] = {program, const_cast<char*>(url.c_str()), nullptr};
  pid_t opener = 0;
  int error = posix_spawnp(&opener, program, &silent, nullptr, arguments, environ);
  posix_spawn_file_actions_destroy(&silent);
  // posix_spawnp returns its error number instead of setting errno.
  if (error != 0) {
    Log::Info("the desktop's opener does not start: {}", std::strerror(error));
    TellThatNothingOpens();
    return false;
  }
  // Waiting here keeps OpenUrl from blocking and lets the ended child be cleared away. True from
  // OpenUrl thus means only that the opener started; a later failure shows in the signal alone.
  std::thread([opener] {
    int status = 0;
    waitpid(opener, &status, 0);  // it may stay as long as the browser does
    if (HasFailed(status)) TellThatNothingOpens();
  }).detach();
  return true;
}

void Device::SetClipboard(const std::string& text) {
  if (HasDesktop()) SDL_SetClipboardText(text.c_str());
}

void Device::KeepAwake(bool awake) {
  if (!HasDesktop()) return;
  if (awake)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

}  // namespace engine
