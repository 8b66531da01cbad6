// The third tab of the player's guild: the servants that he lends, and those that he could hire.
#pragma once

#include "features/guild/mercenaries/GuildMercenaryManager.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class GuildMercenaryManagerView;
class GuildWindow;
class OwnServantControl;
namespace Mirel::Data::Entity {
class ObservableSingleServant;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class GuildMercenaryControl : public UIPanelBase {
 public:
  static inline Ref<GuildMercenaryControl> current;

  void OpenPanel(UIDataPtr mData) override;
  void DrawSelectedServants();   // his places
  void OpenMercenaryServants();  // the guild's servants, the strongest first
  void RemoveServant(int64_t id);
  void GetReward();  // shows what the last recall has brought

  // The picker. He chooses servants, each with one of its weapons, up to the number of free places.
  void OpenMyServantList();
  void SaveSelectID(int64_t _id, int64_t _wp, bool isClickServant);  // a tap on a servant or his weapon; 0: locked
  void AddServant();                                                 // lends them
  int ServantNum() const;                                            // of free places
  bool IsLent(int64_t servant) const;
  int64_t ChosenWeapon(int64_t servant) const;  // or the one with which he is lent; 0: neither
  std::vector<int64_t> selectID, selectWPID;    // they always change together

  Ref<GuildMercenaryManagerView> view;
  Ref<ButtonEx> servantsBtn, servantsOwnBtn;
  Ref<SceneObject> GuildListPanel, OwnListPanel;
  Ref<engine::ScrollView> mercenaryScroll;
  Ref<SceneObject> mercenaryGrid;
  std::vector<Ref<OwnServantControl>> boxs;
  Ref<engine::Label> goldValue;  // what he can still earn today
  Ref<GuildWindow> selectMyServantPanel;
  Ref<engine::ScrollView> myScroll;
  Ref<SceneObject> myGrid;
  Ref<ButtonEx> cannelBtn, confirmBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildMercenaryControl>& type);

 private:
  using Servant = GuildMercenaryManagerViewModel::Servant;
  GuildMercenaryManagerViewModel& Guild() const;
  void ShowPage(bool isOwn);
  void AddPlaces();
  void ResetGolidValue();
  void BindMyServants();
  void Drop(int64_t servant);
  void MarkChosen();
  void Confirm();
  void EmptyChoice();

  Ref<SceneObject> placePrefab_, servantPrefab_, servantMercenaryPrefab_;
};

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

class GuildMercenaryManagerView : public GuildMercenaryManagerViewBase {
 public:
  static void Describe(engine::TypeInfo<GuildMercenaryManagerView>&) {}

 private:
  void Bind(GuildMercenaryManagerViewModel& vm) override;
  void ShowPlaces();
  void FinishRemoveExecuted();
};

}  // namespace Tolvane
