#include <gmock/gmock.h>
#include <signal.h>

#include "engine/app/World.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundDevice.h"
#include "engine/audio/Voices.h"
#include "engine/core/Services.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "support/Silence.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

class Listening : public Component {
 public:
  Voice voice;
  bool heardOut = false;
  Routine Wait() {
    co_await Until([this] { return voice.Ended(); });
    heardOut = true;
  }
};

class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    mixer.AddBus("Effects", 6);
    mixer.AddBus("Voices", 12);
  }
  World world;
  AudioMixer& mixer = AudioMixer::Instance();
};

TEST_F(AudioTest, SoundsEndAfterTheirLengthAndWaitsReturnThen) {
  TypeRegistry::Instance().Add<Listening>("Test.Listening");
  Ref<Listening> listening = SceneObject::Create("Ear")->Add<Listening>();
  EXPECT_FALSE(mixer.AddGroup(1, nullptr, 1, false));
  EXPECT_TRUE(mixer.AddGroup(1, Silence(0.5), 1, false));
  EXPECT_FALSE(mixer.AddGroup(1, Silence(9), 1, true));
  listening->voice = mixer.Play(1, "Effects");
  listening->StartRoutine(listening->Wait());
  world.Steps(4, 0.1);
  EXPECT_FALSE(listening->heardOut);
  world.Step(0.1);
  EXPECT_TRUE(listening->heardOut);
}

TEST_F(AudioTest, ForceEndsThemAtOnce) {
  using End = std::function<void(Voice&)>;
  const std::pair<const char*, End> ends[] = {
      {"stopped", [](Voice& voice) { voice.Stop(); }},
      {"group stopped", [&](Voice&) { mixer.Stop(1); }},
      {"group removed", [&](Voice&) { mixer.RemoveGroup(1); }},
      {"all removed", [&](Voice&) { mixer.RemoveAllGroups(); }},
      {"played again", [&](Voice&) { mixer.Play(1, "Effects"); }},
  };
  for (const auto& [name, end] : ends) {
    SCOPED_TRACE(name);
    mixer.AddGroup(1, Silence(0.5), 1, true);
    Voice voice = mixer.Play(1, "Effects");
    mixer.Pause(1);
    world.Steps(9, 1);
    EXPECT_FALSE(voice.Ended());
    end(voice);
    EXPECT_TRUE(voice.Ended());
  }
}

TEST(AudioTeardownTest, VoicesEndWithTheirWorld) {
  Voice voice;
  {
    World world;
    AudioMixer::Instance().AddBus("Effects", 6);
    AudioMixer::Instance().AddGroup(1, Silence(0.5), 1, true);
    voice = AudioMixer::Instance().Play(1, "Effects");
    EXPECT_FALSE(voice.Ended());
  }
  EXPECT_TRUE(voice.Ended());
  voice.Stop();
}

TEST_F(AudioTest, AFullBusCutsItsOldest) {
  mixer.AddGroup(1, Silence(1), 12, false);
  mixer.AddGroup(2, Silence(1), 12, false);
  std::vector<Voice> voices;
  for (int i = 0; i < 6; ++i) voices.push_back(mixer.Play(1 + i % 2, "Effects"));
  for (const Voice& voice : voices) EXPECT_FALSE(voice.Ended());
  voices.push_back(mixer.Play(2, "Voices"));  // the first play has fixed its bus
  for (size_t i = 0; i < voices.size(); ++i) EXPECT_EQ(voices[i].Ended(), i == 0) << i;
  EXPECT_TRUE(mixer.Play(3, "Effects").Ended());
}

TEST_F(AudioTest, APausedListenerStopsTheClock) {
  mixer.AddGroup(1, Silence(0.5), 1, false);
  Voice voice = mixer.Play(1, "Effects");
  Ref<AudioSource> menu = SceneObject::Create("Menu")->Add<AudioSource>();
  menu->SetIgnoreListenerPause(true);
  menu->PlayOnce(Silence(0.5));
  mixer.SetListenerPaused(true);
  world.Steps(6, 0.1);
  EXPECT_FALSE(voice.Ended());
  EXPECT_FALSE(menu->IsPlaying());
  mixer.SetListenerPaused(false);
  world.Steps(5, 0.1);
  EXPECT_TRUE(voice.Ended());
}

TEST(SnapshotTest, LoudnessIsAProductThatBlendsInTime) {
  TestContent content;
  content.Write("resources/audio/default.mixer.json", R"({"groups": {"Music": 1, "Sounds_Env": 1}, "snapshots":
      {"UI": {"Sounds_Env": 0.2}, "CV": {"Music": 0.5, "Sounds_Env": 0}}})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  ASSERT_TRUE(SoundDevice::Open());
  AudioMixer& mixer = AudioMixer::Instance();
  mixer.AddBus("Sounds_Env", 12);
  EXPECT_FALSE(mixer.Load("audio/other"));
  ASSERT_TRUE(mixer.Load("audio/default"));
  mixer.AddGroup(1, Silence(9), 1, false);
  mixer.Play(1, "Sounds_Env");
  mixer.PlayMusic(Silence(9), true, 5);
  const auto& [effect, music] = std::tie(Services::Get<Voices>().Sounding()[0], Services::Get<Voices>().Sounding()[1]);
  EXPECT_EQ(music->time, 5);
  auto heard = [&](const SoundingVoice& voice) {
    Services::Get<Voices>().MakeHeard();
    return voice.loudness / 128.0;
  };

  mixer.SetGroupVolume(1, 0.5f);
  mixer.GoTo("UI", 1);
  world.Steps(5, 0.1);
  EXPECT_NEAR(heard(*effect), 0.5 * 0.6, 0.01);
  mixer.GoTo("CV", 1);  // from the present levels
  mixer.GoTo("nowhere", 0);
  mixer.SetBusVolume("Sounds_Env", 0.5f);
  mixer.SetListenerVolume(0.5f);
  mixer.SetMusicVolume(0.8f);
  world.Steps(5, 0.1);
  EXPECT_NEAR(heard(*effect), 0.5 * 0.5 * 0.3 * 0.5, 0.01);
  EXPECT_NEAR(heard(*music), 0.8 * 0.75 * 0.5, 0.01);
  EXPECT_NE(effect->channel, -1);
}

// With a device, whose channels tell what is heard.
class HeardTest : public AudioTest {
 protected:
  HeardTest() {
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    EXPECT_TRUE(SoundDevice::Open());
  }
  int Heard() {
    world.Step(0.1, true);
    return static_cast<int>(std::ranges::count_if(
        Services::Get<Voices>().Sounding(), [](const auto& voice) { return !voice->ended && voice->channel != -1; }));
  }
};

TEST_F(HeardTest, AMutedLoopGivesItsChannelBack) {
  mixer.SetBusVolume("Effects", 0);
  mixer.AddGroup(1, Silence(0.5), 1, true);
  auto channelOfANewOne = [&] {
    mixer.Play(1, "Effects");  // ends the one before
    world.Step(0.1, true);
    return Services::Get<Voices>().Sounding().back()->channel;
  };
  int first = channelOfANewOne();
  EXPECT_EQ(channelOfANewOne(), first);
}

TEST_F(HeardTest, WhatBeginsWithinOnePictureIsHeardOnce) {
  mixer.AddGroup(1, Silence(2), 3, false);
  mixer.AddGroup(2, Silence(2), 3, false);
  for (int id : {1, 1, 2}) mixer.Play(id, "Effects");
  world.Step(0.1);  // a slow machine skips its picture
  mixer.Play(1, "Effects");
  EXPECT_EQ(Heard(), 2);
  EXPECT_EQ(Services::Get<Voices>().Sounding().size(), 4u) << "each runs its time";
  mixer.Play(1, "Effects");  // cuts the oldest of the three
  EXPECT_EQ(Heard(), 3);
}

TEST_F(HeardTest, ALoopGoesOnWhenAnotherOfItsGroupIsStopped) {
  mixer.AddGroup(1, Silence(2), 2, true);
  mixer.Play(1, "Effects");
  Voice other = mixer.Play(1, "Effects");
  EXPECT_EQ(Heard(), 2);
  other.Stop();
  EXPECT_EQ(Heard(), 1);
}

TEST_F(HeardTest, WhatIsOverBeforeThePictureIsHeardUnlessItWasStopped) {
  mixer.AddGroup(1, Silence(0.02), 1, false);
  for (bool stopped : {false, true}) {
    mixer.Play(1, "Effects");
    const auto voice = Services::Get<Voices>().Sounding().back();
    if (stopped) mixer.Stop(1);
    world.Step(1 / 30.0);
    EXPECT_TRUE(voice->ended);
    world.Step(1 / 30.0, true);
    EXPECT_EQ(voice->channel == -1, stopped);
  }
}

TEST_F(HeardTest, WhatBeginsInAPauseIsHeardAfterIt) {
  mixer.AddGroup(1, Silence(2), 1, false);
  mixer.SetListenerPaused(true);
  mixer.Play(1, "Effects");
  EXPECT_EQ(Heard(), 0);
  mixer.SetListenerPaused(false);
  EXPECT_EQ(Heard(), 1);
}

// Without a window, nobody would hear of it.
TEST_F(HeardTest, LeavesCtrlCToTheSystem) {
  struct sigaction onCtrlC;
  sigaction(SIGINT, nullptr, &onCtrlC);
  EXPECT_TRUE(onCtrlC.sa_handler == SIG_DFL || onCtrlC.sa_handler == SIG_IGN);
}

TEST(AudioClipTest, WhatCannotBeReadIsSilence) {
  World world;
  TestLog log;
  EXPECT_EQ(AudioClip("broken", "MThd no sound").Length(), 0);
  EXPECT_EQ(log.Count("broken"), 1);
  AudioMixer::Instance().AddGroup(1, std::make_shared<AudioClip>("empty", ""), 1, false);
  Voice voice = AudioMixer::Instance().Play(1, "");
  world.Step(0.1);
  EXPECT_TRUE(voice.Ended());
}

}  // namespace
}  // namespace engine
