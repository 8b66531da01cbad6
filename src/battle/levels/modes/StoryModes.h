// The modes of the story line and of its lessons.
#pragma once

#include "battle/levels/BasicPlayMode.h"

namespace Tolvane::Mirel::Playmode {

// The plain mode, from which all but the expedition derive.
class NormalMode : public BasicPlayMode {};

class StoryLineMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::storyline); }
};

// The story line while a new role's first steps are played without the server. It has no stored team.
class StoryLineLocalGuideMode : public NormalMode {
 public:
  void OnLoadOutEnd() override;

 protected:
  void Init() override { modeType = ModeType::storylineLocalGuide; }
};

// A battle that a lesson starts, without the detail and team screens:
//
//   GuideStoryMode& mode = PlayModeMngr::GetInstance().GetNewGuideStory(level);
//   mode.ParseCardsSetting("1001-2001||1002-2002");
//   mode.OnTryStartBegin();
//
// In a new player's very first battle the lesson also directs the hero's look, the start and the ending.
class GuideStoryMode : public NormalMode {
 public:
  // "servant-weapon" for each slot, separated by "|". An empty or malformed piece leaves its slot as it is.
  void ParseCardsSetting(std::string_view settingStr);
  void OnPreCombatBegin() override;

 protected:
  void Init() override;
  void HandleLoadHero() override;
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
  void HandleSettlementAnimation() override;

 private:
  void FillSlot(int slotIdx, const std::string& piece);
  static engine::Routine EnterWhenUnpaused(Ref<GuideStoryMode> mode);
};

}  // namespace Tolvane::Mirel::Playmode
