#include "features/guide/lesson/Holds.h"

#include <utility>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {
namespace {

struct Held {
  std::vector<Holds::Release> releases;
};
std::vector<Holds::Release>& All() { return engine::Services::Get<Held>().releases; }

}  // namespace

void Holds::Add(Release release) { All().push_back(release); }

void Holds::Remove(Release release) {
  const auto latest = std::ranges::find(All().rbegin(), All().rend(), release);
  if (latest != All().rend()) All().erase(std::next(latest).base());
}

void Holds::GiveBack() {
  for (const Release release : std::exchange(All(), {})) release();
}

}  // namespace Tolvane::Mirel::Guide
