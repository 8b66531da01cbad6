#include "features/profile/ChangeNameControl.h"

#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingControl.h"
#include "model/bag/LotteryLootData.h"
#include "net/NetworkAlertUI.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::UserInfoHelper;

void ChangeNameControl::Awake() {
  UIPanelBase::Awake();
  ConfirmBtn->onClick.Add({this, &ChangeNameControl::OnConfirm});
  CannelBtn->onClick.Add({this, &ChangeNameControl::CloseNow});
}

void ChangeNameControl::Init() {
  constexpr float kScale = 0.6f;
  UITool::DestroyChildren(ItemWidget);
  const int64_t item = Constants::Id("RENAME_ITEM");
  Create(std::make_shared<LotteryLootData>(item, GlobalEnum::ResType::Item, 0, 0, false), kScale, ItemWidget,
         AssetsManager::AssetsType::UIPrefab);
  input->SetValue("");
  Number->SetText(std::to_string(UserSettingControl::current->PlayerView().Model().RenameItemNum.Get()));
}

void ChangeNameControl::OnConfirm() {
  constexpr int kShortest = 2;
  if (ScreenTools::IsBusy()) return;
  const std::string name = engine::Text::Trim(input->Value());  // as it will be sent
  if (engine::Text::Length16(name) < kShortest)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::RENAME_NAME_TOO_SHORT);
  if (!UserInfoHelper::CanChangeName())
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::RENAME_ITEM_NOT_ENOUGH);
  UserSettingControl::current->PlayerView().ExecuteReName(name);
}

void ChangeNameControl::Describe(engine::TypeInfo<ChangeNameControl>& type) {
  FIELDS(ConfirmBtn, CannelBtn, ItemWidget, Number, input);
}

}  // namespace Tolvane::Mirel::View::Panel
