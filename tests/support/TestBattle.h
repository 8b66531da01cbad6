// A battle that is under way.
#pragma once

#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"

namespace Tolvane {

//   PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(level, chapter);
template <class Mode>  // a class of play modes
struct TestBattleOf : Mode {
  using ModeType = Mirel::Playmode::ModeType;
  using Selection = Mirel::Playmode::IPlayMode::Selection;

  explicit TestBattleOf(int64_t level = 0, int64_t chapter = 0, ModeType mode = {})
      : level(level), chapter(chapter), mode(mode) {}

  ModeType GetModeType() const override { return mode; }
  Mirel::Playmode::PlayModeState GetState() const override { return Mirel::Playmode::PlayModeState::CoreCombat; }
  int64_t GetInstanceID() const override { return level; }
  int64_t GetChapterID() const override { return chapter; }
  Selection GetSelectedSvCardIDArr() const override { return servants; }
  Selection GetSelectedWpCardIDArr() const override { return weapons; }
  Selection GetSelectedSvBelongToRoleArr() const override { return owners; }
  void ParseInstanceSettingData(const std::string& json) override { layout = json; }
  void ParseBattleResult(const levelmod::BattleResult* reply) override { result.Parse(reply); }
  BattleResult& GetBattleResult() override { return result; }
  bool IsSameDay() const override { return sameDay; }

  int64_t level, chapter;
  ModeType mode;
  Selection servants{}, weapons{}, owners{};
  std::string layout;
  BattleResult result;
  bool sameDay = true;
};
using TestBattle = TestBattleOf<Mirel::Playmode::BasicPlayMode>;

// Gives the judge a quest whose win unlocks sweeping, with so many seconds left; -1 for no time limit.
void UseQuest(int remainingSeconds);

}  // namespace Tolvane
