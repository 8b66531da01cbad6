#include "Looks.h"
#include "battle/fx/EffectVariants.h"
#include "battle/fx/Effects.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/MaterialAnimators.h"
#include "battle/fx/MeshTools.h"
#include "battle/fx/SizeFitters.h"
#include "battle/fx/retired/MotionEffects.h"
#include "battle/pools/ObjectPool.h"
#include "battle/units/ConstData.h"
#include "engine/animation/Animator.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "support/TestField.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class PlacedEffectsTest : public testing::Test {
 protected:
  template <class T>
  static Ref<T> Create(Ref<SceneObject> parent = {}, Vec3 position = {}) {
    const Ref<SceneObject> object = SceneObject::Create("object", parent);
    object->SetPosition(position);
    return object->Add<T>();
  }

  TestField field_;
};

TEST_F(PlacedEffectsTest, TheLayerPausesAllButItsNonStopObjects) {
  const auto layer = Create<Effects>();
  const auto plain = Create<engine::Animator>(layer->Owner()), nonStop = Create<engine::Animator>(plain->Owner());
  const auto sprite = plain->Owner()->Add<engine::SpriteRenderer>();
  nonStop->Owner()->SetLayer(ConstData::LayerMask_3D_Nostop());
  layer->setPauseLevel(PauseType::OnlyPauseButton);
  EXPECT_TRUE(plain->Speed() == 0 && nonStop->Speed() == 1);
  layer->setPauseLevel(PauseType::SkillAndButton);
  EXPECT_EQ(nonStop->Speed(), 0);
  EXPECT_THAT(sprite->Tint(), IsColor(1, 0, 1, 1));
  layer->setPauseLevel(PauseType::None);
  EXPECT_EQ(plain->Speed(), 1);
}

TEST_F(PlacedEffectsTest, SplashesAndSlashesReturnToTheirPools) {
  Create<Effects>();
  const auto slash = engine::Resources::Load<SceneObject>(Slasher::kTemplate)->Get<Slasher>();
  const auto splash = engine::Resources::Load<SceneObject>(Blooder::TYPE_FX)->Get<Blooder>();
  for (int round = 0; round < 2; ++round) {
    const Ref<SceneObject> holder = Blooder::getBlooder(Blooder::TYPE_FX, {1, 2, 3}, {});
    ObjectPool::Spawn(slash)->Bind(field_.AddUnit({})->Owner()->GetOrAdd<EffectsBander>(), {});
    field_.Steps(15);
    EXPECT_FALSE(holder);
    EXPECT_EQ(ObjectPool::Count(splash), 1);
    EXPECT_EQ(ObjectPool::Count(slash), 1);
  }
}

TEST_F(PlacedEffectsTest, AWeaponEffectAppearsAtTheTargetAndAFocusEffectFacesItsSource) {
  const auto unit = field_.AddUnit({}), target = field_.AddUnit({3, 0, 0});
  const auto binder = unit->Owner()->GetOrAdd<EffectsBander>();
  const auto effect = Create<WeaponGenEffectBase>();
  const Ref<SceneObject> glow = SceneObject::Create("glow", effect->Owner());
  effect->Bind(binder, {});
  effect->Owner()->SetActive(false);
  unit->currentTarget = target;
  effect->Owner()->SetActive(true);
  unit->Owner()->SetPosition({0, 0, -5});
  EXPECT_TRUE(glow->ActiveInHierarchy());
  EXPECT_THAT(glow->Position(), IsAt(Vec3(3, 0, 0), 0.01f));

  const auto focus = Create<FocusEffectBase>();
  focus->bindPoint = EffectsBander::ID_FEET;
  focus->Bind(binder, target);
  EXPECT_THAT(focus->Owner()->Forward(), IsAt(glm::normalize(Vec3(3, 0, 5)), 0.01f));

  engine::Destroy(unit->Owner());
  field_.Steps(2);
  EXPECT_FALSE(glow);
}

TEST_F(PlacedEffectsTest, ARingWidensAndEnds) {
  const auto ring = Create<ObjectEmiter>(), empty = Create<ObjectEmiter>();
  SceneObject::Create("dot", ring->Owner());
  ring->maxCount = 4;
  ring->speed = 2;
  ring->lifeTime = 1.5f;
  empty->maxCount = 0;
  field_.Steps(30);
  ring->isPaused = true;
  field_.Steps(60);
  EXPECT_THAT(ring->Owner()->Child(1)->Position(), IsAt(Vec3(0, 2, 0), 0.01f));
  ring->isPaused = false;
  field_.Steps(16);
  EXPECT_FALSE(ring);
}

TEST_F(PlacedEffectsTest, AfterimagesAreUsedAgain) {
  const auto ghost = Create<Mirel::View::Panel::GhostEffect>();
  ghost->target = SceneObject::Create("target");
  ghost->shadow = SceneObject::Create("shadow");
  ghost->container = SceneObject::Create("container");
  ghost->duration = 0.09f;
  for (int step = 0; step < 20; ++step) {
    ghost->target->SetPosition(Vec3(150 * step, 0, 0));
    field_.Steps(1);
  }
  EXPECT_THAT(ghost->container->ChildCount(), testing::AllOf(testing::Ge(3), testing::Le(5)));
}

TEST_F(PlacedEffectsTest, AMotionEndsAtAWall) {
  field_.AddWall({0, 0, 5}, {4, 1});
  const auto motion = Create<BlockMotion>({}, {0, 1, 0});
  motion->Start();
  for (int step = 1; step < 20 && motion->Enabled(); ++step) {
    motion->Owner()->SetPosition(Vec3(0, 1, 0.4 * step));
    motion->LateUpdate();
  }
  EXPECT_NEAR(motion->Owner()->Position().z, 4.4f, 0.01f);
}

TEST_F(PlacedEffectsTest, AStripSpansTheGapBetweenBlocks) {
  field_.AddWall({-3.5f, 0, 0}, {1, 4});
  field_.AddWall({5.5f, 0, 0}, {1, 4}, "block_2");
  field_.AddWall({2, 0, 0}, {1, 4})->SetParent(SceneObject::Create("Wall_0"));
  const auto strip = Create<SceneBlockAutoSize>({}, {0, 1, 0}), mist = Create<SceneBlockAutoSize>({}, {0, 1, 0});
  mist->scaleType = SceneBlockAutoSize::SceneBlockAutoSizeType::particle;
  const auto particles = mist->Owner()->Add<engine::ParticleSystem>();
  field_.Steps(3);
  EXPECT_NEAR(strip->Owner()->LocalScale().x, 8, 0.01f);
  EXPECT_THAT(strip->Owner()->Position(), IsAt(Vec3(1, 1, 0), 0.01f));
  EXPECT_NEAR(particles->Rate(), 80, 0.1f);
  EXPECT_NEAR(particles->ShapeRadius(), 3.4f, 0.01f);
}

TEST_F(PlacedEffectsTest, SizesFollowColliderCameraAndScreen) {
  const auto sparks = Create<engine::ParticleSystem>(field_.AddUnit({})->Owner());
  sparks->Owner()->Add<GEffectSizeAuto4Collider>();
  const auto star = Create<ConstantVisualSize>({}, {1, 0, 8});
  star->cam = Create<engine::Camera>();
  star->target = Create<engine::Animator>({}, {0, 0, 4})->Owner();
  field_.Steps(5);
  EXPECT_EQ(sparks->StartSize(), 2);
  EXPECT_THAT(star->Owner()->LocalScale(), IsAt(Vec3(2), 0.01f));
  engine::Screen::Set(1280, 960);
  EXPECT_NEAR(Create<AutoResize3DCamera>()->Owner()->Position().z, -866.46f, 0.01f);
}

TEST_F(PlacedEffectsTest, ThingsFaceBobAndScroll) {
  const auto camera = Create<engine::Camera>();
  camera->Owner()->SetTag("MainCamera");
  camera->Owner()->SetEulerAngles({30, 40, 0});
  const auto sign = Create<FaceToCameraObject>();
  const auto kite = Create<PlaneAndShadow>();
  kite->plane = SceneObject::Create("plane");
  kite->shadow = SceneObject::Create("shadow");
  kite->height = 10;
  const auto belt = Create<engine::SpriteRenderer>(), neon = Create<engine::SpriteRenderer>();
  belt->Owner()->Add<AnimationScrollTexture_y>();
  const auto city = neon->Owner()->Add<CityBaseEffect>();
  city->isColor = true;
  city->isFlash = true;
  field_.Steps(30);
  EXPECT_THAT(sign->Owner()->Forward(), IsAt(camera->Owner()->Forward(), 0.01f));
  EXPECT_THAT(kite->shadow->Position(), IsAt(Vec3(-3, 1.5f, 0), 0.01f));
  EXPECT_NEAR(belt->SharedMaterial()->GetOffset("_MainTex").x, engine::Time::Now() / 4, 0.02f);
  EXPECT_NEAR(TintOf(neon).a, 0.4f, 0.021f);
}

TEST_F(PlacedEffectsTest, MeshesAreCombinedWhereTheyStand) {
  const auto lane = engine::Resources::Load<engine::Mesh>("effects/lane");
  const auto tool = Create<DynamicCombineMeshesTool>({}, {10, 0, 0});
  for (const float x : {0.0f, 4.0f}) {
    const auto part = AddPart(tool->Owner());
    part->SetShape(lane);
    part->Owner()->SetLocalPosition({x, 0, 0});
  }
  field_.Steps(1);
  const auto shown = tool->Owner()->GetAllInChildren<engine::MeshRenderer>();
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_THAT(shown[0]->WorldBounds().Center(), IsAt(Vec3(12, 0, 0.5f), 0.01f));
  EXPECT_EQ(shown[0]->SharedMaterial(), FigureMaterial());
}

TEST_F(PlacedEffectsTest, SkinsAreExchangedByNameAndBaked) {
  const engine::TestLog log;
  const auto outfit = AddPart<engine::SkinnedMeshRenderer>({});
  outfit->SetShape(engine::Resources::Load<engine::Mesh>("effects/lane"));
  const auto body = AddPart<engine::SkinnedMeshRenderer>({}, nullptr);
  Create<engine::SkinnedMeshRenderer>(body->Owner());
  const auto wear = ChangeWearUtil::Collect(outfit->Owner());
  ChangeWearUtil::Build(body->Owner(), &wear);
  EXPECT_TRUE(body->Shape() == outfit->Shape() && body->SharedMaterial() == FigureMaterial());
  EXPECT_EQ(log.Count("in target bone: object"), 1);

  const auto baker = Create<BakeMeshTest>();
  baker->m_skinnedMeshRenderer = body;
  field_.Steps(12);
  EXPECT_EQ(baker->Owner()->FindChild("BakedFrame9")->Get<engine::MeshRenderer>()->Shape()->vertices.size(), 4u);
}

}  // namespace
}  // namespace Tolvane
