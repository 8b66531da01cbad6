// The screen of the trials, of the errands, and of the grades of the money game.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class DailyProgressManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class TrialSelectLevel;

// A chapter of the list.
class DailyItem : public engine::Component {
 public:
  static constexpr int kTask = 1, kTrial = 2;
  void SetInfo(int64_t chapter, bool isSelected, bool isOpenToday, int kind);
  void Mark(bool isSelected);
  void Choose();  // a closed one tells that it is closed

  static inline Ref<DailyItem> current;  // the selected one

  Ref<engine::Sprite> itemImg;
  Ref<engine::Label> itemName, itemDesc, lockText;
  Ref<SceneObject> itemSelect, closedShade;
  Ref<ButtonEx> btn;
  int64_t itemID = 0;
  bool isOpen = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<DailyItem>& type);
};

// The daily screen's argument record. Its id is that of a chapter, or of a level, which is then chosen; 0 opens the
// tab's first chapter.
struct DailyUIData : UIDataBase {
  using Daily = UIFrame::UISceneManager::Daily;
  DailyUIData(Daily tab, int64_t id) : UIDataBase(id), tab(tab) {}

  Daily tab;
};

// Without a DailyUIData it opens on the tab in UISceneManager::DailyType.
class DailyPanelControl : public UIPanelSingle {
 public:
  static inline Ref<DailyPanelControl> current;  // while it is open

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void AddConfigItem() override;

  void SelectChapter(int64_t chapterId);
  void SetScrollView(float value);  // of the levels, 0 to 1

  Ref<engine::Grid> trialTable, taskTable;
  Ref<TrialSelectLevel> selectLevel;
  Ref<engine::ScrollView> scroll, dailyItemScroll;
  Ref<engine::ScrollBar> bar;
  Ref<ButtonEx> helpBtn, trialBtn, taskBtn, gameBtn;
  Ref<SceneObject> MoneyGame;
  Ref<DailyProgressManagerView> view;
  int trialLockCount = 0, taskLockCount = 0;  // closed today
  int64_t selectID = 0;                       // the level that it was opened for

  void Awake() override;
  static void Describe(engine::TypeInfo<DailyPanelControl>& type);

 private:
  void ShowTab(int tab);
  void Remember(int64_t id);
  void GoChapter(int64_t chapterId);
  void DrawTrial(int64_t chapterId);
  void DrawTask(int64_t chapterId);
  void DrawGame();
  void DrawChapters(Ref<engine::Grid> table, const std::vector<int64_t>& chapters, int openCount, int kind,
                    int64_t chapterId);
  void WireMoneyGame();
  void ChooseGame(const std::string& entry);
  void OpenHelp();
};

}  // namespace Tolvane::Mirel::View::Panel
