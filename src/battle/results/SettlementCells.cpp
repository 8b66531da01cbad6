#include "battle/results/SettlementCells.h"

#include "assets/AtlasPool.h"
#include "battle/skills/targets/Utils.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr auto kPrefab = AssetsManager::AssetsType::UIPrefab;

// 1 to 5; 0 for a number that is no rank.
int TierOf(int rank) {
  constexpr int kHighestRank = 15;
  return rank < 1 || rank > kHighestRank ? 0 : static_cast<int>(UITool::GetRankColor(rank));
}

// Replaces all children but the first with a row of copies.
std::vector<Ref<SceneObject>> LineUp(Ref<SceneObject> holder, Ref<SceneObject> source, int count, Vec3 step) {
  const std::vector<Ref<SceneObject>> old = holder->Children();
  for (size_t i = 1; i < old.size(); ++i) engine::Destroy(old[i]);
  std::vector<Ref<SceneObject>> copies;
  for (int i = 0; source && i < count; ++i) {
    copies.push_back(engine::AddChild(holder, source));
    copies.back()->SetLocalPosition(step * static_cast<float>(i));
  }
  return copies;
}

}  // namespace

void InsertPopIn(engine::Sequence& sequence, int index, Ref<SceneObject> cell, float fromScale, Function onShown) {
  constexpr float kStagger = 0.1f, kSeconds = 0.2f;
  cell->SetActive(false);
  cell->SetLocalScale(Vec3(fromScale));
  sequence.Insert(index * kStagger, engine::Tween::Scale(cell, Vec3(1), kSeconds).OnStart([cell, onShown] {
    if (!cell) return;
    cell->SetActive(true);
    onShown();
  }));
}

// SettlementLoot

void SettlementLoot::Flash(Ref<SceneObject> cell) {
  if (const auto animator = cell->Get<engine::Animator>()) animator->Play("Flash");
}

void SettlementLoot::UpdatePanel() {
  UITool::DestroyChildren(itemIconContainer);
  UIPanelSingle::UpdatePanel();
  const auto loot = DataAs<UIRawResData>();
  if (!loot) return;
  if (const auto cell = Create(loot, 1, itemIconContainer, kPrefab).As<UIResSpriteEx>()) cell->SetNumLabelTxt(0);
  lootNum->SetText("×" + ScreenTools::Grouped(loot->rawNum));
  lootNum->Owner()->SetActive(loot->rawNum > 0);
}

void SettlementLoot::Describe(engine::TypeInfo<SettlementLoot>& type) { FIELDS(itemIconContainer, lootNum); }

// UIImageSwitch

void UIImageSwitch::SetImage(const std::string& spriteName) {
  const Ref<engine::Sprite> sprite = Owner()->Get<engine::Sprite>();
  if (!sprite) return;
  if (const auto atlas = AtlasPool::getInstance().getAtlast(spriteName)) sprite->SetSheet(atlas);
  sprite->SetSpriteName(spriteName);
}

void UIImageSwitch::Describe(engine::TypeInfo<UIImageSwitch>& type) { METHODS(SetImage); }

// SettlementLootUI

void SettlementLootUI::Init() {
  Owner()->SetActive(true);
  Owner()->SetLocalScale(Vec3(0));
}

void SettlementLootUI::SetLoot(bool hasLoot, const std::string& icon, int count, int quality, int lootType) {
  constexpr float kServantLift = 7;
  hasLoot_ = hasLoot;
  if (!hasLoot) return;
  countLabel->SetText(ScreenTools::CountText(count));
  if (lootType == ServantPieceType) SetFrame("frame_item_8", true, kServantLift);
  if (lootType == EquitPieceType) SetFrame(AtlasPool::getItemFrame(quality), true, 0);
  if (lootType == ConsumeType) SetFrame(AtlasPool::getItemPieceFrame(quality), false, 0);
  photo->SetImage(icon);
}

void SettlementLootUI::SetFrame(const std::string& frame, bool isPiece, float y) {
  constexpr float kIconX = -13;
  bg->SetImage(frame);
  Piece->SetActive(isPiece);
  if (Owner()->ChildCount() > 0) Owner()->Child(0)->SetLocalPosition({kIconX, y, 0});
}

void SettlementLootUI::Show(float delay) {
  const std::array tweens{tweenScale, tweenRotation, tweenAlpha};
  for (const auto& tween : tweens) tween->ResetToBeginning();
  Init();
  for (const auto& tween : tweens) {
    tween->delay = delay;
    tween->PlayForward();
  }
}

void SettlementLootUI::Describe(engine::TypeInfo<SettlementLootUI>& type) {
  FIELDS(photo, bg, countLabel, Piece, tweenScale, tweenRotation, tweenAlpha);
  METHODS(Init, SetLoot, Show);
  type.Property("HasLoot", &SettlementLootUI::HasLoot, nullptr);
}

// SetItemInfo

void SetItemInfo::SetInfo(int RankLevle, int StraLevel) {
  rank_item = AssetsManager::LoadResources("UI/Prefab/SelectFaghting/rank_item", kPrefab);
  star_item = AssetsManager::LoadResources("UI/Prefab/SelectFaghting/star_item", kPrefab);
  SetRank(RankLevle);
  SetStar(StraLevel);
  SetBackGround(RankLevle);
}

void SetItemInfo::SetRank(int level) {
  constexpr Vec3 kStep(0, -14, 0);
  const int tier = TierOf(level);
  for (const auto& strip : LineUp(rank, rank_item, tier > 1 ? Utils::GetRankStripNum(level) : 0, kStep)) {
    if (const auto sprite = strip->Get<engine::Sprite>()) sprite->SetSpriteName(fmt::format("Common_Head_{}_2", tier));
  }
}

void SetItemInfo::SetStar(int level) {
  constexpr Vec3 kStep(-15, 0, 0);
  LineUp(star, star_item, level, kStep);
}

void SetItemInfo::SetBackGround(int RankLevle) {
  if (const int tier = TierOf(RankLevle)) back_ground->SetSpriteName(fmt::format("Common_Head_{}_1", tier));
}

void SetItemInfo::Describe(engine::TypeInfo<SetItemInfo>& type) {
  FIELDS(id, rank, star, back_ground);
  METHODS(SetInfo, SetRank, SetStar, SetBackGround);
}

}  // namespace Tolvane::Mirel::View::Panel
