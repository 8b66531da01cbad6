#include "features/profile/ChangeTitleControl.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvTitle.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/profile/TitleItem.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProfileRecords.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

void ChangeTitleControl::Awake() {
  UIPanelBase::Awake();
  current = this;
  titleItem_ = AssetsManager::LoadResources("UI/Prefab/UserSetting/TitleItem", AssetsManager::AssetsType::UIPrefab);
  confirmBtn->onClick.Add({this, &ChangeTitleControl::OnConfirm});
  closePanelBtn->onClick.Add({this, &ChangeTitleControl::CloseNow});
}

void ChangeTitleControl::Init() {
  titleID = 0;
  confirmBtn->Owner()->SetActive(false);
  titleDescText->SetText("");
  titleActivityIcon->Owner()->SetActive(false);
  const auto& titles = CurrentPlayer().TitleList();
  CreatePrefab(grid, static_cast<int>(titles.size()), grid->ChildCount(), titleItem_);
  for (int i = 0; i < std::ssize(titles); ++i) grid->Child(i)->Get<TitleItem>()->SetInfo(titles[i]);
  scroll->ResetPosition();
}

void ChangeTitleControl::SetCurrentSelectTitle(int64_t id, bool unLock) {
  titleID = id;
  const TypeCsvTitle* row = NeededRow(&ManagerCsv::GetTitle, id);
  titleDescText->SetText(GameTables().GetName(row ? row->desc : 0));
  const TypeCsvActivityGames* activity = row ? GameTables().GetActivityGames(row->activity_game) : nullptr;
  titleActivityIcon->Owner()->SetActive(activity != nullptr);
  if (activity) ScreenTools::SetIcon(titleActivityIcon, activity->mark);
  confirmBtn->Owner()->SetActive(unLock && id != CurrentPlayer().CurTitle());
}

// The settings screen closes this window when the title has changed.
void ChangeTitleControl::OnConfirm() {
  if (ScreenTools::IsBusy()) return;
  UtilLog::Log("title {}", titleID);
  UserSettingControl::current->PlayerView().ExecuteChangeTitle(titleID);
}

void ChangeTitleControl::Describe(engine::TypeInfo<ChangeTitleControl>& type) {
  FIELDS(scroll, grid, confirmBtn, closePanelBtn, titleDescText, titleActivityIcon);
}

}  // namespace Tolvane::Mirel::View::Panel
