#include "battle/fx/AniEvent.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

Ref<AniEventListener> AniEventListener::Get(Ref<SceneObject> model) { return model->GetOrAdd<AniEventListener>(); }

void AniEventListener::Subscribe(Ref<SceneObject> model, AniDelegate handler) {
  const Ref<AniEventListener> listener = Get(model);
  model->GetOrAdd<AniEvent>()->listener = listener;
  listener->onAniEvent += std::move(handler);
}

void AniEvent::OnAniEvent(std::string_view eventName) {
  if (!lockAniEvent && listener) listener->OnAniListenerEvent(eventName, Owner());
}

void AniEvent::OnAniEventFI(std::string_view eventName) {
  if (lockAniEvent && listener) listener->OnAniListenerEvent(eventName, Owner());
}

void AniEvent::Describe(engine::TypeInfo<AniEvent>& type) {
  OPTIONALS(listener);
  FIELDS(lockAniEvent);
  METHODS(OnAniEvent);
}

}  // namespace Tolvane
