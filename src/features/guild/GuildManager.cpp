#include "features/guild/GuildManager.h"

#include "core/GlobalErrorCode.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/NetMsgField.h"
#include "net/ProtocolManager.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/RoleRequests.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

ObservablePlayerGuild& Record() { return CurrentUser().GetGuild(); }

bool IsDonation(GuildOperateEnum operation) {
  return operation == GuildOperateEnum::DonateDiamond || operation == GuildOperateEnum::DonateGold;
}

std::shared_ptr<NetMsgBase> RequestFor(const GuildOpArgu& arg, const std::string& guild) {
  const auto office = [](GuildPrivilege privilege) { return std::to_string(static_cast<int>(privilege)); };
  switch (arg.OpType) {
    case GuildOperateEnum::Kick:
      return std::make_shared<KickMember>(guild, arg.Argu);
    case GuildOperateEnum::Promote:
      return std::make_shared<EditPrivilege>(guild, arg.Argu, office(GuildPrivilege::Admin));
    case GuildOperateEnum::Demotion:
      return std::make_shared<EditPrivilege>(guild, arg.Argu, office(GuildPrivilege::Member));
    case GuildOperateEnum::ResetPresident:
      return std::make_shared<ChangePresident>(guild, arg.Argu);
    case GuildOperateEnum::DismissPresident:
      return std::make_shared<RecallPresident>(guild);
    case GuildOperateEnum::Disbanded:
      return std::make_shared<DissolveGuild>(guild);
    case GuildOperateEnum::Quit:
      return std::make_shared<QuitGuild>(guild);
    case GuildOperateEnum::Approve:
      return std::make_shared<HandleGuildRequest>(guild, arg.Argu, NetMsgField::approve);
    case GuildOperateEnum::Disapprove:
      return std::make_shared<HandleGuildRequest>(guild, arg.Argu, NetMsgField::notapprove);
    case GuildOperateEnum::EditNotice:
      return std::make_shared<EditNotice>(guild, arg.Argu);
    case GuildOperateEnum::DonateDiamond:
      return std::make_shared<DonateDiamond>(guild);
    case GuildOperateEnum::DonateGold:
      return std::make_shared<DonateGold>(guild);
    case GuildOperateEnum::OpenBuff:
      return std::make_shared<GuildOpenBuff>(guild, arg.Argu);
    case GuildOperateEnum::EditSlogan:
      return std::make_shared<EditSlogan>(guild, arg.Argu);
  }
  return nullptr;
}

}  // namespace

void GuildManagerController::Wire(ViewModel& vm) {
  using Self = GuildManagerController;
  On(vm.OperateGuild, &Self::OperateGuild);
  On(vm.SyncAfterDismiss, &Self::SyncAfterDismiss);
  On(vm.SyncMember, &Self::SyncMember);
  On(vm.SyncRequest, &Self::SyncRequest);
}

void GuildManagerController::Initialize(ViewModel& vm) {
  UpdateGuildContent();
  vm.AddBinding(Record().Subscribe({this, [this](PropertyChangeedObservable&) { UpdateGuildContent(); }}));
  KeepWithPlayer(vm);
}

// The view model follows the record

void GuildManagerController::UpdateGuildContent() {
  ViewModel& vm = *GuildManager;
  const ObservablePlayerGuild& own = Record();
  const GuildInfo& guild = *own.GuildInfo();
  vm.ID = own.GuildID();
  vm.President = guild.President;
  vm.Name = guild.Name;
  vm.Slogan = guild.Slogan;
  vm.Notice = guild.Notice;
  vm.Privilege = own.Privilege();
  vm.RecallMember = guild.RecallMember;
  vm.RecallTime = guild.RecallTime;
  vm.Vitalities = guild.Vitality;
  vm.DailyVitality = own.DailyVitality();
  vm.TotalVitality = own.TotalVitality();
  vm.DonateTime = own.DonateCount();
  vm.Emblem = EmblemIcon(guild.Emblem);
  vm.EmblemBackground = EmblemIcon(guild.EmblemBackground);
  vm.EmblemBorder = EmblemIcon(guild.EmblemBorder);
  vm.emblemColor = guild.EmblemColor;
  vm.emblemborderColor = guild.EmblemBorderColor;
  vm.emblembackgroundColor = guild.EmblemBackgroundColor;
  vm.CombatEffectiveness = guild.CombatEffectiveness;
  UpdateGuildMember();
  UpdateRequestMember();
}

void GuildManagerController::UpdateGuildMember() {
  auto& members = GuildManager->GuildMember;
  members.Clear();
  for (const GuildMemberInfo& each : Record().GuildInfo()->Members) members.Add(std::make_shared<GuildMember>(each));
}

void GuildManagerController::UpdateRequestMember() {
  auto& applicants = GuildManager->RequestUsers;
  applicants.Clear();
  for (const GuildMemberInfo& each : Record().GuildInfo()->Requests)
    applicants.Add(std::make_shared<RequestMember>(each));
  SetIfChanged(GuildManager->RequestUserNum, applicants.Count());
}

// Operations

void GuildManagerController::OperateGuild(ViewModel& vm, const GuildOpArgu& arg) {
  vm.OperationArgu = arg;
  if (GuildInfoHelper::GetInstance().CheckGuildOperation(arg.OpType, arg.Argu) != GlobalErrorCode::kAllowed) return;
  const auto request = RequestFor(arg, vm.ID);
  if (!request) return;
  const auto succeed = [this, operation = arg.OpType] { SuccessfulOperateGuild(operation); };
  const auto fetchCurrencies = [this, succeed] {
    const auto fetch = std::make_shared<RoleGetRoleInfoLogic>();
    fetch->OnSuccessfulDelegate += {this, succeed};
    fetch->OnFailedDelegate += {this, [succeed](const std::string&) { succeed(); }};  // the donation was accepted
    ProtocolManager::GetInstance().SendNormalMassage(fetch);
  };
  if (IsDonation(arg.OpType))
    request->OnSuccessfulDelegate += {this, fetchCurrencies};
  else
    request->OnSuccessfulDelegate += {this, succeed};
  request->OnFailedDelegate += {this, [this](const std::string&) { FailedOperateGuild(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void GuildManagerController::SuccessfulOperateGuild(GuildOperateEnum operation) {
  if (operation == GuildOperateEnum::Disbanded || operation == GuildOperateEnum::Quit) {
    Record().GuildMercenaryList().clear();
    Record().OwnGuildMercenaryList().clear();
  }
  EndOperation(0);
}

void GuildManagerController::FailedOperateGuild() { EndOperation(-1); }

void GuildManagerController::EndOperation(int result) {
  UpdateGuildContent();
  GuildManager->OperationResult = result;
  GuildManager->FinishOperation();
}

// Fetches

void GuildManagerController::SyncAfterDismiss(ViewModel& vm) { Fetch(vm.FinishSyncAfterDismiss); }
void GuildManagerController::SyncMember(ViewModel& vm) { Fetch(vm.AfterSyncMember); }
void GuildManagerController::SyncRequest(ViewModel& vm) { Fetch(vm.AfterSyncRequest); }

void GuildManagerController::Fetch(engine::Command<>& next) {
  const auto request = std::make_shared<GetUserGuildInfo>();
  request->OnSuccessfulDelegate += {this, [&next] { next(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

}  // namespace Tolvane
