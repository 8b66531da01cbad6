#include "Looks.h"
#include "battle/fx/AniCombiner.h"
#include "battle/fx/MaterialAnimators.h"
#include "battle/fx/MngrSharderData.h"
#include "battle/fx/SharderEffects.h"
#include "engine/animation/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

class UnitLooksTest : public testing::Test {
 protected:
  void Wait(float seconds) { field_.world.Steps(engine::RoundEven(seconds * 100), 0.01); }

  TestField field_;
  const Ref<SceneObject> unit_ = SceneObject::Create("unit");
  const Ref<engine::Renderer> body_ = AddPart(unit_);
};

TEST_F(UnitLooksTest, AFlashPassesThroughItsColorsAlsoInAPause) {
  const auto locked = AddPart(unit_);
  locked->Owner()->Add<MngrSharderLock>();
  const auto particles = AddPart<engine::ParticleSystem>(unit_);
  PausePool::PauseButton();

  MngrSharder::playFlashWhite(unit_, 0.6f);
  Wait(0.01f);
  EXPECT_THAT(TintOf(body_), IsColor(1, 1, 1, 0.5f));
  Wait(0.32f);
  EXPECT_THAT(TintOf(body_), IsColor(0.875f, 0.875f, 0.875f, 0.5f));
  EXPECT_EQ(locked->SharedMaterial(), FigureMaterial());
  EXPECT_EQ(particles->SharedMaterial(), FigureMaterial());
  EXPECT_THAT(TintOf(locked), IsColor(0.5f, 0.5f, 0.5f, 0.5f));
  Wait(0.28f);
  EXPECT_THAT(TintOf(body_), IsColor(0.5f, 0.5f, 0.5f, 0.5f));
  EXPECT_FALSE(unit_->Get<SharderFlash>());
}

TEST_F(UnitLooksTest, OnlyAFlashWithAGivenMiddleHoldsItsPlace) {
  MngrSharder::playFlashWhite(unit_, 1);
  MngrSharder::playFlashRed(unit_, 1);
  Wait(0.01f);
  EXPECT_THAT(TintOf(body_), IsColor(1, 0.5f, 0.5f, 0.5f));

  MngrSharder::playFlash(unit_, {1, 1, 1, 1}, {0, 0, 1, 1}, MngrSharder::kRestingTint, 1, true);
  MngrSharder::playFlashWhite(unit_, 1);
  Wait(0.55f);
  EXPECT_THAT(TintOf(body_), IsColor(0, 0, 1, 1));
}

TEST_F(UnitLooksTest, TheLoopRepeatsRestsInAPauseAndWaitsForAFlash) {
  MngrSharder::playFlashLoop(unit_, 5);
  Wait(0.15f);
  EXPECT_THAT(TintOf(body_), IsColor(0.75f, 0.25f, 0.25f, 0.5f));
  Wait(0.4f);
  EXPECT_THAT(TintOf(body_), IsColor(0.5f, 0.5f, 0.5f, 0.5f));

  PausePool::PauseSkill();
  Wait(1);
  PausePool::ResumeSkill();
  MngrSharder::playFlash(unit_, {0, 1, 0, 1}, {0, 1, 0, 1}, 0.095f, false);
  Wait(0.1f + 0.2f);
  EXPECT_THAT(TintOf(body_), IsColor(0.75f, 0.25f, 0.25f, 0.5f, 0.04f));

  const auto weapon = AddPart(unit_);  // arrives after the first save
  MngrSharder::stopFlashLoop(unit_);
  MngrSharder::playFlashLoop(unit_, 5);
  Wait(0.1f);
  MngrSharder::stopFlashLoop(unit_);
  EXPECT_EQ(body_->SharedMaterial(), FigureMaterial());
  EXPECT_EQ(weapon->SharedMaterial(), FigureMaterial());
}

TEST_F(UnitLooksTest, TheDeathFadeBlocksAllElseAndCallsBackOnce) {
  std::vector<int> calls;
  MngrSharder::playFlashLoop(unit_, 1);
  MngrSharder::playDeath(unit_, [&] { calls.push_back(1); });
  Wait(0.25f);
  MngrSharder::playDeath(unit_, [&] { calls.push_back(2); });
  MngrSharder::playFlashWhite(unit_, 1);
  PausePool::PauseButton();
  Wait(1);
  EXPECT_THAT(TintOf(body_), IsColor(0.5f, 0.5f, 0.5f, 0.25f));
  EXPECT_EQ(NumberOf(body_, "_Outline"), 0);

  PausePool::ResumeButton();
  Wait(1);
  EXPECT_EQ(TintOf(body_).a, 0);
  MngrSharder::resetData(unit_);
  EXPECT_EQ(body_->SharedMaterial(), FigureMaterial());

  MngrSharder::playDeath(SceneObject::Create("without a model"), [&] { calls.push_back(3); });
  Wait(1);
  EXPECT_THAT(calls, ElementsAre(1, 3));
}

TEST_F(UnitLooksTest, AddedMaterialsAreCountedAndOutlastAReset) {
  auto& part = *MngrSharderData::instance().Item(body_->Owner());
  for (const char* path : {"effects/trail", "nowhere", "effects/trail"}) part.addShader(path);
  ASSERT_EQ(body_->SharedMaterials().size(), 3u);
  const Color own = TintOf(body_, 1);

  MngrSharder::playFlashWhite(unit_, 0.2f);
  Wait(0.11f);
  EXPECT_THAT(TintOf(body_, 1), IsColor(0.875f, 0.875f, 0.875f, 1));
  Wait(0.2f);
  EXPECT_THAT(TintOf(body_, 1), IsColor(own.r, own.g, own.b, 1));

  MngrSharder::resetData(unit_);
  part.subShader("effects/trail");
  part.subShader("never added");
  EXPECT_THAT(body_->SharedMaterials(), ElementsAre(FigureMaterial(), testing::NotNull(), nullptr));
  part.subShader("effects/trail");
  part.subShader("nowhere");
  EXPECT_THAT(body_->SharedMaterials(), ElementsAre(FigureMaterial()));
}

TEST_F(UnitLooksTest, ASkillPauseGreysModelsAndThePauseButtonDoesNot) {
  const auto animator = unit_->Add<engine::Animator>();
  const auto water = SceneObject::Create("water", unit_)->Add<ShaderAnimator>();
  unit_->SetActive(false);
  unit_->Add<AniCombinerEx>()->_PauseType = PauseType::SkillAndButton;
  unit_->SetActive(true);

  PausePool::PauseButton();
  EXPECT_TRUE(animator->Speed() == 0 && !water->Enabled());
  EXPECT_EQ(NumberOf(body_, "_EffectAmount"), 0);
  PausePool::ResumeButton();

  PausePool::PauseSkill();
  EXPECT_EQ(NumberOf(body_, "_EffectAmount"), 0.6f);
  EXPECT_EQ(NumberOf(body_, "_Brightness"), 0.6f);
  EXPECT_EQ(FigureMaterial()->GetFloat("_Brightness"), 1);
  PausePool::ResumeSkill();
  EXPECT_EQ(NumberOf(body_, "_Brightness"), 1);
  EXPECT_TRUE(animator->Speed() == 1 && water->Enabled());

  unit_->SendMessage("Pause");  // as a template's event does
  EXPECT_FALSE(water->Enabled());
  unit_->SendMessage("Play");
  EXPECT_TRUE(animator->Speed() == 1 && water->Enabled());
}

TEST_F(UnitLooksTest, ATrailSurvivesAPause) {
  const auto trail = unit_->Add<engine::TrailRenderer>();
  trail->SetTime(0.5f);
  unit_->Add<AniCombinerEx>();
  Wait(0.1f);
  unit_->SetPosition({4, 0, 0});
  Wait(0.1f);
  const engine::Bounds drawn = trail->WorldBounds();

  PausePool::PauseButton();
  Wait(3);
  PausePool::ResumeButton();
  Wait(0.1f);
  EXPECT_EQ(trail->WorldBounds(), drawn);
  EXPECT_NEAR(trail->Time(), 3.5f, 0.02f);
  Wait(0.5f);
  EXPECT_EQ(trail->Time(), 0.5f);
}

TEST_F(UnitLooksTest, ASheetPlaysOnceForEachPlayOfItsParticles) {
  const auto system = SceneObject::Create("sheet")->Add<engine::ParticleSystem>();
  const auto sheet = system->Owner()->Add<MeshAnime>();
  sheet->uvX = 4;
  sheet->uvY = 2;
  sheet->onceFlg = true;
  const auto offset = [&] { return system->SharedMaterial()->GetOffset("_MainTex"); };
  Wait(0.18f);
  EXPECT_EQ(offset(), Vec2(0.25f, 0));
  Wait(0.4f);
  EXPECT_EQ(offset(), Vec2(0.75f, 0));
  system->Stop();
  Wait(0.01f);
  system->Play();
  Wait(0.01f);
  EXPECT_EQ(offset(), Vec2(0, 0.5f));
}

TEST_F(UnitLooksTest, WaterMovesOnlyTheWaterShader) {
  const auto pond = AddPart({}, std::make_shared<engine::Material>(engine::Shader::Find("Kelvarn/Water")));
  const auto waves = pond->Owner()->Add<WaterAnimator>(), misplaced = body_->Owner()->Add<WaterAnimator>();
  waves->AutoPlayWaveX = true;
  waves->_WaveTimeX = 6.27f;
  Wait(0.01f);
  EXPECT_EQ(NumberOf(pond, "_WaveTimeX"), 6.27f);
  Wait(0.01f);
  EXPECT_EQ(NumberOf(pond, "_WaveTimeX"), 0);
  EXPECT_FALSE(misplaced->Enabled());
}

TEST_F(UnitLooksTest, ATrailsTextureGrowsAndDies) {
  const auto trail = unit_->Add<engine::TrailRenderer>();
  trail->SetTime(2);
  const auto controller = unit_->Add<NativeTrailerController>();
  const auto scale = [&] { return trail->SharedMaterial()->GetScale("_MainTex").x; };
  Wait(0.5f);
  PausePool::PauseButton();
  Wait(1);
  PausePool::ResumeButton();
  EXPECT_NEAR(scale(), 0.25f, 0.01f);
  Wait(2.5f);
  controller->dying();
  Wait(1);
  EXPECT_NEAR(scale(), 0.5f, 0.01f);
  EXPECT_NEAR(trail->SharedMaterial()->GetOffset("_MainTex").x, 0.5f, 0.01f);
}

}  // namespace
}  // namespace Tolvane
