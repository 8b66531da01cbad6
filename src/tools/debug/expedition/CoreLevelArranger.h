// Shows the road of the developers' expedition and lets them put its levels into another order.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/KitColors.h"

namespace Tolvane::Mirel::Data::Entity {
class Expedition;
}

namespace Tolvane {

class ButtonEx;

// A level in the new order.
class CoreLevelFightSlot : public engine::Component {
 public:
  Ref<engine::Label> IdxLabel, LvNameLabel;
  Ref<ButtonEx> LvNameBtn, UpBtn, DownBtn, RmBtn;
  int slotIdx = 0;

  static void Describe(engine::TypeInfo<CoreLevelFightSlot>& type);
};

// A place for an order that is to be used again.
class CoreLevelSaveSlot : public engine::Component {
 public:
  std::vector<int> coreLevelSave;
  Ref<engine::Label> nameLabel;
  Ref<ButtonEx> loadBtn, writeBtn, clearBtn;

  static void Describe(engine::TypeInfo<CoreLevelSaveSlot>& type);
};

// Levels go by their place in the list of available ones. The road also has chests, one behind every few levels: its
// points count from 1, the slots of the order from 0. After each local change the shown order is no longer the
// server's, until it is sent or fetched again.
class CoreLevelArranger : public engine::Component {
 public:
  using FightSlot = Ref<CoreLevelFightSlot>;
  using SaveSlot = Ref<CoreLevelSaveSlot>;
  static constexpr int maxTempSaveNum = 5;
  static constexpr Color origCol = Kit::kWhite, markedCol = Kit::kRose;

  static Ref<CoreLevelArranger> GetInstance();
  static int maxCoreLevelNum();       // levels on the road
  static int chestPerCoreLevelNum();  // every so many points there is a chest
  static int chestPerSlotNum();       // so many levels before each chest

  // Filling, by the window
  void AddAvailableCoreLevel(int idx, int64_t id, const std::string& name);
  void LoadFinished();
  void LoadSaveRecords() {}
  void FillTempSaveList();
  void RebuildSlotFromSyncData();  // shows the road as the server holds it

  // The new order
  bool TryAppendCoreLevel(int levelIdx);
  void OnOrigCoreLevelLabelClick(int clickIdx) { TryAppendCoreLevel(clickIdx); }
  void OnCoreLevelNameBtnClick(FightSlot slot);  // chooses where to jump
  void OnCoreLevelUpBtnClick(FightSlot slot);
  void OnCoreLevelDownBtnClick(FightSlot slot);
  void OnCoreLevelRmBtnClick(FightSlot slot);
  void SwapSlot(FightSlot fromSlot, FightSlot toSlot);
  void RmSlot(FightSlot rmSlot);
  void OnCoreLevelSaveLoadClick(SaveSlot slot);
  void OnCoreLevelSaveWriteClick(SaveSlot slot);
  void OnCoreLevelSaveClearClick(SaveSlot slot);
  void RebuildSlotFromSave(SaveSlot saveSlot);

  // To the server
  void OnReassignCoreLevelBtnClick();
  void OnJumpCoreLevelBtnClick();

  void GetSyncData();
  void SetSyncAndUI(bool sync);
  bool GetIsSync() const { return isSync_; }
  static int ConvertSlotIdx2ExpeditionIdx(int slotIdx) { return slotIdx + slotIdx / chestPerSlotNum() + 1; }
  int ConvertExpeditionIdx2SlotIdx() const;  // of the point where the player stands

  // Nothing calls these
  void OnReassignProgressIndex();
  void OnUpdateCombatScore(const std::string& csVal);

  Mirel::Data::Entity::Expedition* e = nullptr;
  Ref<engine::Grid> origCoreLevelGrid, coreLevelSlotGrid, coreLevelSaveGrid;
  Ref<ButtonEx> reassignCoreLevelBtn, jump2CoreLevelBtn, goBattleBtn, goChestBtn;
  std::vector<int64_t> availableLevelIDList;
  OrderedMap<int64_t, int> availableLevelIDDict;
  std::vector<std::string> availableLevelNameList;
  std::vector<int> currCoreLevel;  // the order
  Ref<engine::Label> combatScoreValLabel, currLevelLabel, jumpLevelLabel;
  Ref<SceneObject> jumpInfoRegion;
  std::string currLevelInstanceIDStr;  // where the player stands; "0": at a chest; "": not known
  int jumpLevelProgressIndex = 0;      // a point of the road; 0: none

  void Awake() override;
  static void Describe(engine::TypeInfo<CoreLevelArranger>& type);

 private:
  void appendTempSave(int number);
  void initAid();
  void ClearSlots();
  void LayOutFewer();
  void Mark(int levelIdx, bool isUsed) const;
  void ShowCurrentPoint();

  static inline Ref<CoreLevelArranger> current_;
  bool isSync_ = false;
  std::vector<Ref<SceneObject>> levelLabels_;
  std::vector<FightSlot> slots_;
};

}  // namespace Tolvane
