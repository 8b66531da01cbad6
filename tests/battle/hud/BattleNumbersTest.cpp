// Floating numbers, on the shipped template.
#include "battle/hud/HudBattle.h"
#include "battle/hud/numbers/BattleNumberItem.h"
#include "battle/hud/numbers/BattleNumberPanel.h"
#include "core/Edition.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Atlas.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using testing::ElementsAre;
using testing::IsEmpty;

class BattleNumbers : public HudBattle {
 protected:
  BattleNumbers() {
    Start();
    hero = HeroEntity::instance->Owner();
    slime = SceneObject::Create("slime");  // only a place, so that no real blows get in the way
    slime->SetPosition(hero->Position() + Vec3(2, 0, 0));
  }

  void Show(Ref<SceneObject> target, DamageInfo record) {
    record.target = target;
    record.player = hero;
    BattleNumberPanel::Show(record);
  }
  static DamageInfo Blow(int64_t value, bool isCombin = false, bool isCritical = false) {
    return {.isDamage = true, .physicValue = value, .isCombin = isCombin, .isHit = true, .isCritical = isCritical};
  }

  static std::vector<Ref<BattleNumberItem>> Items(bool withIdle = false) {
    auto items = BattleNumberPanel::current->Owner()->GetAllInChildren<BattleNumberItem>(withIdle);
    std::ranges::sort(items, {}, [](const auto& item) { return item->depth; });
    return items;
  }

  // Each as its animation and its sprites, the top icon first. Of a digit after a digit only the figure is written.
  static std::vector<std::string> Shown() {
    std::vector<std::string> shown;
    for (const Ref<BattleNumberItem>& item : Items()) {
      std::string text = item->Owner()->Get<engine::Animator>()->State();
      for (const Ref<Sprite>& glyph : item->Owner()->GetAllInChildren<Sprite>()) {
        const std::string& name = glyph->SpriteName();
        EXPECT_TRUE(glyph->Sheet()->Find(name)) << name;
        if (name != "Empty") text += std::isdigit(text.back()) ? name.substr(name.size() - 1) : " " + name;
      }
      shown.push_back(text);
    }
    return shown;
  }

  Ref<SceneObject> slime, hero;
};

TEST_F(BattleNumbers, EachKindOfRecordHasItsLook) {
  const struct {
    bool isOnHero;
    DamageInfo record;
    const char* shown;
  } cases[] = {
      {false, Blow(1234567890), "General Damage_Num_Attact_1234567890"},
      {true, Blow(1234), "HeroHurt Injured_Num_Attact_Subtract Injured_Num_Attact_1234"},
      {true, Blow(5, false, true), "HeroHurt Num_Icon_Critical Injured_Num_Attact_Subtract Injured_Num_Attact_5"},
      {false, {.isDamage = true, .magicValue = 7, .solidValue = 5, .isHit = true}, "General Damage_Num_Magie_12"},
      {true,
       {.isDamage = true, .solidValue = 5, .isHit = true},
       "HeroHurt Injured_Num_Holy_Subtract Injured_Num_Holy_5"},
      {false, {.isDamage = true, .isHit = true, .isBackhit = true}, "General Num_Icon_Beat_Back_Injured"},
      {true,
       {.healValue = 30, .isHit = true, .isSteal = true},
       "General Num_Icon_Suck_Blood Cure_Num_Heal_Add Cure_Num_Heal_30"},
      {false, {.isDodge = true, .isStun = true}, "Text Num_Text_Dodge"},
      {false, {.isDamage = true, .physicValue = 9, .isHit = true, .isAbsorb = true}, "Text Num_Text_Assimilate"},
      {false, {.isCritical = true}, "Text Num_Text_Miss"},
  };
  for (const auto& [isOnHero, record, shown] : cases) {
    Show(isOnHero ? hero : slime, record);
    Steps(1);
    EXPECT_THAT(Shown(), ElementsAre(shown));
    Wait(1.1f);
  }
  Show(slime, Blow(0));
  Steps(1);
  EXPECT_THAT(Shown(), IsEmpty());
  EXPECT_EQ(Items(true).size(), 2) << "the template, and one item that was used for all";
}

TEST_F(BattleNumbers, WordsFollowTheLanguage) {
  Edition::SetLanguage(Edition::Language::cn);
  Show(slime, {.isDodge = true});
  Show(hero, Blow(5, false, true));
  Steps(1);
  Edition::SetLanguage(Edition::Language::en);
  EXPECT_THAT(Shown(), ElementsAre("Text Num_Text_Dodge_cn",
                                   "HeroHurt Num_Icon_Critical_cn Injured_Num_Attact_Subtract Injured_Num_Attact_5"));
}

TEST_F(BattleNumbers, TheCombinedHitsOfAFrameOnOneUnitGiveOneNumber) {
  Show(slime, {.isCombin = true, .isDodge = true});
  Show(slime, Blow(100, true));
  Show(hero, Blow(3, true));
  Show(slime, Blow(250, true, true));
  Show(slime, Blow(8));
  Show(slime, Blow(40, true));
  Steps(1);
  EXPECT_THAT(Shown(), ElementsAre("Text Num_Text_Dodge", "General Damage_Num_Attact_8",
                                   "Critical Num_Icon_Critical Damage_Num_Attact_390",
                                   "HeroHurt Injured_Num_Attact_Subtract Injured_Num_Attact_3"));
}

TEST_F(BattleNumbers, AUnitThatVanishesCostsNobodyElsesNumbers) {
  const Ref<SceneObject> vanishing = SceneObject::Create("vanishing");
  DamageInfo itsBlow = Blow(2);
  itsBlow.attacker = vanishing;
  Show(vanishing, Blow(1, true));
  Show(slime, itsBlow);
  engine::DestroyNow(vanishing);
  Steps(1);
  EXPECT_THAT(Shown(), ElementsAre("General Damage_Num_Attact_2"));
}

TEST_F(BattleNumbers, ANumberFliesAwayFromItsAttackerAndStandsStillInAPause) {
  DamageInfo blow = Blow(10);
  blow.attacker = SceneObject::Create("attacker");
  blow.attacker->SetPosition(slime->Position() + Vec3(3, 0, 0));
  Show(slime, blow);
  Steps(1);
  const Ref<SceneObject> item = Items().at(0)->Owner();
  const Vec3 start = item->LocalPosition();
  Steps(6);
  const Vec3 later = item->LocalPosition();
  EXPECT_LT(later.x, start.x);
  EXPECT_GT(later.y, start.y + 20);

  PausePool::PauseButton();
  Wait(4);
  EXPECT_EQ(item->LocalPosition(), later);
  EXPECT_TRUE(item->ActiveSelf());
  PausePool::ResumeButton();
  Wait(1);
  EXPECT_FALSE(item->ActiveSelf());
}

TEST_F(BattleNumbers, ARestartTakesThemAway) {
  Show(slime, Blow(10));
  Steps(1);
  Show(hero, Blow(5));
  mode().OnCombatRestart();
  ASSERT_TRUE(StepUntil(State::PreCombat));
  EXPECT_THAT(Shown(), IsEmpty());
  Show(hero, Blow(7));
  Steps(1);
  EXPECT_THAT(Shown(), ElementsAre("HeroHurt Injured_Num_Attact_Subtract Injured_Num_Attact_7"));
}

TEST_F(BattleNumbers, AnItemWithoutItsAnimatorStillReturns) {
  engine::DestroyNow(BattleNumberPanel::current->cloneSourece->Owner()->Get<engine::Animator>());
  const engine::TestLog log;
  Show(slime, Blow(10));
  Wait(3.2f);
  EXPECT_THAT(Items(), IsEmpty());
  EXPECT_EQ(log.Count("does not call Hide"), 1);
}

TEST_F(BattleNumbers, ARealBlowShowsItsNumberAndTheBarInItsOwnFrame) {
  const Ref<Entity> victim = Meet("Slime 1");
  const float before = victim->GetProperty()->HP;
  victim->ExecAbleSelect(true);
  victim->Owner()->SetPosition(hero->Position() + Vec3(1.5f, 0, 0));
  ASSERT_TRUE(StepUntil([&] { return victim->GetProperty()->HP < before; }));
  EXPECT_THAT(Shown(), testing::Contains(testing::HasSubstr("Damage_Num_Attact_")));
  EXPECT_EQ(Part<engine::Widget>(BarOf(victim), "alpha")->Alpha(), 1);
}

}  // namespace
}  // namespace Tolvane
