#include "ui/widgets/touch/retired/TouchHelpers.h"

#include "core/GlobalObjects.h"
#include "engine/animation/Animator.h"
#include "engine/core/Services.h"
#include "ui/widgets/touch/retired/HeroId.h"

namespace Tolvane {
namespace {

constexpr float kFlickPixels = 0.5f;
constexpr Vec2 kFirstPagePosition{139, 101};
constexpr float kSlideRate = 5;  // shares of the remaining way a second

struct NamedRects {
  std::unordered_map<std::string, Ref<FocusableRect>> rects;
};

}  // namespace

namespace Frameworks::UI::Utils {

void ButtonEffect::Play(const std::string& stateName) {
  if (animator) animator->Play(stateName);
}

void ButtonEffect::Awake() {
  if (!animator) animator = Owner()->Get<engine::Animator>();
}

void ButtonEffect::Describe(engine::TypeInfo<ButtonEffect>& type) {
  OPTIONALS(animator);
  METHODS(Press, Normal, Play);
}

}  // namespace Frameworks::UI::Utils

void DragMove::OnDrag(Vec2 pixels) {
  if (std::exchange(isTouch_, true) || std::abs(pixels.x) <= kFlickPixels) return;
  flick_ = pixels.x < 0 ? 1 : -1;
}

void DragMove::OnPress(bool) {
  int& page = GlobalObjects::list_current_index();
  page = std::clamp(page + std::exchange(flick_, 0), 0, GlobalObjects::list_count - 1);
  isTouch_ = false;
}

void DragMove::Update() {
  const float shift = GlobalObjects::list_current_index() * GlobalObjects::list_offset;
  const Vec3 place(kFirstPagePosition.x - shift, kFirstPagePosition.y, 0);
  dragPanel->SetLocalPosition(engine::Lerp(dragPanel->LocalPosition(), place, kSlideRate * engine::Time::Delta()));
}

void DragMove::Describe(engine::TypeInfo<DragMove>& type) { FIELDS(dragPanel); }

void FocusableRect::RegRect(Ref<FocusableRect> rect) {
  Ref<FocusableRect>& holder = engine::Services::Get<NamedRects>().rects[rect->Owner()->Name()];
  if (!holder) holder = rect;
}

Ref<FocusableRect> FocusableRect::GetObject(const std::string& name) {
  const auto& rects = engine::Services::Get<NamedRects>().rects;
  const auto found = rects.find(name);
  return found == rects.end() ? nullptr : found->second;
}

void CheckBox::Check() {
  const std::array boxes{box1, box2, box3, box4};
  const auto empty =
      std::ranges::find_if(boxes, [](const Ref<SceneObject>& box) { return box->Get<HeroId>()->heroId.empty(); });
  if (empty == boxes.end()) return;
  const std::array flags{&isBox1, &isBox2, &isBox3, &isBox4};
  for (bool* flag : flags) *flag = flag == flags[empty - boxes.begin()];
}

void CheckBox::Describe(engine::TypeInfo<CheckBox>& type) {
  FIELDS(box1, box2, box3, box4, isBox1, isBox2, isBox3, isBox4);
  METHODS(Check);
}

}  // namespace Tolvane
