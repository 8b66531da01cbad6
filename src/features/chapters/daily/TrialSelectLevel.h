// The levels of a trial, in a window of the daily screen.
#pragma once

#include <vector>

#include "features/chapters/progress/ProgressChapter.h"

namespace engine {
class TweenScale;
}

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// The first tap chooses a level, the second one enters it.
class TrialLevelItem : public engine::Component {
 public:
  enum LockType { kLevelTooLow, kOpen, kLocked };

  void SetInfo(const DailyInstanceViewModel& level, int index);
  void SelectLevel();
  void Select();
  void UnSelect();

  static inline Ref<TrialLevelItem> current;
  static constexpr float tweenTime = 0.2f;

  Ref<ButtonEx> btn;
  Ref<SceneObject> lockImg, selectImg;
  Ref<engine::Label> levelText;
  Ref<engine::Sprite> bg;
  Ref<UIPanelSingleContainer> reward;
  Ref<engine::TweenScale> tw;
  int64_t id = 0;
  int lockType = kLevelTooLow;
  int itemIndex = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<TrialLevelItem>& type);
};

// Works while the daily screen is open. All levels of a chapter share its entries of the day, and the first one's cost.
class TrialSelectLevel : public engine::Component {
 public:
  void OpenWds() { Owner()->SetActive(true); }
  void CloseWds() { Owner()->SetActive(false); }
  void ShowLevel(int64_t chapterID);
  bool CanGoLevelDetail(int64_t levelID, int index, int lockType) const;
  void GoLevelDetail(int64_t levelID, int index, int lockType);  // or tells why not

  Ref<engine::Label> title, number, need_vit;
  std::vector<Ref<TrialLevelItem>> levelTrans;  // those beyond the chapter's levels are hidden
  int costVit = 0;
  bool isEnoughNumber = false;

  static void Describe(engine::TypeInfo<TrialSelectLevel>& type);

 private:
  void ShowLevelLock(const engine::Children<DailyInstanceViewModel>& levels);
  void SetSelectBg(int count);
};

}  // namespace Tolvane::Mirel::View::Panel
