#include "engine/core/LogOnce.h"

#include <unordered_set>

#include "engine/core/Log.h"
#include "engine/core/Services.h"

namespace engine {
namespace {

struct Logged {
  std::unordered_set<std::string> texts;
};

}  // namespace

void LogOnce(std::string text) {
  if (Services::Get<Logged>().texts.insert(text).second) Log::Warning("{}", text);
}

}  // namespace engine
