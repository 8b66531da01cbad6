// The older list of servants to choose from: the player's own, or those that the guild lends. No screen opens it.
#pragma once

#include <memory>
#include <vector>

#include "features/guild/search/SelectSortingControl.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace engine {
class Grid;
class ScrollBar;
class ScrollView;
}  // namespace engine

namespace Tolvane {

class ButtonEx;
class GuildMercenarySv;
namespace Mirel::Data::Entity {
class ObservableSingleServant;
}

enum class SelectMercenary { guild, fighting };  // to lend servants, or for the expedition's team

// One who is for hire
class MyServantsInfo : public engine::Component {
 public:
  static inline Ref<MyServantsInfo> current;  // the one tapped last

  void SetInfo(const GuildMercenarySv& servant, int64_t wpID, SelectMercenary state, bool isClick);
  void SetInfoBase(int64_t svID, int64_t wpID, int level, int rankLevel, int starCount, SelectMercenary state,
                   bool isClick);
  void SetRank(int level);
  void SetStar(int level);
  void ServantOnClick(SelectMercenary state);
  void WeaponClick() { current = this; }
  void SaveIDS(int64_t wp);
  void SelectedUI();
  void unSelectedUI();

  Ref<engine::Label> Level, Name;
  Ref<SceneObject> star, rank, selectIcon;
  Ref<engine::Sprite> SVIcon, SVRankBg, WPIcon, WPRankBg, WPRare, WPType;
  Ref<ButtonEx> WeaponBtn, Btn;
  int64_t servantID = 0, weaponID = 0;
  SelectMercenary MyState = SelectMercenary::guild;
  int64_t sID = 0, rID = 0, addTime = 0;  // of the guild's entry
  bool canClick = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<MyServantsInfo>& type);
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class SelectMercenarySvControl : public UIPanelBase {
 public:
  using Servant = std::shared_ptr<const GuildMercenarySv>;
  using Own = Data::Entity::ObservableSingleServant;

  using UIPanelBase::OpenPanel;
  void OpenPanel(const std::vector<const Own*>& MyServantList, Ref<SceneObject> servantPrefab, SelectMercenary state);
  void OpenPanel(const std::vector<Servant>& guildServants, SelectMercenary state);
  void ClosePanel(Function action) override;
  void ReFreshSortList();
  void SetConfirmBtn();
  void SetDisConfirmBtn();
  void OnConfirm();
  void OnDisConfirm();
  void ReturnView();

  static std::vector<Servant> GetList(std::vector<Servant> arrs, SelectSortingControl::SortSelectMercenary sort);
  static bool IsExistMyServant(int64_t id);  // he is in the team, in one way or the other
  static bool IsExistGuildServant(int64_t id);
  static bool IsSaveMyServant(int64_t sid);  // he has been chosen, but not sent yet
  static bool IsSaveGuildServant(int64_t sid, int64_t rid);

  Ref<ButtonEx> confirmBtn, disConfirmBtn, returnBtn;  // the greyed twin stands there until somebody is picked
  Ref<engine::Grid> grid, gridSpecial;
  Ref<engine::ScrollView> scroll, scrollExpediton;
  Ref<engine::ScrollBar> bar;
  Ref<SelectSortingControl> sortPanel;
  std::vector<const Own*> MyList;
  std::vector<Servant> MyGuildList;
  Ref<SceneObject> ServantPrefab;
  bool isInit = false;  // left without a choice
  SelectMercenary myState = SelectMercenary::guild;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectMercenarySvControl>& type);

 private:
  void Begin(SelectMercenary state, bool isOwnTeam);
  void BindGuildMercenaryServants(SelectMercenary state);
};

}  // namespace Tolvane::Mirel::View::Panel
