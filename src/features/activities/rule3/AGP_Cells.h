// The cells of the shrine, the festival's rule 3: side levels that give buffs, and the main battle of the floor.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/items/ArticleData.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// A side level. The id is that of the level's row.

struct AGP_LevelButtonData : UIDataBase {
  AGP_LevelButtonData(int64_t id, int64_t buffID, int index) : UIDataBase(id), buffID(buffID), index(index) {}

  int64_t buffID;  // that a win gives
  int index;       // among the floor's levels, from 1
};

class AGP_LevelButton : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> image, icon;
  Ref<engine::Label> nameLabel, descLabel;
  Ref<ButtonEx> button;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGP_LevelButton>& type);
};

// The main battle

struct AGP_HardLevelData : UIDataBase {
  using Buffs = std::vector<std::shared_ptr<BuffIconData>>;
  AGP_HardLevelData(int64_t id, int layer, Buffs buffList, int index, int64_t enemyBuffId)
      : UIDataBase(id), layer(layer), buffList(std::move(buffList)), index(index), enemyBuffId(enemyBuffId) {}

  int layer;       // the floor
  Buffs buffList;  // the player's
  int index;
  int64_t enemyBuffId;
};

class AGP_HardLevel : public UIPanelSingle {
 public:
  static constexpr const char *generalBg = "UI/UIImage/ActivityPlayMode/Frame_Mine_Activity_BG",
                              *maxLayerBg = "UI/UIImage/ActivityPlayMode/Frame_Mine_Activity_BG2";

  void UpdatePanel() override;

  Ref<UIPanelSingleContainer> buffIconContainer;
  Ref<engine::Label> layerLabel, activity3NowFloorLabel, enemyBuffLabel, activity3EnemyBuffLabel;
  Ref<ButtonEx> beginGameButton, enemyBuffButton;
  Ref<engine::TextureWidget> box;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGP_HardLevel>& type);

 private:
  void ExplainEnemyBuff();
};

// An item that can be unlocked, for templates.

struct AGP_BuffData : UIDataBase {
  explicit AGP_BuffData(int64_t id, bool isUnlock = false) : UIDataBase(id), isUnlock(isUnlock) {}

  bool isUnlock;
};

class AGP_Buff : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<AGP_Buff>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
