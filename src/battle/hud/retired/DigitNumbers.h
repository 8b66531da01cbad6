// Two older ways of drawing a damage number from digit sprites.
#pragma once

#include <deque>
#include <span>
#include <string_view>
#include <vector>

namespace Tolvane {

class HalfColorUISprite;

// Runs through a table of steps that are counted in frames, and then destroys its object.
class DamageNumberBase : public engine::Component {
 public:
  static constexpr int COLOR_RED = 0, COLOR_YELLOW = 1;

  enum Mode {
    MODE_WAIT = 1,
    MODE_BALANCE,      // the first character takes the target, and each of the others follows its left neighbour
    MODE_BALANCE_END,  // the same, until the ripple has reached the last
    MODE_MOVE,         // all take the target together
  };
  struct Look {
    float alpha, scale, y;
    bool operator==(const Look&) const = default;
  };
  struct Rule {
    Mode mode;
    int frames;  // the target is taken in the last of them
    Look target;
  };

  static Ref<DamageNumberBase> getNormalNumber(std::string_view str, int color, Vec3 pos, Ref<SceneObject> parent);
  static Ref<DamageNumberBase> getCritNumber(std::string_view str, int color, Vec3 pos, Ref<SceneObject> parent);

  void init(std::string_view str, int color, int width);
  Ref<HalfColorUISprite> addChar(char character, int color);
  bool isBalance() const;  // the first and the last character look alike

  void Update() override;

 private:
  static Ref<DamageNumberBase> Create(Vec3 pos, Ref<SceneObject> parent, std::span<const Rule> rules);
  void Apply(const Rule& rule, bool isLastFrame);

  std::vector<Ref<HalfColorUISprite>> imgList_;
  std::span<const Rule> rules_;
  size_t step_ = 0;
  int subStepFrame_ = 0;
};

// One pooled number of a NumberPanel, which stays over a point of the world.
class NumberSingle : public engine::Component {
 public:
  enum class AnimationTypes { General, Critical_A, Rise, DisplayBoard };  // the animator's states
  enum class FontTypes { B_1, B_2, B_3, B_4, B_5, B_7, C_1 };
  enum class TextTypes { None, Vampirism };

  void Show(int64_t num, TextTypes textType);
  void Hide();  // its clips call this when they end

  Ref<engine::Animator> animator;
  Ref<engine::Sprite> clone;      // the digit template, outside the container
  Ref<engine::Widget> container;  // holds the digits and the child "Text"
  Ref<engine::Sprite> text;
  AnimationTypes animationType{};
  FontTypes fontType{};
  Vec3 Target{0};
  Delegate<void(Ref<NumberSingle>)> OnHide;

  void LateUpdate() override;
  static void Describe(engine::TypeInfo<NumberSingle>& type);
};

class NumberPanel : public engine::Component {
 public:
  static constexpr float defaultHeightOffset = 1.5f;  // used for an offset of 0

  void Show(int64_t numValue, Ref<SceneObject> target, NumberSingle::AnimationTypes animationType,
            NumberSingle::FontTypes fontType, float heightOffset = 0, NumberSingle::TextTypes textType = {});
  void ToggleDmgNum() { isHide_ = !isHide_; }

  Ref<NumberSingle> clone;

  static void Describe(engine::TypeInfo<NumberPanel>& type);

 private:
  Ref<NumberSingle> TakeNumber();

  std::deque<Ref<NumberSingle>> numList_;  // idle ones
  bool isHide_ = false;
};

}  // namespace Tolvane
