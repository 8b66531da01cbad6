/*
 * Lets developers look at and change the activity floor with its four levels. Start fills the
 * shared data from the running mode unless it is already there, then builds the list of selectable
 * buffs and one drop-down per buff level. While the window is shown, each drawn frame writes the
 * fields straight back into that data, and nothing reaches the server until the update button
 * calls doModify. Without data the drop-downs stay unbuilt, and the window shows just a notice.
 */
#include "tools/debug/windows/DebugActivity.h"

#include <imgui/imgui.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/devgui/DevGui.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RuleRequests.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using GUIPlus = DebugTools::GUIPlus;
using Mirel::Data::NetIO::Mode3LevelModData;

// The flag and the data live outside the component, so the static accessors work without an
// instance, and a component started later finds the values of an earlier one.
struct ActivityWindow {
  bool isShown = false;
  std::optional<ActivityDebugData> data;
};
ActivityWindow& OneWindow() { return engine::Services::Get<ActivityWindow>(); }

std::string BuffName(int64_t id) {
  const bool isKnown = ManagerCsv::GetInstance().GetActivityGamesBuff(id) != nullptr;
  return fmt::format("{}|{}", isKnown ? Mirel::View::Panel::UITool::GetActivityGamesDataDesc(id) : "找不到这个buff",
                     id);
}

}  // namespace

const std::vector<int64_t> ActivityDebugData::BuffIDs = {2212800001, 2210300008, 2210300009, 2210300010, 2210300011,
                                                         2210300012, 2210300013, 2210300014, 2210300015, 2211000003,
                                                         2211000004, 2211000005, 2211000006};

bool& DebugActivity::showDebug() { return OneWindow().isShown; }
std::optional<ActivityDebugData>& DebugActivity::debugData() { return OneWindow().data; }

// Publishes the data at the very end: a mode of another kind, fewer than four levels or a buff
// level without a buff leaves debugData as it was, never half filled.
void DebugActivity::ReadFloor() {
  using Mirel::Playmode::Rule3ActivityPlayMode;
  const auto* mode =
      dynamic_cast<Rule3ActivityPlayMode*>(Mirel::Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode());
  if (!mode) return;
  const auto& levels = mode->GetCurrentFloorLevelInfo();
  ActivityDebugData data{.floor = mode->GetCurrentFloor(0), .mobEnhance = 1};
  if (levels.size() < data.levelIDs.size()) return;
  for (size_t i = 0; i < data.levelIDs.size(); ++i) {
    data.levelIDs[i] = levels[i].LevelId;
    if (i == 0) continue;
    if (levels[i].RelatedBuff.empty()) return;
    // Buff arrays have no entry for the boss, so they run one behind the levels: level 1 uses
    // buffIDs[0], level 3 uses buffIDs[2].
    data.buffIDs[i - 1] = levels[i].RelatedBuff.front().BuffId;
    data.buffCount[i - 1] = levels[i].RelatedBuff.front().Count;
  }
  debugData() = data;
}

void DebugActivity::Start() {
  if (!debugData()) ReadFloor();
  if (!debugData()) return;
  choices_ = ActivityDebugData::BuffIDs;
  for (const int64_t id : debugData()->buffIDs) {
    // A buff of the floor that is not among the 13 offered is appended, the first such at index
    // 13. The search below therefore finds each of the three, and its index is valid in both
    // choices_ and names.
    if (std::ranges::count(choices_, id) == 0) choices_.push_back(id);
  }
  std::vector<std::string> names;
  std::ranges::transform(choices_, std::back_inserter(names), BuffName);
  for (int level = 1; level <= 3; ++level) {
    const auto chosen = std::ranges::find(choices_, debugData()->buffIDs[level - 1]) - choices_.begin();
    buffDDL_.emplace_back(fmt::format("关卡{} BUFF ID", level), names, 140, 15, static_cast<int>(chosen));
  }
}

void DebugActivity::OnEnable() { engine::DevGui::OnDraw() += {this, &DebugActivity::OnGUI}; }
void DebugActivity::OnDisable() { engine::DevGui::OnDraw() -= {this, &DebugActivity::OnGUI}; }

void DebugActivity::OnGUI() {
  if (!showDebug()) return;
  GUIPlus::BeginWindow("调试菜单", GUI_WindowId);
  GUI_DebugWindow();
  ImGui::End();
}

void DebugActivity::GUI_DebugWindow() {
  if (buffDDL_.empty()) return GUIPlus::Label("There is no festival of rule 3", 360, 15);
  ActivityDebugData& data = *debugData();
  ImGui::Dummy(ImVec2(0, 5));
  GUIPlus::Label("修改关卡：", 120, 15);
  data.floor = GUIPlus::IntField("关卡层数：", data.floor);

  GUIPlus::Label("关卡倾向性：", 120, 15);
  for (int i = 0; i < std::ssize(GUI_MOB_ENHANCE); ++i) {
    // The part after ## is not shown but gives each button its own ImGui id, which the entry with
    // an empty name needs.
    const std::string caption = fmt::format("{}##enhance{}", GUI_MOB_ENHANCE[i], i);
    if (i % 2 == 1) ImGui::SameLine(150 * GUIPlus::GUI_OVERALL_SCALE());
    if (ImGui::RadioButton(caption.c_str(), data.mobEnhance == i)) data.mobEnhance = i;
  }

  data.levelIDs[0] = GUIPlus::LongField("BOSS关卡 ID：", data.levelIDs[0]);
  for (int level = 1; level <= 3; ++level) {
    GUIPlus::Label(fmt::format("BUFF关卡{}", level), 120, 15);
    data.levelIDs[level] = GUIPlus::LongField("关卡ID：", data.levelIDs[level]);
    // DrawField returns an index into names, which was built from choices_ in the same order. The
    // two must stay parallel.
    data.buffIDs[level - 1] = choices_[buffDDL_[level - 1].DrawField()];
    data.buffCount[level - 1] = GUIPlus::IntField("Buff层数：", data.buffCount[level - 1]);
    if (level < 3) ImGui::Dummy(ImVec2(0, 10));
  }
  if (GUIPlus::Button("更新", 120, 15)) doModify();
  // Open lists come last because they are placed over widgets drawn earlier, and because DrawField
  // must first have set their position in this frame.
  for (GUIPlus::DropDownList& list : buffDDL_) list.DrawList();
}

void DebugActivity::doModify() {
  if (!debugData()) return;
  const ActivityDebugData& data = *debugData();
  // The boss goes first, without a buff. The loop then adds levels 1 to 3, hence the i + 1 for the
  // level beside i for its buff.
  std::vector<Mode3LevelModData> levels = {{.LowLevel = false, .levelID = data.levelIDs[0]}};
  for (size_t i = 0; i < data.buffIDs.size(); ++i) {
    levels.push_back({.LowLevel = true,
                      .levelID = data.levelIDs[i + 1],
                      .LevelBuff = data.buffIDs[i],
                      .WinCount = data.buffCount[i]});
  }
  using namespace Mirel::Data::NetIO;
  ProtocolManager::GetInstance().SendNormalMessageSeq(
      {std::make_shared<SetData>(levels, data.floor, data.mobEnhance), std::make_shared<GetRule3Data>()});
}

}  // namespace Tolvane
