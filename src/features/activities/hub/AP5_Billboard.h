// What ranking boards are made of: their rows, and the rewards for each part of the ranking.
#pragma once

#include "features/activities/hub/AGBP_Item.h"

namespace Tolvane::Mirel::Data::Entity {
struct RankData;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

struct AP5_BillboardItemData : AGBP_ItemData {
  using AGBP_ItemData::AGBP_ItemData;
};

class AP5_BillboardItem : public AGBP_Item {
 public:
  void UpdatePanel() override;

  std::shared_ptr<AP5_BillboardItemData> billboardItemData;

  static void Describe(engine::TypeInfo<AP5_BillboardItem>& type) {}
};

// Its id is that of a row of the rank table.
struct AP5_BillboardAwardData : UIDataBase {
  AP5_BillboardAwardData(int64_t id, bool isNow) : UIDataBase(id), isNow(isNow) {}

  bool isNow;  // the player is in this part
};

class AP5_BillboardAward : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<SceneObject> defaultBg, nowBg;
  Ref<engine::Label> nowLabel, rankingInfoLabel;
  Ref<UIPanelSingleContainer> loots;

  static void Describe(engine::TypeInfo<AP5_BillboardAward>& type);
};

class AP5_BillboardAwardItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<SceneObject> icon;  // gets the reward's cell
  Ref<engine::Label> countLabel;

  static void Describe(engine::TypeInfo<AP5_BillboardAwardItem>& type);
};

struct Billboard {
  // The rows of a ranking. A weapon that the tables do not know, or whose servant is missing, is left out of its team.
  static std::vector<std::shared_ptr<AP5_BillboardItemData>> RowsOf(const Data::Entity::RankData& ranking);
  // Lays the mark on the player's own row, with which it scrolls; hides it if he has none.
  static void MarkOwnRow(Ref<SceneObject> mark, UIPanelSingleContainer& rows);
  static std::string TimeUntilRewards();  // until the end of the running activity
};

}  // namespace Tolvane::Mirel::View::Panel
