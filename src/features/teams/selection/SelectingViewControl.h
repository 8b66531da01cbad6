// The list from which the player picks the team, and its rows.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::Data::Entity {
struct MercenaryServant;
class ObservableSingleServant;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

// A tap puts the row's servant into the next free place of the team, or takes it out again.
class ServantInfos : public engine::Component {
 public:
  void SetServantInfo(const Mirel::Data::Entity::ObservableSingleServant& servant);
  void SetMercenary(const Mirel::Data::Entity::MercenaryServant& servant);
  void SetrRstrictServantInfo(int64_t servantID, int level, int rank, int star, int index, int wpLevel);
  void SetNull();  // the place of a mercenary who is yet to be hired

  void ServantOnClick();
  bool IsFull() const;
  void SetServantIcon(int64_t id, int rank, int star, int serial);
  void SetUpImg(int64_t sid);
  void SetSpecial();                 // lifts the cover
  static int GetEnergy(int64_t id);  // in the expedition

  int64_t id = 0;
  int64_t rid = 0;  // of a mercenary's owner
  bool isMercenary = false;

  Ref<SceneObject> isExsit, isNull;  // the filled face and the empty one
  Ref<SceneObject> go;               // marks a chosen servant; its first child shows the place
  Ref<SceneObject> IconWidget;       // holds two pictures: for the default outfit, and for any other
  Ref<SceneObject> stars, changeBG, hpLabel, MecenaryBg, upImg;
  Ref<engine::Sprite> rank;
  Ref<ButtonEx> Btn, mercenaryBtn;
  Ref<ButtonEx> DisClickObj;          // covers a servant that is in the team from another owner
  Ref<ButtonEx> DisClickRestrictObj;  // covers a trial servant
  Ref<engine::Label> nameLabel, svLevel, wpLevel;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantInfos>& type);

 private:
  void Fill(int64_t servantID, int64_t owner, int level, int weaponLevel);
  void MarkAgainstTeam();
  void MarkPlace(int place);
  void Unmark();
  void TakeIn(int pick);
  void TakeOut(int pick);
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// Lists the hired mercenary or the level's trial servants first, then the player's own, strongest first.
class SelectingViewControl : public UIPanelBase {
 public:
  static inline Ref<SelectingViewControl> current;

  void OpenPanel(UIDataPtr mData) override;
  void SelectingViewInit();

  void PlayAppearanceSound(int64_t svID);          // once for each opening
  void SetPrefabClose(int64_t svID, int64_t rid);  // covers that servant's rows of other owners
  void SetPrefabOpen(int64_t svID);

  Ref<engine::ScrollView> scroll;
  Ref<engine::Grid> servantGrid;
  std::vector<int64_t> appearanceSoundList;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectingViewControl>& type);

 private:
  std::vector<Ref<ServantInfos>> Rows() const;  // the shown ones

  Ref<SceneObject> servantPrefab_;
};

}  // namespace Tolvane::Mirel::View::Panel
