#include "net/NetMsgBase.h"

#include <map>
#include <stdexcept>
#include <unordered_set>

#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerOfflineIO.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/TypeNames.h"
#include "engine/native/Device.h"
#include "engine/types/TypeRegistry.h"
#include "model/player/ProtocolConstant.h"
#include "net/GuideLessonLocalManager.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgField.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

constexpr double kConnectingAfter = 2.5, kReplayAfter = 0.1;  // seconds

struct Moment {
  int minute, millisecond;  // of the present second
};
Moment Now() {
  const engine::DateTime now = engine::Time::Utc();
  return {now.Minute(), static_cast<int>(now.ticks / 10'000 % 1'000)};
}

// The server keeps ids in 32 bits, where most codes wrap around. It takes a request with an id that it knows for a
// repeat: so those made within one millisecond count up.
int64_t NewID(uint32_t wanted) {
  struct Used : std::unordered_set<uint32_t> {};
  Used& used = engine::Services::Get<Used>();
  while (!used.insert(wanted).second) ++wanted;
  return static_cast<int32_t>(wanted);
}

}  // namespace

// Making

NetMsgBase::NetMsgBase() : session_(ProtocolManager::GetInstance().Session()) {}

void NetMsgBase::InitParams(int code) {
  this->code = code;
  const NetMsgRouter& router = NetMsgRouter::Instance();
  domainType = router.GetType(code);
  url = router.GetURL(code);
  const Moment now = Now();
  MsgID = NewID(uint32_t(now.millisecond) * 97 + uint32_t(code) * 100'000 + uint32_t(now.minute) * 37);
  if (domainType != NetMsgRouter::TYPE_GAME) return;
  AddArgument(NetMsgField::enc, "0");
  AddArgument(NetMsgField::idempotency, MsgID);
  AddArgument(NetMsgField::hwid, engine::Device::UniqueId());
}

void NetMsgBase::Init(const std::vector<std::string>& names) {
  const Moment now = Now();
  MsgID = NewID(uint32_t(now.millisecond) * 100 + uint32_t(UniqueID) * 100'000 + uint32_t(now.minute));
  SetIsCommonAndContentName();
  argumentList.insert(argumentList.end(), names.begin(), names.end());
}

void NetMsgBase::Add(const std::string& name, std::string value) {
  if (argumentDic.Contains(name)) throw std::invalid_argument(TypeName() + " has an argument \"" + name + "\"");
  argumentDic.Set(name, std::move(value));
}

std::string NetMsgBase::TypeName() const {
  if (const engine::Type* type = engine::TypeRegistry::Instance().Of(typeid(*this))) return type->Name();
  return engine::ReadableTypeName(typeid(*this).name());
}

// Sending

void NetMsgBase::SendMsg() {
  if (isAllNetMsgDebug()) {
    const std::string now = GUtilTime::serverTimeFormat().Format("yyMMdd-HH:mm:ss");
    UtilLog::Log("{} {} >> send2:{}", now, TypeName(), url);
  }
  AwaitReply();
  if (!haveAddIdempotency) AddArgumentsBeforeSend();
  haveAddIdempotency = true;
  if (!HasAddress()) return;

  AppendSign2Arguments();
  tag = domainType == NetMsgRouter::TYPE_NOTICE ? NetMsgSvr::userAnnSvr
        : domainType == NetMsgRouter::TYPE_GAME ? NetMsgSvr::gameSvr
                                                : NetMsgSvr::userAccSvr;
  Post();
}

void NetMsgBase::ReSendMsg() {
  UtilLog::Log("{} >> send2:{}", TypeName(), url);
  AwaitReply();
  if (HasAddress()) Post();
}

void NetMsgBase::AwaitReply() {
  session_ = ProtocolManager::GetInstance().Session();
  hasEnded_ = false;
  StartCountDown();
}

bool NetMsgBase::HasAddress() const {
  if (UniqueID != 0) return false;                                 // it posts itself
  const bool needsNone = ManagerOfflineIO::isRead() && code != 0;  // stored replies do without a zone
  if (!url.empty() || needsNone) return true;
  UtilLog::LogError("应在构造函数中初始化错误，发送消息时失败");
  return false;
}

void NetMsgBase::Post() {
  constexpr const char* kTags[] = {"userAccSvr", "gameSvr", "userAnnSvr"};
  if (isDebugArgu()) PrintArguments();
  auto self = shared_from_this();
  if (!ManagerOfflineIO::isRead()) return HTTP::POST(url, argumentDic, self, kTags[static_cast<int>(tag)]);
  UtilLog::Log("ManagerOfflineIO.isRead");
  GUtilListener::calledTime([self] { self->offlineHD(); }, kReplayAfter);
}

void NetMsgBase::offlineHD() {
  if (IsTooLate()) return;
  const bool isKnown = ManagerOfflineIO::isKnown(TypeName());
  auto reply = isKnown ? std::string() : ManagerOfflineIO::readData(TypeName(), offlineValue());
  if (!reply) return OnInternalError(NetIOErrorCode::E999999);
  EnterOffline(*this, *reply);
  if (isKnown) {
    FireDealResult({});
    return OnSuccess();
  }
  const std::string tag = ManagerOfflineIO::readTag(TypeName(), offlineValue()).value_or("");
  UtilLog::Log("ManagerOfflineIO.isRead offlineHD()/{}/{}", reply->size(), tag);
  OnData(*reply, "", "", tag);
}

void NetMsgBase::StartCountDown() {
  checkEvtID_ = GUtilListener::calledTime({this, &NetMsgBase::CheckWait}, kConnectingAfter);
}

void NetMsgBase::CheckWait() {
  if (!ProtocolManager::GetInstance().IsMsgConsumed(MsgID)) NetworkAlertUI::ShowConnecting(needShowConnect);
}

// Signing

void NetMsgBase::AppendSign2Arguments() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  const engine::DateTime now = engine::Time::Utc();

  if (domainType == NetMsgRouter::TYPE_ACCOUNT) {
    const std::string date = engine::Time::ToLocal(now).Format("yyyyMMddHHmmssfff");
    argumentDic.Set(NetMsgField::date, date);
    argumentDic.Set(NetMsgField::sign, session.GetMD5(date + session.GAME_NOTICE_SIGN()));
    return;
  }
  if (domainType != NetMsgRouter::TYPE_GAME || argumentDic.Contains(NetMsgField::time)) return;

  const double seconds = static_cast<double>(now.ticks - GUtilTime::UTC_START.ticks) / 10'000'000;
  AddArgument(NetMsgField::time,
              session.Timestamp().empty() ? engine::Text::Of(engine::RoundEven64(seconds)) : session.Timestamp());
  std::map<std::string, std::string> sorted;  // capital letters first
  for (const auto& [name, value] : argumentDic) sorted[name] = value.value_or("");
  for (const char* unsigned_ : {NetMsgField::rid, NetMsgField::token, NetMsgField::sign, NetMsgField::enc}) {
    sorted.erase(unsigned_);
  }
  std::string text;
  for (const auto& [name, value] : sorted) text += value;
  AddArgument(NetMsgField::sign, session.GetMD5(text + session.Token));
}

void NetMsgBase::AppendGuideRec2Arguments(const std::vector<int>& idArr, const std::vector<int>& stateArr) {
  recIDArr = idArr;
  recStateArr = stateArr;
  if (idArr.empty() || idArr.size() != stateArr.size()) return UtilLog::LogError("重大错误，引导合并请求接口赋值错误");
  AddArgument(NetMsgField::pointtype, idArr);
  AddArgument(NetMsgField::pointval, stateArr);
}

void NetMsgBase::AddContentAndsignature(const std::string& ContentName) {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  std::string content = ContentName + "|" + session.RoleID;
  for (const std::string& name : argumentList) {
    if (!name.empty()) content += "|" + name;
  }
  const auto* timestamp = argumentDic.Find("timestamp");
  if (!timestamp) throw std::invalid_argument(TypeName() + " has no timestamp to sign");
  AddArgument("content", content);
  AddArgument("signature", session.GetMD5("uid=" + session.UID + "&timestamp=" + timestamp->value_or("") +
                                          "&content=" + content + "&token=" + session.Token));
}

void NetMsgBase::PrintArguments() const {
  // What opens an account, who its owner is, and what proves a purchase.
  static const std::unordered_set<std::string> secret = {
      "token",     "password", "pwd",         "smscode", "modifycode", "ucode",      "code",
      "orviksign", "guide",    "identity",    "idcard",  "name",       "phone",      "mobile",
      "email",     "account",  "useraccount", "hwid",    "iosdata",    "googledata", "transactionid"};
  std::string text = "send Argu:";
  for (const auto& [name, value] : argumentDic) {
    if (!secret.contains(name)) text += name + "=" + value.value_or("") + ",";
  }
  UtilLog::Log(text);
}

// Ends

void NetMsgBase::OnSuccess() {
  const auto keep = Leave();
  OnSuccessfulDelegate.CallGuarded();
}

void NetMsgBase::OnFail(const std::string& msg) {
  const auto keep = Leave();
  UtilLog::LogError("Fail:{}:{}", ContentName, msg);
  OnFailedDelegate.CallGuarded(msg);
}

void NetMsgBase::Cancel() { const auto keep = Leave(); }

// Perhaps only the pool holds it, and only it holds what waits: both live until the handlers have run.
NetMsgBase::Kept NetMsgBase::Leave() {
  Kept kept(weak_from_this().lock(), std::move(waiting));
  hasEnded_ = true;
  ProtocolManager::GetInstance().RemoveNormalMsgFromPool(MsgID);
  GUtilListener::removeListener(checkEvtID_);
  return kept;
}

void NetMsgBase::OnInternalError(const std::string& detail) {
  OnInternalErrorDelegate.CallGuarded(detail);
  OnFail(detail);
}

// While another post of it is under way, the request can still be answered.
void NetMsgBase::OnError(const std::string& detail) {
  if (IsTooLate() || OnErrorDelegate.Count() == 0) return;
  if (detail == NetIOErrorCode::F10 && HTTP::IsUnderWay(*this)) return;
  UtilLog::Log("MsgCode{}", code);
  UtilLog::Log("Error:{}:{}", ContentName, detail);
  OnErrorDelegate.CallGuarded(detail);
}

void NetMsgBase::OnTimeOut(engine::HttpState status) {
  if (!IsTooLate() && !HTTP::IsUnderWay(*this)) OnTimeOutDelegate.CallGuarded(status);
}

void NetMsgBase::FireDealResult(const Value& argu) { defaultDealResult.CallGuarded(*this, argu); }

// The retry box also posts again what is still under way. Of two replies only the first counts: the second would grant
// a reward twice, or end a step of a sequence that still waits for others.
bool NetMsgBase::IsTooLate() const {
  if (hasEnded_) UtilLog::Log("{} has ended already", TypeName());
  return hasEnded_ || IsOfEarlierSession();
}

bool NetMsgBase::IsOfEarlierSession() const {
  if (session_ == ProtocolManager::GetInstance().Session()) return false;
  UtilLog::Log("{} is of an earlier session", TypeName());
  return true;
}

// Others

bool NetMsgBase::isAllNetMsgDebug() { return UtilLog::isLogOpen(); }
bool NetMsgBase::isDebugArgu() { return UtilLog::isLogOpen(); }

bool NetMsgBase::CheckLocalGuide() { return Guide::GuideLessonLocalManager::GetInstance().IsLocalGuideActive(); }

void NetMsgBase::CacheResponseData(NetMsgType type, const std::string& json) {
  if (type == NetMsgType::unassign) return UtilLog::LogError("不应该对 未分配类型的消息 进行缓存");
  Guide::GuideLessonLocalManager::GetInstance().CacheNetMsg(type, json);
}

void NetMsgBase::Describe(engine::TypeInfo<NetMsgBase>& type) {
  using Msg = NetMsgBase;
  METHODS(InitParams, SendMsg, ReSendMsg);
  type.Method("AddArgument", &Msg::AddArgument<std::string>);
  METHODS(PrintArguments, Init, AppendGuideRec2Arguments, AppendSign2Arguments, AddContentAndsignature, OnTimeOut);
  STATICS(finishGetSetData);
  METHODS(OnSuccess, OnFail, OnError, OnInternalError, DealErrorCode, FireDealResult, GetURL, GetNetMsgCode);
  STATICS(IsOKValue, getDataAsText, CheckLocalGuide, CacheResponseData);
  type.Property("isAllNetMsgDebug", &Msg::isAllNetMsgDebug, nullptr);
  type.Property("isDebugArgu", &Msg::isDebugArgu, nullptr);
  METHODS(OnData, AddArgumentsBeforeSend, StartCountDown, CheckWait, offlineHD);
  FIELDS(defaultDealResult, OnSuccessfulDelegate, OnFailedDelegate, OnErrorDelegate, OnTimeOutDelegate,
         OnInternalErrorDelegate, msgType, code, url, MsgID, ContentName, needShowConnect, haveAddIdempotency,
         isInMsgSeq);
}

}  // namespace Tolvane::Mirel::Data::NetIO
