// What names inside a content file mean while it is read, and where its faults are told. The content module makes one;
// without any, references and assets cannot be read and unknown members are skipped in silence.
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

  virtual Ref<Object> FindObject(std::string_view path, const char* typeName) = 0;          // of the tree that is read, or a template
  virtual std::shared_ptr<void> FindAsset(std::string_view path, const char* typeName) = 0;
  virtual void Complain(const std::string& fault) = 0;  // one log line with file and place

  // The members on the way to what is read at the moment.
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
