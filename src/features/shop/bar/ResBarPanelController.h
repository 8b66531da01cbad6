// The bar above the lobby's screens: the way back, the phone, and the resources that the screen is about.
#pragma once

#include <string>
#include <vector>

#include "core/GlobalEnum.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class AddActivityVit;
class AddVit;
class ResouceItem;
class UserPlayerManagerView;
struct TypeCsvActivityGames;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

struct MoneyUIData;

// One bar serves all screens. The screen manager shows it for each of them with a MoneyUIData.
class ResBarPanelController : public UIPanelBase {
 public:
  using Resource = GlobalEnum::ResouceType;
  using Resources = std::vector<Resource>;
  static constexpr int GetMaxResouceCount = 4;

  static inline Ref<ResBarPanelController> current;

  void UpdatePanel() override;
  void GoBack();
  void GoHome();
  void AddAciton(Function) {}  // The way back always leads to the previous screen.
  void OpenPhone();
  void PhoneRemind(bool _isPlay);  // the red dot of the phone button

  // What it shows, from left to right
  void SetResouceItems(const MoneyUIData& _data);  // as the screen's kind of bar asks
  void SetResouce(const Resources& _types);
  void MainSceneSetResouce();
  void HeroPanelSetRessouce();  // the currencies of outfits
  void ActivityStorySetResouce();
  // For windows that lay the bar out themselves, and return it to their screen by UpdatePanel. A null list hides the
  // cells.
  void SetResBar(bool _showPhone, bool _showComeBackMainScene, bool _showComeBack, const Resources* _list,
                 bool _showBigBg = false, bool _showSmallBg = false);
  Ref<ResouceItem> CellOf(Resource type) const;  // null while no cell shows it

  // Views call these when a number has changed.
  void ReSet(Resource type);
  void ReSetVit() { ReSet(Resource::Stamina); }
  void ReSetGold() { ReSet(Resource::Gold); }
  void ReSetRmb() { ReSet(Resource::Diamond); }
  void ReSetDraw() { ReSet(Resource::DrawItem); }
  void ReSetFashion() { ReSet(Resource::Fashion); }
  void ReSetStory() {}  // no cell shows that currency
  void ReSetActivityStory() { ReSet(Resource::ActivityStory); }
  void ReSetRecycleCurrency() { ReSet(Resource::RecycleCurrency); }
  void ReSetActivityStamina() { ReSet(Resource::ActivityStamina); }
  void ReSetActivitySpeedUp() { ReSet(Resource::ActivitySpeedUp); }
  void ReSetActivityCurrency() { ReSet(Resource::ActivityCurrency); }
  void ReSetActivityCurrency2() { ReSet(Resource::ActivityCurrency2); }
  static int64_t ActivityItemOf(Resource type);  // the item behind one of the two currencies; 0 without an activity
  static std::string GoldText(int64_t gold);     // shortened from a million on

  // The stamina window
  void SetVit();  // opens it
  void Return();  // closes it, unless an answer is still to come
  Ref<AddVit> AddVitPanel;
  Ref<AddActivityVit> addActivityVit;

  // Countdowns, which any touch closes
  void OpenVitTips();
  void OpenActivityVitTips();
  static std::string ClockText(float seconds);  // "01:02:05"

  Ref<UserPlayerManagerView> user;
  Ref<SceneObject> bar_bg;          // holds the cells
  Ref<SceneObject> phone;           // stands to the left of them
  Ref<SceneObject> bigBg, smallBg;  // behind it, where a screen has no title bar of its own
  Ref<ButtonEx> returnBtn, goMainBtn;
  Ref<engine::Animator> NewRemind;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ResBarPanelController>& type);

 private:
  std::string TextOf(Resource type) const;
  void SetVitTime();
  void SetActivityVitTime();
  void HideTips();

  std::vector<Ref<ResouceItem>> cells_;
};

}  // namespace Tolvane::Mirel::View::Panel
