// A row that tells where an item is found: a level, which can be swept from here, or a shop.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {
class ButtonEx;
class SweepArgu;
struct TypeCsvInstance;
struct TypeCsvInstanceSet;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// Its id is the level's.
struct LevelButtonItemData : UIDataBase {
  LevelButtonItemData(int64_t instanceID, int64_t shop) : UIDataBase(instanceID), instanceID(instanceID), shop(shop) {}

  // Levels that the player has not reached yet are left out.
  static std::vector<std::shared_ptr<LevelButtonItemData>> OfLevels(const std::vector<int64_t>& levels);
  static std::vector<std::shared_ptr<LevelButtonItemData>> OfShops(const std::vector<int64_t>& shops);

  int64_t instanceID;  // 0 for a shop
  int64_t shop;        // 0 for a level
};

// The owner of the list carries out what its rows ask for:
//   for (const auto& cell : sources->Create(records)) {
//     const auto row = cell.As<LevelButtonItem>();
//     row->OnGotoWay = {this, &MyPanel::OnGotoWay};
//     row->OnSweep = {this, &MyPanel::OnSweep};
//   }
class LevelButtonItem : public UIPanelSingle {
 public:
  enum class SourceKind { None, MainLine, Daily, Store };

  static constexpr Color normalColor{97 / 255.0f, 154 / 255.0f, 199 / 255.0f};
  static constexpr Color hardColor{227 / 255.0f, 67 / 255.0f, 89 / 255.0f};
  static constexpr Color shopColor{235 / 255.0f, 171 / 255.0f, 18 / 255.0f};
  static constexpr Color dailyColor = normalColor;
  static constexpr Color sweepInfoColor{209 / 255.0f, 213 / 255.0f, 216 / 255.0f};

  void UpdatePanel() override;
  void Sweep(int count);  // asks for it, or shows why it is not possible
  // The screen that its "go" button leads to; the daily one will open on the level's tab. Null, after a tip that tells
  // why, if the source is closed.
  UIFrame::UISceneStatePtr Target() const;

  Delegate<void(Ref<LevelButtonItem>)> OnGotoWay;
  Delegate<void(const SweepArgu&)> OnSweep;

  Ref<engine::Sprite> icon;  // the place of a main level
  Ref<engine::Sprite> bg, lockIcon;
  Ref<engine::Label> levelName;
  Ref<engine::Label> note;  // what it is, in words
  Ref<ButtonEx> sweepButton, multSweepButton, gotoButton;

  std::shared_ptr<LevelButtonItemData> lData;
  SourceKind sourceKind = SourceKind::None;
  bool isChapterUnlock = false, isLevelUnlock = false;
  bool isNormal = false;  // not a hard level
  const TypeCsvInstance* levelTableData = nullptr;
  const TypeCsvInstanceSet* chapterTableData = nullptr;

  void Awake() override;
  static void Describe(engine::TypeInfo<LevelButtonItem>& type);

 private:
  void DrawLevel();
  void DrawDailyLevel();
  void DrawMainLevel();
  void DrawShop();
  void DrawButtons();
  void DrawFrame(const std::string& name);
  std::string AttemptsLeft() const;  // today; empty for a level that cannot be swept
};

}  // namespace Tolvane::Mirel::View::Panel
