// The pop-up through which every feature shows what the player has just received.
#pragma once

#include <optional>

#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"
#include "ui/items/LootReveal.h"

namespace Tolvane {
struct TypeCsvItem;
}

namespace Tolvane::Mirel::View::Panel {

// Rewards wait in the presentation queue until nothing else is shown and the player is out of combat:
//
//   GetAwardsPanel::ShowMailFallItem(attachments);
class GetAwardsPanel : public UIPanelSingle {
 public:
  using Rewards = std::vector<LotteryLootData>;
  using Results = std::vector<DrawResultData>;
  struct LevelUpFigures {
    int BeforeLv, AfterLv, BeforeStamina, AfterStamina;
  };
  static constexpr const char* PREFAB_PATH = "UI/Prefab/GetAwardsPanel";

  static void ShowAwards(Rewards dataList, Function onCloseEvent = {});

  // The builders play the reward sound and queue one pop-up.
  static void Announce(Rewards dataList, Function onCloseEvent = {});
  static void ShowStamina();  // a meal
  static void ShowAPStamina(int count);
  static void ShowQuastFallItem(Results items);
  static void ShowQuastFallItem(int64_t questID, int bLV, int aLV, int bVIT, int aVIT,
                                Results items);  // then the level-up
  static void ShowGuildServantReward(int64_t guild, int64_t gold);
  static void ShowShopFallItem(Results items, const Results& weapons);
  static void ShowShowPayFallItem(int64_t goodsID, bool isFirstPurchase);
  static void ShowOpenChestFallItem(int64_t chestID, int64_t chosenID, int count);  // a chosen id of 0 shows all
  static void ShowMailFallItem(const Results& attachments);  // before they are booked, as it tells which are new
  static void ShowSignLoot(int day) {}                       // these two show nothing
  static void ShowPayLoot(const Results& items) {}
  // What `count` packs or chests hold: all their slots, or those with the chosen id.
  static Rewards ContentsOf(const TypeCsvItem& box, int64_t chosenID, int count);
  static LotteryLootData GenerateLotteryLootData(int64_t id, int type, int64_t value, int count);

  // For the queue
  static Ref<GetAwardsPanel> GetInstance();  // created hidden on first use; null without its template
  static bool IsShown() { return current_ && current_->Owner()->ActiveInHierarchy(); }
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const Rewards& dataList, Function onCloseEvent, std::optional<LevelUpFigures> levelUp = {});

  void SkipAnim();  // shortens the opening, but not the reveal
  void ShowLootOneByOne();
  void PlayNext() { reveal_.PlayNext(); }
  void ClosePanel(Function ignored) override;  // acts once for each opening
  void DirectClosePanel() { ClosePanel({}); }
  Function BackAction() override { return {this, &GetAwardsPanel::DirectClosePanel}; }
  void LevelUp();
  void Hide();

  // A second layout, for templates with fixed slots
  void Init();
  Ref<SceneObject> GetItem() const;  // the first empty slot; null when all are filled
  static void SetInfo(Ref<SceneObject> slot, const DrawResultData& data);
  static void SetChest(Ref<SceneObject> slot, int type, int64_t id, int64_t value, int num);
  static void CreateGo(Ref<SceneObject> slot, const LotteryLootData& loot);
  std::vector<Ref<SceneObject>> items;
  Ref<SceneObject> item;

  Ref<UIPanelSingleContainer> lootContainer;
  Ref<engine::Animator> bgAnim;  // has the states "box_1" to "box_5", and each with "_down"
  Ref<ButtonEx> closeButton;
  Ref<ButtonEx> skipButton;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<GetAwardsPanel>& type);

 private:
  std::string BoxState() const;
  engine::Routine RevealSoon();

  static Ref<GetAwardsPanel> current_;
  std::optional<LevelUpFigures> levelUp_;
  bool isSkipAnim_ = false;
  int itemCount_ = 1;
  Function onCloseEvent_;
  LootReveal reveal_{this};
  engine::RoutineHandle skip_;
};

}  // namespace Tolvane::Mirel::View::Panel
