// The developers' window for the festival of rule 3: shows the present floor with its levels and buffs, and changes it.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "tools/debug/windows/GUIPlus.h"

namespace Tolvane {

// What is being edited. Level 0 is the boss's, 1 to 3 are those that bring buffs.
struct ActivityDebugData {
  static const std::vector<int64_t> BuffIDs;  // offered for all levels

  std::array<int64_t, 4> levelIDs{};
  std::array<int64_t, 3> buffIDs{};
  std::array<int, 3> buffCount{};
  int floor = 0;
  int mobEnhance = 0;  // an entry of GUI_MOB_ENHANCE
};

class DebugActivity : public engine::Component {
 public:
  static constexpr int GUI_WindowId = 1003;
  static constexpr std::array GUI_MOB_ENHANCE{"", "hp", "attack", "defense"};  // what the monsters are better in

  static bool& showDebug();
  static void ToggleDebug() { showDebug() = !showDebug(); }
  static std::optional<ActivityDebugData>& debugData();  // read from the floor by the first window; none without one

  void doModify();  // sends the values, then fetches the floor anew

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnGUI();
  void GUI_DebugWindow();
  static void ReadFloor();

  std::vector<int64_t> choices_;  // the buffs that are offered, and those that the floor has besides
  std::vector<DebugTools::GUIPlus::DropDownList> buffDDL_;
};

}  // namespace Tolvane
