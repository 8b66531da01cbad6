#include "features/teams/hired/MyServantsInfoExpedition.h"

#include "core/GlobalErrorCode.h"
#include "features/guild/mercenaries/LentServantFace.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "model/servants/ObservableSingleServant.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;

void MyServantsInfoExpedition::Awake() { OnClick(Btn, {this, &MyServantsInfoExpedition::ServantOnClick}); }

void MyServantsInfoExpedition::SetInfo(const SelectedServant::Own& servant) {
  servant_.emplace(servant.ServantCardID(), 0, 0, &servant, false);
  SetInfoBase(servant);
}

void MyServantsInfoExpedition::SetInfoBase(const SelectedServant::Own& servant) {
  const int64_t id = servant.ServantCardID();
  SetKey(Btn, id);
  face->SetServant(id, servant.CurrentImage(), servant.Level(), servant.Rank(), servant.Star());
  SetText(nameLabel, NicknameOf(id));
  SetText(wpLevel, std::to_string(servant.WeaponLevel()));
  SetText(hpLabel, fmt::format("HP+{}", Grouped(ServantPropertyInfo(id, 0, false, false).SSVHP)));
  const auto& team = SetTeamPanelControl::current;
  Show(lockIcon, team && (team->IsExsitServant(id) || team->IsExsitMercenray(id)));
}

void MyServantsInfoExpedition::ServantOnClick() {
  const auto& team = SetTeamPanelControl::current;
  if (!team || !servant_) return;
  if (IsShown(lockIcon)) return Warn(GlobalErrorCode::BATTLE_ALREADY_IN_TEAM);
  if (std::ssize(team->myServants) >= SetTeamPanelControl::MyServantMaxCount)
    return Warn(GlobalErrorCode::BATTLE_TEAM_NUM_OVER_MAX);
  team->ReSetSelected(*servant_);
  team->SetSelectedViewUI();
  team->OpenSelectMyView();
}

void MyServantsInfoExpedition::Describe(engine::TypeInfo<MyServantsInfoExpedition>& type) {
  FIELDS(face, nameLabel, wpLevel, hpLabel, lockIcon, Btn);
}

}  // namespace Tolvane
