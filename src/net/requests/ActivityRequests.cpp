#include "net/requests/ActivityRequests.h"

#include "core/EventEngine.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "net/NetIOErrorCode.h"
#include "net/requests/GameReply.h"
#include "proto/activity.pb.h"
#include "proto/guide.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/mirror.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Activities

GetAllActivity::GetAllActivity() : GameRequest(31002, NetMsgType::active) {}

void GetAllActivity::Apply(const activitymod::ActivityListLua& reply) {
  const auto& running = reply.activityinstanceprotos();
  if (!running.empty()) Entity::UserInfo::GetInstance().SetActivity(Entity::Activity(running));
}

ActivitySign::ActivitySign() : GameRequest(31001, NetMsgType::active) {}

ReceiveRechargeReward::ReceiveRechargeReward(const std::string& serial)
    : LootRequest(31003, NetMsgType::active, {{NetMsgField::serial, serial}}) {}

// The tutorial

namespace {

void FailAndTell(NetMsgBase& request, const std::string& detail) {
  request.OnFail(detail);
  request.OnInternalErrorDelegate.CallGuarded(detail);
}

}  // namespace

LessonTriggerStateGetAll::LessonTriggerStateGetAll() : GameRequest(30401) {}

void LessonTriggerStateGetAll::Apply(const guidemod::GuidesProto& reply) {
  UtilLog::Log("guide recorded len={}", reply.guidepointinfo_size());
}

void LessonTriggerStateGetAll::OnInternalError(const std::string& detail) { FailAndTell(*this, detail); }

LessonTriggerStateUpdate::LessonTriggerStateUpdate(const std::vector<int>& idArr, const std::vector<int>& stateArr)
    : GameRequest(30402, NetMsgType::unassign, {{NetMsgField::pointtype, idArr}, {NetMsgField::pointval, stateArr}}),
      complete_(!idArr.empty() && idArr.size() == stateArr.size()) {
  if (!complete_) UtilLog::LogError("接口赋值错误");
}

void LessonTriggerStateUpdate::SendMsg() {
  if (!complete_) return OnFail(NetIOErrorCode::E999999);
  GameRequest::SendMsg();
}

void LessonTriggerStateUpdate::OnReply(const actionmod::CommonInfo& reply) {
  if (IsOKValue(reply.result())) return OnSuccess();
  UtilLog::LogError("严重问题！ 后台返回值异常");
  OnFail(NetIOErrorCode::E999999);
}

void LessonTriggerStateUpdate::OnInternalError(const std::string& detail) { FailAndTell(*this, detail); }

GuideDrawLogic::GuideDrawLogic(int drawSerial)
    : LootRequest(30403, NetMsgType::unassign, {{NetMsgField::drawserial, drawSerial}}) {}

void GuideDrawLogic::OnReply(const lootmod::LootResult& reply) {
  LootRequest::OnReply(reply);
  Framework::Event::EventEngine::FireEvent_UIGuide(Guide::Event::GuideDrawFinishEvent());
}

void GuideDrawLogic::OnInternalError(const std::string& detail) { FailAndTell(*this, detail); }

// Mirrors

namespace {

void AddRoles(NetMsgBase& request, const std::string& from, const std::string& to) {
  request.AddArgument(NetMsgField::mirrorsrcid, from);
  request.AddArgument(NetMsgField::mirrortgtid, to);
  request.AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
}

struct MirrorListeners {
  Signal<int64_t> saved;
  Signal<const rolemod::RoleMirror&> listed;
};

}  // namespace

Signal<int64_t>& OnMirrorExists() { return engine::Services::Get<MirrorListeners>().saved; }
Signal<const rolemod::RoleMirror&>& OnMirrorsListed() { return engine::Services::Get<MirrorListeners>().listed; }

MirrorSave::MirrorSave(bool isPublic, int64_t targetmirrorID) : GameRequest(30501), tgtMirrorID_(targetmirrorID) {
  if (!isPublic) UtilLog::LogError("暂时实现存储私有mirror相关逻辑");
}

void MirrorSave::AddArgumentsBeforeSend() {
  AddRoles(*this, ProtocolConstant::Instance().RoleID, std::to_string(tgtMirrorID_));
}

void MirrorSave::OnReply(const actionmod::CommonInfo& reply) {
  if (!IsOKValue(reply.result())) {
    UtilLog::LogError("result not ok");
    return OnFail(NetIOErrorCode::E999999);
  }
  OnMirrorExists()(tgtMirrorID_);
  OnSuccess();
}

MirrorLoad::MirrorLoad(int64_t savedMirrorRoleID) : GameRequest(30502), mirrorRID_(savedMirrorRoleID) {}

void MirrorLoad::AddArgumentsBeforeSend() {
  AddRoles(*this, std::to_string(mirrorRID_), ProtocolConstant::Instance().RoleID);
}

void MirrorLoad::OnReply(const actionmod::CommonInfo& reply) {
  if (!IsOKValue(reply.result())) UtilLog::LogError("result not ok");
  OnSuccess();
}

MirrorGet::MirrorGet() : GameRequest(30503) {}

void MirrorGet::Apply(const rolemod::RoleMirror& reply) { OnMirrorsListed()(reply); }

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterActivityRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<LessonTriggerStateGetAll>();
  types.Add<LessonTriggerStateUpdate>();
  types.Add<GuideDrawLogic>();
  types.Add<MirrorSave>();
  types.Add<MirrorLoad>();
  types.Add<MirrorGet>();
  types.Add<ActivitySign>();
  types.Add<GetAllActivity>();
  types.Add<ReceiveRechargeReward>();
}

}  // namespace Tolvane
