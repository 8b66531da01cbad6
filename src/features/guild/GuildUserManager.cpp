#include "features/guild/GuildUserManager.h"

#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/TimeRequests.h"
#include "proto/Reading.h"
#include "proto/guild.pb.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

ObservablePlayerGuild& OwnGuild() { return CurrentUser().GetGuild(); }

GuildStateEnum StateOfRecord() {
  return OwnGuild().GuildState() == 1 ? GuildStateEnum::InGuild : GuildStateEnum::NoGuild;
}

std::string ServerPage(int page) { return std::to_string(int64_t{page} - 1); }

}  // namespace

GuildSimple Listed(const guildmod::AllGuildInfo::Info& guild) {
  return {.ID = guild.id(),
          .Name = proto::Text(guild.name()),
          .Slogan = proto::Text(guild.slogan()),
          .Emblem = EmblemIcon(guild.emblem()),
          .EmblemBorder = EmblemIcon(guild.emblemborder()),
          .EmblemBackground = EmblemIcon(guild.emblembackground()),
          .emblemColor = guild.emblemcolor(),
          .emblemborderColor = guild.emblembordercolor(),
          .emblembackgroundColor = guild.emblembackgroundcolor(),
          .Count = guild.count(),
          .CombatEffectiveness = guild.ce(),
          .PresidentName = proto::Text(guild.presidentname()),
          .PresidentLevel = guild.presidentlevel(),
          .Buff = GuildInfoHelper::GuildBuffBitToID(guild.buff())};
}

void GuildUserManagerController::Wire(ViewModel& vm) {
  using Self = GuildUserManagerController;
  On(vm.SearchGuild, &Self::SearchGuild);
  On(vm.RequestGuild, &Self::RequestGuild);
  On(vm.CancelRequest, &Self::CancelRequest);
  On(vm.CreateGuild, &Self::CreateGuild);
  On(vm.Synchronize, &Self::Synchronize);
  On(vm.GetAllGuild, &Self::GetAllGuild);
  On(vm.SearchGuildByCE, &Self::SearchGuildByCE);
  On(vm.SearchGuildByMember, &Self::SearchGuildByMember);
}

// The view model follows the record

void GuildUserManagerController::Initialize(ViewModel& vm) {
  vm.State = StateOfRecord();
  UpdateGuild();
  vm.AddBinding(OwnGuild().Subscribe({this, [this](PropertyChangeedObservable&) { UpdateGuild(); }}));
  GuildInfoHelper::GetInstance().CacheGuildUserManagerViewModel = &vm;
  KeepWithPlayer(vm);
}

void GuildUserManagerController::UpdateGuild() {
  SetIfChanged(GuildUserManager->isOpen, OwnGuild().IsOpen());
  SetIfChanged(GuildUserManager->State, StateOfRecord());
  auto& applications = GuildUserManager->GuildRequestList;
  applications.Clear();
  for (const GuildSimple& guild : OwnGuild().RequestGuildIDs()) applications.Add(guild);
}

void GuildUserManagerController::Synchronize(ViewModel& vm) {
  const auto firstPage = std::make_shared<GetAllGuilds>(ServerPage(1));
  firstPage->defaultDealResult += {this, [this](NetMsgBase& request, const Value&) { TakeList(request); }};
  firstPage->OnFailedDelegate += {this, [&vm](const std::string&) { vm.FinishSynchronize(); }};  // members need no list
  ProtocolManager::GetInstance().SendNormalMessageSeq(
      {std::make_shared<GetServerTime>(), std::make_shared<GetUserGuildInfo>(), firstPage},
      {this, [&vm] { vm.FinishSynchronize(); }});
}

// The list

void GuildUserManagerController::GetAllGuild(ViewModel&, int page) {
  CheckPage("GetAllGuild", page);
  Search(std::make_shared<GetAllGuilds>(ServerPage(page)));
}

void GuildUserManagerController::SearchGuildByCE(ViewModel&, int page) {
  CheckPage("SearchGuildByCE", page);
  Search(std::make_shared<GetAllGuildsByCe>(ServerPage(page)));
}

void GuildUserManagerController::SearchGuildByMember(ViewModel&, int page) {
  CheckPage("SearchGuildByMember", page);
  Search(std::make_shared<GetAllGuildsByMember>(ServerPage(page)));
}

void GuildUserManagerController::SearchGuild(ViewModel&, const std::string& name) {
  Search(std::make_shared<Mirel::Data::NetIO::SearchGuild>(name));
}

void GuildUserManagerController::CheckPage(const char* command, int page) const {
  const int pages = GuildUserManager->GuildListPageNum;
  if (page < 1) UtilLog::LogError("{} arg -1", command);
  if (pages > 0 && page > pages) UtilLog::LogError("{} arg :{}over max:{}", command, page, pages);
}

void GuildUserManagerController::Search(const std::shared_ptr<GuildListRequest>& request) {
  request->defaultDealResult += {this, [this](NetMsgBase& sender, const Value&) { TakeList(sender); }};
  request->OnSuccessfulDelegate += {this, [this] { EndSearch(0); }};
  request->OnFailedDelegate += {this, [this](const std::string&) { EndSearch(-1); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void GuildUserManagerController::TakeList(NetMsgBase& request) {
  auto& guilds = GuildUserManager->CacheGuildList;
  guilds.Clear();
  if (const auto* page = dynamic_cast<GuildPageRequest*>(&request)) GuildUserManager->GuildListPageNum = page->PageNum;
  for (const auto& guild : dynamic_cast<GuildListRequest&>(request).Data()) guilds.Add(Listed(guild));
}

void GuildUserManagerController::EndSearch(int result) {
  GuildUserManager->GuildOpResult = result;
  GuildUserManager->FinishSearch();
}

// Joining and founding. The alert reports what the server refuses.

void GuildUserManagerController::RequestGuild(ViewModel& vm, const std::string& id) {
  if (id.empty() || GuildInfoHelper::GetInstance().CanRequestGuild(id) != GlobalErrorCode::kAllowed) return;
  const auto request = std::make_shared<ApplyGuild>(id);
  const auto succeed = [&vm] {
    vm.GuildOpResult = 0;
    vm.FinishRequest();
  };
  request->OnSuccessfulDelegate += {this, succeed};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void GuildUserManagerController::CancelRequest(ViewModel& vm, const std::string&) {
  vm.GuildRequestList.Clear();
  vm.GuildOpResult = 0;
  vm.FinishCancel();
}

void GuildUserManagerController::CreateGuild(ViewModel&, const GuildCreateArgu& argu) {
  const auto request = std::make_shared<Mirel::Data::NetIO::CreateGuild>(
      argu.Name, argu.Slogan, std::to_string(argu.emblem), std::to_string(argu.emblemborder),
      std::to_string(argu.emblembackground), std::to_string(argu.emblemColor), std::to_string(argu.emblemborderColor),
      std::to_string(argu.emblembackgroundColor));
  request->OnSuccessfulDelegate += {this, &GuildUserManagerController::SuccessfulCreateGuild};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void GuildUserManagerController::SuccessfulCreateGuild() {
  CurrentPlayer().ConsumeDiamond(Constants::Number("ASSOCIATION_CREATE_COST"));
  Mirel::Core::Manager::LeanCloudChatSystemManager::GetInstance().StartConversation();
  GuildUserManager->GuildOpResult = 0;
  GuildUserManager->FinishCreate();
}

}  // namespace Tolvane
