// All buses at their voice limit: what mixing costs of the time that it fills. The silent device mixes like a real one.
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <random>
#include <thread>

#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/SoundDevice.h"

namespace engine {
namespace {

// Loads the mixer with this many voices of noise and measures it in two ways. MixingAllVoices()
// opens the sound device and sleeps, comparing the CPU time used by the process with the time that
// passed. AgeingAllVoices() opens no device itself and times a further Play() together with a
// frame. Both make a World first, then the bus and the group, which have to exist before Play()
// names them.
constexpr int kVoices = 126;

std::string Noise(uint32_t samples) {  // 16 bits at 44100 Hz
  // Takes the lowest bytes as they lie in memory, which is the order a WAV file needs on a
  // little-endian machine: 44100 becomes 44 AC 00 00 in hex.
  auto little = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<const char*>(&value), bytes); };
  // The header has 44 bytes, and the first size leaves out the 8 before it: 36 plus the data. One
  // channel of 2 bytes makes 88200 bytes a second.
  std::string file = "RIFF" + little(36 + 2 * samples, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(1, 2) +
                     little(44100, 4) + little(88200, 4) + little(2, 2) + little(16, 2) + "data" +
                     little(2 * samples, 4);
  // The default seed gives the same noise in each run.
  std::minstd_rand random;
  for (uint32_t i = 0; i < samples; ++i) file += little(random() % 2000, 2);
  return file;
}

void MixingAllVoices(benchmark::State& state) {
  // Has to come before Open(), as SDL looks at the variable when it starts its audio.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  SoundDevice::Open();
  World world;
  AudioMixer& mixer = AudioMixer::Instance();
  mixer.AddBus("All", kVoices);
  mixer.AddGroup(1, std::make_shared<AudioClip>("noise", Noise(44100)), kVoices, true);
  for (int i = 0; i < kVoices; ++i) mixer.Play(1, "All");
  world.Step(1 / 30.0, true);

  // clock() adds up the CPU time of all threads. This one sleeps, so what remains is mostly the
  // mixing done on others.
  std::clock_t before = std::clock();
  auto begin = std::chrono::steady_clock::now();
  {
    CountAllocations count(state);
    for (auto _ : state) std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
  double filled = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  // CPU time over wall time: 0.1 s of work in the 2 s of 20 iterations gives 0.05.
  state.counters["share of time"] = static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC / filled;
}
BENCHMARK(MixingAllVoices)->Iterations(20)->Unit(benchmark::kMillisecond);

void AgeingAllVoices(benchmark::State& state) {
  World world;
  AudioMixer& mixer = AudioMixer::Instance();
  mixer.AddBus("All", kVoices);
  mixer.AddGroup(1, std::make_shared<AudioClip>("noise", Noise(44100)), kVoices, false);
  world.Steps(30);
  // 504 requests for 126 voices, four times the limit, so the bus is full before the timing
  // starts.
  for (int i = 0; i < 4 * kVoices; ++i) mixer.Play(1, "All");
  CountAllocations count(state);
  for (auto _ : state) {
    mixer.Play(1, "All");
    world.Step(1 / 30.0);
  }
}
BENCHMARK(AgeingAllVoices)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
