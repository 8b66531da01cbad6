// The pop-up for all that several finished quests have brought at once, in a window that grows with the rewards.
#pragma once

#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::View::Panel {

//   if (const auto panel = GetLootsPanel::GetInstance()) panel->OpenPanel(rewards, {});
//
// It opens at once, also while a queued presentation is shown. The builders queue their rewards for GetAwardsPanel.
class GetLootsPanel : public UIPanelSingle {
 public:
  using Rewards = GetAwardsPanel::Rewards;
  using Results = GetAwardsPanel::Results;
  using LevelUpFigures = GetAwardsPanel::LevelUpFigures;
  static constexpr const char* PREFAB_PATH = "UI/Prefab/GetLootsPanel";

  static Ref<GetLootsPanel> GetInstance();  // created hidden on first use; null without its template
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const Rewards& dataList, Function onCloseEvent, std::optional<LevelUpFigures> levelUp = {});

  void SkipAnim();  // shows the first reward at once
  void ShowLootOneByOne();
  void PlayNext() { reveal_.PlayNext(); }
  void ClosePanel(Function ignored) override;  // acts once for each opening
  void DirectClosePanel() { ClosePanel({}); }
  Function BackAction() override { return {this, &GetLootsPanel::DirectClosePanel}; }
  void LevelUp();
  void Hide();
  void Disappear() override {}  // Hide does it, after the callback

  static void ShowAwards(Rewards rewards, Function onClose = {}) {
    GetAwardsPanel::ShowAwards(std::move(rewards), std::move(onClose));
  }
  static void ShowQuastFallItem(Results items) { GetAwardsPanel::ShowQuastFallItem(std::move(items)); }
  static void ShowQuastFallItem(int64_t questID, int bLV, int aLV, int bVIT, int aVIT, Results items) {
    GetAwardsPanel::ShowQuastFallItem(questID, bLV, aLV, bVIT, aVIT, std::move(items));
  }
  static void ShowOpenChestFallItem(int64_t chestID, int64_t chosenID);  // all that a pack holds, once
  static constexpr auto ShowStamina = &GetAwardsPanel::ShowStamina;
  static constexpr auto ShowAPStamina = &GetAwardsPanel::ShowAPStamina;
  static constexpr auto ShowGuildServantReward = &GetAwardsPanel::ShowGuildServantReward;
  static constexpr auto ShowShopFallItem = &GetAwardsPanel::ShowShopFallItem;
  static constexpr auto ShowShowPayFallItem = &GetAwardsPanel::ShowShowPayFallItem;
  static constexpr auto ShowMailFallItem = &GetAwardsPanel::ShowMailFallItem;
  static constexpr auto ShowSignLoot = &GetAwardsPanel::ShowSignLoot;
  static constexpr auto ShowPayLoot = &GetAwardsPanel::ShowPayLoot;
  static constexpr auto GenerateLotteryLootData = &GetAwardsPanel::GenerateLotteryLootData;
  static constexpr auto SetInfo = &GetAwardsPanel::SetInfo;
  static constexpr auto SetChest = &GetAwardsPanel::SetChest;
  static constexpr auto CreateGo = &GetAwardsPanel::CreateGo;

  Ref<UIPanelSingleContainer> lootContainer;
  Ref<engine::Sprite> box;  // the window
  Ref<ButtonEx> closeButton, skipButton;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<GetLootsPanel>& type);

 private:
  void FitBox();
  engine::Routine RevealSoon();

  static Ref<GetLootsPanel> current_;
  std::vector<std::shared_ptr<LotteryLootData>> dataList_;
  std::optional<LevelUpFigures> levelUp_;
  bool isSkipAnim_ = false;
  Function onCloseEvent_;
  LootReveal reveal_{this};
  engine::RoutineHandle skip_;
};

}  // namespace Tolvane::Mirel::View::Panel
