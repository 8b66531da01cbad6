// The growth screen's part "Favor": how much the servant likes the player, and its outfits.
#pragma once

#include <string>
#include <vector>

#include "features/growth/development/HubPanel.h"

namespace Tolvane {
class ServantChangeImageView;
class SingleServantViewModel;
struct TypeCsvServant;
namespace Mirel::Data::Entity {
class ObservableSingleServant;
struct ServantImage;
}  // namespace Mirel::Data::Entity
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// The heart of one favour level.
class FavorHead : public engine::Component {
 public:
  static inline Ref<FavorHead> current;  // the selected one

  void SetInfo(int level, int64_t exp, bool isSelected, bool isUnlocked);
  void ClickHead();

  Ref<ButtonEx> Btn;
  Ref<engine::Sprite> headIcon;
  Ref<SceneObject> SelectIcon;
  Ref<engine::Label> label;
  int level = 0;  // from 1
  bool unLock = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<FavorHead>& type);
};

// The main page has a heart for each level, what the selected level brings, and the ways to win favour. The other page
// shows the servant's outfits, by serial from 1; the first one is its own.
class FavorPanelControl : public HubPanel<SingleServantEvent> {
 public:
  static inline Ref<FavorPanelControl> current;

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;
  void InitMain();     // draws both pages
  void ReSetRemind();  // the mark of an outfit that the player has not seen
  void ReDraw(int serial);
  void SelectFavHead(int level, bool isUnlocked);

  std::vector<std::string> GetCVDesc(int level) const;  // the voice lines that the level adds
  const Data::Entity::ServantImage* GetInfo(int serial) const;

  Ref<ServantChangeImageView> view;

  // The main page
  Ref<SceneObject> mainView;
  Ref<engine::ScrollView> headScroll;
  Ref<engine::Grid> headGrid;
  Ref<SceneObject> headPrefab;  // a template
  Ref<SceneObject> rewards;     // its children: the attribute, then voice lines, each with an icon and a label
  Ref<SceneObject> conditionsTitle;
  Ref<engine::ScrollView> conditions;
  std::vector<Ref<SceneObject>> rows;  // the quest, then the outfits from the second on
  Ref<engine::ScrollBar> bar;          // theirs
  Ref<SceneObject> topImg, bottomImg;  // there is more to scroll to
  Ref<SceneObject> remindIcon;
  Ref<ButtonEx> questBtn, image2Btn, image3Btn, image4Btn;  // claim the rewards of the rows

  // The page of outfits
  Ref<SceneObject> fashionView;
  Ref<ButtonEx> OpenFashionBtn, CloseFashionBtn;
  Ref<engine::TextureWidget> normalImg, specialImg, specialImgBg;
  Ref<ButtonEx> LastBtn, DisLastBtn, NextBtn, DisNextBtn;
  Ref<ButtonEx> SettingBtn, DisSettingBtn, UseIngBnt;  // wear it; it is locked; it is worn
  Ref<SceneObject> lockIcon;
  std::vector<Ref<engine::Sprite>> indexIcons;  // the dots
  Ref<engine::Label> descText, propertyText, fashionText, activityDesc;
  Ref<engine::Sprite> activityIcon;
  Ref<SceneObject> fashionDetailView;
  Ref<engine::ScrollView> detailScroll;
  Ref<ButtonEx> servantIconBtn, CloseFashionDetail;
  int currentIndex = 1;
  int currentServantMaxFavorLevel = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<FavorPanelControl>& type);

 private:
  SingleServantViewModel& Shown() const;
  const TypeCsvServant* Row() const;
  Data::Entity::ObservableSingleServant* Record() const;
  bool IsUnlocked(int serial) const;

  void ReSetFavorHeads();
  void ReSetFavorConditions();
  void ShowQuest(const TypeCsvServant& servant);
  void ShowImageReward(int serial);
  void DragConditions();

  void ReSetFashion();
  void ShowPicture(int serial);
  void ShowActivity(int64_t activityID);
  void ShowDots(int count);
  void OpenFashion(bool isOpen);
  void ChangeImage();
  void FinishQuest();
  void ReceiveImageFav(int serial);
};

}  // namespace Tolvane::Mirel::View::Panel
