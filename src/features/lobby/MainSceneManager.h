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

// A feature supplies its controllers in its Register function. A view model whose class has a kName is made with the
// lobby and found by that name; others, such as the entries of a list, are made by their controller when they are
// needed.
//   MainSceneManager::Provide<MailManagerController>();
//   MainSceneManager::Provide<MailContentInfoController>();
class MainSceneManager : public engine::Component {
 public:
  template <class C>
  static void Provide() {
    Provide(engine::TypeName<C>(), [](engine::ViewModelContainer& set) { set.Add<C>(NameOfModel<C>()); });
  }

  static void Setup();  // disposes of the previous lobby's set first

  MainSceneManagerSettings settings;

  void Awake() override { Setup(); }
  static void Describe(engine::TypeInfo<MainSceneManager>& type);

  using Factory = void (*)(engine::ViewModelContainer& set);

 private:
  static void Provide(const char* compilerName, Factory factory);
  template <class C>
  static constexpr const char* NameOfModel() {
    using Model = typename decltype(std::declval<C&>().Create())::element_type;
    if constexpr (requires { Model::kName; })
      return Model::kName;
    else
      return "";
  }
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
