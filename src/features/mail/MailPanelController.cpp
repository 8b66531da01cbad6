#include "features/mail/MailPanelController.h"

#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/chat/LeanCloudHandler.h"
#include "features/lobby/MainScenePanel.h"
#include "features/mail/MailItemInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/RewardRoom.h"
#include "ui/widgets/text/PlatformHide.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr const char* kSelectIcon = "UI/Prefab/Mail/selectedImg";

}  // namespace

void MailPanelController::Awake() {
  UIPanelSingle::Awake();
  current = this;
  grid->sorting = engine::Grid::Custom;
  grid->compare = &MailPanelController::sComparison;
  OnClick(returnViewButton, {this, &MailPanelController::Leave});
  OnClick(GetAllBtn, {this, &MailPanelController::AskToGetAll});
  OnClick(RemoveAllBtn, {this, &MailPanelController::AskToRemoveAll});
  OnClick(unGetAllBtn, [] { Warn(GlobalErrorCode::NO_MAIL_TO_RECEIVE); });
  OnClick(unRemoveAllBtn, [] { Warn(GlobalErrorCode::NO_MAIL_TO_DELELE); });
}

// Opening and closing

void MailPanelController::OpenPanel(UIDataPtr data) {
  Deselect();
  UIPanelSingle::OpenPanel(std::move(data));
  if (MainScenePanel::current) MainScenePanel::current->CloseDrag();
}

void MailPanelController::ClosePanel(Function action) {
  if (IsOpen() && MainScenePanel::current) MainScenePanel::current->OpenDrag();
  UIPanelSingle::ClosePanel(std::move(action));
}

void MailPanelController::Leave() { UIFrame::UISceneManager::getInstance().Hide(UISceneID::MAIL_SCENE); }

// The list

void MailPanelController::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const bool canGet = !CheckExsitGetReward().empty(), canRemove = !CheckExsitRemove().empty();
  Show(GetAllBtn, canGet);
  Show(unGetAllBtn, !canGet);
  Show(RemoveAllBtn, canRemove);
  Show(unRemoveAllBtn, !canRemove);
  grid->Reposition();
  scroll->ResetPosition();
  if (!selectIcon_) Hide(itemInfo);  // its mail has gone
  Show(remindText, view->Model().Mails.Count() == 0);
  if (const auto editions = remindText->Get<PlatformHide>()) editions->Check();
}

int MailPanelController::sComparison(Ref<SceneObject> first, Ref<SceneObject> second) {
  const auto a = first->Get<MailContentInfoView>(), b = second->Get<MailContentInfoView>();
  if (a->sortNum() != b->sortNum()) return b->sortNum() - a->sortNum();
  return b->Model().Info->Date() - a->Model().Info->Date();
}

void MailPanelController::Select(MailContentInfoView& row) {
  const MailContentInfoViewModel& mail = row.Model();
  const std::string id = mail.Info->MailID();
  if (!selectIcon_)
    selectIcon_ = AssetsManager::LoadAndInstantiate(kSelectIcon, AssetsType::UIPrefab)->Get<engine::Sprite>();
  selectIcon_->Owner()->SetParent(row.Owner(), false);
  SetSpriteName(selectIcon_, mail.Readed ? "List_Mail_Old_Pitch" : "List_Mail_New_Pitch");
  Show(selectIcon_);
  Show(itemInfo);
  itemInfo->SetInfo(mail);
  if (mail.Readed) return;
  if (mail.IsSpecialMail)
    view->ExecuteUpdateSpecialMailState(id);
  else
    view->ExecuteUpdateCommonMailState(id);
}

void MailPanelController::Deselect() {
  Hide(selectIcon_);
  Hide(itemInfo);
}

// The buttons

std::string MailPanelController::AllIDs(bool areSpecial) const {
  std::vector<std::string> ids;
  for (const auto& mail : view->Model().Mails) {
    if (mail->IsSpecialMail == areSpecial) ids.push_back(mail->Info->MailID());
  }
  return engine::Text::Join(ids, "|");
}

void MailPanelController::AskToGetAll() {
  Ask(StaticText("MailShowHand"), StaticText("MailShowHandDesc"), {this, &MailPanelController::GetRewardAll});
}

void MailPanelController::AskToRemoveAll() {
  Ask(StaticText("MailDeleteAll"), StaticText("MailDeleteAllDesc"), {this, &MailPanelController::RemoveAll});
}

void MailPanelController::GetReward(const std::string& mailIDs) {
  if (IsBusy()) return;
  const std::vector<std::string> ids = engine::Text::Split(mailIDs, "|");
  std::vector<DrawResultData> rewards;
  for (const auto& mail : view->Model().Mails) {
    const MailInfo& info = *mail->Info.Get();
    if (mail->IsSpecialMail && std::ranges::count(ids, info.MailID()) > 0)
      std::ranges::copy(info.Attachs, std::back_inserter(rewards));
  }
  TakeIfItFits(rewards, {this, [this, mailIDs] {
                           view->ExecuteGetAttach(mailIDs);
                           Deselect();
                         }});
}

void MailPanelController::Remove(const std::string& mailIDs) {
  if (IsBusy()) return;
  view->ExecuteDeleteNormal(mailIDs);
  Deselect();
}

void MailPanelController::LeanCloud() { Tools::LeanCloudHandler::GetInstance().GetNewMail(); }

void MailPanelController::Describe(engine::TypeInfo<MailPanelController>& type) {
  FIELDS(view, itemInfo, grid, scroll, remindText, returnViewButton, GetAllBtn, RemoveAllBtn, unGetAllBtn,
         unRemoveAllBtn);
  METHODS(LeanCloud);
}

}  // namespace Tolvane::Mirel::View::Panel
