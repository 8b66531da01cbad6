#include "net/NetMsgSeq.h"

#include <stdexcept>

#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "net/NetIOErrorCode.h"
#include "net/ProtocolManager.h"

namespace Tolvane::Mirel::Data::NetIO {

NetMsgSeq::NetMsgSeq(bool isMustFinish) : isMust2Finish_(isMustFinish) {}

void NetMsgSeq::AddOneStep(const Request& msg, Function onFinishStepFunc) {
  AddOneStep(std::vector{msg}, std::move(onFinishStepFunc));
}

void NetMsgSeq::AddOneStep(const std::vector<Request>& msgList, Function onFinishStepFunc) {
  if (std::ranges::count(msgList, nullptr) > 0) throw std::invalid_argument("a step lacks a request");
  for (const Request& msg : msgList) AttachEvent(*msg);
  seq_.push_back({msgList, {}});
  if (onFinishStepFunc) seq_.back().onFinish += std::move(onFinishStepFunc);
}

void NetMsgSeq::AddStepOfScript(const Value& requests, Function onFinishStepFunc) {
  Request one;
  std::vector<Request> many;
  if (engine::KindOf<Request>().Set(&one, requests)) return AddOneStep(one, std::move(onFinishStepFunc));
  if (!engine::KindOf<std::vector<Request>>().Set(&many, requests))
    throw std::invalid_argument("these are no requests");
  AddOneStep(many, std::move(onFinishStepFunc));
}

void NetMsgSeq::AttachEvent(NetMsgBase& msg) {
  const auto untilAborted = [this]<class Cause>(const Delegate<void(Cause)>& handler) {
    return Delegate<void(Cause)>(this, [this, handler](Cause cause) {
      if (!isAborted_) handler(cause);
    });
  };
  msg.OnSuccessfulDelegate += {this, &NetMsgSeq::OnMsgInSeqSucc};
  if (OnAnyMsgFailed) msg.OnFailedDelegate += untilAborted(OnAnyMsgFailed);
  if (OnAnyMsgError) msg.OnErrorDelegate += untilAborted(OnAnyMsgError);
  if (OnAnyMsgTimeOut) msg.OnTimeOutDelegate += untilAborted(OnAnyMsgTimeOut);
  NetworkAlertUI::BindDelegate(msg, bindMode_);
  attached_.push_back(msg.weak_from_this());
  msg.isInMsgSeq = true;
}

void NetMsgSeq::StartSendMsg() {
  OnFinishSeq += {this, &NetMsgSeq::OnFinishSeqDefault};
  isAllMsgRecived_ = false;
  origStepNum_ = seq_.size();
  SendNextStep();
}

namespace {

// No caller hears of an exception here, since replies send the later steps. So a request that cannot be put together
// fails like one that the server refuses.
void SendOrFail(NetMsgBase& msg) {
  try {
    msg.SendMsg();
  } catch (...) {
    UtilLog::LogCaught();
    msg.OnFail(NetIOErrorCode::E999999);
  }
}

}  // namespace

void NetMsgSeq::SendNextStep() {
  if (isAborted_) return;
  if (seq_.empty()) {
    OnFinishSeq.CallGuarded();
    isAllMsgRecived_ = !isAborted_;
    return;
  }
  const Step step = std::move(seq_.front());
  seq_.pop_front();
  finishStep_ = step.onFinish;
  currStepQueueMsgCounter_ = static_cast<int>(step.requests.size());
  if (step.requests.empty()) return FinishStep();
  for (const Request& msg : step.requests) {
    if (isAborted_) return;
    msg->waiting = shared_from_this();
    ProtocolManager::GetInstance().AddMsgIntoPool(msg->MsgID, msg);
    SendOrFail(*msg);
  }
}

void NetMsgSeq::OnMsgInSeqSucc() {
  if (!isAborted_ && --currStepQueueMsgCounter_ == 0) FinishStep();
}

void NetMsgSeq::FinishStep() {
  std::exchange(finishStep_, {}).CallGuarded();
  SendNextStep();
}

float NetMsgSeq::GetFinishedStepPercent() const {
  return origStepNum_ == 0 ? 0 : static_cast<float>(origStepNum_ - seq_.size()) / static_cast<float>(origStepNum_);
}

void NetMsgSeq::Release() { seq_.clear(); }

void NetMsgSeq::Abort() {
  const auto self = weak_from_this().lock();  // perhaps only its requests hold it
  for (const auto& each : std::exchange(attached_, {})) {
    const Request msg = each.lock();
    if (!msg) continue;
    NetworkAlertUI::UnbindDelegate(*msg);
    if (isMust2Finish_) ProtocolManager::GetInstance().RemoveNormalMsgFromPool(msg->MsgID);
  }
  Release();
  isAborted_ = true;
}

void NetMsgSeq::OnFinishSeqDefault() { SendFollowUps({}); }

void NetMsgSeq::Describe(engine::TypeInfo<NetMsgSeq>& type) {
  type.Constructor<bool>();
  METHODS(SetDefaultMode);
  type.Method("AddOneStep", &NetMsgSeq::AddStepOfScript);
  METHODS(StartSendMsg, IsComplete, IsAborted, Abort, SendNextStep, OnFinishSeqDefault);
  type.Method(
      "AttachEvent", +[](NetMsgSeq& sequence, const Request& msg) {
        if (!msg) throw std::invalid_argument("there is no request");
        sequence.AttachEvent(*msg);
      });
  METHODS(GetFinishedStepPercent, Release);
  FIELDS(OnAnyMsgFailed, OnAnyMsgError, OnAnyMsgTimeOut, OnFinishSeq);
}

}  // namespace Tolvane::Mirel::Data::NetIO
