// The portrait of an enemy or ally on the level detail screen, and the tip that it opens.
#pragma once

#include <string>

#include "engine/ui/UiEvents.h"
#include "ui/framework/tips/TipsPanel.h"

namespace Tolvane::Mirel::View::Panel {

// Its id is the unit's.
struct RoleIconItemData : UIDataBase {
  static constexpr int kElite = 2, kBoss = 3;  // any other type is a normal unit

  RoleIconItemData(int64_t id, int64_t levelID, int level, int slotIdx, int type, bool isEnemy);
  static void ResolveDataDetail(RoleIconItemData& roleData);  // fills in what the tables say

  int64_t levelID;
  int level;
  int quality = 0, star = 0;
  int type;
  std::string icon;
  int slotIdx;  // from 1
  bool isEnemy;
  std::string mobStage;
};

class RoleIconItem : public UIPanelSingle, public engine::UiHandler {
 public:
  static constexpr const char* TYPE_ICON_ENEMY_BOSS = "Enemy_Icon_Leader";
  static constexpr const char* TYPE_ICON_ENEMY_ELITE = "Enemy_Icon_Elite";
  static constexpr const char* TYPE_ICON_ALLIES_BOSS = "Friendly_Icon_Leader";
  static constexpr const char* BG_ENEMY = "Enemy_Head_Frame_BG";
  static constexpr const char* BG_ALLIES = "Friendly_Head_Frame_BG";
  static constexpr const char* FREME_ELITE = "Enemy_Head_Frame_Elite";
  static constexpr const char* FREME_NORMAL = "Enemy_Head_Frame_Normal";
  static constexpr const char* FREAM_BOSS = "Enemy_Head_Frame_Boss";

  void UpdatePanel() override;
  void SetBgState(bool isActive);
  void OnPress(bool isPress) override;

  Ref<engine::Sprite> quality, photo, typeIcon, mobStage;
  Ref<engine::Label> levelLabel;
  Ref<SceneObject> bg;
  std::shared_ptr<RoleIconItemData> roleData;

  static void Describe(engine::TypeInfo<RoleIconItem>& type);

 private:
  void DrawRank();
};

struct MobTipsData : TipsBaseData {
  explicit MobTipsData(const RoleIconItemData& unit) : roleIconItemData(unit) { id = unit.id; }
  std::string GetPrefabPath() const override { return TipsPanel::MOB; }

  RoleIconItemData roleIconItemData;
};

// What the handbook says of a unit: how it fights, and how strong it is in four respects.
class MobTips : public TipsBase {
 public:
  void OpenPanel(TipsDataPtr data, Ref<SceneObject> target) override;

  Ref<engine::Label> nameLabel, descLabel, levelLabel;
  Ref<engine::Label> atkTypeLabel, hpLabel, pdLabel, mdLabel;
  Ref<engine::Sprite> bossIcon;
  Ref<SceneObject> icon;  // holds the portrait

  static void Describe(engine::TypeInfo<MobTips>& type);

 private:
  void Draw(const RoleIconItemData& unit);
  void DrawPortrait(const RoleIconItemData& unit);
};

}  // namespace Tolvane::Mirel::View::Panel
