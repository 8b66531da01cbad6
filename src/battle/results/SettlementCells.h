// The reward cells and rank marks of the result screens.
#pragma once

#include "engine/tween/Sequence.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

// Hides the cell and lets it grow from `fromScale` in the sequence, a moment after the cell before it.
void InsertPopIn(engine::Sequence& sequence, int index, Ref<SceneObject> cell, float fromScale, Function onShown = {});

// A loot cell with its count below it. Its record is a LotteryLootData.
class SettlementLoot : public UIPanelSingle {
 public:
  static constexpr float kPopInScale = 0.3f;
  static void Flash(Ref<SceneObject> cell);

  void UpdatePanel() override;

  Ref<SceneObject> itemIconContainer;
  Ref<engine::Label> lootNum;

  static void Describe(engine::TypeInfo<SettlementLoot>& type);
};

// Shows a sprite by name on the widget of its object.
class UIImageSwitch : public engine::Component {
 public:
  void SetImage(const std::string& spriteName);
  static void Describe(engine::TypeInfo<UIImageSwitch>& type);
};

// A reward cell that pops in by itself after a delay.
class SettlementLootUI : public engine::Component {
 public:
  static constexpr int ServantPieceType = 1, EquitPieceType = 2, ConsumeType = 3;

  void Init();  // active, at scale 0
  void SetLoot(bool hasLoot, const std::string& icon, int count, int quality, int lootType);
  void Show(float delay);
  bool HasLoot() const { return hasLoot_; }

  Ref<UIImageSwitch> photo;
  Ref<UIImageSwitch> bg;
  Ref<engine::Label> countLabel;
  Ref<SceneObject> Piece;  // marks a shard
  Ref<engine::UiTween> tweenScale;
  Ref<engine::UiTween> tweenRotation;
  Ref<engine::UiTween> tweenAlpha;

  void Start() override { Init(); }
  static void Describe(engine::TypeInfo<SettlementLootUI>& type);

 private:
  void SetFrame(const std::string& frame, bool isPiece, float y);

  bool hasLoot_ = false;
};

// Draws a servant's rank as a coloured frame with strips, and its stars. The first child of each holder stays.
class SetItemInfo : public engine::Component {
 public:
  void SetInfo(int RankLevle, int StraLevel);
  void SetRank(int level);
  void SetStar(int level);
  void SetBackGround(int RankLevle);  // a rank outside 1 to 15 keeps the frame

  std::string id;
  Ref<SceneObject> rank;
  Ref<SceneObject> star;
  Ref<engine::Sprite> back_ground;
  Ref<SceneObject> rank_item;  // templates, loaded by SetInfo
  Ref<SceneObject> star_item;

  static void Describe(engine::TypeInfo<SetItemInfo>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
