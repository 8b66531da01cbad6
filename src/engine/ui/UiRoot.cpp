#include "engine/ui/UiRoot.h"

#include "engine/core/Services.h"
#include "engine/input/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

constexpr int kDesignWidth = 1334, kDesignHeight = 750;
constexpr float kDesignAspect = 1.7786666f;

struct Roots {
  std::vector<Ref<UiRoot>> all;
};

int RoundedUp(int64_t dividend, int divisor) { return static_cast<int>((dividend + divisor - 1) / divisor); }

}  // namespace

UiUnits ScreenUnits() {
  int width = std::max(1, Screen::Width()), height = std::max(1, Screen::Height());
  UiUnits units{kDesignWidth, kDesignHeight, 0};
  if (static_cast<float>(width) / height >= kDesignAspect)
    units.width = RoundedUp(int64_t{kDesignHeight} * width, height);
  else
    units.height = RoundedUp(int64_t{kDesignWidth} * height, width);
  units.perPixel = static_cast<float>(units.height) / height;
  return units;
}

const std::vector<Ref<UiRoot>>& UiRoot::All() {
  auto& all = Services::Get<Roots>().all;
  std::erase_if(all, [](const Ref<UiRoot>& root) { return !root; });
  return all;
}

int UiRoot::ManualWidth() const { return kDesignWidth; }
int UiRoot::ActiveWidth() const { return ScreenUnits().width; }
int UiRoot::ActiveHeight() const { return ScreenUnits().height; }

void UiRoot::Awake() { Services::Get<Roots>().all.push_back(this); }
void UiRoot::OnEnable() { FitScreen(); }

void UiRoot::FitScreen() {
  float scale = 2.0f / ActiveHeight();
  Vec3 wanted(scale, scale, scale);
  if (Owner()->LocalScale() != wanted) Owner()->SetLocalScale(wanted);
}

void UiRoot::Describe(TypeInfo<UiRoot>& type) {
  type.Property("manualWidth", &UiRoot::ManualWidth, nullptr);
  type.Property("activeWidth", &UiRoot::ActiveWidth, nullptr);
  type.Property("activeHeight", &UiRoot::ActiveHeight, nullptr);
}

}  // namespace engine
