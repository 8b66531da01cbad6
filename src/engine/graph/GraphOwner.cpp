#include "engine/graph/GraphOwner.h"

#include "engine/core/Services.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

namespace {

struct OwnerEvents {
  Signal<GraphOwner&> stateChanged;
};

}  // namespace

Signal<GraphOwner&>& GraphOwner::OnStateChanged() { return Services::Get<OwnerEvents>().stateChanged; }

void GraphOwner::Awake() {
  if (std::exchange(isTemplate_, false) && behaviour_) behaviour_ = behaviour_->Clone();
}

void GraphOwner::OnDestroy() {
  End(false);
  behaviour_ = nullptr;
}

void GraphOwner::SetBehaviour(Asset<Graph> behaviour) {
  if (behaviour != behaviour_) End(true);
  behaviour_ = std::move(behaviour);
  isTemplate_ = false;
}

void GraphOwner::StartBehaviour() {
  if (!behaviour_) return;
  behaviour_->Start(Owner(), board.Get());
  OnStateChanged().CallGuarded(*this);
}

void GraphOwner::StopBehaviour() { End(true); }

void GraphOwner::End(bool success) {
  if (!behaviour_ || !(behaviour_->Agent() == Owner())) return;  // a pooled graph may work for another by now
  if (!behaviour_->IsRunning() && !behaviour_->IsPaused()) return;
  behaviour_->Stop(success);
  OnStateChanged().CallGuarded(*this);
}

void GraphOwner::SendEvent(std::string_view name) {
  if (behaviour_) behaviour_->SendEvent(name);
}

void GraphOwner::TakeTemplate(Asset<Graph> behaviour) {
  behaviour_ = std::move(behaviour);
  isTemplate_ = true;
}

void GraphOwner::Describe(TypeInfo<GraphOwner>& type) {
  type.Property("behaviour", &GraphOwner::Behaviour, &GraphOwner::TakeTemplate);
  FIELDS(board);
}

}  // namespace engine
