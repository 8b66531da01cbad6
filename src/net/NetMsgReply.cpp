#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <unordered_set>

#include "config/ManagerOfflineIO.h"
#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgBase.h"
#include "net/NetMsgField.h"
#include "net/NetMsgSeq.h"
#include "proto/Reading.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Json = NetMsgBase::Json;

// Any reply with such a status that is no refusal is an error page, whatever it looks like.
bool IsErrorPage() { return HTTP::ReplyStatus() >= 400; }

}  // namespace

void NetMsgBase::OnData(const engine::Bytes& data, const std::string&, const std::string&, const std::string& tag) {
  const auto self = weak_from_this().lock();  // it leaves the pool before it has read everything
  const auto sequence = waiting;              // a reply may end the request twice, as a failure and then as a success
  if (IsTooLate()) return;
  if (ManagerOfflineIO::isSave()) {
    UtilLog::LogError("{}/{}", TypeName(), data.size());
    ManagerOfflineIO::saveData(TypeName(), offlineValue(), tag, data);
  }

  const std::pair<const char*, void (NetMsgBase::*)(const engine::Bytes&)> kinds[] = {
      {"", &NetMsgBase::OnText},
      {ProtocolConstant::NEW_PROTOCOL_TAG, &NetMsgBase::OnText},
      {"userAccSvr", &NetMsgBase::OnAccountReply},
      {"gameSvr", &NetMsgBase::OnGameReply},
      {"userAnnSvr", &NetMsgBase::OnNoticeReply},
  };
  for (const auto& [name, read] : kinds) {
    if (tag == name) return (this->*read)(data);
  }
  UtilLog::LogError("tag not handled, 遇到没有定义过的tag ");
}

std::string NetMsgBase::getDataAsText(const engine::Bytes& data) { return engine::Text::Repair(data); }

// Texts

void NetMsgBase::OnText(const engine::Bytes& data) {
  if (IsErrorPage()) return OnError(NetIOErrorCode::F10);
  try {
    OnTextData(getDataAsText(data));
  } catch (...) {
    UtilLog::LogCaught();
  }
}

// JSON

namespace {

Json Parse(const engine::Bytes& data) {
  auto json = engine::ParseJson(NetMsgBase::getDataAsText(data));
  if (!json) throw std::runtime_error("no JSON");
  return std::move(*json);
}

// The reply for the log: without what opens an account or tells who its owner is.
void HideSecrets(Json& json) {
  static const std::unordered_set<std::string> secret = {"Token", "LoginToken", "SecureKey", "Phone", "Email"};
  if (!json.is_structured()) return;
  for (auto& [name, value] : json.items()) {
    if (secret.contains(name) || (name == NetMsgField::UserAccResp_Value && !value.is_structured()))
      value = "...";
    else
      HideSecrets(value);
  }
}

}  // namespace

void NetMsgBase::OnAccountReply(const engine::Bytes& data) {
  try {
    const Json reply = Parse(data);
    if (isAllNetMsgDebug()) {
      Json shown = reply;
      HideSecrets(shown);
      UtilLog::Log(engine::WriteJson(shown));
    }
    const std::string error = reply.at(NetMsgField::UserAccResp_ErrorCode).get<std::string>();
    if (!error.empty()) {
      UtilLog::LogError("server internal error , errorCode is : {}", error);
      return OnInternalError(error);
    }
    if (IsErrorPage()) return OnError(NetIOErrorCode::F10);
    const Json& value = reply.at(NetMsgField::UserAccResp_Value);
    if (value.is_null()) return UtilLog::LogError("UserAcc的返回值 未包含value:");
    OnJsonData(value);
  } catch (const std::exception& error) {
    UtilLog::LogError("协议解析异常 {}", error.what());
    OnError(IsErrorPage() ? NetIOErrorCode::F10 : "");
  }
}

void NetMsgBase::OnNoticeReply(const engine::Bytes& data) {
  if (IsErrorPage()) return OnError(NetIOErrorCode::F10);
  try {
    if (isAllNetMsgDebug()) UtilLog::Log(getDataAsText(data));
    OnJsonData(Parse(data));
  } catch (const std::exception& error) {
    UtilLog::LogError("协议解析异常 {}", error.what());
    OnError("");
  }
}

// Messages

std::string NetMsgBase::ReplySource() const {
  return ManagerOfflineIO::isRead() ? ManagerOfflineIO::readFile(TypeName(), offlineValue()) : "its reply";
}

void NetMsgBase::OnGameReply(const engine::Bytes& data) {
  if (auto error = proto::ErrorOf(data, engine::Options::Text("game.errorCheck"))) return DealErrorCode(*error);
  if (IsErrorPage()) return OnError(NetIOErrorCode::F10);
  try {
    OnProtoBufData(data);
    if (!isInMsgSeq && !IsOfEarlierSession()) NetMsgSeq::SendFollowUps(&finishGetSetData);
  } catch (const std::exception& error) {
    engine::Log::Error("{} cannot use {}: {}", TypeName(), ReplySource(), error.what());
    UtilLog::LogError("ProtoBufData解析异常 {}", error.what());
    const std::vector<uint8_t> bytes(data.begin(), data.end());
    UtilLog::Log("ParseProtoBuf异常内容:{}", fmt::join(bytes, " "));
    // Sent again it would get the same reply, and while it is pending it holds up all others.
    if (!hasEnded_ && !IsOfEarlierSession()) OnFail(NetIOErrorCode::E999999);
  }
}

void NetMsgBase::OnProtoBufData(const engine::Bytes& bytes) {
  if (isAllNetMsgDebug()) UtilLog::Log("{}: {} bytes", TypeName(), bytes.size());
}

void NetMsgBase::finishGetSetData(const std::string& ids) {
  Entity::ShopAllSets& shops = Entity::UserInfo::GetInstance().GetShopAllSets();
  shops.FreshSecretShopSets.clear();
  for (const std::string& id : engine::Text::Split(ids, NetMsgField::spliter1)) {
    if (auto number = engine::Text::ToInt64(id)) shops.FreshSecretShopSets.push_back(*number);
  }
  shops.ObservableFreshSecretShopSetState = true;
}

// Refusals of the game server: three characters say what becomes of the request, the rest is the code.

namespace {

struct Refusal {
  const char* prefix;
  enum Kind { Retry, Fail, RetryIfA7, Wait } kind;
  const char* log = "";
};
constexpr const char* kStillWorking =
    "错误，这个一般来说是正常的可以无视， 服务器收到了这条协议正在处理中 "
    "客户端底层http类又自动重发了请等待一段时间后重发:";
constexpr Refusal kRefusals[] = {
    {"rl#", Refusal::Retry},
    {"co#", Refusal::Retry},
    {"us#", Refusal::Fail},
    {"rs#", Refusal::Fail},
    {"rd#", Refusal::Fail},
    {"ns#", Refusal::Fail, "错误:"},
    {"ds#", Refusal::RetryIfA7, kStillWorking},
    {"dd#", Refusal::Wait, kStillWorking},
};

}  // namespace

void NetMsgBase::DealErrorCode(const std::string& error) {
  const auto* refusal =
      std::ranges::find_if(kRefusals, [&](const Refusal& each) { return error.starts_with(each.prefix); });
  if (refusal == std::end(kRefusals)) return OnInternalError(error);
  const std::string code = error.substr(3);
  if (*refusal->log) UtilLog::LogError("{}{}{}", error.substr(0, 2), refusal->log, error);
  switch (refusal->kind) {
    case Refusal::Retry:
      return OnError(code);
    case Refusal::Fail:
      return OnInternalError(code);
    case Refusal::RetryIfA7:
      if (code.starts_with("A7")) OnError(code);
      return;
    case Refusal::Wait:
      return;
  }
}

}  // namespace Tolvane::Mirel::Data::NetIO
