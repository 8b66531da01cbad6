// One head, or one frame around it, in the list from which the player chooses.
#pragma once

#include <string>

#include "features/profile/ChangeHeadIcon.h"

namespace Tolvane::Mirel::Data::Entity {
struct HeadIcon;
struct HeadIconBox;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

class ButtonEx;

class HeroIconItem : public engine::Component {
 public:
  using TabState = Mirel::View::Panel::ChangeHeadIcon::TabState;
  static inline Ref<HeroIconItem> current;  // the one selected last

  // Each selects the entry if it has that id.
  void SetInfo(const Mirel::Data::Entity::HeadIcon& _info, int64_t _mainID);
  void SetInfo(const Mirel::Data::Entity::HeadIconBox& _info, int64_t _mainID);
  void Change();  // a tap: previews and selects it
  void SetSelectItem();
  void Select() { selectBg->SetActive(true); }
  void UnSelect() { selectBg->SetActive(false); }

  Ref<ButtonEx> btn;
  Ref<engine::Sprite> frame, icon;  // it shows one of them
  Ref<SceneObject> selectBg, lockSprite;
  int64_t Id = 0;
  std::string Name, Desc, Resource;
  bool Unlock = false;
  TabState myState = TabState::iconTab;

  void Awake() override;
  static void Describe(engine::TypeInfo<HeroIconItem>& type);

 private:
  void SetData(int64_t _id, const std::string& _name, bool _unlock, const std::string& _resource, int64_t _mainID);
};

}  // namespace Tolvane
