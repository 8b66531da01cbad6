// Small components that scenes may have.
#pragma once

#include <string>

namespace Tolvane {

struct Navigator : engine::Component {
  void NavigateTo(int level);  // loads the scene that has this number as its name
  static void Describe(engine::TypeInfo<Navigator>& type);
};

struct NavMeshRenderer : engine::Component {
  const std::string& SomeFunction() const { return lastLevel; }
  std::string lastLevel;
};

struct NavmeshController : engine::Component {};
struct EditorDebugUpdate : engine::Component {};
struct AppEvent : engine::Component {};
struct InitSqlite : engine::Component {};

struct AssetsBundleTest {  // for the developers' test object
  void TestAll() {}
};

}  // namespace Tolvane
