// What the program logs while a test looks.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/core/Log.h"

namespace engine {

// Within one world: its end takes the log's listeners along.
class TestLog : public Object {
 public:
  TestLog();

  int Count(std::string_view text = "") const;  // lines with this in them
  std::string All() const;                      // one a line
  void Clear() { lines_.clear(); }

 private:
  void Add(const LogLine& line) { lines_.push_back(line.text); }
  std::vector<std::string> lines_;
};

}  // namespace engine
