// Requests that are sent step by step: the next step when all requests of the one before have succeeded.
#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "core/Function.h"
#include "core/Provided.h"
#include "net/NetMsgBase.h"
#include "net/NetworkAlertUI.h"

namespace Tolvane::Mirel::Data::NetIO {

//   auto fetch = std::make_shared<NetMsgSeq>(true);
//   fetch->AddOneStep(std::make_shared<GetTimeDatas>());
//   fetch->AddOneStep({std::make_shared<GetAllActivity>(), std::make_shared<GetRank>()});  // these two at once
//   fetch->OnFinishSeq += {this, &Lobby::Refresh};
//   fetch->StartSendMsg();
//
// It keeps itself while it waits for replies. A request that is refused ends it without a word to the finish handlers;
// one that has timed out can still succeed when it is sent again.
class NetMsgSeq : public engine::Object, public std::enable_shared_from_this<NetMsgSeq> {
 public:
  using Request = std::shared_ptr<NetMsgBase>;
  using FinishStepHandler = Signal<>;
  using FinishSeqHandler = Signal<>;

  explicit NetMsgSeq(bool isMustFinish);  // true: Abort takes its requests back from the pool

  // For the requests that are added from now on: how failures are told, and who else hears of them.
  void SetDefaultMode(NetworkAlertUI::ExceptionMode mode) { bindMode_ = mode; }
  NetMsgBase::FailedDelegate::Handler OnAnyMsgFailed;
  NetMsgBase::ErrorDelegate::Handler OnAnyMsgError;
  NetMsgBase::TimeOutDelegate::Handler OnAnyMsgTimeOut;

  void AddOneStep(const Request& msg, Function onFinishStepFunc = {});
  void AddOneStep(const std::vector<Request>& msgList, Function onFinishStepFunc = {});
  FinishSeqHandler OnFinishSeq;

  void StartSendMsg();
  bool IsComplete() const { return isAllMsgRecived_; }  // behind the finish handlers
  bool IsAborted() const { return isAborted_; }
  float GetFinishedStepPercent() const;  // 0 to 1; the step under way counts as done
  void Abort();                          // from now on it calls nobody
  void Release();                        // drops the steps that were not sent

  // Fetches what the side data of replies have asked for. `onShopSets` hears which shop sets were fetched.
  static inline Provided<void(Delegate<void(const std::string&)> onShopSets)> SendFollowUps;

  static void Describe(engine::TypeInfo<NetMsgSeq>& type);

 private:
  struct Step {
    std::vector<Request> requests;
    FinishStepHandler onFinish;
  };
  void AddStepOfScript(const Value& requests, Function onFinishStepFunc);  // one, or a list
  void AttachEvent(NetMsgBase& msg);
  void SendNextStep();
  void OnMsgInSeqSucc();
  void FinishStep();
  void OnFinishSeqDefault();

  NetworkAlertUI::ExceptionMode bindMode_ = NetworkAlertUI::ExceptionMode::sendNormalMsg;
  std::deque<Step> seq_;  // not sent yet
  FinishStepHandler finishStep_;
  int currStepQueueMsgCounter_ = 0;  // requests of the present step that have not succeeded
  size_t origStepNum_ = 0;
  bool isAllMsgRecived_ = false, isAborted_ = false;
  const bool isMust2Finish_;
  std::vector<std::weak_ptr<NetMsgBase>> attached_;  // for Abort
};

}  // namespace Tolvane::Mirel::Data::NetIO
