// The tabs of the designer's window: what can be added, the monsters, and the rules of the level.
#include <imgui/imgui.h>

#include "engine/types/FieldKind.h"
#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/FieldEditor.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelEditorWindow.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"
#include "tools/leveleditor/tables/SceneInfo.h"

namespace Tolvane::LevelDesign {
namespace {

using Node = LevelEditorWindow::Node;

void SmallNumber(const char* label, int& number) {
  ImGui::SetNextItemWidth(40);
  ImGui::InputInt(label, &number, 0);
  ImGui::SameLine();
}

void EditText(const char* label, std::string& text) { EditField(label, engine::KindOf<std::string>(), &text); }

// The node itself or the nearest one above it that is of this kind. Null when there is none.
template <class Attr>
Node Around(const Node& node) {
  const Ref<Attr> attr = node ? node->GetInParents<Attr>() : nullptr;
  return attr ? attr->Owner() : nullptr;
}

// The node, if it is a monster that a boss's skill calls.
Node CalledMonster(const Node& node) {
  const Ref<SubWaveAttr> wave = node && MonsterAttr::Of(*node) ? node->Parent()->Get<SubWaveAttr>() : nullptr;
  return wave && wave->SpawnWaveForBossSkill ? node : nullptr;
}

}  // namespace

// Each button works on what is selected, or on what that belongs to.
void LevelEditorWindow::DrawAdditions() {
  HierarchyTool& tool = HierarchyTool::GetInstance();
  const auto offer = [](const char* label, const Node& place, auto add) {
    ImGui::BeginDisabled(!place);
    if (ImGui::Button(label)) add(place);
    ImGui::EndDisabled();
  };
  const Node area = Around<AreaAttr>(selected), zone = Around<ZoneAttr>(selected);
  const Node waves = Around<WavesAttr>(selected), wave = Around<WaveAttr>(selected);
  SmallNumber("areas", areas_);
  SmallNumber("zones", zones_);
  SmallNumber("waves", waves_);
  if (ImGui::Button("Add areas")) workshop_->AddAreas(areas_, zones_, waves_);
  offer("Add a zone", area, [&](const Node& node) { selected = tool.AppendZone(node, waves_); });
  ImGui::SameLine();
  offer("Add an entry", zone, [&](const Node& node) { selected = tool.InsertZoneEntryMarker(node); });
  ImGui::SameLine();
  offer("Add waves", zone, [&](const Node& node) { selected = tool.AppendWaves(node, waves_); });
  offer("Add a wave", waves, [&](const Node& node) { selected = tool.AppendWave(node); });
  ImGui::SameLine();
  offer("Add a sub-wave", wave, [&](const Node& node) { selected = tool.AppendSubWave(node, false); });
  ImGui::SameLine();
  offer("Add a boss-skill wave", wave, [&](const Node& node) { selected = tool.AppendSubWave(node, true); });
  offer("End the group", CalledMonster(selected), [&](const Node& node) { selected = tool.InsertGroupEnd(node); });
  ImGui::SameLine();
  offer("Check the zone", zone, [&](const Node& node) {
    workshop_->message =
        HierarchyTool::CheckZone(node) ? node->Name() + ": its waves are sound" : tool.checkLevelResultMsg();
  });
  ImGui::Separator();
  DrawParts();
}

void LevelEditorWindow::DrawParts() {
  if (EditField("kind", engine::KindOf<LevelPart>(), &partKind_) || templates_.empty()) {
    templates_ = LevelWorkshop::TemplatesOf(partKind_);
    partName_ = templates_.empty() ? "" : templates_.front();
  }
  if (!templates_.empty() && ImGui::BeginCombo("template", partName_.c_str())) {
    for (const std::string& name : templates_) {
      if (ImGui::Selectable(name.c_str(), name == partName_)) partName_ = name;
    }
    ImGui::EndCombo();
  }
  if (ImGui::Button("Place")) {
    if (const Node part = workshop_->PlacePart(partKind_, partName_, selected)) selected = part;
  }
}

void LevelEditorWindow::DrawMonsters() {
  MobFilterDataModel& filter = MobFilterDataModel::GetInstance();
  if (workshop_->levelID != 0 && !filter.IsDataReady(workshop_->levelID))
    filter.PrepareLevelMobsData(workshop_->levelID);
  for (MobDataRow& mob : filter.mobDataList) {
    ImGui::PushID(&mob);
    ImGui::Checkbox(fmt::format("{} {}", mob.modelName, mob.id).c_str(), &mob.isSelected);
    ImGui::SameLine(200);
    SmallNumber("level", mob.currLv);
    SmallNumber("type", mob.mobType);
    ImGui::NewLine();
    ImGui::PopID();
  }
  ImGui::BeginDisabled(!filter.IsAnyMobSelected());
  if (ImGui::Button("Place as enemies")) workshop_->LoadMarkedMonsters(false);
  ImGui::SameLine();
  if (ImGui::Button("Place as friends")) workshop_->LoadMarkedMonsters(true);
  ImGui::EndDisabled();
  ImGui::Separator();
  DrawFigures();
}

void LevelEditorWindow::DrawFigures() {
  HierarchyTool& tool = HierarchyTool::GetInstance();
  const MobDesignStat& stat = MobDesignStat::GetInstance();
  if (ImGui::Button("Count")) workshop_->CountMonsters();
  ImGui::SameLine();
  ImGui::Text("%zu normal, %zu elite, %zu boss", stat.normalList.size(), stat.eliteList.size(), stat.bossList.size());
  if (!stat.IsMobWithinValidNode()) ImGui::TextWrapped("%s stands in no wave", stat.GetFirstInvalidMobName().c_str());
  for (const MonsterStaticsItem& kind : stat.MonsterStatics())
    ImGui::BulletText("%s %s: %zu", kind.ID.c_str(), kind.name.c_str(), kind.list.size());

  MobLvRange& levels = MobFilterDataModel::GetInstance().currLvRange;
  SmallNumber("from", levels.min);
  SmallNumber("to", levels.max);
  if (ImGui::Button("Limit levels")) tool.ScanMobsAndLimitMobLevel(levels);
  EditText("name", nameToClear_);
  if (ImGui::Button("Delete all of that name")) tool.ClearMobs(nameToClear_);
}

void LevelEditorWindow::DrawRules() {
  const auto edit = [](const char* label, auto& record) {
    return ImGui::CollapsingHeader(label, ImGuiTreeNodeFlags_DefaultOpen) &&
           EditFields(engine::TypeOfRecord<std::remove_cvref_t<decltype(record)>>(), &record);
  };
  if (ImGui::BeginCombo("scene", workshop_->mapInfo.sceneName.c_str())) {
    for (const std::string& scene : SceneInfo::GetInstance().sceneNames) {
      if (scene.empty() || !ImGui::Selectable(scene.c_str(), scene == workshop_->mapInfo.sceneName)) continue;
      workshop_->mapInfo.sceneName = scene;
      workshop_->ShowGround();
    }
    ImGui::EndCombo();
  }
  edit("Map", workshop_->mapInfo);
  edit("Quest", workshop_->questInfo);
  if (auto& triggers = workshop_->questInfo.Triggers)
    EditField("Triggers", engine::KindOf<std::remove_cvref_t<decltype(*triggers)>>(), &*triggers);
  edit("AI", workshop_->aiInfo);
}

}  // namespace Tolvane::LevelDesign
