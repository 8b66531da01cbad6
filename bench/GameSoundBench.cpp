// Every bus of the game at its voice limit, each voice waited for: what sound costs of the time that it fills. The
// silent device mixes like a real one.
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>

#include "Allocations.h"
#include "app/Game.h"
#include "assets/AssetsManager.h"
#include "audio/AudioPackageBridge.h"
#include "engine/app/World.h"
#include "engine/audio/SoundDevice.h"
#include "engine/audio/Voices.h"
#include "engine/core/Services.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using Bridge = AudioPackageBridge;

struct Waiting : engine::Object, Bridge::PlayFinishedCallback {
  void OnPlayFinished(int64_t) override {}
};

void AllBusesFull(benchmark::State& state) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  engine::SoundDevice::Open();
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  Bridge& bridge = Bridge::instance();
  bridge.InitPackageIfNeed();
  std::vector<Waiting> waiting(126);
  auto clip = AssetsManager::loadAudio("sounds/music/battle");
  int voices = 0;
  for (const char* bus : {Bridge::BUS_NAME_UINormal, Bridge::BUS_NAME_UIDraw, Bridge::BUS_NAME_UIResult,
                          Bridge::BUS_NAME_RoleCutScene, Bridge::BUS_NAME_RoleWeapon, Bridge::BUS_NAME_RoleSkill,
                          Bridge::BUS_NAME_RoleUltimate, Bridge::BUS_NAME_BattleGeneral, Bridge::BUS_NAME_EnemyBattle,
                          Bridge::BUS_NAME_Env, Bridge::BUS_NAME_Multi, Bridge::BUS_NAME_CV}) {
    int limit = voices < 18 ? Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_UI : Bridge::MAX_ALLOW_SOUND_IN_SAME_BUS_BATTLE;
    bridge.PrepareDynamicSoundGroupObj(voices, clip, true, limit);
    for (int id = voices; voices < id + limit; ++voices) bridge.PlaySound(id, bus, &waiting[voices]);
  }
  world.Step(1 / 30.0, true);
  state.counters["voices"] = static_cast<double>(engine::Services::Get<engine::Voices>().Sounding().size());

  std::clock_t before = std::clock();
  auto begin = std::chrono::steady_clock::now();
  {
    CountAllocations count(state);
    for (auto _ : state) {
      world.Step(1 / 30.0, true);
      std::this_thread::sleep_for(std::chrono::milliseconds(33));
    }
  }
  double filled = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  state.counters["share of time"] = static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC / filled;
}
BENCHMARK(AllBusesFull)->Iterations(60)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager::Audio
