#include "features/servants/runes/RuneManager.h"

#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/ProtocolManager.h"
#include "net/requests/RuneRequests.h"
#include "rules/Allowed.h"
#include "rules/RuneInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

// The rune is marked at once, whatever the check answers: it only writes the answer to the log.
template <class Request>
void SetLock(int64_t id, bool isLocked, const std::string& answer) {
  const Package::RunePtr rune = CurrentUser().GetPackage().GetObservableSingleRuneByID(id);
  if (!rune) return UtilLog::LogError("Rune {} is not in the bag", id);
  if (!IsAllowed(answer)) UtilLog::LogError("Rune {}|lock fail:{}", id, answer);
  rune->SetIsLock(isLocked);
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Request>(std::to_string(id)));
}

}  // namespace

RuneManagerViewModel* RuneItemViewModel::ParentRuneManager() const { return Parent<RuneManagerViewModel>(); }

void RuneManagerController::Wire(ViewModel& vm) {
  On(vm.Lock, &RuneManagerController::Lock);
  On(vm.Unlock, &RuneManagerController::Unlock);
}

void RuneManagerController::Initialize(ViewModel& vm) {
  const auto add = [this, &vm](const Package::RunePtr& rune) {
    const auto entry = entries_->CreateRuneItem();
    entry->ID = rune->ID();
    entry->RuneID = rune->RuneId();
    entry->RuneData = rune;
    vm.AllRune.Add(entry);
  };
  engine::BindCollection<Package::RunePtr>(CurrentUser().GetPackage().ObservableRunes(), vm, {this, add}, {});
  KeepWithPlayer(vm);
}

void RuneManagerController::Lock(ViewModel&, int64_t rune) {
  SetLock<RuneLock>(rune, true, RuneInfoHelper::CanLockRune(rune));
}

void RuneManagerController::Unlock(ViewModel&, int64_t rune) {
  SetLock<RuneUnlock>(rune, false, RuneInfoHelper::CanUnLockRune(rune));
}

}  // namespace Tolvane
