// One floating number or word: a row of sprites that flies off while its animation plays.
#pragma once

#include <string_view>
#include <vector>

#include "battle/skills/packs/DamageInfo.h"
#include "core/IPausedComponent.h"

namespace Tolvane {

class BattleNumberItem : public engine::Component, public IPausedComponent {
 public:
  enum class AnimTypes { None, General, Text, Critical, HeroHurt };  // the animator's states
  static constexpr float SPACE_SCALE = 0.19f;  // a glyph's margin on each side, as a share of the tallest glyph

  static const char* WordOf(const DamageInfo& record);  // the sprite that stands in place of a number, or null
  static bool HasGlyphs(const DamageInfo& record);

  void Init(const DamageInfo& damageInfo);  // activates the item, builds its row and starts its animation
  void Hide();                              // returns it to the panel; its clips call this when they end

  void Pause() override;
  void Resume() override;

  Vec3 speed{0};  // for each physics step
  int depth = 0;
  Ref<engine::Sprite> cloneSource;  // an inactive, centred glyph; its parent is the row
  Ref<engine::Sprite> topIcon;      // beside the row, with its pivot at the bottom left

  void Awake() override;
  void FixedUpdate() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<BattleNumberItem>& type);

 private:
  void AddNumber(const DamageInfo& record);
  void AddGlyph(std::string_view spriteName);
  void LayOut(size_t leadingIcons);
  void SetAnimation(AnimTypes animType);

  std::vector<Ref<engine::Sprite>> glyphs_;  // kept from number to number
  size_t usedGlyphs_ = 0;
  Ref<engine::Animator> anim_;
  float age_ = 0;  // unpaused seconds since Init
  bool useGravity_ = true;
  bool isPaused_ = false;
};

}  // namespace Tolvane
