#include "ui/widgets/CommonBoxes.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace Tolvane::Mirel::View::Panel {

// CommonTipsBox

// A box that is inactive in its template wakes only when it is first opened.
void CommonTipsBox::Awake() {
  UIPanelSingle::Awake();
  current = this;
  if (!isOpen) Owner()->SetActive(false);
}

void CommonTipsBox::OpenPanel(const std::string& text) {
  constexpr int kMarginX = 170;
  constexpr int kMarginY = 50;
  if (text == text_) return;
  UIPanelSingle::OpenPanel(nullptr);
  text_ = text;
  tipsLabel->SetText(text);
  bg->SetWidth(std::max(MIN_WIDTH, tipsLabel->Width() + kMarginX));
  bg->SetHeight(tipsLabel->Height() + kMarginY);
  StartRoutine(CloseAfterDuration());
}

// It also closes a text that has replaced its own.
engine::Routine CommonTipsBox::CloseAfterDuration() {
  co_await engine::Seconds(duration);
  ClosePanel({});
}

void CommonTipsBox::ClosePanel(Function action) {
  text_.clear();
  UIPanelSingle::ClosePanel(std::move(action));
}

void CommonTipsBox::OnDisable() {
  UIPanelSingle::OnDisable();
  text_.clear();
}

void CommonTipsBox::Describe(engine::TypeInfo<CommonTipsBox>& type) {
  FIELDS(tipsLabel, bg);
  METHODS(OnClickClosePanel);
}

// CommonWaitingBox

void CommonWaitingBox::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  CancelCalls("Close");  // of an earlier opening
  CallLater("Close", maxShowTime);
}

void CommonWaitingBox::Describe(engine::TypeInfo<CommonWaitingBox>& type) { METHODS(Close); }

// ConfirmBoxPanel

void ConfirmBoxPanel::OpenPanel(const std::string& title, const std::string& description) {
  UIPanelSingle::OpenPanel(nullptr);
  titleLabel->SetText(title);
  descriptionLabel->SetText(description);
}

void ConfirmBoxPanel::Answer(engine::EventList& handlers) {
  handlers.Execute();
  ClosePanel({});
}

void ConfirmBoxPanel::Describe(engine::TypeInfo<ConfirmBoxPanel>& type) {
  FIELDS(titleLabel, descriptionLabel, OnConfirm, OnCancel);
  METHODS(Confirm, Cancel);
}

}  // namespace Tolvane::Mirel::View::Panel
