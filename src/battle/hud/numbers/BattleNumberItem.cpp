#include "battle/hud/numbers/BattleNumberItem.h"

#include <fmt/format.h>

#include <span>

#include "battle/hud/numbers/BattleNumberPanel.h"
#include "core/Edition.h"
#include "core/EnumName.h"
#include "core/PausePool.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {
namespace {

using AnimTypes = BattleNumberItem::AnimTypes;

// The first flag that is set gives the word.
constexpr std::pair<bool DamageInfo::*, const char*> kWords[] = {
    {&DamageInfo::isDodge, "Num_Text_Dodge"},       {&DamageInfo::isImmue, "Num_Text_Immune"},
    {&DamageInfo::isAbsorb, "Num_Text_Assimilate"}, {&DamageInfo::isResist, "Num_Text_Resist"},
    {&DamageInfo::isStun, "Num_Text_Coma"},         {&DamageInfo::isSlience, "Num_Text_Silence"},
    {&DamageInfo::isNomove, "Num_Text_Immobilize"}, {&DamageInfo::isLinklife, "Num_Text_Life_Link"},
};

constexpr Color kCriticalTint{1, 0.8f, 0.34f};  // makes the cream digits golden

struct Lettering {
  const char* sign;    // may be null
  const char* digits;  // what the names of its digits begin with
};
constexpr Lettering kHealLettering{"Cure_Num_Heal_Add", "Cure_Num_Heal_"};

// The first kind of damage that a record has gives the lettering of its whole sum.
constexpr struct {
  int64_t DamageInfo::* value;
  Lettering onOthers, onHero;
} kDamageLetterings[] = {
    {&DamageInfo::physicValue, {nullptr, "Damage_Num_Attact_"}, {"Injured_Num_Attact_Subtract", "Injured_Num_Attact_"}},
    {&DamageInfo::magicValue, {nullptr, "Damage_Num_Magie_"}, {"Injured_Num_Magie_Subtract", "Injured_Num_Magie_"}},
    {&DamageInfo::solidValue, {nullptr, "Damage_Num_Holy_"}, {"Injured_Num_Holy_Subtract", "Injured_Num_Holy_"}},
};

bool HurtsHero(const DamageInfo& record) { return record.isDamage && record.target == record.player; }

const Lettering* LetteringOf(const DamageInfo& record) {
  if (!record.isDamage) return &kHealLettering;
  for (const auto& [value, onOthers, onHero] : kDamageLetterings) {
    if (record.*value != 0) return HurtsHero(record) ? &onHero : &onOthers;
  }
  return nullptr;
}

const char* IconOf(const DamageInfo& record) {
  if (record.isDamage) return record.isBackhit ? "Num_Icon_Beat_Back_Injured" : nullptr;
  return record.isSteal ? "Num_Icon_Suck_Blood" : nullptr;
}

// A language may have a picture of its own for a word, such as "Num_Text_Miss_cn".
std::string InLanguage(const char* word, const engine::Atlas& sheet) {
  std::string own = fmt::format("{}_{}", word, EnumName(Edition::language()));
  return sheet.Find(own) ? own : word;
}

AnimTypes AnimationOf(const DamageInfo& record) {
  if (BattleNumberItem::WordOf(record)) return AnimTypes::Text;
  if (HurtsHero(record)) return AnimTypes::HeroHurt;
  return record.isCritical ? AnimTypes::Critical : AnimTypes::General;
}

}  // namespace

const char* BattleNumberItem::WordOf(const DamageInfo& record) {
  for (const auto& [flag, word] : kWords) {
    if (record.*flag) return word;
  }
  return record.isHit ? nullptr : "Num_Text_Miss";
}

bool BattleNumberItem::HasGlyphs(const DamageInfo& record) {
  return WordOf(record) || IconOf(record) || LetteringOf(record);
}

void BattleNumberItem::Awake() {
  anim_ = Owner()->Get<engine::Animator>();
  PausePool::AddKey(this, PauseType::SkillAndButton);
}

void BattleNumberItem::OnDestroy() { PausePool::removeKey(this); }

void BattleNumberItem::Init(const DamageInfo& damageInfo) {
  Owner()->SetActive(true);
  age_ = 0;
  usedGlyphs_ = 0;
  const char* word = WordOf(damageInfo);
  if (word)
    AddGlyph(InLanguage(word, *topIcon->Sheet()));
  else
    AddNumber(damageInfo);
  for (const Ref<engine::Sprite>& spare : std::span(glyphs_).subspan(usedGlyphs_)) spare->Owner()->SetActive(false);

  const bool isCritical = !word && damageInfo.isCritical;
  const Color tint = isCritical && damageInfo.physicValue != 0 ? kCriticalTint : Color{1, 1, 1};
  for (const Ref<engine::Sprite>& glyph : std::span(glyphs_).first(usedGlyphs_)) glyph->SetTint(tint);
  topIcon->SetSpriteName(isCritical ? InLanguage("Num_Icon_Critical", *topIcon->Sheet()) : "Empty");
  topIcon->SetDepth(depth);
  if (usedGlyphs_ > 0) LayOut(!word && IconOf(damageInfo) ? 1 : 0);
  SetAnimation(AnimationOf(damageInfo));
}

void BattleNumberItem::AddNumber(const DamageInfo& record) {
  if (const char* icon = IconOf(record)) AddGlyph(icon);
  const Lettering* lettering = LetteringOf(record);
  if (!lettering) return;
  if (lettering->sign) AddGlyph(lettering->sign);

  const int64_t sum = record.physicValue + record.magicValue + record.solidValue + record.healValue;
  if (sum <= 0) return;
  const fmt::format_int digits(sum);
  for (const char digit : std::string_view(digits.data(), digits.size())) {
    fmt::memory_buffer name;
    fmt::format_to(fmt::appender(name), "{}{}", lettering->digits, digit);
    AddGlyph({name.data(), name.size()});
  }
}

void BattleNumberItem::AddGlyph(std::string_view spriteName) {
  if (usedGlyphs_ == glyphs_.size()) glyphs_.push_back(engine::AddChild(cloneSource->Owner()->Parent(), cloneSource));
  engine::Sprite& glyph = *glyphs_[usedGlyphs_++];
  glyph.Owner()->SetActive(true);
  glyph.SetSpriteName(spriteName);
  glyph.SetDepth(depth);
  glyph.FitPicture();
}

// Centres the row, with the margins of neighbours overlapping, and puts the top icon over its first glyph proper.
void BattleNumberItem::LayOut(size_t leadingIcons) {
  constexpr float kTopIconOverlap = 5;
  const auto row = std::span(glyphs_).first(usedGlyphs_);
  int tallest = 0;
  for (const Ref<engine::Sprite>& glyph : row) tallest = std::max(tallest, glyph->Height());
  const int margins = 2 * static_cast<int>(SPACE_SCALE * static_cast<float>(tallest));
  const auto advanceOf = [&](const Ref<engine::Sprite>& glyph) { return static_cast<float>(glyph->Width() - margins); };

  float x = 0;
  for (const Ref<engine::Sprite>& glyph : row) x -= advanceOf(glyph) / 2;
  for (const Ref<engine::Sprite>& glyph : row) {
    glyph->Owner()->SetLocalPosition({x + advanceOf(glyph) / 2, 0, 0});
    x += advanceOf(glyph);
  }

  const engine::Sprite& first = *row[std::min(leadingIcons, row.size() - 1)];
  const Vec3 topLeft(-first.Width() / 2, first.Height() / 2, 0);
  topIcon->Owner()->SetLocalPosition(first.Owner()->LocalPosition() + topLeft - Vec3(0, kTopIconOverlap, 0));
}

void BattleNumberItem::SetAnimation(AnimTypes animType) {
  constexpr const char* kStates[] = {"General", "General", "Text", "Critical", "HeroHurt"};
  useGravity_ = animType != AnimTypes::Text && animType != AnimTypes::Critical;
  if (!useGravity_) speed = Vec3(0);
  if (anim_) anim_->Play(kStates[static_cast<int>(animType)]);
}

void BattleNumberItem::FixedUpdate() {
  constexpr float kLongestLife = 3;
  if (isPaused_ || !BattleNumberPanel::current) return;
  if (useGravity_) speed.y += BattleNumberPanel::current->gravity;
  Owner()->SetPosition(Owner()->Position() + Owner()->Rotation() * speed);

  age_ += engine::Time::FixedDelta();
  if (age_ < kLongestLife) return;
  engine::Log::Error("the animation of a battle number does not call Hide");
  Hide();
}

void BattleNumberItem::Hide() {
  if (BattleNumberPanel::current) BattleNumberPanel::current->Push(this);
}

void BattleNumberItem::Pause() {
  isPaused_ = true;
  if (anim_) anim_->SetSpeed(0);
}

void BattleNumberItem::Resume() {
  isPaused_ = false;
  if (anim_) anim_->SetSpeed(1);
}

void BattleNumberItem::Describe(engine::TypeInfo<BattleNumberItem>& type) {
  FIELDS(cloneSource, topIcon);
  METHODS(Hide);
}

}  // namespace Tolvane
