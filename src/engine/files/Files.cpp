#include "engine/files/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/files/Folders.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Places {
  std::string data, shipped, persistent, temporary;
};

std::string Absolute(const fs::path& path) {
  std::error_code error;
  std::string text = fs::absolute(path, error).lexically_normal().string();
  while (text.size() > 1 && text.back() == '/') text.pop_back();
  return text;
}

// A service may start the program without HOME.
std::string Home() {
  const char* home = std::getenv("HOME");
  if (home && *home == '/') return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : "";
}

fs::path UserData(const fs::path& program) {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data / program.filename();
  if (const std::string home = Home(); home.starts_with('/'))
    return fs::path(home) / ".local/share" / program.filename();
  return fs::temp_directory_path() / (program.filename().string() + "-" + std::to_string(getuid()));
}

Places Choose(const Folders& folders) {
  std::error_code error;
  fs::path program = fs::read_symlink("/proc/self/exe", error);
  Places places;
  places.data = Absolute(folders.data.empty() ? program.parent_path() / "data" : fs::path(folders.data));
  places.shipped = places.data + "!assets";
  places.persistent = Absolute(folders.persistent.empty() ? UserData(program) : fs::path(folders.persistent));
  places.temporary = folders.temporary.empty() ? places.persistent + "/temporary" : Absolute(folders.temporary);
  return places;
}

// Other threads read it, so it changes only in Folders::Set and is no service.
Places& Chosen() {
  static Places places = Choose({});
  return places;
}

// Where the path leads, links of its folder resolved; the last name is taken as it stands.
fs::path Resolved(const fs::path& path) {
  std::error_code error;
  fs::path plain = Absolute(path);
  return fs::weakly_canonical(plain.parent_path(), error) / plain.filename();
}

// Whether a resolved path lies in the folder; the folder itself does not.
bool Below(const fs::path& path, const std::string& folder) {
  std::error_code error;
  fs::path base = fs::weakly_canonical(Absolute(folder), error);
  auto [restOfBase, restOfPath] = std::mismatch(base.begin(), base.end(), path.begin(), path.end());
  return restOfBase == base.end() && restOfPath != path.end();
}

bool Failed(const char* what, const std::string& path) {
  Log::Error("cannot {} {}: {}", what, path, std::strerror(errno));
  return false;
}

// Makes the way free for a file that is to be written.
bool MayWrite(const std::string& file) {
  if (!Below(Resolved(file), Files::ShippedPath())) return Files::MakeFolder(fs::path(file).parent_path().string());
  errno = EROFS;
  return Failed("write", file);
}

// Where a file is written before it replaces the old one: beside it, so that one step can do that.
constexpr std::string_view kFresh = ".new-XXXXXX";

bool IsFresh(const fs::path& file) {
  const std::string name = file.filename();
  return name.size() == kFresh.size() && name.starts_with(kFresh.substr(0, kFresh.find('X')));
}

struct Descriptor {
  explicit Descriptor(int number) : number(number) {}
  ~Descriptor() {
    if (number >= 0) close(number);
  }
  int number;
};

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(written);
  }
  return true;
}

}  // namespace

void Folders::Set(const Folders& folders) { Chosen() = Choose(folders); }

void Folders::RemoveHalfWritten() {
  const auto anHourAgo = fs::file_time_type::clock::now() - std::chrono::hours(1);
  for (const std::string& folder : {Files::PersistentPath(), Files::TemporaryPath()}) {
    for (const std::string& file : Files::List(folder, "", true)) {
      std::error_code error;
      const fs::path path = fs::path(folder) / file;
      if (IsFresh(path) && fs::last_write_time(path, error) < anHourAgo && !error) fs::remove(path, error);
    }
  }
}

const std::string& Files::DataPath() { return Chosen().data; }
const std::string& Files::ShippedPath() { return Chosen().shipped; }
const std::string& Files::PersistentPath() { return Chosen().persistent; }
const std::string& Files::TemporaryPath() { return Chosen().temporary; }

std::optional<Bytes> Files::Read(const std::string& file) {
  Descriptor from(open(file.c_str(), O_RDONLY | O_CLOEXEC));
  Bytes bytes;
  struct stat about;
  if (from.number >= 0 && fstat(from.number, &about) == 0)
    bytes.resize(about.st_size + 1);  // one more, to meet the end
  size_t size = 0;
  while (from.number >= 0) {
    ssize_t count = read(from.number, bytes.data() + size, bytes.size() - size);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) break;
    size += count;
    if (count == 0) {
      bytes.resize(size);
      return bytes;
    }
    if (size == bytes.size()) bytes.resize(size * 2);
  }
  Failed("read", file);
  return std::nullopt;
}

SharedBytes Files::Map(const std::string& file) {
  Descriptor from(open(file.c_str(), O_RDONLY | O_CLOEXEC));
  struct stat about;
  void* place = MAP_FAILED;
  if (from.number >= 0 && fstat(from.number, &about) == 0)
    place = mmap(nullptr, about.st_size, PROT_READ, MAP_PRIVATE, from.number, 0);
  if (place == MAP_FAILED) {
    Failed("read", file);
    return nullptr;
  }
  const auto unmap = [](const std::string_view* bytes) {
    munmap(const_cast<char*>(bytes->data()), bytes->size());
    delete bytes;
  };
  return {new std::string_view(static_cast<const char*>(place), about.st_size), unmap};
}

bool Files::Write(const std::string& file, std::string_view bytes) {
  if (!MayWrite(file)) return false;
  std::string fresh = fs::path(file).parent_path() / kFresh;
  Descriptor to(mkostemp(fresh.data(), O_CLOEXEC));
  if (to.number < 0) return Failed("write", file);
  if (WriteAll(to.number, bytes) && fdatasync(to.number) == 0 && rename(fresh.c_str(), file.c_str()) == 0) return true;
  Failed("write", file);
  unlink(fresh.c_str());
  return false;
}

bool Files::Append(const std::string& file, std::string_view bytes) {
  if (!MayWrite(file)) return false;
  Descriptor to(open(file.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600));
  return (to.number >= 0 && WriteAll(to.number, bytes)) || Failed("write", file);
}

bool Files::Copy(const std::string& from, const std::string& to) {
  auto bytes = Read(from);
  return bytes && Write(to, *bytes);
}

bool Files::Delete(const std::string& path) {
  if (!Below(Resolved(path), PersistentPath()) && !Below(Resolved(path), TemporaryPath())) {
    errno = EPERM;
    return Failed("delete", path);
  }
  std::error_code error;
  fs::remove_all(Resolved(path), error);
  errno = error.value();
  return !error || Failed("delete", path);
}

bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  errno = error.value();
  return IsFolder(path) || Failed("make the folder", path);
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}

bool Files::IsFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

int64_t Files::Size(const std::string& file) {
  std::error_code error;
  auto size = fs::file_size(file, error);
  return error ? -1 : static_cast<int64_t>(size);
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view ending, bool deep) {
  std::vector<std::string> files;
  std::error_code error;
  fs::recursive_directory_iterator at(folder, fs::directory_options::skip_permission_denied, error), end;
  for (; !error && at != end; at.increment(error)) {
    if (!deep) at.disable_recursion_pending();
    std::string file = at->path().lexically_relative(folder).string();
    if (at->is_regular_file(error) && file.ends_with(ending)) files.push_back(std::move(file));
  }
  std::sort(files.begin(), files.end());
  return files;
}

// Without a link on the way, what has a name and no ".." cannot lead out. To resolve a path takes many times as long.
std::optional<std::string> Files::Inside(const std::string& folder, std::string_view relative) {
  auto isControl = [](unsigned char c) { return c < 0x20 || c == 0x7F; };
  if (folder.empty() || relative.starts_with('/') || std::any_of(relative.begin(), relative.end(), isControl))
    return std::nullopt;

  std::error_code error;
  fs::path path = folder;
  bool hasName = false, hasLink = false;
  for (const fs::path& part : fs::path(relative)) {
    path /= part;
    const fs::file_type type = fs::symlink_status(path, error).type();
    if (part == ".." || type == fs::file_type::none) return std::nullopt;  // none: no name for a file
    if (type == fs::file_type::symlink && !fs::exists(path, error)) return std::nullopt;
    hasName |= !part.empty() && part != ".";
    hasLink |= type == fs::file_type::symlink;
  }
  if (!hasName || (hasLink && !Below(fs::weakly_canonical(path, error), folder))) return std::nullopt;
  return path.string();
}

std::optional<std::string> Files::InOwnFolders(std::string_view path) {
  for (const std::string& folder : {PersistentPath(), ShippedPath(), DataPath(), TemporaryPath()}) {
    if (path.starts_with(folder + "/")) return Inside(folder, path.substr(folder.size() + 1));
  }
  return std::nullopt;
}

}  // namespace engine
