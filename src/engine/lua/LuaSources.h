// Where script files are found.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Bundle;

class LuaSources {
 public:
  void Add(std::string key, std::shared_ptr<Bundle> bundle);
  void AddFolder(std::string path) { folders_.push_back(std::move(path)); }

  std::optional<std::string> Find(std::string_view file) const;  // its text

 private:
  // One key may have several bundles. Their shared ownership keeps each bundle alive for as long
  // as it is listed here, whoever else lets go of it.
  std::map<std::string, std::vector<std::shared_ptr<Bundle>>> bundles_;
  std::vector<std::string> folders_;
};

}  // namespace engine
