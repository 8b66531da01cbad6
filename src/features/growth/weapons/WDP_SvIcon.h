// The portrait of a servant with its level, rank and stars.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its id is the servant's.
struct WDP_SvIconData : UIDataBase {
  WDP_SvIconData(int64_t servant, int level, int rank, int star)
      : UIDataBase(servant), level(level), rank(rank), star(star) {}

  int level, rank, star;
};

class WDP_SvIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> photo, rankColor, wideIcon, rankIcon;
  std::vector<Ref<engine::Sprite>> ranks, stars;  // as many as the rank has strips and the servant stars are shown
  Ref<engine::Label> levelLabel;

  static void Describe(engine::TypeInfo<WDP_SvIcon>& type);

 private:
  void ShowPicture(Ref<engine::Sprite> sprite, const std::string& name);
};

}  // namespace Tolvane::Mirel::View::Panel
