#include "features/guild/GuildInfoView.h"

#include "features/guild/GuildJoinedPanel.h"
#include "features/guild/GuildMainPanelContro.h"
#include "features/guild/GuildStateControl.h"
#include "features/guild/members/GuildMemberControl.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;
using namespace Mirel::View::Panel;

void GuildInfoView::Operate(GuildOperateEnum operation, const std::string& argu) {
  if (IsBusy()) return;
  if (WarnIfRefused(Mirel::Data::Entity::GuildInfoHelper::GetInstance().CheckGuildOperation(operation, argu))) return;
  ExecuteOperateGuild({operation, argu});
}

GuildPrivilege GuildInfoView::Office() {
  const GuildPrivilege office = Model().Privilege;
  return office == GuildPrivilege() ? GuildPrivilege::Member : office;
}

void GuildInfoView::Bind(GuildManagerViewModel& vm) {
  using Self = GuildInfoView;
  Executed(vm.FinishOperation, {this, &Self::FinishOperationExecuted});
  Executed(vm.FinishSyncAfterDismiss, {this, &Self::FinishSyncAfterDismissExecuted});
  Executed(vm.AfterSyncMember, {this, &Self::AfterSyncMemberExecuted});
  Executed(vm.AfterSyncRequest, {this, &Self::AfterSyncRequestExecuted});
  Watch<int>(vm.RequestUserNum, {this, &Self::RequestUserNumChanged});
}

void GuildInfoView::FinishOperationExecuted() {
  if (Model().OperationResult != 0) return;
  const GuildOperateEnum operation = Model().OperationArgu.Get().OpType;
  if (GuildStateControl::current) GuildStateControl::current->FinishOperation(operation);
  if (GuildMemberControl::current) GuildMemberControl::current->FinishOperation(operation);
}

void GuildInfoView::FinishSyncAfterDismissExecuted() {
  if (GuildMemberControl::current) GuildMemberControl::current->ShowSelected();
}

void GuildInfoView::AfterSyncMemberExecuted() {
  if (GuildMemberControl::current) GuildMemberControl::current->ReFreshMemberList();
}

void GuildInfoView::AfterSyncRequestExecuted() {
  if (GuildMemberControl::current) GuildMemberControl::current->ReFreshRequestList();
}

void GuildInfoView::RequestUserNumChanged(int value) {
  Show(GuildJoinedPanel::current->requestMark, value > 0);
  if (GuildMemberControl::current) GuildMemberControl::current->SetRemindPoint(value);
}

}  // namespace Tolvane
