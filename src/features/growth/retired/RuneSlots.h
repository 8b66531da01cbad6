// Parts of a servant's rune screens: the button of a slot, and what its rune does.
#pragma once

#include "core/Function.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleRune;
struct ServantRuneSlot;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

class RuneInfoDetail : public engine::Component {
 public:
  Ref<engine::Label> runeName, runeLv, runeFightingText, runeFighting, nextExp, runeType;
  Ref<engine::Sprite> style;
  Ref<engine::Label> runePropertyText, runeSkillText, runeSkillName, runeSkillDesc;
  Ref<engine::Sprite> symbolIcon;

  void ShowInfo(const Mirel::Data::Entity::ObservableSingleRune& rune);
  static void Describe(engine::TypeInfo<RuneInfoDetail>& type);
};

// On the slot's button.
class RuneBtnInfo : public engine::Component {
 public:
  enum class runeState { Equipped, UnEquipped, Lock };
  using clickBtn = Delegate<void(int)>;  // gets the slot's index

  runeState currentState = runeState::Equipped;
  clickBtn delegateClick;
  int index = 0;
  Ref<SceneObject> equipped, unEquipped, lockTran;  // one of them is shown
  Ref<SceneObject> runeItemTran, runeItem;
  Ref<RuneInfoDetail> detail;

  void SetInfo(const Mirel::Data::Entity::ServantRuneSlot& slot, clickBtn action);
  void SetRuneItemInfo(const Mirel::Data::Entity::ObservableSingleRune&) {}
  void SetUI();

  void Awake() override;
  static void Describe(engine::TypeInfo<RuneBtnInfo>& type);
};

}  // namespace Tolvane
