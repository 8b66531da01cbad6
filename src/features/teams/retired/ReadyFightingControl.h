// The older panel that puts the expedition's team together: twelve places, for own servants and for hired ones. No
// screen opens it.
#pragma once

#include <span>
#include <vector>

#include "features/teams/selection/MercenaryArguments.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class SelectMercenarySvControl;

// Whom the player picks in SelectMercenarySvControl waits in the lists that begin with `save_`. Confirmed there, he
// stands in those without it, until the whole team is sent.
class ReadyFightingControl : public UIPanelBase {
 public:
  using Own = Data::Entity::ObservableSingleServant;
  using Mercenary = Data::Entity::MercenaryServant;
  enum class ReadyState { Selected, Setting };
  static constexpr int ReadyCount = 12, MercenaryCount = 3;
  static inline Ref<ReadyFightingControl> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void Init();
  void GoSelected();
  void GoSetting();

  void AddSaveServant(int64_t rid, int64_t sid, int64_t addTime);  // picks him, or takes him back
  void ConfirmAddServant();
  void OnConfirm();  // writes the team to be sent
  void ClearSaveInfo(bool isInit);
  int SelectServantCount() const;  // places left
  int SelectMercenaryCount() const;

  static std::span<const int64_t> GetServantIDs();  // the team as it stands
  static std::span<const Mercenary> GetMercenaryServantIDs();
  static const Own* GetMyServantData(int64_t sid);
  static const Mercenary* GetGuildServantData(int64_t sid, int64_t rid);
  const Mercenary* GetSaveGuildServantData(int index) const;
  static bool IsExist(int64_t id, std::span<const int64_t> ids);
  static int GetIndex(int64_t id, std::span<const int64_t> ids);

  std::vector<Ref<ButtonEx>> selects;  // the places, each with a ServantInfos
  std::vector<HireArgu> argus;
  Ref<ButtonEx> MyServantsBtn, GuildServantsBtn, ConfirmBtn, ReturnBtn, ContinueBtn, SettingBtn;
  std::vector<int64_t> saveMySelects, saveGuildSelects;
  std::vector<int64_t> Rids, Sids, Times;  // the owner (0: the player), the servant, and since when he is for hire
  std::vector<int64_t> save_rids, save_sids, save_times;
  Ref<SceneObject> Step1, Step2;
  ReadyState currentState = ReadyState::Selected;

  void Awake() override;
  static void Describe(engine::TypeInfo<ReadyFightingControl>& type);

 private:
  int Taken() const;
  void Continue();
  void Confirm();
  void ShowPlace(int place, bool isFound, const char* complaint);
  void Refuse(const char* reason);
};

}  // namespace Tolvane::Mirel::View::Panel
