#include "features/profile/TitleItem.h"

#include "engine/ui/Label.h"
#include "features/profile/ChangeTitleControl.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProfileRecords.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using Mirel::View::Panel::ChangeTitleControl;

void TitleItem::Awake() { Btn->onClick.Add({this, &TitleItem::Select}); }

void TitleItem::SetInfo(const Mirel::Data::Entity::UserTitle& _title) {
  titleID = _title.ID;
  unLock = _title.Unlock;
  selectBg->SetActive(false);
  if (titleID == CurrentPlayer().CurTitle()) Select();
  UIUtil::SetIsAcitonTran(unLockType, lockType, unLock);
  for (const Ref<engine::Label>& label : {lockDescText, unLockDescText}) label->SetText(_title.Name);
}

void TitleItem::Select() {
  if (const Ref<TitleItem> last = ListChoice::Take(*this)) last->selectBg->SetActive(false);
  currentTitle = this;
  selectBg->SetActive(true);
  if (ChangeTitleControl::current) ChangeTitleControl::current->SetCurrentSelectTitle(titleID, unLock);
}

void TitleItem::Describe(engine::TypeInfo<TitleItem>& type) {
  FIELDS(unLockType, lockType, selectBg, lockDescText, unLockDescText, Btn);
}

}  // namespace Tolvane
