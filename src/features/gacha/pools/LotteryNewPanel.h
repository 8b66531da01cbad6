// The draw screen: the open pools in a row, the chosen one in the middle.
#pragma once

#include <array>
#include <vector>

#include "core/Function.h"
#include "engine/core/Services.h"
#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class CrystalBallPos;
class LFP_KindButton;
class LotteryAdPanel;
class LuckDrawButton;
class UIContainerWithSlider;

// Opens the draw screen on a pool:
//   GoTo(UISceneID::LOTTERY_SCENE, std::make_shared<LotteryNewPanelData>(LuckDrawTypes::Gold));
struct LotteryNewPanelData : UIDataBase {
  explicit LotteryNewPanelData(LuckDrawTypes kind, int sort = 0) : luckDrawType(kind), sortIndex(sort) {}

  LuckDrawTypes luckDrawType;
  int sortIndex;  // 0 or less: the first pool of that kind

  static void Describe(engine::TypeInfo<LotteryNewPanelData>& type);
};

// A press of a draw button checks and asks, brings the pool's ball near, and opens the stars, which send the draw.
class LotteryNewPanel : public UIPanelSingle {
 public:
  static constexpr int BALL_POS_NUM = 3;
  static inline Ref<LotteryNewPanel> current;

  // The pool whose draw button was pressed last. It stays after the screen has closed; null: none yet.
  static DrawInfoPtr& currentDrawInfo() { return Stored().pool; }
  static bool IsDebug() { return Stored().isDebug; }  // developers look at the draws without a server

  static std::vector<DrawInfoPtr> GetDrawInfo();  // the open pools, in display order
  // Runs the action; in the Korean editions after the player has agreed to the price.
  static void Reconfirm(const DrawInfo& drawInfo, const Function& callback);
  static std::string TimeString(int64_t seconds);  // a countdown; "soon" once it is negative

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;

  void TryDraw(Ref<LuckDrawButton> button);
  void SelectBall(Ref<LFP_KindButton> button);  // slides it to the middle
  void OpenProbPanel();                         // the odds of the chosen pool
  void OpenRulePanel();
  void SetCamInteractionState(bool state);  // whether what the ball's camera shows takes touches
  void ChangeFace(Ref<SceneObject> face);

  // The ball and what is around it, seen by a camera of their own
  Ref<engine::Camera> kismetCam;
  Ref<engine::Animator> kismetAnim;
  Ref<SceneObject> clipPlaneWidgets;  // what lies below fills that camera's view
  Ref<SceneObject> crystalBallButtonContainer, crystalBallPos;
  Ref<SceneObject> cutSceneEffect;                    // when the camera dives into the ball
  Ref<engine::TextureWidget> apBg;                    // the pool's own backdrop
  Ref<SceneObject> vessa;                             // the keeper, before pools without one
  Ref<SceneObject> excite, surprised, smile, talkex;  // her faces
  Ref<LotteryAdPanel> lotteryAdPanel;

  // What stands before them
  Ref<engine::Panel> lotteryFrontPanel;
  Ref<UIContainerWithSlider> kindButtons;
  Ref<SceneObject> kindDetails;  // the pools put their details there
  Ref<ButtonEx> probButton, ruleButton, shopButton;
  Ref<engine::Label> currencyLabel;                                  // how much draw currency the player has
  Ref<SceneObject> guaranteesInfo, guaranteesRule, firstRestrict;    // shown for pools that guarantee something
  Ref<engine::Label> guaranteesTimeCountLabel;                       // draws until then
  Ref<engine::Label> guaranteesTimeLabel, guaranteesFirstTimeLabel;  // fixed texts
  Ref<engine::Label> guaranteesRuleLabel, drawPublicLabel;
  bool m_IsDebug = false;

  void Awake() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<LotteryNewPanel>& type);

 private:
  struct State {
    DrawInfoPtr pool;
    bool isDebug = false;
    int selectIndex = -1;  // of the chosen pool, also when the screen opens again
  };
  static State& Stored() { return engine::Services::Get<State>(); }

  void MakeBallPositions();
  void FitCamera();
  void Choose(const LotteryNewPanelData& wanted);
  void LinkBalls();
  void FillRow();
  void SetTexts();

  void CenterButton();
  void UpdateMiddleButtonState();
  void ShowPool(const DrawInfo& pool);

  void DrawNow();
  void Dive();
  void OpenResultPanel();
  void GoToShop();

  std::vector<DrawInfoPtr> drawInfos_;
  Ref<LFP_KindButton> currentMiddleButton_;
  Ref<LuckDrawButton> currentDrawButton_;
  std::vector<Ref<CrystalBallButton>> crystalBallButtonArray_;
  std::array<Ref<CrystalBallPos>, BALL_POS_NUM> crystalBallPosArray_;
  std::array<Ref<SceneObject>, 4> faces_;
  bool updateSelectIndex_ = false;  // whether the middle of the row is followed
  uint32_t cacheLayerMask_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
