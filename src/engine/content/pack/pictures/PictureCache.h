// Keeps what the packer has drawn from one run to the next.
#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace engine {

// An entry's key is a digest of everything that went into it, so an entry is never out of date. The cache only saves
// time: a missing, damaged or unwritable entry is drawn again.
class PictureCache {
 public:
  explicit PictureCache(std::string folder) : folder_(std::move(folder)) {}  // made at the first write

  // Any thread.
  std::optional<std::string> Read(const std::string& key) const;
  void Write(const std::string& key, std::string_view bytes) const;

  void Keep(const std::string& key) { kept_.insert(key); }
  void RemoveUnkept() const;

 private:
  std::string PathOf(const std::string& key) const;

  std::string folder_;
  std::set<std::string> kept_;
};

}  // namespace engine
