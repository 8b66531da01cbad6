// The tips of a servant and of a spell, and the cell of a servant in a reward.
#pragma once

#include "ui/items/ResTips.h"

namespace Tolvane::Mirel::View::Panel {

// Adds the servant's introduction and its shards.
class ServantTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> piecesLabel;
  Ref<SceneObject> piecesIcon;  // holds the cell of the shards

  static void Describe(engine::TypeInfo<ServantTips>& type);

 protected:
  void DrawDescMiddle() override;
};

// Its id is the spell's.
struct SkillTipsData : TipsBaseData {
  SkillTipsData(int64_t spell, bool isLock) : isLock(isLock) { id = spell; }
  std::string GetPrefabPath() const override { return TipsPanel::SKILL; }

  bool isLock;

  static void Describe(engine::TypeInfo<SkillTipsData>& type);
};

class SkillTips : public TipsBase {
 public:
  void OpenPanel(TipsDataPtr data, Ref<SceneObject> target) override;

  Ref<engine::Label> descLabel, effectLabel;  // the effect only once the spell is unlocked

  static void Describe(engine::TypeInfo<SkillTips>& type);
};

// Its id is the servant's.
struct ServantLootData : UIDataBase {
  explicit ServantLootData(int64_t servant, int count = 0, int star = 0)
      : UIDataBase(servant), count(count), star(star) {}

  int count, star;
};

class ServantLoot : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetBurn(bool isShow);

  Ref<engine::Sprite> icon;
  Ref<SceneObject> burn;
  Ref<engine::Grid> starGrid;  // its children are the stars
  std::shared_ptr<ServantLootData> sData;

  static void Describe(engine::TypeInfo<ServantLoot>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
