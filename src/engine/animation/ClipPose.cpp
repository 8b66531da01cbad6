#include "engine/animation/ClipPose.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipTrack.h"
#include "engine/core/LogOnce.h"
#include "engine/math/Shapes.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// How a field takes the numbers of its track.
enum class Form {
  Steps,
  Flag,
  Real,
  Whole,
  Vector2,
  Vector3,
  Vector4,
  Tint,
  Area,
  Turn,
  Position,
  Rotation,
  Scale,
  Active
};

constexpr struct {
  std::string_view field;
  Form form;
} kObjectFields[] = {
    {"position", Form::Position}, {"rotation", Form::Rotation}, {"scale", Form::Scale}, {"active", Form::Active}};

Form FormOf(const Value& present) {
  if (present.Is<bool>()) return Form::Flag;
  if (present.Is<float>() || present.Is<double>()) return Form::Real;
  if (present.Is<int32_t>() || present.Is<int64_t>()) return Form::Whole;
  if (present.Is<Vec2>()) return Form::Vector2;
  if (present.Is<Vec3>()) return Form::Vector3;
  if (present.Is<Vec4>()) return Form::Vector4;
  if (present.Is<Color>()) return Form::Tint;
  if (present.Is<Rect>()) return Form::Area;
  if (present.Is<Quat>()) return Form::Turn;
  return Form::Steps;
}

bool HasSteps(Form form) { return form == Form::Steps || form == Form::Flag || form == Form::Active; }
bool IsTurn(Form form) { return form == Form::Turn || form == Form::Rotation; }

Vec4 Pack(Quat turn) { return {turn.x, turn.y, turn.z, turn.w}; }
Quat Turn(Vec4 value) { return Quat(value.w, value.x, value.y, value.z); }

Vec4 Pack(const Value& value, Form form) {
  switch (form) {
    case Form::Real:
      return {value.Is<float>() ? value.As<float>() : static_cast<float>(value.As<double>()), 0, 0, 0};
    case Form::Whole:
      return {value.Is<int32_t>() ? value.As<int32_t>() : static_cast<float>(value.As<int64_t>()), 0, 0, 0};
    case Form::Vector2:
      return {value.As<Vec2>(), 0, 0};
    case Form::Vector3:
      return {value.As<Vec3>(), 0};
    case Form::Vector4:
      return value.As<Vec4>();
    case Form::Tint: {
      Color c = value.As<Color>();
      return {c.r, c.g, c.b, c.a};
    }
    case Form::Area: {
      Rect r = value.As<Rect>();
      return {r.x, r.y, r.width, r.height};
    }
    case Form::Turn:
      return Pack(value.As<Quat>());
    default:
      return {};
  }
}

Value Unpack(Vec4 value, Form form) {
  switch (form) {
    case Form::Real:
      return value.x;
    case Form::Whole:
      return RoundEven(value.x);
    case Form::Vector2:
      return Vec2(value);
    case Form::Vector3:
      return Vec3(value);
    case Form::Vector4:
      return value;
    case Form::Tint:
      return Color{value.x, value.y, value.z, value.w};
    case Form::Area:
      return Rect{value.x, value.y, value.z, value.w};
    case Form::Turn:
      return Turn(value);
    default:
      return {};
  }
}

}  // namespace

struct ClipPose::Part {
  const ClipTrack* track = nullptr;
  Form form = Form::Steps;
  Ref<SceneObject> object;
  Ref<Component> component;  // none for the object's own fields
  const TypeMember* member = nullptr;

  Vec4 kept{0, 0, 0, 0};
  int shownStep = -1;

  bool Find(const AnimationClip& clip, const Ref<SceneObject>& root);
  Vec4 Present() const;
  void Show(Vec4 value) const;
  void ShowStep(int step);
};

ClipPose::ClipPose(Asset<AnimationClip> clip, Ref<SceneObject> root) : clip_(std::move(clip)) {
  parts_.reserve(clip_->Tracks().size());
  for (const ClipTrack& track : clip_->Tracks()) {
    Part part{&track};
    if (part.Find(*clip_, root)) parts_.push_back(std::move(part));
  }
}

ClipPose::~ClipPose() = default;

void ClipPose::Begin() {
  for (Part& part : parts_) {
    part.shownStep = -1;
    if (part.object) part.kept = part.Present();
  }
}

void ClipPose::Show(float time, float share) {
  for (Part& part : parts_) {
    if (!part.object || (part.member && !part.component)) continue;
    const ClipKeys& keys = part.track->keys;
    if (HasSteps(part.form)) {
      part.ShowStep(keys.StepAt(time));
      continue;
    }
    Vec4 value{0, 0, 0, part.form == Form::Tint ? 1 : 0};
    for (size_t i = 0; i < keys.numbers.size(); ++i) value[static_cast<int>(i)] = keys.numbers[i].At(time);
    if (IsTurn(part.form)) value = Pack(Euler(Vec3(value)));
    if (share < 1)
      value = IsTurn(part.form) ? Pack(Slerp(Turn(part.kept), Turn(value), share))
                                : part.kept + (value - part.kept) * share;
    part.Show(value);
  }
}

// Names become pointers. What is missing is told once and left out.
bool ClipPose::Part::Find(const AnimationClip& clip, const Ref<SceneObject>& root) {
  object = track->at.empty() || track->at == "." ? root : root->FindChild(track->at);
  if (!object) {
    LogOnce("animation clip {}: there is no \"{}\" below {}", clip.Name(), track->at, root->Name());
    return false;
  }

  if (track->type.empty()) {
    for (const auto& own : kObjectFields) {
      if (own.field == track->field) {
        form = own.form;
        return !track->keys.steps.empty();
      }
    }
    LogOnce("animation clip {}: an object has no field \"{}\"", clip.Name(), track->field);
    return false;
  }

  const Type* wanted = TypeRegistry::Instance().Find(track->type);
  for (const auto& each : object->Components()) {
    const Type* type = TypeRegistry::Instance().Of(typeid(*each));
    if (!wanted || !type || !type->Is(*wanted)) continue;
    component = each;
    member = type->Find(track->field);
    break;
  }
  if (!member || !member->IsField()) {
    LogOnce("animation clip {}: \"{}\" has no {}.{}", clip.Name(), track->at, track->type, track->field);
    return false;
  }
  if (!track->keys.numbers.empty()) form = FormOf(member->Get(component.Get()).value_or(Value()));
  return !track->keys.steps.empty();
}

Vec4 ClipPose::Part::Present() const {
  if (HasSteps(form)) return {};
  switch (form) {
    case Form::Position:
      return {object->LocalPosition(), 0};
    case Form::Rotation:
      return Pack(object->LocalRotation());
    case Form::Scale:
      return {object->LocalScale(), 0};
    default:
      return component ? Pack(member->Get(component.Get()).value_or(Value()), form) : Vec4();
  }
}

void ClipPose::Part::Show(Vec4 value) const {
  switch (form) {
    case Form::Position:
      return object->SetLocalPosition(Vec3(value));
    case Form::Rotation:
      return object->SetLocalRotation(Turn(value));
    case Form::Scale:
      return object->SetLocalScale(Vec3(value));
    default:
      member->Set(component.Get(), Unpack(value, form));
  }
}

void ClipPose::Part::ShowStep(int step) {
  if (step == shownStep) return;
  shownStep = step;
  const Value& value = track->keys.steps[step].value;
  bool on = value.As<bool>() || value.As<double>() != 0;
  if (form == Form::Active)
    object->SetActive(on);
  else
    member->Set(component.Get(), form == Form::Flag ? Value(on) : value);
}

}  // namespace engine
