// The tip with all ranks, of which one is lit.
#pragma once

#include "ui/framework/tips/TipsPanel.h"

namespace Tolvane::Mirel::View::Panel {

// Its id is the rank.
struct RankTipsData : TipsBaseData {
  explicit RankTipsData(int rank) { id = rank; }
  std::string GetPrefabPath() const override { return TipsPanel::RANK; }
};

class RankTips : public TipsBase {
 public:
  void OpenPanel(TipsDataPtr data, Ref<SceneObject> target) override;
  // Shows a rank as the tip does: its shield, its name's picture, and "Rank 3" in its colour.
  static void ShowRank(int rank, Ref<engine::Sprite> icon, Ref<engine::Sprite> nameIcon, Ref<engine::Label> label);

  Ref<engine::Grid> grid;

  void Awake() override;

 private:
  void AddRank(int rank, Ref<SceneObject> source);
};

}  // namespace Tolvane::Mirel::View::Panel
