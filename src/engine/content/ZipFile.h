// The form of bundles: files in a zip, in memory.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/files/Files.h"

struct zip;

namespace engine {

class ZipFile {
 public:
  // Null if it is not a complete zip.
  static std::unique_ptr<ZipFile> Open(Bytes bytes);
  static std::unique_ptr<ZipFile> Open(SharedBytes bytes);
  ~ZipFile();
  std::optional<Bytes> Read(const std::string& file) const;  // nullopt if missing or damaged

  // Equal files in equal order give equal bytes.
  static Bytes Write(const std::vector<std::pair<std::string, Bytes>>& files);

 private:
  ZipFile() = default;
  SharedBytes bytes_;  // what the library reads from, as long as it is open
  zip* zip_ = nullptr;
};

}  // namespace engine
