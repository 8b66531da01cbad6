#include "features/teams/retired/MazeTeamControl.h"

#include "engine/animation/Animator.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/retired/ReadyFightingControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;
using namespace Mirel::View::Panel;

void MazeTeamControl::Init() {
  isInit_ = true;
  SetUI();
}

void MazeTeamControl::Chagne() {
  isInit_ = false;
  SetUI();
}

const std::vector<int64_t>& MazeTeamControl::Picks() const {
  static const std::vector<int64_t> kNone;
  const auto& panel = ReadyFightingControl::current;
  if (!panel) return kNone;
  return isInit_ ? panel->Rids : panel->save_rids;
}

int MazeTeamControl::SaveServantNum() const { return static_cast<int>(std::ranges::count(Picks(), 0)); }

// Hired servants stand behind the own ones, but not before the tenth slot.
void MazeTeamControl::SetUI() {
  constexpr int kFirstHired = 9;
  const int stored = static_cast<int>(CurrentUser().GetExpedition().ServantCardIDGroup.size());
  const int picked = SaveServantNum();
  const int hired = static_cast<int>(SelectExpeditionViewControl::GetMercenaryServantIDs().size());
  const int firstHired = std::max(kFirstHired, stored + picked);
  SetInitUI();
  Fill(0, stored, "Team_Vireen_Empty", "Team_Vireen_Prepare", false);
  Fill(stored, picked, "Team_Vireen_Empty", "Team_Vireen_Not_Prepare", true);
  Fill(firstHired, hired, "Team_Mercenary_Empty", "Team_Mercenary_Prepare", false);
  Fill(firstHired + hired, static_cast<int>(Picks().size()) - picked, "Team_Mercenary_Empty",
       "Team_Mercenary_Not_Prepare", true);
}

void MazeTeamControl::SetInitUI() {
  constexpr int kOwnLooks = 10;
  for (int i = 0; i < std::ssize(items); ++i) {
    SetSpriteName(items[i], i < kOwnLooks ? "Team_Vireen_Empty" : "Team_Mercenary_Empty");
    const auto mark = ChildAt<engine::Sprite>(items[i]->Owner(), 0);
    mark->Owner()->Get<engine::Animator>()->SetEnabled(false);
    SetAlpha(mark, 1);
    Hide(mark);
  }
}

void MazeTeamControl::Fill(int first, int count, const char* frame, const char* mark, bool isPicked) {
  for (int i = first; i < std::min<int>(first + count, std::ssize(items)); ++i) {
    SetSpriteName(items[i], frame);
    const auto sign = ChildAt<engine::Sprite>(items[i]->Owner(), 0);
    SetSpriteName(sign, mark);
    Show(sign);
    if (!isPicked) continue;
    const auto animator = sign->Owner()->Get<engine::Animator>();
    animator->SetEnabled(true);
    animator->Play("MazeTeamChage");
  }
}

void MazeTeamControl::Describe(engine::TypeInfo<MazeTeamControl>& type) {
  FIELDS(items);
  METHODS(Init, Chagne);
}

void ItemShow::OnClick() { NetworkAlertUI::TryShowWarningTipBox(text); }
void ItemShow::Describe(engine::TypeInfo<ItemShow>& type) { FIELDS(text); }

}  // namespace Tolvane
