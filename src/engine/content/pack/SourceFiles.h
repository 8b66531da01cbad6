// Content files as their authors left them, with folders of sprites seen as atlases, lines as pictures, notes as
// sounds.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

using Bytes = std::string;

class Pictures;

class SourceFiles {
 public:
  SourceFiles(const std::string& content, const std::string& folder, Pictures& pictures);

  const std::vector<std::string>& Names() const { return names_; }  // below the folder, sorted
  std::optional<Bytes> Read(const std::string& name);

 private:
  void AddAtlas(const std::string& name);
  void AddPicture(const std::string& name);
  void AddTone(const std::string& name);

  std::string title_;  // the folder below the content, for faults
  std::string folder_;
  Pictures& pictures_;
  std::vector<std::string> names_;
  std::map<std::string, std::function<Bytes()>> made_;  // what has no file of its own
};

}  // namespace engine
