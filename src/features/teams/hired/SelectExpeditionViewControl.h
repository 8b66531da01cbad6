// The expedition's team on the team screen.
#pragma once

#include <span>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class SetTeamPanelControl;
namespace Mirel::Data::Entity {
struct MercenaryServant;
class ObservableSingleServant;
}  // namespace Mirel::Data::Entity
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class HireMercenaryView;

// From here the player puts four of the team into each battle. An empty place leads to the panel that fills it. Without
// a guild there are no places for hired servants, unless he has some from before.
class SelectExpeditionViewControl : public UIPanelBase {
 public:
  static constexpr int MyServantCount = 12, MercenaryServantCount = 3;
  static inline Ref<SelectExpeditionViewControl> current;

  void OpenPanel(UIDataPtr mData) override;
  void ExpeditionInit();
  void HideTeam();  // for the panel that covers it

  static bool IsGuild();                                                               // the player is in one
  static std::span<const Data::Entity::MercenaryServant> GetMercenaryServantIDs();     // hired for the expedition
  static const Data::Entity::ObservableSingleServant* GetMyServantData(int64_t _sid);  // null: he owns none such

  Ref<HireMercenaryView> view;
  Ref<SetTeamPanelControl> team;
  Ref<SceneObject> IsGuildView, NoGuildView;  // one of the two is shown
  Ref<engine::ScrollView> isGuildMyScroll, isGuildMercenaryScroll, noGuildScroll;
  Ref<engine::Grid> isGuildMyGrid, isGuildMercenaryGrid, noGuildGrid;
  Ref<engine::Label> isServantCountText, isMercenaryCountText, noGuildCountText;

  static void Describe(engine::TypeInfo<SelectExpeditionViewControl>& type);

 private:
  void SetNoMercenaryServantList();
  void SetIsMercenaryServantList();
  void SetMyExpeditonServants(engine::ScrollView& _scroll, engine::Grid& _grid);
  void SetMercenaryServant();
  void MakeCells(engine::ScrollView& scroll, engine::Grid& grid, int count);

  Ref<SceneObject> expeditionServant_;  // the template of the cells
};

}  // namespace Tolvane::Mirel::View::Panel
