#include "core/UtilLog.h"

#include <execinfo.h>
#include <imgui/imgui.h>

#include <ranges>

#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Input.h"

namespace Tolvane {
namespace {

constexpr size_t kKept = 200;

bool opensFromTheStart = false;  // outlives worlds on purpose

std::string StackTrace() {
  void* calls[32];
  int count = backtrace(calls, std::size(calls));
  std::string trace;
  for (int i = 2; i < count; ++i) trace += (i > 2 ? "\n" : "") + engine::SymbolName(calls[i]);  // behind the log itself
  return trace;
}

}  // namespace

UtilLog::State::State() : isLogOpen(opensFromTheStart || engine::App::IsDeveloper()), isOutFile(isLogOpen) {}

void UtilLog::OpenFromTheStart(bool open) { opensFromTheStart = open; }

void UtilLog::Write(int type, std::string text) {
  constexpr engine::LogLevel kLevels[] = {engine::LogLevel::Info, engine::LogLevel::Warning, engine::LogLevel::Error};
  if (isOutFile()) engine::Log::Write(kLevels[type], text);
  std::string trace = isLogStackTrace() ? StackTrace() : "";
  engine::Services::Get<State>().logs.push_back({std::move(text), std::move(trace), type});
  logSub();
}

std::string UtilLog::TextOf(const Value& value) { return value.IsNone() ? "null" : value.Text(); }

void UtilLog::LogCaught() {
  try {
    throw;
  } catch (const std::exception& error) {
    LogError(error);
  } catch (...) {
    LogError("something was thrown that is no exception");
  }
}

void UtilLog::SetLogOpen(bool open) { engine::Services::Get<State>().isLogOpen = open; }
bool UtilLog::isOutFile() { return engine::Services::Get<State>().isOutFile; }
void UtilLog::SetOutFile(bool out) { engine::Services::Get<State>().isOutFile = out; }
bool UtilLog::isLogStackTrace() { return engine::Services::Get<State>().isLogStackTrace; }
void UtilLog::SetLogStackTrace(bool keep) { engine::Services::Get<State>().isLogStackTrace = keep; }

const std::deque<UIScreenLogInfo>& UtilLog::Logs() { return engine::Services::Get<State>().logs; }
void UtilLog::clear() { engine::Services::Get<State>().logs.clear(); }

void UtilLog::logSub() {
  auto& logs = engine::Services::Get<State>().logs;
  while (logs.size() > kKept) logs.pop_front();
}

bool UtilLog::isLogView() { return bool(engine::Services::Get<State>().logView); }

void UtilLog::SetLogView(bool open) {
  Ref<UtilLog>& view = engine::Services::Get<State>().logView;
  if (open == isLogView()) return;
  if (!open) return view->destroy();
  Ref<SceneObject> object = SceneObject::Create("____screenLog");
  object->SetTag("undestroy");
  object->KeepAcrossScenes();
  view = object->Add<UtilLog>();
}

void UtilLog::destroy() {
  engine::Services::Get<State>().logView = nullptr;
  engine::Destroy(Owner());
}

void UtilLog::OnEnable() { engine::DevGui::OnDraw() += {this, &UtilLog::Draw}; }
void UtilLog::OnDisable() { engine::DevGui::OnDraw() -= {this, &UtilLog::Draw}; }

void UtilLog::Update() {
  auto touches = engine::Input::Touches();
  if (!touches.empty()) postion_.y += touches.front().delta.y * 10;
  postion_.y = std::max(0.0f, postion_.y + engine::Input::Wheel() * -100);
}

// The newest entry on top.
void UtilLog::Draw() const {
  constexpr float kWidth = 960, kHeight = 640, kLine = 18;
  constexpr ImU32 kBlack = IM_COL32(0, 0, 0, 255), kGreen = IM_COL32(0, 255, 0, 255);
  constexpr ImU32 kColors[] = {IM_COL32(255, 255, 255, 255), IM_COL32(255, 235, 4, 255), IM_COL32(255, 0, 0, 255)};

  ImDrawList& list = *ImGui::GetForegroundDrawList();
  auto write = [&](float x, float y, ImU32 color, const std::string& text) {
    list.AddText(ImVec2(x, y), color, text.data(), text.data() + text.size());
  };
  list.AddRectFilled(ImVec2(0, 0), ImVec2(kWidth, kHeight), kBlack);
  write(0, 0, kGreen, isLogStackTrace() ? "Log>> StackTrace : O" : "Log>> StackTrace : X");

  list.PushClipRect(ImVec2(0, kLine), ImVec2(kWidth, kHeight));
  float y = kLine - postion_.y;
  for (const UIScreenLogInfo& entry : Logs() | std::views::reverse) {
    write(0, y, kColors[entry.myType], entry.myValue);
    y += kLine;
    if (entry.myStackTrace.empty()) continue;
    write(20, y, kColors[entry.myType], entry.myStackTrace);
    y += kLine * float(1 + std::ranges::count(entry.myStackTrace, '\n'));
  }
  list.PopClipRect();
}

}  // namespace Tolvane
