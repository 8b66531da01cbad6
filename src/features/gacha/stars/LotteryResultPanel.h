// The screen to which each draw leads: it frames the star field, and then lists what the stars have brought.
#pragma once

#include <vector>

#include "engine/tween/Tween.h"
#include "features/gacha/DrawInfo.h"
#include "model/bag/LotteryLootData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class RenderTexture;
}
namespace Tolvane {
class ButtonEx;
class DrawSystemManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class LotteryLoot;
class LotteryResultResolve;
class LotteryUniverse;
class Star;
class UIPanelSingleContainer;

class LotteryResultPanel : public UIPanelSingle {
 public:
  using Loots = std::vector<LotteryLootData>;
  static inline Ref<LotteryResultPanel> current;

  void OpenPanel(UIDataPtr data) override;  // with a LotteryUniverseData
  void JPDrawFinishExecuted();              // a draw has ended; leaves after a special ten draw
  void Redraw();
  void CheckClose();
  Function BackAction() override { return {this, &LotteryResultPanel::PressShown}; }
  void AddConfigItem() override { btnList = {closeButton, redrawButton}; }

  // The star field
  Ref<LotteryUniverse> lotteryUniverse;
  Ref<LoadUIPanelSingle> lotteryUniverseLoader;  // makes it, if the template has none
  Ref<engine::TextureWidget> universeRT;         // what its camera sees
  Ref<engine::Sprite> flash;                     // over the whole screen
  Ref<SceneObject> residue;                      // the stars that are still to be picked
  Ref<engine::Label> residueNumLabel;
  Ref<SceneObject> residueStars;  // its children light up one by one
  Ref<ButtonEx> directShowResultButton, closeButton;

  // The list
  Ref<SceneObject> bg;
  Ref<UIPanelSingleContainer> lootsContainer;
  Ref<SceneObject> lootsShowPos;  // where the list makes room for what duplicates have become
  Ref<SceneObject> stamps;        // marks those, above the list
  Ref<SceneObject> resolveMain;
  Ref<UIPanelSingleContainer> resolveContainer;
  Ref<engine::Label> goldTotalLabel, drawCurrencyLabel;  // the purse
  Ref<ButtonEx> storeButton;
  Ref<SceneObject> getDrawCurrency, guaranteesInfo;
  Ref<engine::Label> getDrawCurrencyLabel, guaranteesTimeCountLabel;
  Ref<ButtonEx> confirmButton, redrawButton;
  Ref<engine::Label> redrawLabel, goldLabel, diamondLabel;
  Ref<SceneObject> gold, diamond;  // the two kinds of prices

  void Awake() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<LotteryResultPanel>& type);

 private:
  int DrawCount() const { return static_cast<int>(pool_->drawCountType); }
  void TakeUniverse();
  void Flash();
  void ShowUniverse();
  void OnSelectStar(int count);
  void OnConnectComplete();
  void OnDrawFinish(const Loots& loots, const std::vector<Ref<Star>>&);
  void OnShowLootDetailComplete(const Loots& loots, const std::vector<Ref<Star>>&);
  void GoBack();
  void PressShown();

  void ShowPurse();
  void ListLoots();
  void OnLootAnimComplete();
  engine::Routine OfferNextDraw();
  void ShowGain(const DrawInfo& pool);
  void ShowPrice(const DrawInfo& pool);
  void ShowResolved();
  engine::Routine ShowResolveItem(Ref<LotteryResultResolve> resolve, Ref<LotteryLoot> loot, float delay);
  void Stamp(const LotteryLoot& loot);

  void GoToShop();

  DrawInfoPtr pool_;
  Loots lotteryLootDataList_;
  Ref<DrawSystemManagerView> drawView_;
  Asset<engine::RenderTexture> picture_;
  engine::Tween timeline_;  // on which the list fills
  Vec3 lootsInitPos_;
};

// What one duplicate has become.
struct LotteryResultResolveData : UIDataBase {
  explicit LotteryResultResolveData(LotteryLootData loot) : weaponAndSv(std::move(loot)) {}

  LotteryLootData weaponAndSv;
};

class LotteryResultResolve : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<SceneObject> weaponIcon;  // the place of the duplicate's own cell
  Ref<UIPanelSingleContainer> loots;

  static void Describe(engine::TypeInfo<LotteryResultResolve>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
