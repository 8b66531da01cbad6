// The window by which developers hide and show parts of the lobby: green is shown, red is hidden.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

class DebugScene : public engine::Component {
 public:
  struct Group {
    std::string caption;
    std::vector<std::string> paths;
    std::vector<Ref<SceneObject>> hidden;  // some may have gone with their scene
    bool IsHidden() const;
  };

  void Toggle(int group);

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnGUI();

  std::vector<Group> hideView_ = {
      {"Hero", {"3D/Container (1)/HeroContainer", "home/hero"}},
      {"Hero, the rest",
       {"city/mob_102", "city/900_skin", "city/LightmappingManager", "city/Point light", "home/secretShop1",
        "home/secretShop2"}},
      {"City", {"city/City", "home/city"}},
      {"UI",
       {"UI Root (3D)/NewMoneyPanel(Clone)", "UI Root (3D)/MainScenePanel(Clone)",
        "UI Root (3D)/MainUIRoot/MainScenePanel(Clone)"}},
      {"UI, the rest",
       {"UI Root (3D)/GuideStage", "UI Root (3D)/BlackGlobalMask", "UI Root (3D)/Camera_Bg", "UI Root (3D)/UIChat",
        "UI Root (3D)/Bg"}},
      {"Aircraft", {"3D/Container (1)/feixingqi", "home/explore"}},
  };
};

}  // namespace Tolvane
