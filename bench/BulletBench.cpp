// One step of one flying bullet with its listeners: under 5 µs, and nothing may be allocated.
#include <pugixml.hpp>

#include "Allocations.h"
#include "battle/buffs/bullets/BulletPartFactory.h"
#include "battle/buffs/bullets/BulletTPL.h"
#include "engine/app/World.h"
#include "engine/data/Xml.h"
#include "engine/physics/Collider.h"

namespace Tolvane {
namespace {

constexpr const char* kListeners =
    "<hit-listenner blocks='ENTITY' colliderRadius='0.5' maxHitCount='1' isRayCheck='true'/>"
    "<complete-listenner trigger='LIFE_BY_HIT_COUNT'/>";

void FlyingBullet(benchmark::State& state, const char* motion) {
  engine::World world;
  world.Steps(1);
  const Ref<SceneObject> target = SceneObject::Create("target"), body = SceneObject::Create("bullet");
  target->Add<engine::CapsuleCollider>();
  target->SetPosition({0, 0, 20});

  const auto xml = engine::ParseXml(fmt::format("<bullet>{}{}</bullet>", motion, kListeners));
  const auto bullet = BulletPartFactory::CreateBullet(std::make_shared<BulletTPL>(xml->first_child()), body, "");
  bullet->OnBorrow();
  bullet->SetTargetVector(target);
  bullet->Update();

  const CountAllocations count(state);
  float side = 1;
  for (auto _ : state) {  // it never arrives, and its target never stands still
    body->SetPosition({0, 1, 0});
    side = -side;
    target->SetPosition({side, 0, 20});
    bullet->Update();
  }
}
BENCHMARK_CAPTURE(FlyingBullet, Line, "<motion-line direction='TO_TARGET' speed='15' faceTo='MOTION_DIRECTION'/>");
BENCHMARK_CAPTURE(FlyingBullet, RestrictedTrace, "<motion-restrict-trace speed='15' directionLimitAngle='5'/>");
BENCHMARK_CAPTURE(FlyingBullet, Curve, "<motion-bezier speed='15' controlPointRate='0.3'/>");

}  // namespace
}  // namespace Tolvane
