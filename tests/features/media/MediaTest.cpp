#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvOP.h"
#include "core/GUtilTime.h"
#include "engine/base/DateTime.h"
#include "engine/files/Settings.h"
#include "engine/input/InputSystem.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/login/OtherEditions.h"
#include "features/media/LocalNotifications.h"
#include "features/media/UIStoreScore.h"
#include "features/media/UtilLocalMessage.h"
#include "features/media/VideoManager.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "support/Player.h"
#include "support/TestLessons.h"
#include "support/TestNative.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;

TEST(ReminderTest, TheMomentFollowsTheRegionsOwnTime) {
  struct Case {
    const char* what;
    int type;
    const char* time;
    int hourOffset;
    const char* utc;  // the present
    const char* next;
  };
  const Case cases[] = {
      {"later today", 1, "12:30", 0, "2026-12-23 08:00", "2026-12-23 12:30"},
      {"tomorrow", 1, "12:30", 0, "2026-12-23 12:30", "2026-12-24 12:30"},
      {"this morning in Japan", 1, "08:00", 9, "2026-12-22 22:30", "2026-12-22 23:00"},
      {"next morning in Japan", 1, "08:00", 9, "2026-12-22 23:30", "2026-12-23 23:00"},
      {"Monday in Japan", 2, "1|08:00", 9, "2026-12-27 12:00", "2026-12-27 23:00"},
      {"a week later", 2, "0|20:00", 0, "2026-12-27 20:00", "2027-01-03 20:00"},
      {"once", 3, "20270101000000", 9, "2026-12-27 12:00", "2026-12-31 15:00"},
      {"once and over", 3, "20261227120000", 0, "2026-12-27 12:00", ""},
      {"no hour", 1, "noon", 0, "2026-12-27 12:00", "unreadable"},
      {"no such hour", 1, "25:00", 0, "2026-12-27 12:00", "unreadable"},
      {"no weekday", 2, "08:00", 0, "2026-12-27 12:00", "unreadable"},
      {"no such weekday", 2, "7|08:00", 0, "2026-12-27 12:00", "unreadable"},
      {"too few digits", 3, "20270101", 0, "2026-12-27 12:00", "unreadable"},
      {"an unknown type", 4, "12:00", 0, "2026-12-27 12:00", ""},
  };
  constexpr const char* kFormat = "yyyy-MM-dd HH:mm";
  for (const Case& each : cases) {
    TypeCsvPush row;
    row.type = each.type;
    row.time = each.time;
    std::string next;
    try {
      const auto time = UtilLocalMessage::NextTime(row, *engine::DateTime::Parse(each.utc, kFormat), each.hourOffset);
      if (time) next = time->Format(kFormat);
    } catch (const std::invalid_argument&) {
      next = "unreadable";
    }
    EXPECT_EQ(next, each.next) << each.what;
  }
}

TEST(ReminderTest, TheyWaitOnlyWhileTheGameIsPaused) {
  Player player;
  player.Wait(1);
  engine::InputSystem::Paused()(true);
  const auto& waiting = LocalNotifications::Waiting();
  ASSERT_GE(waiting.size(), 2u);
  EXPECT_EQ(waiting[0].interval, 24 * 3600);
  EXPECT_EQ(waiting[1].interval, 7 * 24 * 3600);
  EXPECT_EQ(waiting[0].title, "Lantern Keepers");
  engine::InputSystem::Paused()(false);
  EXPECT_TRUE(waiting.empty());
}

class FilmTest : public testing::Test {
 protected:
  using MovieControlMode = VideoManager::MovieControlMode;

  static std::string Subtitle() {
    const Ref<VideoManager> film = VideoManager::instance;
    return film ? film->textSubtitles->Text() : "over";
  }
  static void Play(const char* name, MovieControlMode mode) {
    VideoManager::GetInstance()->Load(name, mode, true, false, 1);
  }
  Player player;
};

TEST_F(FilmTest, ShowsItsSubtitlesOnTimeAndEndsOnce) {
  player.EnterLobby();
  AudioManager& audio = AudioManager::GetInstance();
  audio.SetSoundVolume(0.3f);
  audio.SetMusicVolume(0);
  Play("opening", MovieControlMode::CancelOnInput);
  EXPECT_EQ(audio.SoundVolume(), 0);
  EXPECT_EQ(Subtitle(), "");
  player.Wait(1);
  EXPECT_EQ(Subtitle(), "Long ago the lighthouse kept the isles together.");
  player.Wait(4);
  EXPECT_EQ(Subtitle(), "Then one night the lanterns went out.\nAll but one.");
  player.FingerDown({600, 300});
  player.FingerUp({600, 300});
  player.Wait(1);
  EXPECT_NE(Subtitle(), "over") << "only the button skips it";
  player.Wait(7);
  EXPECT_EQ(Subtitle(), "over");
  EXPECT_FLOAT_EQ(audio.SoundVolume(), 0.3f);
  EXPECT_EQ(audio.MusicVolume(), 0) << "he had muted it";
}

TEST_F(FilmTest, ATouchTheButtonOrAMissingFileEndsIt) {
  player.EnterLobby();
  Play("opening", MovieControlMode::Full);
  player.Wait(0.5f);
  player.FingerDown({600, 300});
  player.FingerUp({600, 300});
  player.Wait(0.2f);
  EXPECT_EQ(Subtitle(), "over");

  Play("opening", MovieControlMode::CancelOnInput);
  player.Tap("VideoManager/panel/skip");
  player.Wait(0.2f);
  EXPECT_EQ(Subtitle(), "over");

  player.Expect("this film cannot be played");
  player.Expect("subtitles_lost");
  for (const char* name : {"lost", "../../options"}) {
    Play(name, MovieControlMode::None);
    player.Wait(0.2f);
    EXPECT_EQ(Subtitle(), "over") << name;
  }
  EXPECT_GT(AudioManager::GetInstance().SoundVolume(), 0);
}

TEST_F(FilmTest, OneFileHasTheSubtitlesOfAllLanguages) {
  player.EnterLobby();
  TestLessons::WriteText("subtitles_the_end.txt", "\t0:00.0\tFin");
  for (const char* name : {"the_end", "the_end_en", "the_end_cn"}) {
    const Ref<VideoManager> film = VideoManager::GetInstance();
    film->LoadSubtitles(fmt::format("subtitles_{}.txt", name));
    EXPECT_TRUE(film->isLoadSubtitles) << name;
  }
}

TEST_F(FilmTest, ALoopGoesOnUntilItIsTouched) {
  player.EnterLobby();
  VideoManager::GetInstance()->Load("opening", MovieControlMode::Full, true, true, 1);
  player.Wait(20);
  EXPECT_NE(Subtitle(), "over");
  player.FingerDown({600, 300});
  player.FingerUp({600, 300});
  player.Wait(0.2f);
  EXPECT_EQ(Subtitle(), "over");
}

class OpeningTest : public testing::Test {
 protected:
  OpeningTest() {
    player.EnterLobby();
    auto& film = const_cast<TypeCsvOP&>(*GameTables().GetOP(2));
    film.start_date = 20240601000000;
    film.end_date = 20240610000000;
  }

  Player player;
};

TEST_F(OpeningTest, WhoWantsNoneIsStillOfferedANewOneAfterALookAtTheOptions) {
  Mirel::Data::NetIO::ProtocolConstant::SetSaveCvID(0);
  player.Tap("options");
  EXPECT_TRUE(player.Sees("None"));
  player.Tap("left/back");
  EXPECT_EQ(VideoManager::GetOPName(), Value("opening"));
  EXPECT_EQ(VideoManager::GetOPName(), Value()) << "once";
}

TEST_F(OpeningTest, WhoTurnsOffTheOneThatRunsIsNotOfferedItAgain) {
  player.Tap("options");
  player.Tap("options/opening");
  player.Tap("None");
  EXPECT_EQ(VideoManager::GetOPName(), Value());
}

class StoreScoreTest : public testing::Test {
 protected:
  StoreScoreTest() {
    player.WaitFor("NotifyJpUserWindow");
    for (const char* control : {"terms", "privacy", "ConfirmBtn"})
      player.Tap(std::string("NotifyJpUserWindow/") + control);
    OtherEditions::EnterLobbyInJapan(player);
  }

  Player player{{.options = {{"channelId", "70"}}}};
};

TEST_F(StoreScoreTest, IsAnsweredInFrontOfALesson) {
  TestLessons::WriteRound("test", R"("triggerTypeKey": -2, "b4cmdList": {"actions": [{"type": "OpenStoreScore"}]},
                                     "a4cmdList": {"actions": [{"type": "EndLesson"}]})");
  TestLessons::Executor().StartGuideTaskLesson("test");
  player.Tap("btnScoreCancle");
  player.Wait(1);
  player.FingerDown({20, 400});
  player.FingerUp({20, 400});
  player.WaitUntil([] { return !TestLessons::Executor().isRunning(); }, "the end of the lesson");
}

TEST_F(StoreScoreTest, AsksOnceAWeekUntilAHighRating) {
  player.Expect("Tabledata null");  // the sample has no levels that high
  TestNative::Listen("android.content.pm.PackageManager", "getInstalledPackages");
  const auto pages = TestNative::Listen("android.app.Activity", "startActivity");
  const auto isAsked = [this] {
    UIStoreScore::Show4LetsGo();
    player.Wait(0.5f);
    return player.Sees("UIStoreScore");
  };

  CurrentPlayer().SetLevel(19);
  EXPECT_FALSE(isAsked()) << "too early";
  CurrentPlayer().SetLevel(20);
  ASSERT_TRUE(isAsked());
  player.Tap("btnScoreLow");
  EXPECT_EQ(pages->size(), 1u);
  EXPECT_FALSE(isAsked()) << "only a week later";
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 7 * 24 * 3600);
  ASSERT_TRUE(isAsked());
  player.Tap("btnScoreHigh");
  EXPECT_EQ(pages->size(), 2u);

  GUtilTime::SetServerTime(GUtilTime::serverTime() + 365 * 24 * 3600);
  EXPECT_FALSE(isAsked()) << "never again";
  EXPECT_FALSE(UIStoreScore::IsCanShow());
}

}  // namespace
}  // namespace Tolvane
