// Guilds as a player sees them who is in none: their list, his applications, a guild of his own.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/guild/GuildRecords.h"
#include "features/lobby/LobbyController.h"
#include "model/guild/GuildSimple.h"

namespace guildmod {
class AllGuildInfo_Info;
}

namespace Tolvane::Mirel::Data::NetIO {
class GuildListRequest;
class NetMsgBase;
}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

enum class GuildStateEnum { NoGuild, InGuild };

GuildSimple Listed(const guildmod::AllGuildInfo_Info& guild);

// Its list is what the server has sent last, in that order: one page, or what a search has found.
class GuildUserManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "GuildUserManager";

  engine::Property<bool> isOpen{this, "isOpen"};                             // guilds are open to the player
  engine::Property<int64_t> LastTimeLeaveGuild{this, "LastTimeLeaveGuild"};  // as the template has it
  engine::Property<int> GuildOpResult{this, "GuildOpResult"};                // 0: done, -1: the server has refused it
  engine::Property<GuildStateEnum> State{this, "State"};                     // written only when it changes
  engine::Property<int64_t> GuildCurrency{this, "GuildCurrency"};            // as the template has it
  engine::Property<int> GuildListPageNum{this, "GuildListPageNum"};
  engine::Collection<GuildSimple> GuildRequestList{this, "GuildRequestList"};  // where he has applied
  engine::Collection<GuildSimple> CacheGuildList{this, "CacheGuildList"};

  engine::Command<std::string> SearchGuild{this, "SearchGuild"};      // by name
  engine::Command<std::string> RequestGuild{this, "RequestGuild"};    // applies to the guild of that id
  engine::Command<std::string> CancelRequest{this, "CancelRequest"};  // empties the list until the next reply
  engine::Command<GuildCreateArgu> CreateGuild{this, "CreateGuild"};
  engine::Command<> FinishSearch{this, "FinishSearch"};  // also of a page
  engine::Command<> FinishCreate{this, "FinishCreate"};
  engine::Command<> FinishRequest{this, "FinishRequest"};
  engine::Command<> FinishCancel{this, "FinishCancel"};
  engine::Command<> Synchronize{this, "Synchronize"};  // the clock, the player's guild and the first page
  engine::Command<> FinishSynchronize{this, "FinishSynchronize"};

  // Pages, from 1: in the server's order, the strongest first, the largest first
  engine::Command<int> GetAllGuild{this, "GetAllGuild"};
  engine::Command<int> SearchGuildByCE{this, "SearchGuildByCE"};
  engine::Command<int> SearchGuildByMember{this, "SearchGuildByMember"};
};

class GuildUserManagerController : public LobbyController<GuildUserManagerViewModel> {
  using ViewModel = GuildUserManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void UpdateGuild();

  void Synchronize(ViewModel& vm);
  void GetAllGuild(ViewModel& vm, int page);
  void SearchGuildByCE(ViewModel& vm, int page);
  void SearchGuildByMember(ViewModel& vm, int page);
  void SearchGuild(ViewModel& vm, const std::string& name);
  void CheckPage(const char* command, int page) const;  // complains; the server answers for any page
  void Search(const std::shared_ptr<Mirel::Data::NetIO::GuildListRequest>& request);
  void TakeList(Mirel::Data::NetIO::NetMsgBase& request);
  void EndSearch(int result);

  void RequestGuild(ViewModel& vm, const std::string& id);
  void CancelRequest(ViewModel& vm, const std::string& id);
  void CreateGuild(ViewModel& vm, const GuildCreateArgu& argu);
  void SuccessfulCreateGuild();
};

class GuildUserManagerViewBase : public engine::View<GuildUserManagerViewModel> {
 public:
  void ExecuteSearchGuild(const std::string& name) { Model().SearchGuild(name); }
  void ExecuteRequestGuild(const std::string& id) { Model().RequestGuild(id); }
  void ExecuteCancelRequest(const std::string& id) { Model().CancelRequest(id); }
  void ExecuteCreateGuild(const GuildCreateArgu& argu) { Model().CreateGuild(argu); }
  void ExecuteFinishSearch() { Model().FinishSearch(); }
  void ExecuteFinishCreate() { Model().FinishCreate(); }
  void ExecuteFinishRequest() { Model().FinishRequest(); }
  void ExecuteFinishCancel() { Model().FinishCancel(); }
  void ExecuteSynchronize() { Model().Synchronize(); }
  void ExecuteFinishSynchronize() { Model().FinishSynchronize(); }
  void ExecuteGetAllGuild(int page) { Model().GetAllGuild(page); }
  void ExecuteSearchGuildByCE(int page) { Model().SearchGuildByCE(page); }
  void ExecuteSearchGuildByMember(int page) { Model().SearchGuildByMember(page); }
};

}  // namespace Tolvane
