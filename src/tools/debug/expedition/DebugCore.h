// The window of the scene "DebugForCore", where developers try the expedition of a test account.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "tools/debug/battle/AccountConfig.h"
#include "tools/debug/battle/DebugWindow.h"

namespace cscmod {
class CscInstance;
}
namespace Tolvane::Mirel::Playmode {
class DebugExpeditionMode;
}

namespace Tolvane {

class CoreLevelArranger;

// It signs the account in. Every change is sent to the server, whose answer then fills the road (CoreLevelArranger) and
// the servants (CoreLevelSvCtrl) anew.
class DebugCore : public DebugWindow {
 public:
  DebugCore();
  ~DebugCore() override;
  static constexpr const char* defaultAccFileName = "defaultAcc.txt";  // keeps the chosen account

  static Ref<DebugCore> GetInstance();  // the latest one

  void FillInitInfo();
  void FillCoreLevelInfo();
  void updateAvailableCoreLevel(int64_t levelSetID);
  void FillCoreAccInfo();
  int loadDefaultAccIdx() const;  // 0 unless the file names an account of the list
  void saveDefaultAcc(int idx);

  // Handlers of the account list, a switch of its own, and the buttons
  void OnAccountSetSelectionChanged() { Switch2NewAcc(); }
  void Switch2NewAcc();
  void OnSvAdjustCheckChanged();
  void ClickBattle();
  void ClickChest();
  void ClickReset();
  void ShowLevels();  // the window with the road, above the team
  void HideLevels();

  void OnCoreHttpInitFinished();  // the server's answer is in the player's records
  void updateServants();
  void OnCoreHttpUpdateServantsFinished() {}
  void OnExpeditionStateUpdate() {}

  // Both rewrite the record that the server has sent last.
  void ReassignExpeditionNodes(const std::vector<std::string>& ids);  // levels, and "0" for chests
  void ReassignExpeditionProgressIndex(int jumpLevelProgressIndex);
  static std::string doSerialize(const cscmod::CscInstance& obj);
  void OnReassignCoreLevelFinished();  // nothing calls it

  void SetCscInstance(const cscmod::CscInstance& state);
  const cscmod::CscInstance* cscInstance() const { return cscInstance_.get(); }  // null before the first answer

  Ref<CoreLevelArranger> clArranger;
  std::optional<LevelDesign::AccountDataRow> currAccDR;
  Ref<engine::TextInput> svIDInput;
  Ref<engine::PopupList> levelSetPL, levelDetailPL;
  Ref<ButtonEx> btnGo, btnResetCore;
  Ref<SceneObject> tf_SVCheckList;
  bool isStartBtnProessing = false;  // a battle has been started
  Ref<Mirel::Playmode::DebugExpeditionMode> debugMode;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<DebugCore>& type);

 private:
  static int64_t NextLevel();
  bool IsReady() const;  // for a battle or a chest; logs why not
  static inline Ref<DebugCore> current_;
  std::unique_ptr<cscmod::CscInstance> cscInstance_;
};

}  // namespace Tolvane
