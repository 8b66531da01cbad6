#include "engine/ui/SystemFonts.h"

#include <cstdlib>
#include <filesystem>
#include <map>
#include <sstream>

#include "engine/files/Files.h"

namespace engine {
namespace {

using Index = std::map<std::string, std::filesystem::path, std::less<>>;

// File names to files, in all folders where the desktop standard lets fonts stand.
Index FindFonts() {
  std::string folders = "/usr/local/share:/usr/share";
  if (const char* set = std::getenv("XDG_DATA_DIRS"); set && *set) folders = set;
  if (const char* home = std::getenv("HOME")) folders = std::string(home) + "/.local/share:" + folders;

  Index fonts;
  std::istringstream list(folders);
  for (std::string folder; std::getline(list, folder, ':');) {
    std::error_code error;
    std::filesystem::recursive_directory_iterator file(
        folder + "/fonts", std::filesystem::directory_options::skip_permission_denied, error);
    for (; !error && file != std::filesystem::recursive_directory_iterator(); file.increment(error)) {
      fonts.emplace(file->path().filename().string(), file->path());
    }
  }
  return fonts;
}

}  // namespace

std::string ReadSystemFont(std::initializer_list<std::string_view> fileNames) {
  static const Index fonts = FindFonts();
  for (std::string_view name : fileNames) {
    auto font = fonts.find(name);
    if (font == fonts.end()) continue;
    if (std::optional<Bytes> bytes = Files::Read(font->second)) return std::move(*bytes);
  }
  return {};
}

}  // namespace engine
