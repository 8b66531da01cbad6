// The chapter map at full size: its 190 icons follow their markers in under 1 ms a frame and allocate nothing.
#include "Allocations.h"
#include "app/Game.h"
#include "engine/ui/Widget.h"
#include "features/chapters/map/LevelIcons.h"
#include "features/chapters/map/MapPanelControl.h"
#include "support/Player.h"
#include "ui/items/SmallComponents.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr int kIcons = 190;
constexpr int64_t kSampleLevel = 3110002002;

Ref<BMLevelIcon> AddIconBeside(const BMLevelIcon& sample, const MapPanelControl& map, Vec3 offset) {
  const Ref<BMLevelPos> marker = engine::Instantiate(sample.levelPos, sample.levelPos->Owner()->Parent());
  marker->Owner()->SetLocalPosition(offset);
  const Ref<BMLevelIcon> icon = engine::AddChild(map.normalLevelIcons, sample.Owner())->Get<BMLevelIcon>();
  icon->levelPos = marker;
  icon->positionSync->target = marker->Owner();
  icon->positionSync->targetByCamera = map.mapCamera;
  icon->Open(0);
  return icon;
}

void IconsFollowTheirMarkers(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  player.Tap("Adventure");
  player.Wait(2);
  const MapPanelControl& map = *MapPanelControl::current;
  std::vector<Ref<BMLevelIcon>> icons;
  for (int i = 0; i < kIcons; ++i)
    icons.push_back(AddIconBeside(*map.IconOf(kSampleLevel), map, Vec3(i % 19 - 9, 0, i / 19 - 5)));
  player.world.Steps(15);

  float sway = 1;
  CountAllocations counted(state);
  for (auto _ : state) {
    sway = -sway;
    map.camContainer->SetLocalPosition(map.camContainer->LocalPosition() + Vec3(sway, 0, 0));
    for (const Ref<BMLevelIcon>& icon : icons) {
      icon->Update();
      icon->positionSync->LateUpdate();
    }
  }
}
BENCHMARK(IconsFollowTheirMarkers)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
