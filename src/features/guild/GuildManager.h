// The guild that the player is in, for its screens.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/guild/GuildRecords.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

// Follows the player's record. A screen checks an operation, runs it and hears of its end:
//   view->ExecuteOperateGuild({GuildOperateEnum::Kick, "7000003"});
class GuildManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "GuildManager";
  using Members = engine::Collection<std::shared_ptr<const Tolvane::GuildMember>>;
  using Applicants = engine::Collection<std::shared_ptr<const RequestMember>>;

  engine::Property<std::string> ID{this, "ID"};  // empty: he is in none
  engine::Property<int64_t> President{this, "President"};
  engine::Property<std::string> Name{this, "Name"};
  engine::Property<std::string> Slogan{this, "Slogan"};
  engine::Property<std::string> Notice{this, "Notice"};
  engine::Property<int> Liveness{this, "Liveness"};  // this and the next: as the template has it
  engine::Property<std::string> IsSilent{this, "IsSilent"};
  engine::Property<int64_t> RecallTime{this, "RecallTime"};  // when the president's recall began; 0: nobody wants it
  engine::Property<int64_t> RecallMember{this, "RecallMember"};
  engine::Property<std::string> Emblem{this, "Emblem"};                // icons of the table Emblem
  engine::Property<GuildPrivilege> Privilege{this, "Privilege"};       // the player's office
  engine::Property<GuildOpArgu> OperationArgu{this, "OperationArgu"};  // of the latest operation, also a refused one
  engine::Property<int> OperationResult{this, "OperationResult"};      // 0: done, -1: the server has refused it
  engine::Property<int> Vitalities{this, "Vitalities"};
  engine::Property<int> DonateTime{this, "DonateTime"};  // the player's donations of today
  engine::Property<std::string> EmblemBorder{this, "EmblemBorder"};
  engine::Property<std::string> EmblemBackground{this, "EmblemBackground"};
  engine::Property<int> TotalVitality{this, "TotalVitality"};  // that he has given
  engine::Property<int> DailyVitality{this, "DailyVitality"};
  engine::Property<int> emblemColor{this, "emblemColor"};
  engine::Property<int> emblemborderColor{this, "emblemborderColor"};
  engine::Property<int> emblembackgroundColor{this, "emblembackgroundColor"};
  engine::Property<int64_t> CombatEffectiveness{this, "CombatEffectiveness"};
  engine::Property<int> RequestUserNum{this, "RequestUserNum"};
  Applicants RequestUsers{this, "RequestUsers"};
  Members GuildMember{this, "GuildMember"};
  engine::Collection<int64_t> Admins{this, "Admins"};  // stays empty: members know their office

  engine::Command<GuildOpArgu> OperateGuild{this, "OperateGuild"};
  engine::Command<> FinishOperation{this, "FinishOperation"};
  engine::Command<> RefreshGuildInfo{this, "RefreshGuildInfo"};  // nobody listens

  // Each fetches the guild anew and ends in the command behind it.
  engine::Command<> SyncAfterDismiss{this, "SyncAfterDismiss"};
  engine::Command<> FinishSyncAfterDismiss{this, "FinishSyncAfterDismiss"};
  engine::Command<> SyncMember{this, "SyncMember"};
  engine::Command<> AfterSyncMember{this, "AfterSyncMember"};
  engine::Command<> SyncRequest{this, "SyncRequest"};
  engine::Command<> AfterSyncRequest{this, "AfterSyncRequest"};
};

// Every reply brings the guild as it stands, so nothing is changed here.
class GuildManagerController : public LobbyController<GuildManagerViewModel> {
  using ViewModel = GuildManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  void UpdateGuildContent();
  void UpdateGuildMember();
  void UpdateRequestMember();

  void OperateGuild(ViewModel& vm, const GuildOpArgu& arg);
  void SuccessfulOperateGuild(GuildOperateEnum operation);
  void FailedOperateGuild();
  void EndOperation(int result);

  void SyncAfterDismiss(ViewModel& vm);
  void SyncMember(ViewModel& vm);
  void SyncRequest(ViewModel& vm);
  void Fetch(engine::Command<>& next);
};

class GuildManagerViewBase : public engine::View<GuildManagerViewModel> {
 public:
  void ExecuteOperateGuild(const GuildOpArgu& arg) { Model().OperateGuild(arg); }
  void ExecuteFinishOperation() { Model().FinishOperation(); }
  void ExecuteRefreshGuildInfo() { Model().RefreshGuildInfo(); }
  void ExecuteSyncAfterDismiss() { Model().SyncAfterDismiss(); }
  void ExecuteFinishSyncAfterDismiss() { Model().FinishSyncAfterDismiss(); }
  void ExecuteSyncMember() { Model().SyncMember(); }
  void ExecuteAfterSyncMember() { Model().AfterSyncMember(); }
  void ExecuteSyncRequest() { Model().SyncRequest(); }
  void ExecuteAfterSyncRequest() { Model().AfterSyncRequest(); }
};

}  // namespace Tolvane
