// The base of the lobby's controllers, through which each reaches the view models of all systems.
#pragma once

#include "engine/viewmodel/ViewModelContainer.h"

namespace Tolvane {

#define LOBBY_SYSTEM(name, Class) class Class##ViewModel;
#include "features/lobby/LobbySystems.inc"
#undef LOBBY_SYSTEM

// Lists a view model in the player's record, so that a restart ends its subscriptions.
void KeepWithPlayer(engine::ViewModel& vm);

// `CurrentLevelDetail->LevelId` throws if that system is not registered. Where one may be missing, ask
// ViewModelContainer::Current().Find instead.
template <class VM>
class LobbyController : public engine::Controller<VM> {
 public:
#define LOBBY_SYSTEM(name, Class) engine::Inject<Class##ViewModel> name{this, #name};
#include "features/lobby/LobbySystems.inc"
#undef LOBBY_SYSTEM
};

// Assigns, and so notifies, only if the value differs.
template <class T>
void SetIfChanged(engine::Property<T>& property, std::type_identity_t<T> value) {
  if (property.Get() != value) property = std::move(value);
}

}  // namespace Tolvane
