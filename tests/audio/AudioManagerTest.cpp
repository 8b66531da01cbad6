#include "audio/AudioManager.h"

#include "audio/AudioContainer.h"
#include "audio/SoundTest.h"
#include "audio/retired/CSVModel.h"
#include "battle/fx/SkillAnimManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSound.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/audio/SoundDevice.h"
#include "engine/content/Template.h"
#include "model/player/ProtocolConstant.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Status = AudioPlay::AudioStatus;

// 1 to 6: simple sounds, one for each number of overlaps. 10 to 13: sounds whose end is noticed.
class AudioManagerTest : public SoundTest {
 protected:
  AudioManagerTest()
      : SoundTest(
            {{"Sound",
              "ID,sound_name,type,tag,loop\n"
              "1,a,1,Sounds_UINormal,0\n2,a,1,Sounds_CharVoice,0\n3,a,1,Sounds_Env,0\n4,a,1,Sounds_UI_Multi,0\n"
              "5,a,1,Sounds_RoleSkill,0\n6,mob_102,1,Sounds_RoleUltimate,0\n"
              "10,a,3,Sounds_Env,0\n11,other/a,3,Sounds_Env,1\n12,missing,3,Sounds_Env,0\n13,b,3,Sounds_UINormal,0\n"
              "20,song,2,,0"}}) {}
};

struct Listener : engine::Object, AudioPlay::AudioPlayListener {
  void OnPlayStatusChanged(AudioPlay&, Status status) override { ended += status == Status::STOPED; }
  int ended = 0;
};

TEST_F(AudioManagerTest, ASoundOverlapsItselfAsOftenAsItsBusAllows) {
  for (auto [id, voices] : {std::pair(1, 1), {2, 1}, {3, 3}, {4, 4}, {5, 5}, {6, 5}}) {
    for (int i = 0; i < 7; ++i) AudioManager::PlaySound(id);
    EXPECT_EQ(Heard().size(), voices) << id;
    Seconds(0.5);
    EXPECT_THAT(Heard(), IsEmpty()) << id;
  }
}

TEST_F(AudioManagerTest, APausedBattleIsSilentButForItsMenu) {
  manager();
  PausePool::PauseButton();
  AudioManager::PlaySound(3);
  AudioManager::PlaySound(13);
  Seconds(0.6);
  EXPECT_THAT(Heard(), ElementsAre("a")) << "waits for its time, and the menu's has been heard";
  PausePool::ResumeButton();
  Seconds(0.6);
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(AudioManagerTest, WhatIsNoEffectIsNotPlayed) {
  engine::TestLog log;
  EXPECT_FALSE(AudioManager::PlaySound(99));
  EXPECT_FALSE(AudioManager::PlaySound(20));
  EXPECT_EQ(log.Count("[AudioManager] 20 is a BGM or not a sound ,it can not be play by method PlaySound!"), 1);
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(AudioManagerTest, AnUpdateBringsNewSounds) {
  EXPECT_FALSE(AudioManager::PlaySound(99));
  UseTables({{"Sound", "ID,sound_name,type\n99,a,1"}});
  EXPECT_TRUE(AudioManager::PlaySound(99));
}

TEST_F(AudioManagerTest, HoweverASoundEndsItsListenerHearsOfIt) {
  const std::pair<const char*, std::function<void(const AudioPlayPtr&)>> ends[] = {
      {"stopped", [](const AudioPlayPtr& sound) { sound->Stop(); }},
      {"played by another", [&](const AudioPlayPtr& sound) { AudioManager::PlaySound(sound->ID); }},
      {"unloaded", [&](const AudioPlayPtr& sound) { manager().UnloadSingleAudioPlay(sound); }},
      {"all unloaded", [&](const AudioPlayPtr&) { manager().UnloadAll(); }},
      {"cut by others of its kind",
       [&](const AudioPlayPtr& sound) {
         for (int i = 0; i < 3; ++i) manager().NewAudioPlay(sound->ID)->Play();
       }},
      {"restart", [&](const AudioPlayPtr&) { manager().Dispose(); }},
  };
  for (const auto& [name, end] : ends) {
    SCOPED_TRACE(name);
    Listener listener;
    AudioPlayPtr sound = AudioManager::PlaySound(11);
    sound->listener = &listener;
    Seconds(2);
    EXPECT_EQ(listener.ended, 0) << "it is a loop";
    end(sound);
    Seconds(0.1);
    EXPECT_GE(listener.ended, 1);
  }
}

TEST_F(AudioManagerTest, ASoundEndsAfterItsLengthAndAMissingOneAtOnce) {
  Listener listener;
  AudioPlayPtr sound = AudioManager::PlaySound(10);
  sound->listener = &listener;
  Seconds(0.4);
  sound->Play();  // only the newer play counts
  Seconds(0.4);
  EXPECT_EQ(listener.ended, 0);
  Seconds(0.1);
  EXPECT_EQ(listener.ended, 1);
  EXPECT_EQ(sound->Status(), Status::STOPED);

  AudioPlayPtr missing = AudioManager::PlaySound(12);
  EXPECT_EQ(missing->Status(), Status::PLAYING);
  Seconds(0.1);
  EXPECT_EQ(missing->Status(), Status::STOPED);
}

TEST_F(AudioManagerTest, WithoutADeviceSoundsRunTheirTime) {
  const std::string driver = getenv("SDL_AUDIODRIVER") ? getenv("SDL_AUDIODRIVER") : "dummy";
  setenv("SDL_AUDIODRIVER", "no such device", 1);
  EXPECT_FALSE(engine::SoundDevice::Open());
  AudioManager::PlayUIBgm(20);
  AudioPlayPtr sound = AudioManager::PlaySound(10);
  Seconds(0.4);
  EXPECT_EQ(sound->Status(), Status::PLAYING);
  Seconds(0.2);
  EXPECT_EQ(sound->Status(), Status::STOPED);
  EXPECT_THAT(Heard(), ElementsAre("song"));
  setenv("SDL_AUDIODRIVER", driver.c_str(), 1);
}

TEST_F(AudioManagerTest, ClipsOfOneNameAreTwoSounds) {
  AudioManager::PlaySound(10);
  AudioManager::PlaySound(11);
  Seconds(0.6);
  EXPECT_THAT(Heard(), ElementsAre("a")) << "the one that loops";
  AudioManager::PlaySound(11)->Stop();
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(AudioManagerTest, AFadeEndsTheSoundAndLeavesItsVolume) {
  auto volume = [](int id) { return AudioPackageBridge::instance().GetPackageSoundGroup(id).MasterVolume(); };
  AudioPlayPtr sound = AudioManager::PlaySound(11);
  Seconds(0.1);
  sound->FadeOutAndStop(0.4f);
  Seconds(0.1);
  EXPECT_NEAR(volume(11), 0.5, 0.01);
  sound->FadeOutAndStop(0.4f);  // already on its way
  Seconds(0.5);
  EXPECT_EQ(sound->Status(), Status::STOPED);
  EXPECT_EQ(volume(11), 1);

  AudioManager::PlaySound(11)->FadeOutAndStop(0.4f);
  Seconds(0.2);
  sound->Play();  // is not what fades
  Seconds(1);
  EXPECT_EQ(sound->Status(), Status::PLAYING);
  EXPECT_EQ(volume(11), 1);
}

TEST_F(AudioManagerTest, SoundModesLeadBack) {
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "");
  for (const char* mode : {"Battle", "UI", "UI"}) AudioManager::GoToSoundMode(mode);
  AudioManager::BackToLastSoundMode();
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "Battle");
  AudioManager::GoToSoundMode("nowhere");
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "");
  AudioManager::BackToLastSoundMode();
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "Battle");
}

TEST_F(AudioManagerTest, EachRoleKeepsItsOwnVolumes) {
  std::string& role = Data::NetIO::ProtocolConstant::Instance().RoleID;
  auto volumes = [&] {
    manager().LoadVolumeSettings();
    engine::AudioMixer& mixer = engine::AudioMixer::Instance();
    EXPECT_EQ(mixer.BusVolume("Sounds_Env"), manager().SoundVolume());
    EXPECT_EQ(mixer.BusVolume("Sounds_CharVoice"), manager().CharacterVoiceVolume());
    EXPECT_EQ(mixer.MusicVolume(), manager().MusicVolume());
    return std::vector{manager().SoundVolume(), manager().MusicVolume(), manager().CharacterVoiceVolume()};
  };
  EXPECT_THAT(volumes(), ElementsAre(0.8f, 0.66f, 1));
  role = "7";
  manager().SetSoundVolume(0.1f);
  manager().SetMusicVolume(0.2f);
  manager().SetCharacterVoiceVolume(0.3f);
  manager().SaveVolumeSettings();
  role = "8";
  EXPECT_THAT(volumes(), ElementsAre(0.8f, 0.66f, 1));
  role = "7";
  EXPECT_THAT(volumes(), ElementsAre(0.1f, 0.2f, 0.3f));
  role = "";
  EXPECT_THAT(volumes(), ElementsAre(0.1f, 0.2f, 0.3f)) << "the last role's, until one enters";
}

TEST_F(AudioManagerTest, ACutInHoldsItsOwnSkillSoundBack) {
  AudioPlayPtr sound = manager().NewAudioPlay(6);
  SkillAnimManager::SwitchToCallSkillCamera("mob_102");
  sound->Play();
  EXPECT_THAT(Heard(), IsEmpty());
  PausePool::ResumeSkill();
  EXPECT_THAT(Heard(), ElementsAre("mob_102"));
  sound->Play();
  EXPECT_EQ(Heard().size(), 2u);

  SkillAnimManager::SwitchToCallSkillCamera("mob_77");  // another's
  sound->Play();
  EXPECT_EQ(Heard().size(), 3u);
}

TEST_F(AudioManagerTest, AContainerPlaysWheneverItIsShown) {
  Ref<SceneObject> object = engine::Instantiate(
      engine::ParseTemplate(R"({"name": "Bell", "components": [{"type": "AudioContainer", "AudioResID": "4"}]})"));
  Seconds(0.1);
  EXPECT_EQ(Heard().size(), 1u);
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(Heard().size(), 2u);
  object->SendMessage("doPlay");  // as an event does
  EXPECT_EQ(Heard().size(), 3u);

  auto container = object->Get<AudioContainer>();
  container->useRandomPlay = true;
  container->doPlay();
  container->AudioResIDs = {"no number"};
  container->doPlay();
  container->doStop();
  EXPECT_EQ(Heard().size(), 3u);
}

TEST(ShippedSoundsTest, AreAllThere) {
  engine::World world;
  AudioManager& manager = AudioManager::GetInstance();
  for (const TypeCsvSound* row : ManagerCsv::GetInstance().GetSoundTable()) {
    auto clip = manager.PrepareResource(row->ID);
    EXPECT_TRUE(clip && clip->Length() > 0) << row->sound_name;
  }
  EXPECT_TRUE(AudioManager::PlaySound(AudioManager::UI_SNDEFF_CLICK));
  for (const char* mode : {"UI", "UI_Draw", "CutScene", "Battle", "CV"}) {
    AudioManager::GoToSoundMode(mode);
    EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), mode);
  }
}

TEST(CSVModelTest, ReadsRowsUpToTheMark) {
  engine::World world;
  auto& table = AudioManager::CSVModel::GetInstance();
  EXPECT_EQ(table.GetLineCount(), -1);
  table.SetData({"ID,name", "int,string", ",", "1,bell,more", "2", ",", "3,late"});
  EXPECT_EQ(table.GetLineCount(), 3);
  EXPECT_EQ(table.GetData(table.GetCollIdxByName("name"), 0), "bell");
  EXPECT_EQ(table.GetData(1, 1), "");
  EXPECT_EQ(table.GetCollIdxByName("more"), -1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager::Audio
