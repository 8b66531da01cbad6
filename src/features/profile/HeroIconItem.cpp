#include "features/profile/HeroIconItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "model/GameState.h"
#include "model/player/ProfileRecords.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::ChangeHeadIcon;

void HeroIconItem::Awake() { btn->onClick.Add({this, &HeroIconItem::Change}); }

void HeroIconItem::SetInfo(const HeadIcon& _info, int64_t _mainID) {
  const TypeCsvHead* row = NeededRow(&ManagerCsv::GetHead, _info.ID);
  Desc = GameTables().GetName(row ? row->desc : 0);
  myState = TabState::iconTab;
  SetData(_info.ID, _info.Name, _info.Unlock, _info.Resource, _mainID);
}

void HeroIconItem::SetInfo(const HeadIconBox& _info, int64_t _mainID) {
  const TypeCsvHeadBox* row = NeededRow(&ManagerCsv::GetHeadBox, _info.ID);
  Desc = GameTables().GetName(row ? row->desc : 0);
  myState = TabState::frameTab;
  SetData(_info.ID, _info.Name, _info.Unlock, _info.Resource, _mainID);
}

void HeroIconItem::SetData(int64_t _id, const std::string& _name, bool _unlock, const std::string& _resource,
                           int64_t _mainID) {
  const bool isIcon = myState == TabState::iconTab;
  ScreenTools::Show(icon, isIcon);
  ScreenTools::Show(frame, !isIcon);
  ScreenTools::SetIcon(isIcon ? icon : frame, _resource);
  UnSelect();
  Id = _id;
  Name = _name;
  Resource = _resource;
  Unlock = _unlock;
  lockSprite->SetActive(!_unlock);
  if (Id == _mainID) SetSelectItem();
}

void HeroIconItem::SetSelectItem() {
  if (const Ref<HeroIconItem> last = ListChoice::Take(*this)) last->UnSelect();
  current = this;
  Select();
  ChangeHeadIcon::current->SetNameLabel(Id, Name, Desc, myState);
}

void HeroIconItem::Change() {
  ChangeHeadIcon::current->DrawHead(myState, Id, Resource, Unlock);
  SetSelectItem();
}

void HeroIconItem::Describe(engine::TypeInfo<HeroIconItem>& type) { FIELDS(btn, frame, icon, selectBg, lockSprite); }

}  // namespace Tolvane
