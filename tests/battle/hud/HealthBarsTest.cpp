// Health bars with their buff icons and cast bars, on the shipped templates.
#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/hud/HudBattle.h"
#include "battle/hud/bars/UIBattleHpPlayer.h"
#include "battle/levels/TestLevel.h"
#include "engine/render/Camera.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using engine::Widget;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kSlam = 5302;
constexpr int64_t kWithoutIcon = 5401, kPoison = 5402, kSteadfast = 5403, kWard = 5404;

class HealthBars : public HudBattle {
 protected:
  static float Visibility(Ref<UIBattleHp> bar) { return Part<Widget>(bar, "alpha")->Alpha(); }
  static float Fill(Ref<UIBattleHp> bar) { return Part(bar, "alpha/scrollHP")->FillAmount(); }
  static float Trail(Ref<UIBattleHp> bar) { return Part(bar, "alpha/scrollHP2")->FillAmount(); }

  static std::vector<Ref<SceneObject>> Named(Ref<UIBattleHp> bar, std::string_view begin) {
    std::vector<Ref<SceneObject>> found = bar->Owner()->FindChild("alpha")->Children();
    std::erase_if(
        found, [&](const auto& child) { return !child || !child->ActiveSelf() || !child->Name().starts_with(begin); });
    std::ranges::sort(found, {}, [](const auto& child) { return child->LocalPosition().x; });
    return found;
  }

  // What is shown, from left to right.
  static std::vector<std::string> Icons(Ref<UIBattleHp> bar) {
    std::vector<std::string> names;
    for (const auto& view : Named(bar, "BuffView"))
      names.push_back(view->FindChild("icon")->Get<Sprite>()->SpriteName());
    return names;
  }

  static std::vector<std::string> Digits(Ref<SceneObject> view) {
    std::map<float, std::string> byPlace;
    for (const Ref<Sprite>& sprite : view->GetAllInChildren<Sprite>()) {
      if (sprite->Owner()->Name() == "digit") byPlace[sprite->Owner()->LocalPosition().x] = sprite->SpriteName();
    }
    const auto names = std::views::values(byPlace);
    return {names.begin(), names.end()};
  }

  // By default a buff that does nothing but carry the id.
  static std::shared_ptr<BuffEntity> Mark(Ref<Entity> unit, int64_t id, int layers = 1, float seconds = 1000,
                                          int kind = 99) {
    auto property = std::make_shared<BuffProperty>();
    property->ID = id;
    property->maxDuration = seconds;
    const std::shared_ptr<BuffEntity> buff = BuffUtil::GetBuffByType(kind);
    buff->OnInitialize(property, *unit, layers, unit);
    buff->Start();
    unit->buffCache.push_back(buff);
    return buff;
  }
};

TEST_F(HealthBars, ACommonBarStandsThreeSecondsAfterAHitAndIsGoneOneLater) {
  Start();
  const auto slime = Meet("Slime 1");
  const auto bar = BarOf(slime);
  EXPECT_EQ(Visibility(bar), 0);

  SetHPRate(slime, 0.5f);
  Wait(2.9f);
  EXPECT_EQ(Visibility(bar), 1);
  PausePool::PauseButton();
  Wait(2);
  PausePool::ResumeButton();
  Wait(0.6f);
  EXPECT_NEAR(Visibility(bar), 0.5f, 0.05f);
  Wait(0.55f);
  EXPECT_EQ(Visibility(bar), 0);

  SetHPRate(slime, 0.25f);
  Steps(1);
  EXPECT_EQ(Visibility(bar), 1);
  Kill("Slime 1");
  Wait(0.3f);
  EXPECT_FALSE(bar);
}

TEST_F(HealthBars, TheCatchUpFillTrailsAWoundAndLeadsAHeal) {
  Start();
  const auto bar = GUtilUISuper::getUI<UIBattleHpPlayer>();
  PropertiesVO& hero = *HeroEntity::instance->GetProperty();
  hero.BHP.SetBasicValue(1000);
  hero.HP = 1000;
  Wait(1);

  hero.HP = 500;
  Steps(1);
  EXPECT_EQ(Fill(bar), 0.5f);
  EXPECT_NEAR(Trail(bar), 1 - 0.5f / 0.328f / 30, 0.001f);
  Wait(1.2f);
  EXPECT_EQ(Trail(bar), 0.5f);
  EXPECT_EQ(TextOf(bar, "alpha/labelHPNum"), "[i]500 / 1000");
  EXPECT_EQ(TextOf(bar, "alpha/labelHPMul"), "[i][afafaf]50.0%");

  hero.HP = 550;
  Steps(3);
  EXPECT_FLOAT_EQ(Trail(bar), 0.55f);
  EXPECT_NEAR(Fill(bar), 0.525f, 0.001f);

  hero.BHP.SetBasicValue(0);
  Steps(1);
  EXPECT_EQ(Fill(bar), 0);
}

TEST_F(HealthBars, AShieldBeginsWhereTheFillsEndAndRescalesTheBar) {
  Start();
  const auto slime = Meet("Slime 1");
  const auto bar = BarOf(slime);
  const auto buff = Mark(slime, kWard);
  slime->PushOrModifyShieldBuff(buff.get(), slime->GetProperty()->HP / 3);
  Steps(1);
  const auto shield = Part(bar, "alpha/scrollDEF");
  EXPECT_TRUE(shield->Owner()->ActiveSelf());
  EXPECT_FLOAT_EQ(Fill(bar), 0.75f);
  EXPECT_FLOAT_EQ(Trail(bar), 0.75f);
  EXPECT_FLOAT_EQ(shield->FillAmount(), 0.25f);
  EXPECT_FLOAT_EQ(shield->Owner()->LocalPosition().x, 0.25f * shield->Width());

  slime->PushOrModifyShieldBuff(buff.get(), 0.5f);
  Steps(1);
  EXPECT_FALSE(shield->Owner()->ActiveSelf());
  EXPECT_EQ(Fill(bar), 1);
}

TEST_F(HealthBars, ASecondBossTakesOverTheBossBar) {
  const auto boss = [](const char* name) { return TestLevel::Monster(name, R"("tag": "hp_bar_style1")"); };
  const std::string warden = R"({"name": "Second", "opName": "mob_warden", "statID": "5003-3-1", "groupID": 110,
                                 "PRS": [-10, -2, 90, 1], "tag": "hp_bar_style1"})";
  const std::string waves = fmt::format(R"({{"monsters": [{}], {}}}, {{"monsters": [{}]}})", boss("First"),
                                        TestLevel::Next("TimeLimit", "3"), warden);
  UseLevel(TestLevel::Of(waves, "", R"("Triggers": [{"type": "EnemyKill", "param": ["True", "Second"]}],
      "WinJudgement": [0, -1, -1, -1, -1, -1, -1, -1, -1], "LoseJudgement": [-1, -1, -1, -1, -1, -1, -1, -1, -1])"));
  Start();
  PropertiesVO& hero = *HeroEntity::instance->GetProperty();
  for (PropertyValue* term : {&hero.APAV, &hero.BMATK, &hero.AMAV}) term->SetBasicValue(0);
  hero.BPATK.SetBasicValue(400);
  hero.APAP.SetBasicValue(0.25f);

  const auto bar = BarOf(Meet("First"));
  EXPECT_EQ(Part(bar, "icon")->SpriteName(), "Mob00_001");
  EXPECT_EQ(Named(bar, "scrollLine").size(), 1);
  EXPECT_FALSE(IsActive(bar, "isTarget"));

  ASSERT_TRUE(StepUntil([&] { return bar->entity() == Find("Second"); }));
  Steps(2);
  EXPECT_EQ(GUtilUISuper::getUIs<UIBattleHpBoss>().size(), 1);
  EXPECT_EQ(Part(bar, "icon")->SpriteName(), "Mob00_003");
  EXPECT_EQ(TextOf(bar, "alpha/labelHPNum"), "2600 / 2600");
  EXPECT_EQ(Named(bar, "scrollLine").size(), 4);
  EXPECT_TRUE(IsActive(bar, "isTarget"));
  EXPECT_THAT(Icons(bar), ElementsAre("Buff00_Icon_06"));

  for (int i = 0; i < 5; ++i) Mark(Find("Second"), kPoison);
  Wait(0.5f);
  const auto isBelow = [](const auto& view) { return view->LocalPosition().y == -93 - 32; };  // above lies the bar
  EXPECT_EQ(std::ranges::count_if(Named(bar, "BuffView"), isBelow), 1);
}

TEST_F(HealthBars, AnElitesBarStaysUntilTheHeroFalls) {
  StartOn("LevelKill.json");
  const auto bar = BarOf(Meet("Slime king"));
  Wait(5);
  EXPECT_EQ(Visibility(bar), 1);
  EXPECT_EQ(Part(bar, "icon")->SpriteName(), "Icon_Elite");
  EXPECT_TRUE(IsActive(bar, "isTarget"));

  HeroEntity::instance->ExecKillMe();
  Steps(2);
  bar->show();  // the defeat has hidden the HUD
  Steps(2);
  EXPECT_LT(bar->alpha(), UIBattleHp::kFullVisibility);
  EXPECT_FALSE(IsActive(bar, "isTarget"));
}

TEST_F(HealthBars, BarsFollowTheirMonstersWithTheNearestOnTop) {
  Start();
  const auto far = Meet("Slime 1");
  const auto near = Find("Slime 2");
  Steps(3);
  EXPECT_GT(BarOf(near)->depth(), BarOf(far)->depth());

  const Vec3 nearPlace = near->Owner()->Position();
  near->Owner()->SetPosition(far->Owner()->Position());
  far->Owner()->SetPosition(nearPlace);
  Steps(4);
  const auto bar = BarOf(far);
  EXPECT_GT(bar->depth(), BarOf(near)->depth());
  EXPECT_GT(Part(bar, "alpha/scrollHP")->Depth(), Part(bar, "alpha/scrollBG")->Depth());
  EXPECT_GT(Part(bar, "alpha/scrollBG")->Depth(), bar->depth());

  const Vec3 head = engine::Camera::Main()->WorldToScreen(far->Owner()->Position() + Vec3(0, far->height + 0.7f, 0));
  EXPECT_NEAR(bar->Owner()->LocalPosition().x, head.x, 1);
  EXPECT_NEAR(bar->Owner()->LocalPosition().y, head.y - 750, 3);
}

TEST_F(HealthBars, ABarThatOpensInAHiddenHudIsHidden) {
  Start();
  BattleUI::Screen()->HideUI();
  EnterZone(0);
  ASSERT_TRUE(StepUntil([&] { return bool(BarOf(Find("Slime 1"))); }));
  Steps(1);
  EXPECT_FALSE(BarOf(Find("Slime 1"))->Owner()->ActiveSelf());
}

TEST_F(HealthBars, BuffIconsShowOrderStacksAndTime) {
  Start();
  const auto hero = HeroEntity::instance;
  const auto bar = GUtilUISuper::getUI<UIBattleHpPlayer>();
  const engine::TestLog log;
  Mark(hero, kSteadfast, 1, 100);
  Mark(hero, kWithoutIcon);
  Mark(hero, 404);
  const auto poison = Mark(hero, kPoison, 12, 2);
  Wait(1);
  ASSERT_THAT(Icons(bar), ElementsAre("Buff00_Icon_03", "Buff00_Icon_06"));
  EXPECT_EQ(log.Count("Unfind buff ID = 404"), 1);
  const auto views = Named(bar, "BuffView");
  const auto spent = [&](int i) { return views[i]->FindChild("fore")->Get<Sprite>()->FillAmount(); };
  EXPECT_THAT(Digits(views[0]), ElementsAre("Level_Num_1", "Level_Num_2"));
  EXPECT_THAT(Digits(views[1]), IsEmpty());
  EXPECT_EQ(spent(1), 0);

  PausePool::PauseButton();
  Wait(3);
  PausePool::ResumeButton();
  EXPECT_NEAR(spent(0), 0.5f, 0.04f);
  poison->SubLayerNoInterup(11);
  Steps(1);
  EXPECT_THAT(Digits(views[0]), IsEmpty());

  Wait(1.5f);
  EXPECT_FALSE(views[0]);
  EXPECT_EQ(views[1]->LocalPosition(), Vec3(130, -96, 0));
}

TEST_F(HealthBars, ABuffThatDoesNotAgeStaysBright) {
  Start();
  Mark(HeroEntity::instance, kPoison, 1, 2, BuffProperty::BUFF_TYPE_SHARPCHANGE);
  Wait(3);
  const auto views = Named(GUtilUISuper::getUI<UIBattleHpPlayer>(), "BuffView");
  ASSERT_EQ(views.size(), 1u);
  EXPECT_EQ(views[0]->FindChild("fore")->Get<Sprite>()->FillAmount(), 0);
}

TEST_F(HealthBars, AnEleventhBuffWaitsForAPlace) {
  Start();
  const auto slime = Meet("Slime 1");
  Mark(slime, kSteadfast, 1, 1);
  for (int i = 0; i < 9; ++i) Mark(slime, kPoison);
  Mark(slime, kWard);
  Wait(0.5f);
  EXPECT_THAT(Icons(BarOf(slime)), testing::AllOf(testing::SizeIs(10), testing::Each(testing::Ne("Buff00_Icon_02"))));
  Wait(1.2f);
  ASSERT_THAT(Icons(BarOf(slime)), testing::AllOf(testing::SizeIs(10), testing::Contains("Buff00_Icon_02")));
  const auto isInSecondRow = [](const auto& view) { return view->LocalPosition().y == 22 + 32; };
  EXPECT_EQ(std::ranges::count_if(Named(BarOf(slime), "BuffView"), isInSecondRow), 5);
}

TEST_F(HealthBars, ACastBarFillsInUnpausedTime) {
  StartOn("LevelKill.json");
  const auto king = Meet("Slime king");
  const auto slime = Find("Guard 1");
  const auto bar = BarOf(slime);
  const auto shown = [&] { return Part<Widget>(bar, "skill")->Alpha(); };
  UIBattleHpEnemy::ApplyEnemySkillLoading(slime, 0, kSlam);
  Wait(0.2f);
  EXPECT_EQ(shown(), 0);

  UIBattleHpEnemy::ApplyEnemySkillLoading(slime, 2, kSlam);
  UIBattleHpEnemy::ApplyEnemySkillLoading(king, 2, kSlam);
  Wait(1);
  PausePool::PauseSkill();
  Wait(1);
  PausePool::ResumeSkill();
  EXPECT_NEAR(Part(bar, "skill/scroll")->FillAmount(), 0.5f, 0.02f);
  EXPECT_EQ(shown(), 1);
  EXPECT_GT(Visibility(bar), 0.9f);
  EXPECT_EQ(TextOf(bar, "skill/iconSkillLabel"), "Ground Slam");
  EXPECT_EQ(Part(bar, "skill/iconSkill")->SpriteName(), "Icon_Skill_Slam");
  EXPECT_EQ(Part(BarOf(king), "skill/iconSkill")->SpriteName(), "Icon_Hexagon_Skill_Slam");

  UIBattleHpEnemy::RemoveEnemySkillLoading(king);
  Wait(0.4f);
  EXPECT_EQ(Part<Widget>(BarOf(king), "skill")->Alpha(), 0);
  EXPECT_EQ(shown(), 1);
  Wait(1);
  EXPECT_EQ(shown(), 0);
}

TEST_F(HealthBars, TheWardenAnnouncesItsSlam) {
  StartOn("LevelDamage.json");
  const auto warden = Meet("Warden");
  warden->currentTarget = HeroEntity::instance;
  warden->ReleaseSkill(kSlam);
  Wait(0.3f);
  EXPECT_NEAR(Part(BarOf(warden), "skill/scroll")->FillAmount(), 0.5f, 0.2f);
  EXPECT_EQ(TextOf(BarOf(warden), "skill/iconSkillLabel"), "Ground Slam");
}

}  // namespace
}  // namespace Tolvane
