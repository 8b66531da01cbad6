// Content files as their authors left them, with folders of single pictures seen as atlases, and notes as sounds.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

using Bytes = std::string;

class SourceFiles {
 public:
  explicit SourceFiles(const std::string& folder);

  const std::vector<std::string>& Names() const { return names_; }  // below the folder, sorted
  std::optional<Bytes> Read(const std::string& name);

 private:
  void AddAtlas(const std::string& name);
  void AddTone(const std::string& name);

  std::string folder_;
  std::vector<std::string> names_;
  std::map<std::string, std::function<Bytes()>> made_;  // what has no file of its own
};

}  // namespace engine
