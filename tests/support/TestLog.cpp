#include "support/TestLog.h"

#include <algorithm>

#include "engine/base/Signal.h"

namespace engine {

TestLog::TestLog() { Log::Lines() += {this, &TestLog::Add}; }

int TestLog::Count(std::string_view text) const {
  return static_cast<int>(
      std::ranges::count_if(lines_, [&](const std::string& line) { return line.find(text) != line.npos; }));
}

std::string TestLog::All() const {
  std::string all;
  for (const std::string& line : lines_) all += line + "\n";
  return all;
}

}  // namespace engine
