#include "features/chapters/retired/TrialPanelController.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/chapters/daily/TrialSelectLevel.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/TrialGlobal.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ProgressInfoHelper;
using UIFrame::UISceneManager;

void TrialPanelController::OpenPanel(UIDataPtr data) {
  CommonScenePanel::OpenPanel(std::move(data));
  Init();
}

void TrialPanelController::AddConfigItem() {
  CommonScenePanel::AddConfigItem();
  btnList = {bgCollider, returnButton};
  for (const auto* row : {&trialBtn, &taskBtn, &levelsButtonEx})
    btnList.insert(btnList.end(), row->begin(), row->end());
}

void TrialPanelController::Init() {
  if (!current) {
    current = this;
    AddEvent();
  }
  GoChapter();
}

void TrialPanelController::AddEvent() {
  for (const auto& button : {bgCollider, cannelBtn}) OnClick(button, {this, &TrialPanelController::CloseLevel});
  OnClick(returnButton, {this, &TrialPanelController::ReturnView});
  OnClick(help, {this, &TrialPanelController::ShowHelp});
  const auto wire = [this](const std::vector<Ref<ButtonEx>>& buttons, const auto& chapters) {
    for (size_t i = 0; i < std::min(buttons.size(), chapters.size()); ++i)
      OnClick(buttons[i], {this, [this, id = chapters[i]] { Choose(id); }});
  };
  wire(trialBtn, TrialGlobal::trialChapterIDs);
  wire(taskBtn, TrialGlobal::taskChapterIDs);
  for (size_t i = 0; i < levelsButtonEx.size(); ++i)
    OnClick(levelsButtonEx[i], {this, [this, i] { GoLevel(static_cast<int>(i)); }});
}

void TrialPanelController::GoChapter() {
  CloseLevel();
  if (UISceneManager::getInstance().DailyType == UISceneManager::Daily::TRIAL)
    DrawTrial();
  else
    DrawTask();
}

void TrialPanelController::CloseLevel() { selectLevel->CloseWds(); }
void TrialPanelController::ReturnView() { UISceneManager::getInstance().BackPreScene(); }

void TrialPanelController::GoTrial(Ref<SceneObject> button) {
  Choose(TrialGlobal::trialChapterIDs.at(button->SiblingIndex()));
}

void TrialPanelController::ShowHelp() {
  if (const auto window = HelpPanelControl::GetInstance()) window->OpenPanel("Daily");
}

void TrialPanelController::DrawTrial() {
  constexpr size_t kNameLength = 22;
  Show(trial);
  Hide(task);
  open.clear();
  close.clear();
  for (int i = 0; i < std::min(trial->ChildCount(), static_cast<int>(TrialGlobal::trialChapterIDs.size())); ++i) {
    const Ref<SceneObject> button = trial->Child(i);
    const int64_t chapter = TrialGlobal::trialChapterIDs[i];
    const bool isOpen = ProgressInfoHelper::IsPlayTrialToday(chapter);
    (isOpen ? open : close).push_back(i);
    const int days = TrialGlobal::DaysOf(TrialGlobal::kTrials, chapter);
    SetText(ChildAt<engine::Label>(button, 0), isOpen ? "" : TrialGlobal::OpenDays(days));
    const auto sprite = button->Get<engine::Sprite>();
    const std::string name = sprite->SpriteName().substr(0, kNameLength);
    UtilLog::Log(name);
    FitSprite(sprite, name + (isOpen ? "1" : "2"));
  }
  SetPosition(static_cast<int>(TrialGlobal::trialChapterIDs.size() - open.size()));
}

void TrialPanelController::DrawTask() {
  constexpr Color kGrey{100 / 255.f, 100 / 255.f, 100 / 255.f, 1};
  Show(task);
  Hide(trial);
  for (int i = 0; i < std::min(task->ChildCount(), static_cast<int>(TrialGlobal::taskChapterIDs.size())); ++i) {
    const Ref<SceneObject> button = task->Child(i);
    const int64_t chapter = TrialGlobal::taskChapterIDs[i];
    const bool isOpen = ProgressInfoHelper::IsPlayTaskToday(chapter);
    SetTint(button->Get<engine::Sprite>(), isOpen ? Kit::kWhite : kGrey);
    const std::string days = TrialGlobal::OpenDays(TrialGlobal::DaysOf(TrialGlobal::kTasks, chapter));
    SetText(ChildAt<engine::Label>(button, 0), isOpen ? "" : StaticText("TrialWeek") + days + StaticText("TrialOpen"));
  }
}

void TrialPanelController::SetPosition(int closed) {
  constexpr float kHeight = -50;
  struct Row {
    std::array<float, 4> buttons;  // the closed ones first
    float container;
  };
  constexpr Row kRows[] = {{{-450, -150, 150, 450}, 0},
                           {{-360, -150, 150, 450}, -90},
                           {{-168, -55, 150, 450}, -196},
                           {{20, 132, 246, 450}, -286},
                           {{20, 132, 246, 358}, -190}};
  if (closed < 0 || closed >= std::ssize(kRows)) return;
  std::vector<int> order = close;
  order.insert(order.end(), open.begin(), open.end());
  for (size_t i = 0; i < std::min(order.size(), kRows[closed].buttons.size()); ++i)
    Place(trial->Child(order[i]), {kRows[closed].buttons[i], kHeight});
  Place(trial, {kRows[closed].container, PositionOf(trial).y});
}

// A closed chapter is known by its days: one that never opens has no text on its button.
void TrialPanelController::Choose(int64_t chapter) {
  const bool isTask = std::ranges::count(TrialGlobal::taskChapterIDs, chapter) > 0;
  const bool isOpen =
      isTask ? ProgressInfoHelper::IsPlayTaskToday(chapter) : ProgressInfoHelper::IsPlayTrialToday(chapter);
  if (!isOpen) return Warn(GlobalErrorCode::INSTANCE_DAY_NOT_FIT);
  selectLevel->ShowLevel(chapter);
}

void TrialPanelController::Describe(engine::TypeInfo<TrialPanelController>& type) {
  FIELDS(trial, task, selectLevel, returnButton, bgCollider, cannelBtn, help, trialBtn, taskBtn, levelsButtonEx);
  METHODS(GoTrial);
}

}  // namespace Tolvane::Mirel::View::Panel
