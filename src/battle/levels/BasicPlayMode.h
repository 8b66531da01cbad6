// The base of all play modes: one level being prepared, fought and settled.
#pragma once

#include "battle/levels/MngrCollection.h"
#include "core/Function.h"
#include "model/progress/IPlayMode.h"

namespace Tolvane {
class BattlePreloadingData;
struct TypeCsvInstance;
}  // namespace Tolvane
namespace Tolvane::Mirel::Data::Entity {
struct MercenaryServant;
class ObservableSingleLevel;
}  // namespace Tolvane::Mirel::Data::Entity
namespace Tolvane::Mirel::Guide::Event {
enum class UIEvtType;
}
namespace Tolvane::Mirel::Level::Event {
struct PlayerEnterInitialAreaEvent;
struct QuestAccomplishedEvent;
struct QuestFailedEvent;
struct UnitPerishedEvent;
}  // namespace Tolvane::Mirel::Level::Event

namespace Tolvane::Mirel::Playmode {

// The road of a battle, and the source that has each stretch:
//
//   Empty -> ShowDetail -> SelectCard        BasicPlayMode.cpp, BasicPlayModeTeam.cpp
//   -> TryStart -> LoadIn                    BasicPlayModeLoadIn.cpp
//   -> PreCombat -> CoreCombat               BasicPlayModeCombat.cpp; a restart leads back to PreCombat
//   -> PostCombatWin or PostCombatLose
//   -> LoadOut -> Empty                      BasicPlayModeSettlement.cpp
//
// A step from an unexpected state is logged and taken all the same; only a second outcome of one run is dropped. A mode
// changes the road by overriding single steps. It is held by a shared_ptr, and is ready for use after Renew.
class BasicPlayMode : public IPlayMode, public std::enable_shared_from_this<BasicPlayMode> {
 public:
  void Renew(int64_t instID) override;

  ModeType GetModeType() const override { return modeType; }
  PlayModeState GetState() const override { return state; }
  int64_t GetInstanceID() const override;  // these three are 0 when the level has no row
  int64_t GetChapterID() const override;
  int64_t GetRestrictID() const;  // the challenge row that prescribes servants; 0 for none
  bool IsSelectCardRestricted() const { return GetRestrictID() > 0; }
  int64_t GetStartBattleTime() const override { return startTime; }
  void SetStartBattleTime(int64_t time) { startTime = time; }
  void SetQuickWin(bool quickWin) override { isQuickWin = quickWin; }

  virtual ActionResult IsAllow2Fight() const;
  ActionResult IsAble2SelectCard() const override;
  ActionResult IsAble2BeginGame() const override;
  ActionResult IsAllowShowSweepGameOnce() const override;
  ActionResult IsAllowShowSweepGameMultiTime() const override;
  ActionResult IsAble2SweepGameOnce() const override;
  ActionResult IsAble2SweepGameMultiTime() const override;

  void OnShowDetailBegin() override { state = PlayModeState::ShowDetail; }
  void OnShowDetailReturn() override;
  void OnSelectCardBegin() override;
  void OnSelectCardReturn() override;

  // The team
  Selection GetSelectedSvCardIDArr() const override { return selectedSvCardIDArr; }
  Selection GetSelectedWpCardIDArr() const override { return selectedSvWeaponIDArr; }
  Selection GetSelectedSvBelongToRoleArr() const override { return selectedSvBelongToRoleArr; }
  Selection SelectCards(std::span<const int64_t> svCardIDArr, std::span<const int64_t> roleID) override;
  void DeselectCard(int slotIdx) override;
  void SwitchWeapon(int slotIdx, int64_t svWeaponID) override;
  int64_t GetSelectedWeaponIdByServantCardId(int64_t svCardID) const;  // the one that an own servant would get
  void CacheLoad();                                                    // the team last used in this kind of mode
  void CacheSave() const;
  virtual void ClearCache();  // empties the slots and the stored team

  // Start and load-in
  void OnTryStartBegin() override;
  void OnLoadInBegin() override;
  std::vector<Request> BuildInitialNetMsgList() override;
  void ParseInstanceSettingData(const std::string& jsonStr) override;

  // Combat
  void OnPreCombatBegin() override;
  void OnCoreCombatBegin() override;
  void UpdateLoop4CoreCombat() override;
  bool CanFightOn() const override;
  void OnCombatRestart() override;
  engine::Vec4 GetHeroEntryPR(int areaIdx, int zoneIdx) const override;
  Vec3 GetNavPoint(int areaIdx, int zoneIdx) const override;
  int GetGlobalBuffType() const;
  void Dispose() override;

  // Settlement and load-out
  void ParseBattleResult(const levelmod::BattleResult* result) override { mc.battleResult.Parse(result); }
  BattleResult& GetBattleResult() override { return mc.battleResult; }
  std::shared_ptr<Data::Entity::UserInfoSimple> GetUserInfoSimple() const override { return userInfoSimple; }
  void GenerateUserInfoSimpleWhenQuit() override { generateUserInfoSimple(); }
  int GetQuestRemainningTime() const { return questRemainningTime; }  // both as they stood at the settlement
  int GetQuestElapsedTime() const { return questElapsedTime; }
  bool IsSameDay() const override;
  void OnCombatExit() override;
  void OnLoadOutBegin() override;
  void OnLoadOutEnd() override;
  std::string GetLoadOutSceneName() const;
  // Opens the expedition when a battle has raised the player to its level.
  static void HandleOpenCondition(int lvB4Battle, int lvA4Battle);

 protected:
  // The steps that modes replace, in the order of a battle.
  virtual void Init();  // the end of Renew: sets `modeType` and loads the stored team
  virtual void SelectWeaponByCache(int slotIdx, int64_t svCardID, int64_t rid);
  virtual void HandleFillServantsData();
  virtual engine::Routine HandleLoadInNetMsg();  // ends when all requests have succeeded
  virtual void HandleLoadHero();
  virtual void HandleLoadInCustomPart();
  virtual void OnPlayerEnterInitialArea(const Level::Event::PlayerEnterInitialAreaEvent& e);
  virtual engine::Routine HandlePreCombatAnimation();
  virtual void HandleRestartCustomPart();
  virtual void HandleFetchBattleResult(bool isWin, int winStarNum);  // sends its report with SendSettlement
  virtual void OnBattleResultBack();
  virtual engine::Routine HandleFurtherRewards() { co_return; }  // of a booked win, before its result shows
  virtual void OnLoseAnimationOver() {}
  virtual void HandleSettlementAnimation();

  // What such steps are made of.
  void InitAs(ModeType kind);  // the usual Init
  void ExpectState(std::initializer_list<PlayModeState> expected, std::string_view complaint = "state err") const;
  const Data::Entity::ObservableSingleLevel* instProgress() const;  // null when the player has no record of the level
  void SetInstance(int64_t instID);                                 // only the level's row
  engine::RoutineHandle StartRunTask(engine::Routine task);
  bool IsFirstGuideBattle() const;              // a new player's very first level
  static void TrackInJapan(const char* event);  // for the analytics of the Japanese editions

  // IsAllow2Fight, then whether `stamina` pays for so many battles.
  ActionResult CheckEntry(int stamina, int multiple) const;
  struct Party {
    std::vector<int64_t> servants, weapons;  // in slot order
  };
  std::pair<Party, Party> SplitTeam() const;  // the player's own servants, and the hired ones

  virtual void ChargeEntryStamina();
  // Both charge the entry and send the request. A refusal gives the charge back; a refused start also the state.
  void SendStart(const Request& request);
  void SendRestart(const Request& request);
  void RestartProcess();
  virtual void RestartFailed(const std::string& failStr);
  static void WhenRefused(const Request& request, Function giveBack);  // calls it at most once

  void PreparePreCombat();  // OnPreCombatBegin up to the entry into area 0
  void EnterFirstArea();

  // Moves to a PostCombat state and takes the HUD away. Returns false, and logs, when the run has its outcome already.
  bool BeginOutcome(PlayModeState outcome);
  void RecordQuestTimes();
  // The battle waits until the result is assigned, or until these reports have ended without one. The player can have
  // the report of a win sent again until it is booked.
  void SendSettlement(const Request& request, Function onSuccess = {});
  void SendSettlementSeq(const std::vector<Request>& requests, Function onSuccess = {});  // one after the other
  bool IsReporting() const;       // one of those that were sent last is under way
  void SettleLocally();           // no reply is going to bring a result
  void generateUserInfoSimple();  // applies the result to the player, once
  engine::Routine QuickWinFlow();
  static void TryEndLessonOnBattleInterrupted();
  void FireGuideMoment(Guide::Event::UIEvtType moment) const;  // about this level

  MngrCollection& mc = MngrCollection::GetInstance();
  PlayModeState state = PlayModeState::Empty;
  ModeType modeType = ModeType::basic;
  bool isCheckPreState = true;
  bool isQuickWin = false;
  int64_t startTime = 0;
  int questRemainningTime = 0, questElapsedTime = 0;
  const TypeCsvInstance* instTableData = nullptr;
  Selection selectedSvCardIDArr{}, selectedSvBelongToRoleArr{}, selectedSvWeaponIDArr{};
  std::shared_ptr<BattlePreloadingData> preloadingData;
  std::shared_ptr<Data::Entity::UserInfoSimple> userInfoSimple;

 private:
  const Data::Entity::MercenaryServant* FindMercenary(int64_t svCardID, int64_t rid) const;
  bool IsCachedTeamUsable(std::span<const int64_t> cards, std::span<const int64_t> owners) const;

  engine::RoutineHandle StartTransit(engine::Routine task);
  void SendCharged(const Request& request, Function onAccepted, Delegate<void(const std::string&)> onRefused);
  void WithdrawRestart();
  engine::Routine LoadInProcess();
  engine::Routine LoadBattle();
  engine::Routine ShowLoadingBar();
  engine::Routine LoadBattleScenes();
  void BuildField();
  engine::Routine PreloadUnits();
  void OpenBattle();
  void AbandonLoadIn();
  void AddListener();
  void ClearRootNode();  // the level's scene objects, and the zones that they belong to
  void ApplyLevelCamera() const;
  static void ClearScreenCache();
  static void SetListenerMuted(bool muted);

  void OnUnitPerished(const Level::Event::UnitPerishedEvent& e);
  void OnCombatWin(const Level::Event::QuestAccomplishedEvent& e);
  void OnCombatLose(const Level::Event::QuestFailedEvent& e);
  void OnCombatWinKillMoster();
  engine::Routine WaitAndShowCombatWinAnimation();
  engine::Routine WaitAndShowCombatLoseAnimation();
  void BeginRun();
  void EndRun();

  bool IsSettlementOver() const;
  bool TakeSettlement();
  engine::Routine WaitAndBack();
  engine::Routine LoadOutProcess();
  void ShowNotice();

  engine::RoutineHandle wayBack_;    // the load-out: while it runs, the battle is being left
  Request pendingRestart_;           // null when none is
  std::vector<Request> reports_;     // of this run, those that were sent last
  const char* noticeTag_ = nullptr;  // of a text for the player, shown once the lobby is back
  int64_t lobbyMusic_ = 0;           // interrupted by the battle, and played again after it; 0 for none
};

}  // namespace Tolvane::Mirel::Playmode
