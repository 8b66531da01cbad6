// Resolves the names in a content file while it is read, and receives its faults. The content module provides it;
// without one, references and assets cannot be read and unknown members are skipped silently.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class ReadScope {
 public:
  ReadScope() : outer_(current_) { current_ = this; }
  virtual ~ReadScope() { current_ = outer_; }
  ReadScope(const ReadScope&) = delete;
  static ReadScope* Current() { return current_; }

  // Searches the tree being read, or loads a template.
  virtual Ref<Object> FindObject(std::string_view path, const char* typeName) = 0;
  virtual std::shared_ptr<void> FindAsset(std::string_view path, const char* typeName) = 0;
  virtual void Complain(const std::string& fault) = 0;  // Logs one line with the file and the position.

  // One member of the path to the value being read.
  struct Step {
    explicit Step(std::string_view name) : scope(current_) {
      if (scope) scope->place.push_back(name);
    }
    ~Step() {
      if (scope) scope->place.pop_back();
    }
    ReadScope* const scope;
  };
  std::vector<std::string_view> place;

 private:
  ReadScope* const outer_;
  static ReadScope* current_;
};

}  // namespace engine
