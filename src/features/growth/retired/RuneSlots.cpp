#include "features/growth/retired/RuneSlots.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvRune.h"
#include "config/TypeCsvRuneLevel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/ObservableSingleRune.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace ScreenTools;

void RuneInfoDetail::ShowInfo(const ObservableSingleRune& rune) {
  SetText(runeFightingText, StaticText("RunePower"));
  SetText(runeType, StaticText("RuneLimit"));
  SetText(runePropertyText, StaticText("RuneAttribute"));
  SetText(runeSkillText, StaticText("RuneSkill"));
  SetText(runeLv, fmt::format("Lv.{}", rune.Level()));
  const TypeCsvRuneLevel* level = GameTables().GetRuneLevel(rune.Level());
  SetText(nextExp, fmt::format("NEXT {}", level ? level->need_exp - rune.Exp() : 0));

  const TypeCsvRune* row = NeededRow(&ManagerCsv::GetRune, rune.RuneId());
  if (!row) return;
  SetText(runeName, GameTables().GetName(row->name));
  SetSpriteName(style, row->style_restrict);
  SetText(runeSkillName, GameTables().GetName(row->name));
  SetText(runeSkillDesc, GameTables().GetName(row->desc));
}

void RuneInfoDetail::Describe(engine::TypeInfo<RuneInfoDetail>& type) {
  OPTIONALS(runeName, runeLv, runeFightingText, runeFighting, nextExp, runeType, style, runePropertyText, runeSkillText,
            runeSkillName, runeSkillDesc, symbolIcon);
}

void RuneBtnInfo::Awake() {
  OnClick(Owner()->Get<ButtonEx>(), {this, [this] { delegateClick(index); }});
}

void RuneBtnInfo::SetInfo(const ServantRuneSlot& slot, clickBtn action) {
  constexpr int kLastSlot = 5;
  const ObservableSingleServant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(slot.ID);
  const bool isOpen =
      slot.Index != kLastSlot || (servant && servant->Star() >= Constants::Number("CHARACTER_MAX_STAR"));
  index = slot.Index;
  delegateClick = std::move(action);
  currentState = slot.HaveRune ? runeState::Equipped : isOpen ? runeState::UnEquipped : runeState::Lock;
  SetUI();
}

void RuneBtnInfo::SetUI() {
  Show(equipped, currentState == runeState::Equipped);
  Show(unEquipped, currentState == runeState::UnEquipped);
  Show(lockTran, currentState == runeState::Lock);
}

void RuneBtnInfo::Describe(engine::TypeInfo<RuneBtnInfo>& type) {
  OPTIONALS(equipped, unEquipped, lockTran, runeItemTran, runeItem, detail);
}

}  // namespace Tolvane
