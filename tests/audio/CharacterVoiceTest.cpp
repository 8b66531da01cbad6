#include "audio/CharacterVoice.h"

#include "audio/SoundTest.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using Event = CharacterVoice::CVEventType;
using MainEvent = CharacterVoice::CVMainRoleEventType;

// Lines last half a second. Sound 5 has no clip, 6 no row.
class CharacterVoiceTest : public SoundTest {
 protected:
  CharacterVoiceTest()
      : SoundTest(
            {{"Sound",
              "ID,sound_name,type,tag,desc\n1,a,3,Sounds_CharVoice,71\n2,b,3,Sounds_CharVoice,72\n"
              "3,c,3,Sounds_CharVoice,73\n4,d,3,Sounds_CharVoice,74\n5,missing,3,Sounds_CharVoice,0"},
             {"CV",
              "ID,gain_weapon1,ultimate_skill,enter_battle,victory,appearance,promote_star,favorability2,"
              "favorability3\n"
              "10,4,1+2,1|2|3,5,4,6,,\n11,4,,1,,2,,,\n12,,,,1+3|1,,,2,1|2|4"},
             {"MainRoleCharVoice",
              "ID,main_cv_login,main_cv_attack,main_cv_hit,main_cv_crit,main_cv_battle_win_end\n101,1|x|,2|,3|,4|,5"},
             {"Constant", "ID,channel_group,value4\nCV_PLAYER_ATTACK,0,3000\nCV_PLAYER_INJURED,0,10000"}}) {}

  void Play(int64_t servant, Event type, int sentence = -1, int clause = -1, bool silence = false, bool now = false) {
    voice().PlayCV(servant, type, sentence, clause, silence, now);
  }
  CharacterVoice& voice() { return CharacterVoice::GetInstance(); }
};

TEST_F(CharacterVoiceTest, OnlyAMoreImportantLineInterrupts) {
  Play(10, Event::CV_TYPE_ENTER_BATTLE, 0);
  EXPECT_THAT(Heard(), ElementsAre("a"));
  Play(10, Event::CV_TYPE_ENTER_BATTLE, 1);
  Play(10, Event::CV_TYPE_ULTIMATE_SKILL);
  EXPECT_THAT(Heard(), ElementsAre("a"));
  Play(10, Event::CV_TYPE_APPEARANCE);
  EXPECT_THAT(Heard(), ElementsAre("d"));
  Play(11, Event::CV_TYPE_ENTER_BATTLE);
  EXPECT_THAT(Heard(), ElementsAre("d", "a")) << "others speak too";

  Play(10, Event::CV_TYPE_ENTER_BATTLE, 1, 0, false, true);
  EXPECT_THAT(Heard(), ElementsAre("a", "b"));
  Seconds(0.3);
  Play(10, Event::CV_TYPE_ENTER_BATTLE, 1, 0, false, true);  // speaks on
  Seconds(0.2);
  EXPECT_THAT(Heard(), IsEmpty());

  Play(10, Event::CV_TYPE_APPEARANCE);
  Play(11, Event::CV_TYPE_GAIN_WEAPON1);
  EXPECT_THAT(Heard(), ElementsAre("d")) << "a new weapon silences all servants";
  voice().ForceStopAllCV();
  Play(0, Event::CV_TYPE_VICTORY);
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(CharacterVoiceTest, LinesComeAgainWhenAllWereHeard) {
  for (int round = 0; round < 3; ++round) {
    std::vector<std::string> lines;
    for (int i = 0; i < 3; ++i) {
      Play(10, Event::CV_TYPE_ENTER_BATTLE);
      lines.push_back(Heard().at(0));
      Seconds(0.5);
    }
    EXPECT_THAT(lines, UnorderedElementsAre("a", "b", "c"));
  }
}

TEST_F(CharacterVoiceTest, AnUltimateSkillHasTwoClauses) {
  auto says = [&](int sentence, int clause) {
    Play(10, Event::CV_TYPE_ULTIMATE_SKILL, sentence, clause);
    std::string line = Heard().at(0);
    Seconds(0.5);
    return line;
  };
  EXPECT_EQ(says(-1, -1), "a");
  EXPECT_EQ(says(-1, -1), "b");
  EXPECT_EQ(says(-1, -1), "a");
  EXPECT_EQ(says(-1, 0), "a");
  auto list = voice().GetCVSoundIDs(10, Event::CV_TYPE_ULTIMATE_SKILL, false);
  EXPECT_EQ(list->size(), 1u);
  EXPECT_EQ(says(-2, 1), "b");
  EXPECT_THAT(*list, IsEmpty()) << "heard to its end";
}

TEST_F(CharacterVoiceTest, TheSoundModeReturnsHoweverTheLastLineEnds) {
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"heard out", [&] { Seconds(0.5); }},
      {"stopped", [&] { voice().ForceStopCV(10, false); }},
      {"faded out", [&] { voice().ForceStopCV(10, true), Seconds(0.4); }},
      {"interrupted", [&] { Play(10, Event::CV_TYPE_APPEARANCE); }},
      {"interrupted by a line without a clip", [&] { Play(10, Event::CV_TYPE_VICTORY, -1, -1, true), Seconds(0.1); }},
      {"interrupted by a line without a sound", [&] { Play(10, Event::CV_TYPE_PROMOTE_STAR, -1, -1, true); }},
      {"its sound played as an effect", [&] { AudioManager::PlaySound(1), Seconds(0.1); }},
      {"restart", [&] { manager().Dispose(); }},
  };
  for (const auto& [name, end] : ends) {
    SCOPED_TRACE(name);
    AudioManager::GoToSoundMode("Battle");
    Play(10, Event::CV_TYPE_ENTER_BATTLE, 0, 0, true, true);
    EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "CV");
    end();
    EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "Battle");
    Seconds(1);
    Play(10, Event::CV_TYPE_ENTER_BATTLE);
    EXPECT_EQ(Heard().size(), 1u) << "the servant speaks again";
    Seconds(1);
  }

  Play(10, Event::CV_TYPE_APPEARANCE, -1, -1, true);
  Seconds(0.3);
  Play(11, Event::CV_TYPE_APPEARANCE);
  Seconds(0.2);
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "CV") << "another still speaks";
  Seconds(0.3);
  EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), "Battle");
}

TEST_F(CharacterVoiceTest, ThePreviewOpensWithFavour) {
  auto preview = [&](int favour) {
    std::string text;
    for (const auto& item : voice().GetCVPreview(12, favour)) {
      EXPECT_EQ(item.TextId, 70 + item.SoundId);
      text += std::to_string(item.SoundId) + (item.Unlocked ? " " : "- ");
    }
    return text;
  };
  EXPECT_EQ(preview(0), "1 3 2- 4- ");
  EXPECT_EQ(preview(2), "1 3 2 4- ");
  for (int favour : {3, 4, 5}) EXPECT_EQ(preview(favour), "1 3 2 4 ");
  EXPECT_EQ(preview(6), "1 3 2- 4- ");

  voice().PlayCVPrevItem(voice().GetCVPreview(12, 0)[1], true);
  EXPECT_THAT(Heard(), ElementsAre("c"));
}

TEST_F(CharacterVoiceTest, TheMainRoleIsNotInterrupted) {
  auto says = [&](MainEvent type) {
    voice().PlayMainRoleCV(type, -1, true, true);
    return Heard();
  };
  Play(10, Event::CV_TYPE_APPEARANCE);
  EXPECT_THAT(says(MainEvent::MAIN_CV_LOGIN), ElementsAre("d", "a"));
  EXPECT_THAT(says(MainEvent::MAIN_CV_HIT), ElementsAre("d", "a"));
  Seconds(0.5);
  EXPECT_THAT(says(MainEvent::MAIN_CV_LOGIN), IsEmpty()) << "a sentence of no numbers";
  EXPECT_THAT(says(MainEvent::MAIN_CV_LOGIN), ElementsAre("a")) << "from the beginning";
  Seconds(0.5);
  EXPECT_THAT(says(MainEvent::MAIN_CV_FASTPASS_ENTER), IsEmpty());
  Play(10, Event::CV_TYPE_APPEARANCE);
  EXPECT_THAT(says(MainEvent::MAIN_CV_BATTLE_WIN_END), IsEmpty()) << "servants fall silent";
}

TEST_F(CharacterVoiceTest, InBattleTheMainRoleSpeaksAtItsRates) {
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<Battle>();
  auto spoken = [&](MainEvent type) {
    int count = 0;
    for (int i = 0; i < 1000; ++i) {
      voice().PlayMainRoleCV(type, -1, false, false);
      count += !Heard().empty();
      Seconds(0.5);
    }
    return count;
  };
  EXPECT_NEAR(spoken(MainEvent::MAIN_CV_ATTACK), 310, 50);
  EXPECT_EQ(spoken(MainEvent::MAIN_CV_HIT), 1000);
  EXPECT_LT(spoken(MainEvent::MAIN_CV_CRIT), 30) << "without a constant";
}

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager::Audio
