// The lead character's screen, which opens over her close-up in the lobby: her gestures, outfits and attributes.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;

// Opens a tab of the panel, and with the tab "Cloth" an outfit.
struct HeroDevPanelData : UIDataBase {
  explicit HeroDevPanelData(std::string child, int64_t clothID = 0) : child(std::move(child)), clothID(clothID) {}

  std::string child;
  int64_t clothID;

  static void Describe(engine::TypeInfo<HeroDevPanelData>& type);
};

// Opens with nothing, a HeroDevPanelData, or a ClothUIData that names the outfit to show at once.
class HeroDevPanel : public UIPanelSingle {
 public:
  static constexpr const char* MAIN = "Main";
  static constexpr const char* ACTION = "Action";
  static constexpr const char* CLOTH = "Cloth";
  static constexpr const char* PROP = "Prop";
  static constexpr const char* STORY = "Story";
  static inline Ref<HeroDevPanel> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &HeroDevPanel::ComeBack}; }
  void ComeBack();

  // With `closeSelf`, the name of the open tab leads back to "Main".
  void OpenChild(const std::string& name, bool closeSelf);
  void OpenChild(Ref<ButtonEx> button);  // its name ends in "_" and the name of its tab
  void SetCloth(int64_t outfitID);       // on the lobby's model

  Ref<LoadUIPanelSingle> actionLoader, clothLoader, propLoader;
  Ref<ButtonEx> actionButton, clothButton, propButton, storyButton, mainButton, backButton;
  Ref<SceneObject> stand;  // her name and level, which stay below her
  Ref<engine::Label> nameLabel, levelLabel;
  Ref<engine::ProgressBar> expBar;
  std::string currentChildName;
  Ref<UIPanelSingle> currentChild;

  void Awake() override;
  static void Describe(engine::TypeInfo<HeroDevPanel>& type);

 private:
  void Switch(const std::string& name);
  void GoToStories();
  void ShowOutfit(int64_t outfitID);
  void ShowPlayer();
  void MakeRoom(bool hasWideWindow);
};

}  // namespace Tolvane::Mirel::View::Panel
