// The base of all requests to the game's servers.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "assets/servers/HTTP.h"
#include "core/Provided.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Data::NetIO {

// What part of the player's data a reply carries.
enum class NetMsgType {
  roleInfo,
  bagInfo,
  equipInfo,
  svList,
  progress,
  achieve,
  cap,
  mail,
  quest,
  shop,
  resource,
  CSC,
  active,
  guild,
  activePlay,
  story,
  unassign = 9999
};

// How a reply is decoded: JSON of the account server, messages of the game server, JSON of the notice server.
enum class NetMsgSvr { userAccSvr, gameSvr, userAnnSvr };

// One call of one server operation. New ones derive from GameRequest, whose header shows how, or from PlainRequest
// where another server answers. NetMsgReply.cpp reads the replies. The caller adds handlers and sends the request:
//
//   auto request = std::make_shared<ChangeHead>("17");
//   request->OnSuccessfulDelegate += {this, &HeadPanel::Close};
//   ProtocolManager::GetInstance().SendNormalMassage(request);
//
// Its class is registered under its full name, which selects its canned reply.
class NetMsgBase : public engine::Object, public IHTTPDetailResponse, public std::enable_shared_from_this<NetMsgBase> {
 public:
  using Json = nlohmann::ordered_json;
  using Arguments = HTTP::Parameters;
  using SuccessfulDelegate = Signal<>;
  using FailedDelegate = Signal<const std::string&>;         // why
  using ErrorDelegate = Signal<const std::string&>;          // the error code
  using TimeOutDelegate = Signal<engine::HttpState>;         // how the last attempt ended
  using InternalErrorDelegate = Signal<const std::string&>;  // the server's code
  using DealResultHandler = Signal<NetMsgBase&, const Value&>;

  NetMsgBase();

  // Called in the order added. One that fails is logged and stops no other.
  SuccessfulDelegate OnSuccessfulDelegate;
  FailedDelegate OnFailedDelegate;
  ErrorDelegate OnErrorDelegate;
  TimeOutDelegate OnTimeOutDelegate;
  InternalErrorDelegate OnInternalErrorDelegate;
  DealResultHandler defaultDealResult;

  // Called by a subclass's constructor: the code selects the address and the kind of server.
  virtual void InitParams(int code);
  // The same for a class that sets a UniqueID and posts itself, to a path of its own.
  virtual void Init(const std::vector<std::string>& names);
  virtual void SetIsCommonAndContentName() {}

  // Called on the first send, before signing. Adding a name twice throws.
  virtual void AddArgumentsBeforeSend() {}
  template <class T>
  void AddArgument(const std::string& name, const T& value) {
    Add(name, ArgumentText(value));
  }

  template <class T>  // a list is joined by "|"
  static std::string ArgumentText(const T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      return engine::Text::Of(value);
    else if constexpr (std::is_convertible_v<const T&, std::string>)
      return value;
    else {
      std::vector<std::string> parts;
      for (const auto& part : value) parts.push_back(ArgumentText(part));
      return engine::Text::Join(parts, "|");
    }
  }

  // The reply, by its form: a message of the game server, JSON of the others, or a text for a path of its own.
  virtual void OnProtoBufData(const engine::Bytes& bytes);
  virtual void OnJsonData(const Json&) {}
  virtual void OnTextData(const std::string&) {}
  static bool IsOKValue(const std::string& str) { return str == "ok"; }

  // These end the request: it leaves the pool and ignores replies to its other posts.
  void OnSuccess();
  void OnFail(const std::string& msg);
  void OnInternalError(const std::string& detail) override;  // Reports a refusal, then fails.
  void Cancel();                                             // Tells nobody.
  // These do not end the request: it stays in the pool until it is sent again.
  void OnError(const std::string& detail) override;
  void OnTimeOut(engine::HttpState status) override;
  void FireDealResult(const Value& argu);  // Passes a further result to the handlers.

  // Called by ProtocolManager and NetMsgSeq. A direct caller gets no alert when the request fails.
  virtual void SendMsg();
  virtual void ReSendMsg();                                                                        // the very same form
  void AppendGuideRec2Arguments(const std::vector<int>& idArr, const std::vector<int>& stateArr);  // tutorial records
  void AppendSign2Arguments();
  void AddContentAndsignature(const std::string& ContentName);
  void PrintArguments() const;  // Logs the arguments, leaving out credentials and personal data.

  void OnData(const engine::Bytes& data, const std::string& URL, const std::string& type,
              const std::string& tag) override;
  void DealErrorCode(const std::string& error);
  static std::string getDataAsText(const engine::Bytes& data);
  static void finishGetSetData(const std::string& ids);  // these shop sets have just opened

  const std::string& GetURL() const { return url; }
  int GetNetMsgCode() const { return code; }
  std::string TypeName() const;                            // "Tolvane.Mirel.Data.NetIO.ChangeHead"
  virtual std::string offlineValue() const { return ""; }  // Selects among the canned replies of its type.
  // Books the request in place of the server, and fills in what its canned reply cannot know.
  static inline Provided<void(const NetMsgBase& request, std::string& reply)> EnterOffline;

  // For scripts
  static bool CheckLocalGuide();
  static void CacheResponseData(NetMsgType type, const std::string& json);

  static bool isAllNetMsgDebug();  // the log gets every reply
  static bool isDebugArgu();       // and the arguments

  NetMsgType msgType = NetMsgType::unassign;
  int code = 0;
  std::string url;                  // "" without one
  int domainType = 0;               // the kind of server, as NetMsgRouter has it
  Arguments argumentDic;            // the form
  bool haveAddIdempotency = false;  // Whether AddArgumentsBeforeSend has run.
  int64_t MsgID = 0;                // Unique within this run.
  NetMsgSvr tag = NetMsgSvr::userAccSvr;
  bool isInMsgSeq = false;
  bool needShowConnect = true;  // the connecting box may show itself for it
  std::vector<int> recIDArr, recStateArr;
  std::shared_ptr<void> waiting;  // Kept alive until the request has ended.

  // For requests that post to a path of their own
  int UniqueID = 0;
  std::string ContentName;  // also its name in the log
  std::vector<std::string> argumentList;
  bool isCommonMsg = false;

  static void Describe(engine::TypeInfo<NetMsgBase>& type);

 private:
  void Add(const std::string& name, std::string value);

  void AwaitReply();
  void StartCountDown();
  void CheckWait();
  bool HasAddress() const;
  void Post();
  void offlineHD();

  using Kept = std::pair<std::shared_ptr<NetMsgBase>, std::shared_ptr<void>>;
  Kept Leave();

  bool IsTooLate() const;  // for a reply, an error or a time-out
  bool IsOfEarlierSession() const;
  void OnText(const engine::Bytes& data);
  void OnAccountReply(const engine::Bytes& data);
  void OnGameReply(const engine::Bytes& data);
  void OnNoticeReply(const engine::Bytes& data);
  std::string ReplySource() const;  // for the log

  std::string checkEvtID_;  // the delayed call that shows the connecting box
  int session_;             // of the request manager, when it was made or last sent
  bool hasEnded_ = false;   // since it was last sent
};

}  // namespace Tolvane::Mirel::Data::NetIO
