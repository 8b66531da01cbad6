// The displays and toggles of the older HUD, which no shipped screen carries.
#include "battle/hud/HudBattle.h"
#include "battle/hud/retired/DigitNumbers.h"
#include "battle/hud/retired/HealthBars.h"
#include "battle/hud/retired/HudToggles.h"
#include "battle/hud/retired/Shining.h"
#include "battle/hud/status/UIBattleTime.h"
#include "battle/hud/stick/JoyStick.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/input/InputReciver.h"
#include "engine/content/Template.h"
#include "engine/render/Camera.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {
namespace {

using engine::Label;
using engine::Sprite;
using testing::ElementsAre;

class OlderDisplays : public HudBattle {
 protected:
  OlderDisplays() { Start(); }

  template <class T>
  static Ref<T> Add(Ref<SceneObject> parent = BattleUI::getInstance()->temps) {
    return engine::AddChild(parent)->Add<T>();
  }
};

TEST_F(OlderDisplays, TheEnergyBarFlaresUpShinesAndBursts) {
  const auto energy = engine::AddChild(BattleUI::getInstance()->temps, engine::ParseTemplate(R"({
    "name": "energy", "components": [{"type": "ShiningEnegyBar", "step": 0, "bar": "bar", "splash": "splash"}],
    "children": [{"name": "bar", "template": "ui/kit/sprite"}, {"name": "splash", "template": "ui/kit/sprite"}]})"))
                          ->Get<ShiningEnegyBar>();
  Wait(0.3f);
  EXPECT_EQ(energy->step, ShiningEnegyBar::Step::Shine);
  Wait(3);
  EXPECT_NEAR(energy->bar->Alpha(), 0.74f, 0.27f);

  energy->boom();
  PausePool::PauseButton();
  Wait(2);
  EXPECT_TRUE(energy->bar);
  PausePool::ResumeButton();
  Wait(1.2f);
  EXPECT_FALSE(energy->bar || energy->splash || energy->Enabled());
}

TEST_F(OlderDisplays, AStarTwinklesOnAPointOfItsDigit) {
  const auto star = Add<ShiningStarText>();
  star->reset(1, 100, 50);
  float largest = 0;
  int hiddenFrames = 0;
  for (int frame = 0; frame < 300; ++frame) {
    Steps(1);
    EXPECT_THAT(star->Owner()->LocalPosition(), testing::AnyOf(Vec3(112, 46, 0), Vec3(111, 39, 0), Vec3(107, 30, 0)));
    largest = std::max(largest, star->Owner()->LocalScale().x);
    hiddenFrames += star->Owner()->LocalScale().x == 0;
  }
  EXPECT_NEAR(largest, 1, 0.1f);
  EXPECT_NEAR(hiddenFrames, 180, 35);
}

TEST_F(OlderDisplays, AMonstersBarShowsAfterAHitAndGoesWithIt) {
  const auto slime = Meet("Slime 1");
  const Ref<EnemyHp> bar = EnemyHp::ApplyEnemyHpTo(slime);
  Steps(2);
  EXPECT_NEAR(bar->Owner()->LocalPosition().x, BarOf(slime)->Owner()->LocalPosition().x - 667, 10);
  EXPECT_EQ(bar->bar->Alpha(), 0);
  SetHPRate(slime, 0.5f);
  Wait(3.4f);
  EXPECT_EQ(bar->bar->Alpha(), 1);
  EXPECT_EQ(bar->bar->FillAmount(), 0.5f);
  Wait(0.7f);
  EXPECT_EQ(bar->bar->Alpha(), 0);
  Kill("Slime 1");
  Wait(0.4f);
  EXPECT_FALSE(bar);
}

TEST_F(OlderDisplays, TheHerosBarTrailsALossAndWritesIt) {
  PropertiesVO& hero = *HeroEntity::instance->GetProperty();
  hero.BHP.SetBasicValue(1000);
  hero.HP = 1000;
  const auto bar = Add<HealthBar>();
  bar->hp = Add<Sprite>();
  bar->hp_dark = Add<Sprite>();
  bar->hp_minus = Add<Label>();
  Steps(1);
  hero.HP = 750;
  Steps(4);
  EXPECT_THAT((std::array{bar->hp->FillAmount(), bar->hp_dark->FillAmount()}), ElementsAre(0.75f, 1));
  EXPECT_EQ(bar->hp_minus->Text(), "-250");
  Wait(0.3f);
  EXPECT_NEAR(bar->hp_dark->FillAmount(), 0.87f, 0.03f);
  hero.HP = 900;
  Steps(1);
  EXPECT_EQ(bar->hp_minus->Text(), "+150");
  EXPECT_FALSE(bar->hp_dark->Enabled());
}

TEST_F(OlderDisplays, ANumberRipplesThroughItsRules) {
  const auto layer = BattleUI::getInstance()->temps;
  const auto single = DamageNumberBase::getNormalNumber("7", DamageNumberBase::COLOR_RED, Vec3(0), layer);
  const auto number = DamageNumberBase::getCritNumber("123", DamageNumberBase::COLOR_YELLOW, Vec3(0), layer);
  const auto digits = number->Owner()->GetAllInChildren<Sprite>();
  EXPECT_EQ(digits[0]->Owner()->LocalPosition().x, -32);
  EXPECT_EQ(digits[2]->SpriteName(), "3y");
  Steps(2);
  EXPECT_THAT((std::array{digits[0]->Alpha(), digits[1]->Alpha(), digits[2]->Alpha()}), ElementsAre(0.6f, 0.3f, 0));
  Steps(12);
  EXPECT_TRUE(single);
  Steps(1);
  EXPECT_FALSE(single);
  Wait(1);
  EXPECT_FALSE(number);
}

TEST_F(OlderDisplays, PooledNumbersAreUsedAgain) {
  const auto panel = engine::AddChild(BattleUI::getInstance()->temps, engine::ParseTemplate(R"({
    "name": "numbers", "components": [{"type": "NumberPanel", "clone": "number"}],
    "children": [{"name": "number", "active": false,
      "components": [{"type": "Animator", "controller": "UI/Prefab/BattleUI/Number/Number"},
                     {"type": "NumberSingle", "animator": "number", "clone": "number/digit", "container": "number/row"}],
      "children": [{"name": "digit", "template": "ui/kit/sprite", "width": 34, "active": false},
                   {"name": "row", "components": [{"type": "Widget"}]}]}]})"))
                         ->Get<NumberPanel>();
  const auto show = [&](int64_t value) {
    panel->Show(value, HeroEntity::instance->Owner(), NumberSingle::AnimationTypes::General,
                NumberSingle::FontTypes::B_7);
    Steps(1);
    std::string names;
    for (const Ref<Sprite>& digit : panel->Owner()->GetAllInChildren<Sprite>()) names += digit->SpriteName();
    Wait(1);
    return names;
  };
  EXPECT_EQ(show(42), "B_7_(4)B_7_(2)");
  EXPECT_EQ(show(0), "B_7_(0)");
  EXPECT_EQ(panel->Owner()->ChildCount(), 2);
  panel->ToggleDmgNum();
  EXPECT_EQ(show(1), "");
}

TEST_F(OlderDisplays, TheSmallTogglesWork) {
  const auto page = SceneObject::Create("page");
  const auto tab = Add<TabShow>();
  tab->bg = Add<Sprite>();
  tab->Show(page);
  EXPECT_EQ(tab->bg->SpriteName(), "Button_Tab_Normal_Normal");
  EXPECT_FALSE(page->ActiveSelf());
  const auto taskTab = Add<TaskTab>();
  taskTab->IsAction = true;
  taskTab->ShowTab(page);
  EXPECT_TRUE(page->ActiveSelf());

  const auto choice = Add<SwitchButton>();
  choice->back_1 = Add<Sprite>();
  choice->text_2 = Add<Label>();
  choice->Switch();
  EXPECT_FALSE(choice->back_1->Owner()->ActiveSelf());
  EXPECT_EQ(choice->text_2->Tint(), (Color{0, 0, 0, 1}));

  const auto states = Add<MutiStateController>();
  states->States = {"a", "b"};
  states->switchToNext();
  EXPECT_EQ(states->current, 1);
  states->switchToNext();
  EXPECT_EQ(states->current, 0);

  const auto layer = SceneObject::Create("between")->Add<SubLayer>();
  layer->Update();
  EXPECT_TRUE(engine::Near(layer->Owner()->Position(),
                           (engine::Camera::Main()->Owner()->Position() + Hierarchy::mainLayer()->Position()) / 2.0f));
}

TEST_F(OlderDisplays, TheWaveCounterAndTheTiltingStickWork) {
  const auto counter = Add<UIBattleWave>();
  Add<Label>(counter->Owner())->Owner()->SetName("Label");
  const auto stick = Add<JoyStick3D>();
  stick->fg3d = engine::AddChild(stick->Owner());
  Meet("Slime 1");
  EXPECT_EQ(TextOf(counter, "Label"), "[i]1/2");

  stick->MouseDown();
  InputReciverMkII::instance->mouseStartPoint = {100, 100};
  InputReciverMkII::instance->currMousePoint = {400, 100};  // far beyond the stick's length
  stick->Update();
  EXPECT_NEAR(stick->fg3d->LocalEulerAngles().y, 270, 0.1f);
}

}  // namespace
}  // namespace Tolvane
