#include "audio/SoundTest.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Status = AudioPlay::AudioStatus;

class MusicTest : public SoundTest {
 protected:
  MusicTest()
      : SoundTest(
            {{"Sound",
              "ID,sound_name,type\n1,song,2\n2,song,2\n3,song,2\n4,song,2\n5,song,2\n6,song,2\n7,missing,2\n8,a,1"},
             {"FightSound",
              "ID,ModeType,ChapID,InstanceID,InstanceIDMax,SoundCount,SoundID1,SoundID2,SoundID3\n"
              "1,0,0,0,0,1,1,0,0\n2,4,0,-1,0,1,2,0,0\n3,0,30,-1,0,1,3,0,0\n4,0,0,100,199,1,4,0,0\n"
              "5,0,0,150,0,1,5,0,0\n6,0,0,600,0,3,1,2,3\n7,0,0,700,0,7,6,0,0"},
             {"ChangeFightSound", "ID,ChangeID\n1,2"}}) {}
  static float Volume() { return engine::AudioMixer::Instance().MusicVolume() / AudioManager::MAX_MUSIC_VOL; }
};

TEST_F(MusicTest, MusicFadesInWithinASecond) {
  AudioManager::PlayUIBgm(1);
  EXPECT_EQ(engine::Services::Get<engine::Voices>().Sounding().back()->volume, 0) << "heard until the next frame";
  Seconds(0.4);
  EXPECT_NEAR(Volume(), 0.4, 0.01);
  Seconds(0.8);
  EXPECT_FLOAT_EQ(Volume(), 1);
  AudioManager::PlayUIBgm(2);
  EXPECT_LT(Volume(), 0.11);
  EXPECT_EQ(Heard().size(), 1u);
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 2);

  manager().StopBGM();
  AudioManager::PlayUIBgm(2);
  EXPECT_THAT(Heard(), IsEmpty()) << "it is still the current one";
  manager().PlayBGM(2, true, 0);
  EXPECT_EQ(Heard().size(), 1u);

  manager().PlayBGM(99, false, 0);
  EXPECT_THAT(Heard(), IsEmpty());
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 0);
}

TEST_F(MusicTest, BattleMusicFollowsLevelRangeChapterModeDefault) {
  using Playmode::ModeType;
  AudioManager::PlayMainFightBgm(true);
  EXPECT_THAT(Heard(), IsEmpty()) << "there is no battle";
  const std::tuple<int64_t, int64_t, ModeType, std::vector<int64_t>> battles[] = {
      {150, 30, ModeType::daily, {5}}, {151, 30, ModeType::daily, {4}},     {200, 30, ModeType::daily, {3}},
      {200, 31, ModeType::daily, {2}}, {200, 31, ModeType::storyline, {1}}, {600, 0, ModeType::daily, {1, 2}},
      {700, 0, ModeType::daily, {6}},
  };
  for (const auto& [level, chapter, mode, musics] : battles) {
    Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<Battle>(level, chapter, mode);
    std::set<int64_t> heard;
    for (int i = 0; i < 30; ++i) {
      AudioManager::PlayMainFightBgm(true);
      heard.insert(manager().GetCurrPlayingBgmID());
    }
    EXPECT_THAT(heard, testing::ElementsAreArray(musics)) << level << " " << chapter;
  }
}

TEST_F(MusicTest, AChangeFadesOutThenIn) {
  manager().PlayBGM(1, true, 0);
  for (double fadedIn : {2.0, 0.5}) {  // also while it still fades in
    manager().PlayBGM(1, true, 0);
    Seconds(fadedIn);
    AudioManager::ChangeFightBGM();
    Seconds(0.4);
    EXPECT_EQ(manager().GetCurrPlayingBgmID(), 1);
    Seconds(0.8);
    EXPECT_EQ(manager().GetCurrPlayingBgmID(), 2);
    Seconds(2);
    EXPECT_FLOAT_EQ(Volume(), 1);
    AudioManager::ChangeFightBGM();  // 2 leads nowhere
    Seconds(2);
    EXPECT_EQ(manager().GetCurrPlayingBgmID(), 2);
  }
}

TEST_F(MusicTest, MusicWithoutASoundGivesWayAtOnce) {
  manager().PlayBGM(7, true, 0);
  manager().ChangeBGMInFade(2, 1);
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 2);
}

TEST_F(MusicTest, ARestartForgetsTheChange) {
  manager().PlayBGM(1, true, 0);
  Seconds(2);
  AudioManager::ChangeFightBGM();
  manager().Dispose();
  EXPECT_THAT(Heard(), IsEmpty());
  manager().PlayBGM(3, true, 0);
  Seconds(0.4);
  EXPECT_NEAR(Volume(), 0.4, 0.11) << "the old music still fades";
  Seconds(2);
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 3);
}

TEST_F(MusicTest, SilentMusicIsNotFaded) {
  manager().SetMusicVolume(0);
  manager().PlayBGM(1, true, 0);
  AudioManager::ChangeFightBGM();
  manager().ApplyMuteAndFadeInToCurrentBGM(0.1f, 1);
  Seconds(3);
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 1);
  EXPECT_EQ(Volume(), 0);
}

TEST_F(MusicTest, AJingleMutesTheMusic) {
  manager().PlayBGM(1, true, 0);
  Seconds(2);
  manager().ApplyMuteAndFadeInToCurrentBGM(0.5f, 1);
  Seconds(0.4);
  EXPECT_EQ(Volume(), 0);
  Seconds(0.6);
  EXPECT_NEAR(Volume(), 0.6, 0.11);
  Seconds(1);
  EXPECT_FLOAT_EQ(Volume(), 1);
}

TEST_F(MusicTest, ALessonsMusicLeavesTheCurrentOneInPlace) {
  manager().PlayBGM(1, false, 0);
  manager().PlayGuideBGM(2, 0);
  EXPECT_EQ(Heard().size(), 1u);
  EXPECT_EQ(manager().GetCurrPlayingBgmID(), 1);
  manager().StopGuideBGM();
  EXPECT_THAT(Heard(), IsEmpty());
  manager().PlayBGM(1, true, 0);
  AudioManager::PauseCurrentBgm();
  EXPECT_EQ(manager().GetCurrentBGM()->Status(), Status::PAUSED);
  AudioManager::ResumeCurrentBgm();
  EXPECT_EQ(manager().GetCurrentBGM()->Status(), Status::PLAYING);
}

TEST_F(MusicTest, TheOldestMusicIsGivenUpUnlessItPlays) {
  manager().PlayGuideBGM(1, 0);
  manager().PlayBGM(8, false, 0);  // no music: it takes a place all the same, and gives it up
  for (int64_t id : {2, 3, 4}) manager().PlayBGM(id, false, 0);
  AudioPlayPtr oldest = manager().getBGM(2);
  manager().PlayBGM(5, false, 0);
  EXPECT_EQ(oldest->Status(), Status::RECYCLED);
  for (int64_t id : {1, 3, 4, 5}) EXPECT_TRUE(manager().GetCache(AudioPlay::AudioType::BGM, id)) << id;
}

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager::Audio
