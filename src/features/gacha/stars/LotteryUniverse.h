// The field of stars in which the player picks what he draws, and which then shows what the stars have brought.
#pragma once

#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/SceneFinger.h"
#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class DrawSystemManagerView;
class LotteryLootData;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class Star;
class StarConnect;
class StarSelectEffect;
class UniverseArtsControl;

// What the star field is opened with, and the screen around it:
//   GoTo(UISceneID::LOTTERY_UNIVERSE_SCENE, std::make_shared<LotteryUniverseData>(pool));
struct LotteryUniverseData : UIDataBase {
  explicit LotteryUniverseData(DrawInfoPtr pool) : pool(std::move(pool)) {}

  DrawInfoPtr pool;  // from which the player draws, set to one draw or ten
};

// It is measured in metres, whatever the scale of the interface that it hangs under. The player draws a line through as
// many stars as there are draws; lifting the finger sends the draw. Loot i belongs to the star picked as number i.
class LotteryUniverse : public UIPanelSingle {
 public:
  using Loots = std::vector<LotteryLootData>;
  using Stars = std::vector<Ref<Star>>;
  static inline Ref<LotteryUniverse> current;

  LotteryUniverse();
  ~LotteryUniverse() override;

  void OpenPanel(UIDataPtr data) override;
  void DrawFinishExecuted();  // a draw has ended, see DrawResult
  void DirectShowResult();    // on to the next loot with a showcase, or to the end

  Signal<int> OnSelectStar;  // how many are picked
  Signal<> OnConnectComplete;
  Signal<const Loots&, const Stars&> OnDrawFinish, OnShowLootDetailComplete;  // the stars begin and end to show
  Signal<> OnDrawRefused;

  Ref<engine::Camera> bgCam;
  Ref<UniverseArtsControl> artsControl;
  Ref<SceneObject> starSource;                   // all stars look as large as this one
  Ref<StarSelectEffect> starSelectEffectSource;  // the mark on a picked star
  Ref<SceneObject> selectContainer;
  Ref<StarConnect> starConnectSource;  // from the last picked star to the finger
  Ref<SceneObject> starConnectContainer;
  Ref<SceneObject> currentTouchPoint;
  Ref<SceneObject> meteorEffectByGold, meteorEffectByDiamond;
  Ref<SceneObject> meteorEffectContainer;  // a place for each meteor
  float camFromStarDist = 5, starFlashInterval = 0.05f, starFlashDuration = 0.1f;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<LotteryUniverse>& type);

 private:
  // Picking
  int DrawCount() const { return static_cast<int>(pool_->drawCountType); }
  void MakeMeteors();
  void BreakStarConnect();
  void PickAt(Vec2 pixel);
  void ConnectStar(Ref<Star> star);
  void FingerLifted();
  void Send();
  void Refuse(const std::string& reason);
  void PaddingDataFromJPServer();  // rolls the draw that a Japanese ticket pays for
  void GotoMainScene();

  // Showing
  void BeginToShow();
  engine::Routine ShowResult();
  void MakeFlashes();
  void Fly();
  void Arrive();
  void PlayNext();
  void PlayNextDelay();
  void FlyHome();
  void SetCamInteractionState(bool state);

  DrawInfoPtr pool_;
  Stars stars_;
  Stars connectStarList_;  // the picked ones, in order
  std::vector<Ref<StarConnect>> starConnectList_;
  std::vector<Ref<SceneObject>> flashEffectList_;
  Loots lotteryLootDataList_;
  engine::Tween flight_;
  int showIndex_ = 0;  // of the next star to show
  bool connectStarComplete_ = false;
  bool canDirectShowResult_ = false;
  engine::SceneFinger finger_;
  uint32_t cacheLayerMask_ = 0;
  Vec3 camInitPos_, camInitRotation_;
  Ref<DrawSystemManagerView> drawView_;
};

}  // namespace Tolvane::Mirel::View::Panel
