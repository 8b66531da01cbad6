#include "features/guild/mercenaries/GuildMercenaryManager.h"

#include "battle/requests/ExpeditionRequests.h"
#include "config/Constants.h"
#include "config/TypeCsvInstallation.h"
#include "core/UtilLog.h"
#include "features/guild/GuildInfoHelper.h"
#include "features/guild/GuildManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/MercenaryRequests.h"
#include "net/requests/RoleRequests.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

ObservablePlayerGuild& Record() { return CurrentUser().GetGuild(); }

template <class T>
std::string Joined(const std::vector<HireArgu>& team, T (HireArgu::*value)() const) {
  std::vector<T> values;
  for (const HireArgu& each : team) values.push_back((each.*value)());
  return NetMsgBase::ArgumentText(values);
}

void AddMissing(std::vector<int64_t>& group, const std::vector<HireArgu>& team) {
  for (const HireArgu& each : team) {
    if (!std::ranges::count(group, each.SvID())) group.push_back(each.SvID());
  }
}

// The fetch that follows brings them as the server has them.
void BookHired(int mode, const std::vector<HireArgu>& team) {
  auto& hired = Record().HiredMercenaryList()[mode];
  for (const HireArgu& each : team) {
    const MercenaryServant* lent = Record().GetMercenaryServantBySvIDAndRoleID(each.SvID(), each.RoleID());
    const auto isHe = [&](const MercenaryServant& other) {
      return other.ServantCardID == each.SvID() && other.RID == each.RoleID();
    };
    if (lent && std::ranges::none_of(hired, isHe)) hired.push_back(*lent);
  }
}

// What the server has accepted is done, even if it refuses the fetch.
void Send(const ProtocolManager::Request& order, const ProtocolManager::Request& fetch, const Function& finish) {
  fetch->OnFailedDelegate += [finish](const std::string&) { finish(); };
  ProtocolManager::GetInstance().SendNormalMessageSeq({order, fetch}, finish);
}

}  // namespace

GuildMercenarySv::GuildMercenarySv(const MercenaryServant& servant)
    : ID_(servant.ServantCardID),
      User_(servant.RID),
      Level_(servant.Level),
      Rank_(servant.Rank),
      Star_(servant.Star),
      AddTime_(servant.AddTime),
      WeaponLevel_(servant.WeaponLevel),
      TimeProfit_(servant.TimeProfit),
      EmployProfit_(servant.EmployProfit),
      EmployDailyProfit_(servant.EmployDailyProfit),
      LastEmployTime_(servant.LastEmployTime),
      EmployCount_(servant.EmployCount),
      EmployDailyCount_(servant.EmployDailyCount),
      Fashion_(servant.CurrentFashion),
      RoleName(servant.RoleName) {
  if (!servant.ServantWeapons) return;
  WeaponCardID_ = servant.ServantWeapons->WeaponCardID();
  WeaponSpellPromoteLv_ = servant.ServantWeapons->WaponSpellPromoteLv();
  WpCurSkin = servant.ServantWeapons->WpCurSkin();
}

void GuildMercenaryManagerController::Wire(ViewModel& vm) {
  using Self = GuildMercenaryManagerController;
  On(vm.AddSv, &Self::AddSv);
  On(vm.RemoveSv, &Self::RemoveSv);
  On(vm.FreshMercenariesList, &Self::FreshMercenariesList);
  On(vm.FreshCanHireList, &Self::FreshCanHireList);
  On(vm.SelectBattleGroup, &Self::SelectBattleGroup);
  On(vm.HireMercenary, &Self::HireMercenary);
}

void GuildMercenaryManagerController::Initialize(ViewModel& vm) {
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  vm.MaxSvNum = row ? row->mercenary_number : 0;
  UpdateGuildMercenary();
  KeepWithPlayer(vm);
}

// The lists

void GuildMercenaryManagerController::UpdatePublicMercenary() {
  auto& servants = GuildMercenaryManager->Servants;
  servants.Clear();
  for (const MercenaryServant& each : Record().GuildMercenaryList())
    servants.Add(std::make_shared<GuildMercenarySv>(each));
}

void GuildMercenaryManagerController::UpdateOwnMercenary() {
  auto& servants = GuildMercenaryManager->OwnServants;
  servants.Clear();
  for (const MercenaryServant& each : Record().OwnGuildMercenaryList())
    servants.Add(std::make_shared<GuildMercenarySv>(each));
}

void GuildMercenaryManagerController::UpdateGuildMercenary() {
  UpdatePublicMercenary();
  UpdateOwnMercenary();
}

void GuildMercenaryManagerController::Fresh(engine::Command<>& finish) {
  GuildMercenaryManager->OpResult = -1;
  const auto request = std::make_shared<GetAllMercenariesList>(GuildManager->ID);
  request->defaultDealResult += {this, [this](NetMsgBase&, const Value&) { GuildMercenaryManager->OpResult = 0; }};
  const auto finishFresh = [this, &finish] {
    UpdateGuildMercenary();
    finish();
  };
  request->OnSuccessfulDelegate += {this, finishFresh};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

// Lending

void GuildMercenaryManagerController::AddSv(ViewModel& vm, const AddSvArgu& argu) {
  vm.OpResult = -1;
  const std::string guild = GuildManager->ID;
  const auto send = std::make_shared<SendMercenary>(guild, NetMsgBase::ArgumentText(argu.Servants),
                                                    NetMsgBase::ArgumentText(argu.Weapons));
  const auto finish = [this, &vm] {
    vm.OpResult = 0;
    UpdateGuildMercenary();
    vm.FinishAdd();
  };
  Send(send, std::make_shared<GetAllMercenariesList>(guild), {this, finish});
}

void GuildMercenaryManagerController::RemoveSv(ViewModel& vm, int64_t servant) {
  if (GuildInfoHelper::GetInstance().CanRecallOwnServant(servant) != 0)
    return UtilLog::LogError("Can not Recall Mercenary ");
  vm.OpResult = -1;
  const int64_t guildCurrency = CurrentPlayer().GuildCurrency(), gold = CurrentPlayer().Gold();
  const auto finish = [=, this, &vm] {
    vm.OpResult = 0;
    TakeReward(servant, guildCurrency, gold);
    UpdateOwnMercenary();
    vm.FinishRemove();
  };
  const auto recall = std::make_shared<RecallMercenary>(GuildManager->ID, std::to_string(servant));
  Send(recall, std::make_shared<RoleGetRoleInfoLogic>(), {this, finish});
}

// The server does not tell what he has earned, but pays it out.
void GuildMercenaryManagerController::TakeReward(int64_t servant, int64_t guildCurrencyBefore, int64_t goldBefore) {
  auto& own = Record().OwnGuildMercenaryList();
  const auto recalled = std::ranges::find(own, servant, &MercenaryServant::ServantCardID);
  if (recalled == own.end()) return;
  own.erase(recalled);
  GuildMercenaryManager->RemoveMercenaryReward = CurrentPlayer().GuildCurrency() - guildCurrencyBefore;
  GuildMercenaryManager->RemoveMecGoldReward = CurrentPlayer().Gold() - goldBefore;
}

// Hiring

void GuildMercenaryManagerController::SelectBattleGroup(ViewModel& vm, const SelectSvGroup& team) {
  const int places = Constants::Number("CSC_SERVANT_NUM") + Constants::Number("CSC_MERCENARY_NUM");
  if (team.Sv.empty() || std::ssize(team.Sv) > places) return;
  std::vector<HireArgu> own, hired;
  for (const HireArgu& each : team.Sv) (each.RoleID() == 0 ? own : hired).push_back(each);
  vm.OpResult = -1;
  const auto group = std::make_shared<CSCSvGroup>(Joined(own, &HireArgu::SvID), Joined(hired, &HireArgu::RoleID),
                                                  Joined(hired, &HireArgu::SvID), Joined(hired, &HireArgu::AddTime));
  group->OnSuccessfulDelegate += {this, [hired] { BookHired(ObservablePlayerGuild::kExpedition, hired); }};
  group->OnFailedDelegate += {this, [&vm](const std::string&) { vm.FinishSelectBattleGroup(); }};
  const auto finish = [&vm, own, hired] {
    Expedition& expedition = CurrentUser().GetExpedition();
    AddMissing(expedition.ServantCardIDGroup, own);
    AddMissing(expedition.MercenaryCardIDGroup, hired);
    vm.OpResult = 0;
    vm.FinishSelectBattleGroup();
  };
  Send(group, std::make_shared<GetCSCInfo>(false), {this, finish});
}

void GuildMercenaryManagerController::HireMercenary(ViewModel& vm, const SelectSvGroup& team) {
  vm.OpResult = -1;
  const auto hire = std::make_shared<ActivityPlayHireMercenary>(
      Joined(team.Sv, &HireArgu::SvID), Joined(team.Sv, &HireArgu::RoleID), Joined(team.Sv, &HireArgu::AddTime));
  hire->OnSuccessfulDelegate += {this, [hired = team.Sv] { BookHired(ObservablePlayerGuild::kActivityPlay, hired); }};
  hire->OnFailedDelegate += {this, [&vm](const std::string&) { vm.FinishHireMercenary(); }};
  const auto finish = [&vm] {
    vm.OpResult = 0;
    vm.FinishHireMercenary();
  };
  Send(hire, std::make_shared<GetActivityPlayInfo>(), {this, finish});
}

}  // namespace Tolvane
