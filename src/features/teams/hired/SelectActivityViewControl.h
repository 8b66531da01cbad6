// The list from which the player hires a servant of his guild for the activity.
#pragma once

#include <vector>

#include "model/guild/MercenaryServant.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ButtonEx;
struct SelectedServant;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class HireMercenaryView;

class SelectActivityViewControl : public UIPanelBase {
 public:
  using Mercenaries = std::vector<Data::Entity::MercenaryServant>;
  static inline Ref<SelectActivityViewControl> current;

  void OpenPanel(UIDataPtr mData) override;
  void OpenSelectMercenaryView(bool _isFresh);  // true: from its top
  Mercenaries IsSelectList(const Mercenaries& _list) const;
  void Hire();
  void SetHireBtnUI();
  void ReturnAction() { ClosePanel({}); }
  Function BackAction() override { return {this, &SelectActivityViewControl::ReturnAction}; }

  bool IsShow() const { return isShow_; }
  void SetIsShow(bool value) { isShow_ = value; }

  Mercenaries mercenaryServants;  // whom the player has marked

  Ref<HireMercenaryView> view;
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> grid;
  Ref<ButtonEx> hireBtn, disHireBtn, returnBtn;  // the second is grey
  Ref<engine::Toggle> checkbox;                  // hides nobody
  Ref<engine::Toggle> sortDefult, sortRid;       // by strength, and by servant
  Ref<SceneObject> nobody;                       // says so

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectActivityViewControl>& type);

 private:
  void Mark(const SelectedServant& servant);  // or takes the mark away

  bool isShow_ = false;
  Ref<SceneObject> mecrenaryServant_;  // the template of the cards
};

}  // namespace Tolvane::Mirel::View::Panel
