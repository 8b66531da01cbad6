// The chapters of an activity's stories, of which one is chosen.
#pragma once

#include "features/stories/StoryIcons.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;

struct PRP_ActivityIconData : PRP_ChapterIconData {
  using PRP_ChapterIconData::PRP_ChapterIconData;
};

class PRP_ActivityIcon : public PRP_ChapterIcon {
 public:
  void UpdatePanel() override;

  Ref<engine::TextureWidget> thumbTex;

  static void Describe(engine::TypeInfo<PRP_ActivityIcon>& type);
};

class PRP_ActivityPanel : public UIPanelSingle {
 public:
  static inline Ref<PRP_ActivityPanel> current;

  void OpenPanel(UIDataPtr mData) override;  // at the chapter of the running activity
  Function BackAction() override { return {this, &PRP_ActivityPanel::Leave}; }
  void Leave() { ClosePanel({}); }
  void UpdatePanel() override;
  void Select(Ref<PRP_ChapterIcon> item);
  void ItemClick(Ref<PRP_ChapterIcon> item);  // opens its parts

  Ref<engine::Label> nameLabel, currentSelectItemLabel;
  Ref<ButtonEx> prevButton, nextButton, closeButton;
  Ref<UIPanelSingleContainer> icons;
  Ref<LoadUIPanelSingle> detailLoader;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_ActivityPanel>& type);

 private:
  void Step(int way);
  void ShowSelected(Ref<PRP_ChapterIcon> item);

  int selectIdx_ = 0;
  int64_t currentActivityStoryGroup_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
