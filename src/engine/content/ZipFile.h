// The form of bundles: files in a zip, in memory.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct zip;

namespace engine {

using Bytes = std::string;

class ZipFile {
 public:
  static std::unique_ptr<ZipFile> Open(Bytes bytes);  // null if it is not a complete zip
  ~ZipFile();
  std::optional<Bytes> Read(const std::string& file) const;  // nullopt if missing or damaged

  // Equal files in equal order give equal bytes.
  static Bytes Write(const std::vector<std::pair<std::string, Bytes>>& files);

 private:
  ZipFile() = default;
  Bytes bytes_;  // what the library reads from, as long as it is open
  zip* zip_ = nullptr;
};

}  // namespace engine
