#include "net/ProtocolManager.h"

#include <stdexcept>

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/native/Device.h"
#include "engine/render/Graphics.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ProtocolConstant.h"
#include "net/GuideLessonLocalManager.h"
#include "net/NetMsgBase.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/RuleRequests.h"

namespace Tolvane::Mirel::Data::NetIO {

using AlertMode = NetworkAlertUI::ExceptionMode;

ProtocolManager& ProtocolManager::GetInstance() { return engine::Services::Get<ProtocolManager>(); }

// Sending

namespace {

constexpr int kLessonTriggerStateUpdate = 30402;  // tells of the tutorial's records itself

// One that cannot be sent must not stay: the pool would wait for it, and refuse others.
void SendPooled(ProtocolManager& manager, NetMsgBase& msg) {
  try {
    msg.SendMsg();
  } catch (...) {
    manager.RemoveNormalMsgFromPool(msg.MsgID);
    throw;
  }
}

}  // namespace

void ProtocolManager::SendNormalMassage(const Request& msg) {
  AddNewMsgIntoPool(msg);
  NetworkAlertUI::BindDelegate(*msg, AlertMode::sendNormalMsg);
  AddLessonRecords(*msg, "单条", msg->code == kLessonTriggerStateUpdate);
  SendPooled(*this, *msg);
}

void ProtocolManager::SendNormalMessageWithoutDelegation(const Request& msg) {
  AddNewMsgIntoPool(msg);
  NetworkAlertUI::BindDelegate(*msg, AlertMode::backGroundNoWarning);
  SendPooled(*this, *msg);
}

void ProtocolManager::SendNormalMessageSeq(const std::vector<Request>& msgList, Function allFinishHandler) {
  if (msgList.empty() || !msgList[0]) return UtilLog::LogError("严重错误，调用消息发送有误");
  AddLessonRecords(*msgList[0], "多条", false);
  auto sequence = std::make_shared<NetMsgSeq>(true);
  for (const Request& msg : msgList) sequence->AddOneStep(msg);
  if (allFinishHandler) sequence->OnFinishSeq += std::move(allFinishHandler);
  sequence->StartSendMsg();
}

ProtocolManager::Request ProtocolManager::RuleFetch() {
  const Entity::ActivityPlay& activity = Entity::UserInfo::GetInstance().getActivityPlay();
  if (!activity.ActOpen() && !activity.IsDelayOpen()) return nullptr;
  const TypeCsvActivityGames* row = ManagerCsv::GetInstance().GetActivityGames(activity.Serial());
  if (!row) {
    UtilLog::LogError("there is no activity play {}", activity.Serial());
    return nullptr;
  }
  switch (row->rule) {
    case 1:
      return std::make_shared<GetRule1Data>();
    case 3:
      return std::make_shared<GetRule3Data>();
    case 4:
      return std::make_shared<GetRule4Data>();
    case 5:
      return std::make_shared<GetRule5Data>();
    default:
      return nullptr;
  }
}

// The pool

void ProtocolManager::AddNewMsgIntoPool(const Request& msg) {
  if (!msg) throw std::invalid_argument("there is no request");
  if (!IsMsgConsumed(msg->MsgID)) throw std::logic_error(msg->TypeName() + " is under way already");
  MsgPool.Set(msg->MsgID, msg);
}

void ProtocolManager::AddMsgIntoPool(int64_t msgID, const Request& msg) {
  if (!msg) throw std::invalid_argument("there is no request");
  if (!IsMsgConsumed(msgID)) return UtilLog::Log("add same msg into protocol pool");
  MsgPool.Set(msgID, msg);
}

void ProtocolManager::RemoveNormalMsgFromPool(int64_t msgID) { MsgPool.Erase(msgID); }

bool ProtocolManager::CheckNormalMsg() {
  if (!IsAngNormalMsgNotHandled()) return false;
  NetworkAlertUI::ShowConnecting(true);
  return true;
}

bool ProtocolManager::IsAngNormalMsgNotHandled() const { return addSvExpItemDic.size() > 0 || MsgPool.size() > 0; }

void ProtocolManager::ShowMsgInPool() const {
  for (const auto& [id, msg] : MsgPool) UtilLog::Log("MsgPool {}", msg->url);
}

void ProtocolManager::ResendMsgInPool() {
  const auto pool = MsgPool;
  for (const auto& [id, msg] : pool) msg->ReSendMsg();
}

void ProtocolManager::DisposeAll() {
  ++session_;
  MsgPool.Clear();
  addSvExpItemDic.Clear();
  loginCoroutine.Stop();

  // What earlier replies have asked to fetch is not the next player's.
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.NeedGetCsc = session.NeedGetShopSet = false;
  session.NeedGetApInfo = 0;
  session.NeedGetShopSetIds.clear();
}

// Reports

void ProtocolManager::BatchSendSvExpItemMsg() {
  if (addSvExpItemDic.size() == 0) return;
  std::vector<std::string> items;
  for (const auto& [id, count] : addSvExpItemDic) items.push_back(fmt::format("{}!{}", id, count));
  addSvExpItemDic.Clear();
  UtilLog::Log("batch add exp , item:" + engine::Text::Join(items, "$"));
  if (Guide::GuideLessonLocalManager::GetInstance().IsLocalGuideActive())
    UtilLog::Log("Local Guide 中+exp，不上报 exp事件,也不处理等级提升带来的成就变化");
}

void ProtocolManager::UploadUserDevice() {
  using engine::Device;
  const engine::Graphics& graphics = engine::Graphics::Instance();
  const std::string about = NetMsgBase::ArgumentText(std::vector<std::string>{
      Device::Model(), Device::Name(), Device::Kind(), Device::UniqueId(), std::to_string(graphics.DeviceId()),
      graphics.DeviceName(), graphics.Interface(), std::to_string(graphics.MemoryMegabytes()), Device::System(),
      std::to_string(Device::MemoryMegabytes())});
  std::make_shared<UploadDeviceInfo>(about)->SendMsg();
}

void ProtocolManager::Describe(engine::TypeInfo<ProtocolManager>& type) {
  using Manager = ProtocolManager;
  STATICS(GetInstance, RuleFetch);
  type.Method("StartRoleLogin", +[](Manager&) { StartRoleLogin(); }).Method("Login", +[](Manager&) { Login(); });
  METHODS(SendNormalMassage, SendNormalMessageWithoutDelegation, SendNormalMessageSeq, CheckNormalMsg,
          IsAngNormalMsgNotHandled, getNormalMsgCount, AddMsgIntoPool, IsMsgConsumed, RemoveNormalMsgFromPool,
          ShowMsgInPool, ResendMsgInPool, DisposeAll, UploadUserDevice, BatchSendSvExpItemMsg);
  FIELDS(IsExpeditionOpen, isNeedReFresh, MsgPool, addSvExpItemDic);
  DescribeSideData(type);
}

}  // namespace Tolvane::Mirel::Data::NetIO
