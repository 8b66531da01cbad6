#include "features/lobby/MainSceneManager.h"

#include "engine/base/TypeNames.h"
#include "model/GameState.h"
#include "model/UserInfo.h"

namespace Tolvane {
namespace {

struct System {
  const char* name;
  std::string_view controller;
};

constexpr System kSystems[] = {
#define LOBBY_SYSTEM(name, Class) {#name, #Class "Controller"},
#include "features/lobby/LobbySystems.inc"
#undef LOBBY_SYSTEM
};

constexpr std::string_view kControllers[] = {
#define LOBBY_CONTROLLER(Class) #Class,
#include "features/lobby/LobbyControllers.inc"
#undef LOBBY_CONTROLLER
};

// By class name. Like the type registry, it describes the program and is the same for every world.
std::map<std::string, MainSceneManager::Factory, std::less<>>& Factories() {
  static std::map<std::string, MainSceneManager::Factory, std::less<>> factories;
  return factories;
}

void AddIfProvided(engine::ViewModelContainer& set, std::string_view controller, const char* name) {
  if (const auto found = Factories().find(controller); found != Factories().end()) found->second(set, name);
}

// A view of the previous lobby may keep its view model alive a little longer; it must not hear the records any more.
void ReleaseViewModels() {
  for (const Ref<engine::ViewModel>& vm : std::exchange(CurrentUser().VmList, {})) {
    if (vm) vm->DisposeBindings();
  }
}

}  // namespace

void KeepWithPlayer(engine::ViewModel& vm) { CurrentUser().VmList.push_back(&vm); }

void MainSceneManager::Provide(const char* compilerName, Factory factory) {
  const std::string name = engine::ReadableTypeName(compilerName);
  Factories()[name.substr(name.rfind(':') + 1)] = factory;
}

void MainSceneManager::Setup() {
  ReleaseViewModels();
  engine::ViewModelContainer& set = engine::ViewModelContainer::Begin();
  for (const System& system : kSystems) AddIfProvided(set, system.controller, system.name);
  for (const std::string_view controller : kControllers) {
    const bool servesItems = std::ranges::find(kSystems, controller, &System::controller) == std::end(kSystems);
    if (servesItems) AddIfProvided(set, controller, "");
  }
  set.Setup();
}

void MainSceneManagerSettings::Describe(engine::TypeInfo<MainSceneManagerSettings>& type) { FIELDS(_Scenes); }

void MainSceneManager::Describe(engine::TypeInfo<MainSceneManager>& type) { FIELDS(settings); }

}  // namespace Tolvane
