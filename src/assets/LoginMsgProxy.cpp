#include "assets/LoginMsgProxy.h"

#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Current {
  Ref<LoginMsgProxy> proxy;
};

}  // namespace

Ref<LoginMsgProxy> LoginMsgProxy::GetInstance() { return engine::Services::Get<Current>().proxy; }

void LoginMsgProxy::Awake() {
  engine::Services::Get<Current>().proxy = this;
  Owner()->KeepAcrossScenes();
}

}  // namespace Tolvane
