#include "tools/debug/battle/DebugModeTools.h"

#include "assets/servers/NetEnvLocal.h"
#include "assets/servers/NetMsgRouter.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/TypeCsvInstance.h"
#include "core/UtilLog.h"
#include "engine/files/Files.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgSeq.h"
#include "net/requests/AccountRequests.h"
#include "tools/debug/battle/AccountConfig.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::Mirel::Playmode::DebugModeTools {
namespace {

using Data::NetIO::NetMsgSeq;
using LevelDesign::AccountDataRow;

constexpr const char* kLoginTask = "debug login";

std::shared_ptr<NetMsgSeq> Sequence(const Steps& steps, Function onFinish) {
  auto sequence = std::make_shared<NetMsgSeq>(true);
  for (const IPlayMode::Request& step : steps) sequence->AddOneStep(step);
  if (onFinish) sequence->OnFinishSeq += std::move(onFinish);
  return sequence;
}

// A sequence that ends with its owner: whoever waits for its replies no longer gets them.
class OwnedSequence {
 public:
  OwnedSequence(Steps steps, Function onFinish) : steps_(std::move(steps)), sequence_(Sequence(steps_, onFinish)) {
    sequence_->StartSendMsg();
  }
  ~OwnedSequence() {
    if (IsComplete()) return;
    sequence_->Abort();
    for (const IPlayMode::Request& step : steps_) {
      if (step->waiting) step->Cancel();
    }
  }
  OwnedSequence(const OwnedSequence&) = delete;
  bool IsComplete() const { return sequence_->IsComplete(); }

 private:
  Steps steps_;
  std::shared_ptr<NetMsgSeq> sequence_;
};

engine::Routine UserLogin(AccountDataRow account, Delegate<Steps()> roleSteps, Function onFinish) {
  {
    const OwnedSequence signIn({std::make_shared<Data::NetIO::LoginByPassword>(account.accName, account.accPass,
                                                                               std::to_string(account.accType))},
                               {});
    while (!signIn.IsComplete()) co_await engine::NextFrame();
  }
  auto& session = Data::NetIO::ProtocolConstant::Instance();
  session.RoleID = account.rid;
  session.ZoneID = account.zid;
  const OwnedSequence role(roleSteps(), onFinish);
  while (!role.IsComplete()) co_await engine::NextFrame();
  UtilLog::Log("<<========== Login finished=========>>");
}

}  // namespace

void ConnectToServers() {
  constexpr const char* kChannel = "local";
  if (NetMsgRouter::IsCreated()) return;
  NetEnvLocal environment;
  environment.Init(kChannel);
  engine::Log::Info("domain:{}", environment.GetDomain()->name);
  NetMsgRouter::Create(environment.GetDomain());
}

void Send(const Steps& steps, Function onFinish) { Sequence(steps, std::move(onFinish))->StartSendMsg(); }

void Login(const AccountDataRow& account, Delegate<Steps()> roleSteps, Function onFinish) {
  PlayModeMngr& tasks = PlayModeMngr::GetInstance();
  tasks.StopRoutine(kLoginTask);
  tasks.StartRoutine(UserLogin(account, std::move(roleSteps), std::move(onFinish)), kLoginTask);
}

std::string LevelText(const TypeCsvInstance* level, const std::string& fromServer) {
  if (!level || !PlayModeDebugHooks::Instance().isUseLocalInstJson) return fromServer;
  const auto file = LevelDesign::LevelDesignConfig::FindLevelJsonFile(level->instance_mob_config);
  const auto text = file ? engine::Files::Read(*file) : std::nullopt;
  if (!text) UtilLog::LogError("there is no local level file \"{}\"", level->instance_mob_config);
  return text.value_or(fromServer);
}

}  // namespace Tolvane::Mirel::Playmode::DebugModeTools
