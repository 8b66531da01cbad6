// The first tab of the player's guild: its emblem and slogan, its log, what it has and what he gives.
#pragma once

#include "features/guild/GuildManager.h"
#include "features/guild/GuildWindow.h"

namespace Tolvane {

class GuildChangeSlogan;
class GuildDonate;
class GuildImg;
class GuildInfoView;
class GuildSelectBuff;

// One line of the guild's log.
class GuildLogData {
 public:
  enum Format { kOther, kDay, kTime };

  GuildLogData(int64_t _time, std::string _text);  // seconds since 1970
  static std::string GetFormatTime(int64_t _time, int _type);

  std::string LogDay, LogTime;  // "12/27", "18:02" where the player is
  std::string LogText;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class GuildStateControl : public UIPanelBase {
 public:
  static inline Ref<GuildStateControl> current;

  void OpenPanel(UIDataPtr mData) override;
  void Init();
  void FinishOperation(GuildOperateEnum operation);  // shows what it has changed

  // The guild
  void SetGuildInfoUI();
  void ReSetSlogan();
  void ExChangeSlogan(const std::string& _slogan);
  void Quit();
  void Disbanded();
  std::shared_ptr<const GuildMember> GetPresident() const;  // null: he is not among the members

  // Its log, by days
  void GetDictionary();
  void RefreshLog();
  void SetGuildLogUI();

  // Donations and blessings
  void ReSetDonateUI();
  void ExGoldDonate();
  void ExDiamondDonate();
  void SetBuffUI();
  void SetBtnUI(bool _IsBuff);
  void SetOhterTime(bool _IsBuff);
  void ExActiveBuff(int64_t _id);
  std::optional<Data::Entity::GuildBuff> GetExsitBuff() const;  // the open one
  GuildManagerViewModel& Guild() const;
  bool CanDonate() const;  // today
  std::string DonationCount() const;

  Ref<GuildInfoView> view;
  Ref<GuildDonate> donatePanel;
  Ref<GuildSelectBuff> buffPanel;
  Ref<GuildChangeSlogan> sloganPane;
  Ref<GuildImg> imgWidget;
  Ref<engine::Label> Name, BossLv, GuildBoss, GuildSlogan, GuildMemberCount, GuildFighting;
  Ref<ButtonEx> QuitBtn, DisbandedBtn, ResetSloganBtn;
  Ref<engine::ScrollView> scroll;
  Ref<engine::Label> scrollText;
  Ref<engine::Label> GuildTotalValue, TodayValue, TotalValue, DonateNumber, CurrencyValue, otherTime, buffText;
  Ref<engine::ProgressBar> Slider;
  Ref<engine::Sprite> buffIcon;
  Ref<SceneObject> noBuff;  // stands in its place
  Ref<ButtonEx> DonateBtn, ActiveBtn, ChangeBtn, LookBtn, GoShopBtn;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildStateControl>& type);

 private:
  void SetVitality();
  void SetBuffTime();
  void Donate(GuildOperateEnum operation);

  std::vector<std::pair<std::string, std::vector<GuildLogData>>> logs_;
  int64_t buffEnd_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

// The window for a new slogan.
class GuildChangeSlogan : public GuildWindow {
 public:
  void Init();  // opens it with the present one
  void Change();
  void SetBtnUI();

  Ref<engine::TextInput> input;
  Ref<ButtonEx> changeBtn, closeBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildChangeSlogan>& type);
};

}  // namespace Tolvane
