// Creates the lobby's view models and controllers each time the lobby scene is loaded.
#pragma once

#include <string>
#include <vector>

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

struct MainSceneManagerSettings {
  std::vector<std::string> _Scenes;

  static void Describe(engine::TypeInfo<MainSceneManagerSettings>& type);
};

// LobbySystems.inc and LobbyControllers.inc name all that the lobby can have. A feature supplies its part of them in
// its Register function:
//   MainSceneManager::Provide<MailManagerController>();
class MainSceneManager : public engine::Component {
 public:
  template <class C>
  static void Provide() {
    Provide(engine::TypeName<C>(), [](engine::ViewModelContainer& set, const char* name) { set.Add<C>(name); });
  }

  static void Setup();  // disposes of the previous lobby's set first

  MainSceneManagerSettings settings;

  void Awake() override { Setup(); }
  static void Describe(engine::TypeInfo<MainSceneManager>& type);

  using Factory = void (*)(engine::ViewModelContainer& set, const char* name);

 private:
  static void Provide(const char* compilerName, Factory factory);
};

// The system without state. Its command has no effect.
class MainSceneGlobalManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "MainSceneGlobalManager";
  engine::Command<> ToBattle{this, "ToBattle"};
};

class MainSceneGlobalManagerController : public LobbyController<MainSceneGlobalManagerViewModel> {};

class MainSceneGlobalManagerViewBase : public engine::View<MainSceneGlobalManagerViewModel> {
 public:
  void ExecuteToBattle() { Model().ToBattle(); }
};

}  // namespace Tolvane
