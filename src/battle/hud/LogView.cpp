#include "battle/hud/LogView.h"

#include <imgui/imgui.h>

#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/devgui/DevGui.h"
#include "engine/files/Files.h"
#include "engine/input/Screen.h"
#include "engine/ui/Toggle.h"

namespace Tolvane {
namespace {

using engine::Text::Of;

void WriteLine(const std::string& text) { ImGui::TextUnformatted(text.data(), text.data() + text.size()); }

ImVec2 PixelSize(int width, int height) { return {static_cast<float>(width), static_cast<float>(height)}; }

// The root of the lobby's interface.
Ref<SceneObject> MainUI() {
  const Ref<SceneObject> root = engine::Find("/UI Root");
  return root ? root : engine::Find("/UI Root (3D)");
}

}  // namespace

// --- Turning overlays on and off

void LogView::SetShown(Ref<SceneObject> object, bool isShown) {
  Ref<LogView> view = Shared()._instance;
  if (!view && object) view = isShown ? object->GetOrAdd<LogView>() : object->Get<LogView>();
  if (!view) return;
  Shared().isShowInMainUI = false;
  view->isSelfEnableButShowNothing = false;
  view->SetEnabled(isShown);
}

Ref<LogView> LogView::Keep() {
  if (Shared()._instance) return Shared()._instance;
  const Ref<SceneObject> holder = SceneObject::Create("LogView");
  holder->SetActive(false);
  const Ref<LogView> view = holder->Add<LogView>();
  view->isDontDestroy = true;
  holder->SetActive(true);
  return view;
}

bool LogView::IsShown() {
  const Ref<LogView> view = Shared()._instance;
  return view && view->Enabled() && !view->isSelfEnableButShowNothing;
}

void LogView::ToggleExistedView() {
  const Ref<LogView> view = Shared()._instance;
  if (!view) return;
  Shared().isShowInMainUI = false;
  if (!view->Enabled()) return view->SetEnabled(true);
  view->SetEnabled(false);
  view->isSelfEnableButShowNothing = false;
}

void LogView::TryHideExistedView() {
  if (const Ref<LogView> view = Shared()._instance) view->SetEnabled(false);
}

void LogView::ToggleInMainUI() { Shared().isShowInMainUI ? HideInMainUI() : ShowInMainUI(); }

void LogView::ShowInMainUI() {
  const Ref<SceneObject> root = MainUI();
  if (!root) return UtilLog::Log("show log in MainUI failed");
  UtilLog::Log("show log in MainUI succ");
  SetShown(root, true);
  Shared().isShowInMainUI = true;
}

void LogView::HideInMainUI() {
  const Ref<SceneObject> root = MainUI();
  if (!root) return;
  SetShown(root, false);
}

void LogView::OnDebugCheckBoxChanged() {
  const bool isOn = engine::Toggle::Current()->Value();
  SetEnabled(isOn);
  if (isOn) isSelfEnableButShowNothing = false;
}

void LogView::OnLogNetMsgCheckBoxChanged() { UtilLog::SetLogOpen(engine::Toggle::Current()->Value()); }

// --- Catching messages

void LogView::Awake() {
  constexpr float kDesignWidth = 1334, kDesignHeight = 750;
  State& shared = Shared();
  if (shared._instance) return engine::Destroy(this);
  if (isDontDestroy) {
    shared._instance = this;
    Owner()->KeepAcrossScenes();
  }
  shared.isShowInMainUI = isShowInUI;

  const auto scaled = [](int pixels, float size, float design) {
    return engine::RoundEven(static_cast<float>(pixels) * size / design);
  };
  const int width = engine::Screen::Width(), height = engine::Screen::Height();
  viewWidth_ = scaled(width, 850, kDesignWidth);
  viewHeight_ = scaled(height, 500, kDesignHeight);
  btnWidth_ = scaled(width, 120, kDesignWidth);
  btnHeightNum_ = scaled(height, 50, kDesignHeight);

  if (engine::Files::Exists(outpath())) engine::Files::Delete(outpath());
  engine::Log::Lines() += {this, &LogView::OnLine};
}

void LogView::OnEnable() { engine::DevGui::OnDraw() += {this, &LogView::OnGUIDraw}; }
void LogView::OnDisable() { engine::DevGui::OnDraw() -= {this, &LogView::OnGUIDraw}; }

std::string LogView::outpath() { return engine::Files::PersistentPath() + "/outLog.txt"; }

void LogView::HandleLog(std::string logString, std::string stackTrace, engine::LogLevel type) {
  if (Shared().isWriting) return;  // a failed write logs; its line would fail as well
  const auto keep = [](bool isErr, std::string line) {
    Log(isErr, {line});
    Shared().fileLineBuffer.push_back(std::move(line));
  };
  const bool isErr = type == engine::LogLevel::Error;
  keep(isErr, engine::Text::Slice16(logString, 0, kLongestMessage));
  if (isErr) keep(isErr, std::move(stackTrace));
}

void LogView::Log(bool isErr, const std::vector<Value>& objs) {
  std::vector<std::string> texts;
  for (const Value& value : objs) texts.push_back(value.Text());
  std::deque<LogMsg>& shown = Shared().displayLineBuffer;
  shown.push_back({engine::Text::Join(texts, ", "), isErr});
  if (shown.size() > cacheMaxLine) shown.pop_front();
}

// Lines that cannot be written wait for the next time.
void LogView::WriteLines() {
  State& shared = Shared();
  if (shared.fileLineBuffer.empty()) return;
  shared.isWriting = true;
  if (engine::Files::Append(outpath(), engine::Text::Join(shared.fileLineBuffer, "\n") + "\n"))
    shared.fileLineBuffer.clear();
  shared.isWriting = false;
}

// --- Drawing

void LogView::OnGUIDraw() {
  if (isSelfEnableButShowNothing) return;
  const auto button = [this](const char* caption) {
    const bool isPressed = ImGui::Button(caption, PixelSize(btnWidth_, btnHeightNum_));
    ImGui::SameLine();
    return isPressed;
  };
  ImGui::SetNextWindowPos(ImVec2(0, 0), ImGuiCond_Once);
  ImGui::Begin("LogView", nullptr, ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoTitleBar);
  if (button("关闭")) currTab_ = None;
  if (button("Log")) currTab_ = LogTab;
  if (button("clear")) Shared().displayLineBuffer.clear();
  if (!Shared().isShowInMainUI) {
    if (button("Mob")) currTab_ = MobTab;
    if (button("Qst")) currTab_ = QuestTab;
  }
  ImGui::NewLine();
  if (currTab_ == MobTab) DrawMonsters();
  if (currTab_ == QuestTab) DrawQuest();
  if (currTab_ == LogTab) {
    ImGui::BeginChild("lines", PixelSize(viewWidth_, viewHeight_), true, ImGuiWindowFlags_HorizontalScrollbar);
    DrawLog();
    ImGui::EndChild();
  }
  ImGui::End();
}

void LogView::DrawLog() {
  constexpr ImU32 kRed = IM_COL32(255, 0, 0, 255);
  for (const LogMsg& message : Shared().displayLineBuffer) {
    if (message.isErr) ImGui::PushStyleColor(ImGuiCol_Text, kRed);
    WriteLine(message.msg);
    if (message.isErr) ImGui::PopStyleColor();
  }
}

void LogView::DrawMonsters() {
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
    if (!monster) continue;
    ImGui::PushID(monster->Owner()->Name().c_str());
    if (ImGui::Button(monster->Owner()->Name().c_str())) currMonster_ = monster;
    ImGui::PopID();
    ImGui::SameLine();
  }
  ImGui::NewLine();
  if (!currMonster_) return;
  ImGui::BeginChild("monster", PixelSize(viewWidth_, viewHeight_), true);
  const PropertiesVO* attributes = currMonster_->GetProperty();
  WriteLine("name:" + currMonster_->Owner()->Name());
  WriteLine("hp:" + engine::Text::Fixed(attributes ? attributes->HP : 0, 0));
  WriteLine("sb:" + Of(currMonster_->stateMngr.GetStunedCounter()));
  WriteLine("isActing:" + Of(currMonster_->stateMngr.IsActing()));
  WriteLine("isDead:" + Of(currMonster_->isDead()));
  ImGui::EndChild();
}

void LogView::DrawQuest() {
  using namespace Mirel::Level;
  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  if (!zone) return WriteLine("<Not In Fight>");
  const bool killsAll = zone->GetToKill() == ZoneState::KillAllCode;
  WriteLine("Remain time :" + Of(BattleQuestManager::GetInstance().GetQuestRemainningTime()));
  WriteLine(fmt::format("Area:{}  Zone:{}", zone->GetAreaIdx(), zone->GetZoneIdx()));
  WriteLine(fmt::format("Wave :{}/{}", zone->GetCurrWaveIdx() + 1, zone->GetTotalWavesNum()));
  WriteLine(" Wave time left:" + Of(zone->GetNextWaveSec()));
  WriteLine(fmt::format("Wave Kill: {}/{}", zone->GetKilled(), killsAll ? "All Mobs in fight" : Of(zone->GetToKill())));
  WriteLine("#Mobs in fight: " + Of(EntityPool::GetInstance().GetMonsterNumInFight()));
}

void LogView::Describe(engine::TypeInfo<LogView>& type) {
  OPTIONALS(isShowInUI, isDontDestroy, isSelfEnableButShowNothing);
  METHODS(OnDebugCheckBoxChanged, OnLogNetMsgCheckBoxChanged);
}

}  // namespace Tolvane
