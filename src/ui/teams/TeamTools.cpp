#include "ui/teams/TeamTools.h"

#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "model/GameState.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::TeamTools {

using namespace Mirel::Playmode;

BasicPlayMode* CurrentMode() { return dynamic_cast<BasicPlayMode*>(PlayModeMngr::CurrentMode()); }

std::string_view NameOf(ModeType type) {
  constexpr std::string_view kNames[] = {"basic",           "storyline",          "storylineLocalGuide", "guideStory",
                                         "daily",           "weaponDaily",        "expediton",           "challenge",
                                         "activity",        "activityChallenge",  "debugNormal",         "debugLocal",
                                         "debugExpedition", "activityAccelerate", "activityProgressLine"};
  static_assert(std::size(kNames) == static_cast<size_t>(ModeType::activityProgressLine) + 1);
  return kNames[static_cast<size_t>(type)];
}

std::string_view NameOf(PlayModeState state) {
  constexpr std::string_view kNames[] = {"Empty",   "ShowDetail", "SelectCard", "TryStart",      "LoadIn",
                                         "LoadOut", "PreCombat",  "CoreCombat", "PostCombatWin", "PostCombatLose"};
  static_assert(std::size(kNames) == static_cast<size_t>(PlayModeState::PostCombatLose) + 1);
  return kNames[static_cast<size_t>(state)];
}

std::string StaticText(std::string_view key) { return GameTables().GetNameStatic(key); }

const TypeCsvServantClient* ServantClientOf(int64_t servantID) {
  const auto* servant = NeededRow<TypeCsvServant>(&ManagerCsv::GetServant, servantID);
  return servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
}

std::string NicknameOf(int64_t servantID) {
  const TypeCsvServantClient* client = ServantClientOf(servantID);
  return client ? GameTables().GetName(client->nickname) : "";
}

void Warn(const std::string& key) { NetworkAlertUI::TryShowWarningTipBox(StaticText(key)); }

void OnClick(Ref<ButtonEx> button, Function handler) {
  if (button) button->onClick.Add(std::move(handler));
}

void SetKey(Ref<ButtonEx> button, int64_t id) {
  if (!button) return;
  button->btnTypeKey = id == 0 ? "" : std::to_string(id);
  if (id != 0 && button->btnType != UIBtnType::Empty)
    ButtonExRegCenter::GetInstance().Reg(button->btnType, button->btnTypeKey, button->Owner());
}

}  // namespace Tolvane::TeamTools
