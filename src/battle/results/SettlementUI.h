// The result screen that is laid over the battle scene.
#pragma once

#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/results/SettlementParts.h"
#include "config/RowTypes.h"
#include "engine/tween/Tween.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane {
class TweenLabel;
}
namespace Tolvane::Mirel::Playmode {
enum class ModeType;
}

namespace Tolvane::Mirel::View::Panel {

// It reads the current play mode once its settlement has been applied. The template's clip then drives the rest through
// the event handlers, and stays until the mode leaves the battle or restarts it.
class SettlementUI : public UIPanelSingle {
 public:
  using AnimTypes = SettlementAnimTypes;

  void SetAnim(AnimTypes settlementType) { animType = settlementType; }  // before OpenPanel
  void OpenPanel(UIDataPtr data) override;
  void BindData() override;

  // The clip's events, in their order
  void InitHeads();
  void InitExp();
  void InitGold();
  void WaitClickHead();  // holds the clip until the player taps
  void InitLoot();       // resumes the clip once all rewards are shown
  void ShowFailCausePanel();
  void InitChapterLevelUpPanel();
  void AnimCallShowButtons();

  // The ways out. Both only show the connecting box while a request is pending.
  void Restart();
  void EndGame();

  static std::string HealthText(float hp, float bhp);  // "33.3%"
  static std::string TimeText(int seconds);            // "01:15"
  // The player's experience follows the stamina that the level cost.
  static int64_t ExperienceOf(const TypeCsvInstance* level, bool isWin, int weaponWinsBefore);

  // The result
  int64_t instanceId = 0;
  const TypeCsvInstance* instanceCsv = nullptr;
  AnimTypes animType = AnimTypes::General;
  Playmode::ModeType modeType{};
  bool isWin = false;
  int64_t gold = 0, goldBefore = 0;
  int64_t expInc = 0;
  int level = 0, levelBefore = 0;
  int vit = 0, vitBefore = 0;
  int timeSec = 0;
  float hp = 0, bhp = 0;
  std::vector<SeetlementWatchmenUIData> servantDataList;
  std::vector<std::shared_ptr<LotteryLootData>> lootItemDataList;
  bool isDebugMode = false;  // shows the template's figures and sample rewards

  // Set by the template
  Ref<SceneObject> servantContainer;
  std::vector<Ref<SeetlementWatchmenUI>> servantPhotoList;
  Ref<TweenLabel> goldTweener, expTweener;
  Ref<UIPanelSingleContainer> lootContainer;
  Ref<engine::Sprite> lootLine;
  Ref<SceneObject> lootGrid;
  Ref<engine::Label> timeLabel, hpLabel, instanceIndexLabel;
  Ref<engine::Label> SettlementBattleTime, SettlementBattleHP, SettlementReward;
  Ref<SceneObject> winTop, loseTop;
  Ref<SceneObject> resetButtonStyle1, resetButtonStyle2;  // for a level with an entry cost, and for a free one
  Ref<SettlementTask> settlementTask;
  std::vector<Ref<engine::Sprite>> bgColorElements;
  Ref<ButtonEx> restartButton, endGameButton, closeHeadButton, quitButton;
  // A step whose loader is absent is skipped.
  Ref<LoadUIPanelSingle> buyItemLoader, failCauseLoader, ap1Loader, ap3Loader, ap4Loader, ap5Loader;

  void Start() override;
  static void Describe(engine::TypeInfo<SettlementUI>& type);

 private:
  void ReadPlayMode();
  engine::Routine FadeIn();
  void ResetWidgets();
  void ShowOutcome();
  void ShowHeads();
  void ShowFigures();
  std::string Caption() const;

  engine::Routine PlayHead(int slot);
  void CloseHeads();
  void PresentLoot(const LotteryLootData& loot);
  void OfferPurchase();
  void ShowActivityResult();
  bool HasStaminaForRestart() const;

  engine::Tween reveal_;
};

}  // namespace Tolvane::Mirel::View::Panel
