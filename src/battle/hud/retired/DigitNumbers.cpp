#include "battle/hud/retired/DigitNumbers.h"

#include "assets/AssetsManager.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/hud/HudWindow.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "ui/framework/MngrUI.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {
namespace {

using Look = DamageNumberBase::Look;
using enum DamageNumberBase::Mode;

// Mode, frames, and alpha, scale and height.
constexpr DamageNumberBase::Rule kNormalRules[] = {
    {MODE_BALANCE, 1, {1, 1.5f, 0}},           {MODE_BALANCE_END, 1, {1, 2, 16}},
    {MODE_MOVE, 1, {1, 1.66f, 24.544f}},       {MODE_BALANCE_END, 1, {1, 1.37f, 33.088f}},
    {MODE_BALANCE_END, 2, {1, 1, 37.376f}},    {MODE_WAIT, 4, {1, 1, 37.376f}},
    {MODE_BALANCE_END, 1, {1, 1, 42.176f}},    {MODE_MOVE, 1, {0.5f, 1, 44.832f}},
    {MODE_BALANCE_END, 1, {0.2f, 1, 48.032f}}, {MODE_MOVE, 1, {0, 1, 48.032f}},
};
constexpr DamageNumberBase::Rule kCriticalRules[] = {
    {MODE_BALANCE, 1, {0.3f, 2.67f, 0}},        {MODE_BALANCE, 1, {0.6f, 2, 4.256f}},
    {MODE_BALANCE, 1, {1, 1.3f, 1.6f}},         {MODE_BALANCE, 1, {1, 1.3f, 1.6f}},
    {MODE_BALANCE, 1, {1, 1.58f, 1.6f}},        {MODE_BALANCE, 1, {1, 1.58f, 1.6f}},
    {MODE_BALANCE_END, 1, {1, 1.67f, 3.2f}},    {MODE_WAIT, 6, {1, 1.67f, 3.2f}},
    {MODE_BALANCE_END, 2, {0.6f, 1.67f, 3.2f}}, {MODE_BALANCE_END, 4, {0, 1.67f, 3.2f}},
};

Look LookOf(const engine::Sprite& sprite) {
  return {sprite.Alpha(), sprite.Owner()->LocalScale().x, sprite.Owner()->LocalPosition().y};
}

void SetLook(engine::Sprite& sprite, Look look) {
  sprite.SetAlpha(look.alpha);
  sprite.Owner()->SetLocalScale(Vec3(look.scale));
  sprite.Owner()->SetLocalPosition({sprite.Owner()->LocalPosition().x, look.y, 0});
}

}  // namespace

// DamageNumberBase

Ref<DamageNumberBase> DamageNumberBase::getNormalNumber(std::string_view str, int color, Vec3 pos,
                                                        Ref<SceneObject> parent) {
  constexpr int kCharWidth = 24;
  const Ref<DamageNumberBase> number = Create(pos, parent, kNormalRules);
  number->init(str, color, kCharWidth);
  return number;
}

Ref<DamageNumberBase> DamageNumberBase::getCritNumber(std::string_view str, int color, Vec3 pos,
                                                      Ref<SceneObject> parent) {
  constexpr int kCharWidth = 32;
  const Ref<DamageNumberBase> number = Create(pos, parent, kCriticalRules);
  number->init(str, color, kCharWidth);
  return number;
}

Ref<DamageNumberBase> DamageNumberBase::Create(Vec3 pos, Ref<SceneObject> parent, std::span<const Rule> rules) {
  const Ref<DamageNumberBase> number = engine::AddChild(parent)->Add<DamageNumberBase>();
  number->Owner()->SetLocalPosition(pos);
  number->rules_ = rules;
  return number;
}

void DamageNumberBase::init(std::string_view str, int color, int width) {
  step_ = 0;
  float x = static_cast<float>(width * (1 - std::ssize(str))) / 2;
  for (const char character : str) {
    const Ref<HalfColorUISprite> sprite = imgList_.emplace_back(addChar(character, color));
    sprite->Owner()->SetLocalPosition({x, 0, 0});
    sprite->SetAlpha(0);
    x += static_cast<float>(width);
  }
}

Ref<HalfColorUISprite> DamageNumberBase::addChar(char character, int color) {
  const int depth = engine::Widget::NextDepth(Owner());
  const Ref<HalfColorUISprite> sprite = engine::AddChild(Owner())->Add<HalfColorUISprite>();
  sprite->SetSheet(AssetsManager::battleAtlas());
  sprite->SetDepth(depth);
  if (color == COLOR_RED || color == COLOR_YELLOW)
    sprite->SetSpriteName(std::string{character, color == COLOR_RED ? 'r' : 'y'});
  sprite->FitPicture();
  return sprite;
}

bool DamageNumberBase::isBalance() const {
  return imgList_.empty() || LookOf(*imgList_.front()) == LookOf(*imgList_.back());
}

void DamageNumberBase::Update() {
  if (step_ >= rules_.size() || imgList_.empty()) return engine::Destroy(Owner());
  const Rule& rule = rules_[step_];
  Apply(rule, ++subStepFrame_ == rule.frames);
  if (subStepFrame_ < rule.frames || (rule.mode == MODE_BALANCE_END && !isBalance())) return;
  subStepFrame_ = 0;
  ++step_;
}

void DamageNumberBase::Apply(const Rule& rule, bool isLastFrame) {
  if (rule.mode == MODE_WAIT) return;
  if (rule.mode != MODE_MOVE) {
    for (size_t i = imgList_.size() - 1; i > 0; --i) SetLook(*imgList_[i], LookOf(*imgList_[i - 1]));
  }
  if (!isLastFrame) return;
  for (const auto& sprite : std::span(imgList_).first(rule.mode == MODE_MOVE ? imgList_.size() : 1))
    SetLook(*sprite, rule.target);
}

// NumberSingle

void NumberSingle::Show(int64_t num, TextTypes textType) {
  constexpr const char* kStates[] = {"General", "Critical_A", "Rise", "DisplayBoard"};
  constexpr const char* kFonts[] = {"B_1", "B_2", "B_3", "B_4", "B_5", "B_7", "C_1"};
  constexpr int kOverlap = 14;
  for (const Ref<SceneObject>& child : container->Owner()->Children()) {
    if (child->Name() != "Text") engine::Destroy(child);
  }
  container->Owner()->SetLocalScale(Vec3(1));

  const std::string digits = std::to_string(num);
  const int advance = clone->Width() - kOverlap;
  const float halfLength = static_cast<float>(advance * std::ssize(digits) + kOverlap) / 2;
  for (float x = -halfLength; const char character : digits) {
    const Ref<engine::Sprite> digit = engine::AddChild(container->Owner(), clone);
    digit->Owner()->SetActive(true);
    digit->Owner()->SetLocalPosition({x, 0, 0});
    digit->SetSpriteName(fmt::format("{}_({})", kFonts[static_cast<int>(fontType)], character));
    x += static_cast<float>(advance);
  }
  Hud::SetSpriteName(text, textType == TextTypes::Vampirism ? "Vampirism" : "");
  if (text) text->Owner()->SetLocalPosition({halfLength, 0, 0});
  Owner()->SetLocalScale(Vec3(1));
  if (animator) animator->Play(kStates[static_cast<int>(animationType)]);
}

void NumberSingle::LateUpdate() {
  const Ref<CameraControlSuper> control = CameraControlSuper::instance();
  const Ref<engine::Camera> camera = control ? control->mainCamera() : nullptr;
  if (!camera) return;
  const Vec2 share = Vec2(camera->WorldToViewport(Target)) - 0.5f;
  Owner()->SetLocalPosition({share.x * MngrUI::screenWidth(), share.y * MngrUI::screenHeight(), 0});
}

void NumberSingle::Hide() {
  if (!Owner()->ActiveSelf()) return;
  Owner()->SetActive(false);
  OnHide(this);
}

void NumberSingle::Describe(engine::TypeInfo<NumberSingle>& type) {
  FIELDS(animator, clone, container);
  OPTIONALS(text);
  METHODS(Hide);
}

// NumberPanel

void NumberPanel::Show(int64_t numValue, Ref<SceneObject> target, NumberSingle::AnimationTypes animationType,
                       NumberSingle::FontTypes fontType, float heightOffset, NumberSingle::TextTypes textType) {
  if (isHide_ || !target || !clone) return;
  const Ref<NumberSingle> number = TakeNumber();
  number->Target = target->Position() + Vec3(0, heightOffset == 0 ? defaultHeightOffset : heightOffset, 0);
  number->animationType = animationType;
  number->fontType = fontType;
  number->Owner()->SetActive(true);
  number->Show(numValue, textType);
}

Ref<NumberSingle> NumberPanel::TakeNumber() {
  while (!numList_.empty()) {
    const Ref<NumberSingle> idle = numList_.front();
    numList_.pop_front();
    if (idle) return idle;
  }
  const Ref<NumberSingle> number = engine::AddChild(Owner(), clone);
  number->OnHide = {this, [this](Ref<NumberSingle> hidden) { numList_.push_back(hidden); }};
  return number;
}

void NumberPanel::Describe(engine::TypeInfo<NumberPanel>& type) {
  FIELDS(clone);
  METHODS(ToggleDmgNum);
}

}  // namespace Tolvane
