// The steps that the tests and the tour of the level detail and the team screen share.
#pragma once

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/levels/modes/StoryModes.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "proto/extra_info.pb.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::TeamSteps {

constexpr int64_t kOpenLevel = 3110002002, kClearedLevel = 3110001002, kEliteLevel = 3110002004,
                  kChallengeLevel = 3100005001;

inline Mirel::Playmode::PlayModeMngr& Modes() { return Mirel::Playmode::PlayModeMngr::GetInstance(); }

// Opens the detail of a mode's level, as the maps do.
inline void OpenDetail(Player& player, const Mirel::Playmode::IPlayMode& mode) {
  using namespace Mirel::View::UIFrame;
  if (const int64_t level = mode.GetInstanceID(); CurrentUser().GetProgress().GetLevelByID(level))
    engine::ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>()->SelectlLevelByID(level);
  UISceneManager& screens = UISceneManager::getInstance();
  screens.Goto(screens.GetCurrentUISceneState(), StateOf(UISceneID::LEVEL_DETAIL_SCENE));
  player.WaitFor("Choose team");
  player.Settle();
}

inline void OpenStory(Player& player, int64_t level = kOpenLevel) {
  OpenDetail(player, Modes().GetNewStoryLine(level));
}

// A floor of the festival's first rule.
inline void OpenActivity(Player& player) {
  auto& play = CurrentUser().getActivityPlay();
  const auto extra = MessageOf<actionmod::ExtraInfo>(
      "R1Data { Floor: 1 MaxFloor: 1 Buffs: [61, 62] Levels { LevelID: 50701 } Levels { LevelID: 50702 } }");
  play.SetActivityData(Mirel::Data::Entity::ActivityPlayModeData::FromR1DataExtra(extra.r1data()));
  play.SetActOpen(true);
  CurrentPlayer().SetActivityStamina(100);
  auto& mode = *Modes().GetNewActivityPlayMode();
  mode.SetLevel(1, 0);
  mode.SetBuff(1);
  OpenDetail(player, mode);
}

// The level before which the expedition stands, as its map does.
inline void OpenExpedition(Player& player) {
  auto& mode = Modes().GetNewExpedition();
  mode.SetInstanceID(std::stoll(CurrentUser().GetExpedition().GetCurrentLevelID()));
  OpenDetail(player, mode);
}

using Road::Pick;

}  // namespace Tolvane::TeamSteps
