// The chapters of the stories that teach. No screen opens them yet: their entrance says that it has not opened.
#pragma once

#include "features/stories/StoryIcons.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;

struct PRP_TuitionIconData : PRP_ChapterIconData {
  using PRP_ChapterIconData::PRP_ChapterIconData;
};

class PRP_TuitionIcon : public PRP_ChapterIcon {};

class PRP_TuitionPanel : public UIPanelSingle {
 public:
  static inline Ref<PRP_TuitionPanel> current;

  Function BackAction() override { return {this, &PRP_TuitionPanel::Leave}; }
  void Leave() { ClosePanel({}); }
  void UpdatePanel() override;  // numbers the chapters by their ids
  void ItemClick(Ref<PRP_ChapterIcon> item);

  Ref<UIPanelSingleContainer> items;
  Ref<ButtonEx> closeButton;
  Ref<LoadUIPanelSingle> detailLoader;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_TuitionPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
