#include "battle/buffs/script/BuffTPL.h"

#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/script/TagParser.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

constexpr std::string_view kEventPoint = "OnEventPoint";
constexpr std::pair<std::string_view, BuffPoint> kPoints[] = {
    {"OnAddPoint", BuffPoint::Add},
    {"OnAddLayerPoint", BuffPoint::AddLayer},
    {"OnTickPoint", BuffPoint::Tick},
    {"OnSubLayerPoint", BuffPoint::SubLayer},
    {"OnInterruptPoint", BuffPoint::Interrupt},
    {"OnEndPoint", BuffPoint::End},
};

struct BuffScriptFile : ScriptFile {
  BuffScriptFile() : ScriptFile("Config/xmlConf/buff/Buffs.xml", "BuffEffect") {}
};

void Run(const BuffFuncPhase& function, BuffEntity& buff) { function.Run({.fields = *buff.fileds, .buff = &buff}); }

}  // namespace

EventCondition BuffFuncPhase::GetCondition() const {
  const NameSpace none;
  return {
      .type = type_.GetInt(none), .arg1 = arg1_.GetLong(none), .arg2 = arg2_.GetInt(none), .arg3 = arg3_.GetInt(none)};
}

ScriptFile& BuffTagParser::File() { return engine::Services::Get<BuffScriptFile>(); }

BuffEffectTPL::BuffEffectTPL(std::string_view templateID) {
  if (const std::optional<ScriptNode> script = BuffTagParser::File().Find(templateID))
    for (const ScriptNode& node : script->Children()) ParseNodeToFunction(node);
}

void BuffEffectTPL::ParseNodeToFunction(const ScriptNode& node) {
  std::unique_ptr<BuffFuncPhase> function = BuffTagParser::Tags().ParseFunction<BuffFuncPhase>(node);
  if (!function) return;

  if (function->pointType == kEventPoint) {
    try {
      const EventCondition condition = function->GetCondition();
      eventDic_.push_back({condition, std::move(function)});
    } catch (const ScriptError& error) {
      node.ReportLeftOut(error.what());
    }
    return;
  }
  for (const auto& [name, point] : kPoints) {
    if (function->pointType != name) continue;
    std::unique_ptr<BuffFuncPhase>& slot = phaseDic_[static_cast<size_t>(point)];
    if (slot) return node.ReportLeftOut("its point has a function already");
    slot = std::move(function);
    return;
  }
}

void BuffEffectTPL::InvokeFunction(BuffPoint point, BuffEntity& buff) const {
  if (const auto& function = phaseDic_[static_cast<size_t>(point)]) Run(*function, buff);
}

void BuffEffectTPL::InvokeEventFunctions(BuffEntity& buff, const BaseEvent& evt) const {
  for (const auto& [condition, function] : eventDic_) {
    if (condition.type != static_cast<int>(evt.Kind())) continue;
    EventCondition configured = condition;
    configured.entity = buff.entity;
    const EventCondition record = EventCondition::CreateFromEvent(evt);
    if (!configured.IsEquals(record)) continue;
    buff.eventTarget = record.entity;  // the previous function may have raised events of its own
    Run(*function, buff);
  }
}

BuffTPL::BuffTPL(const BuffProperty& property)
    : ID(property.ID), effectTPL(std::make_unique<BuffEffectTPL>(property.buffTempletId)) {}

BuffTPL::~BuffTPL() = default;

BuffTPLManager& BuffTPLManager::GetInstance() { return engine::Services::Get<BuffTPLManager>(); }

void BuffTPLManager::AddTPL(const BuffProperty& property) {
  if (property.HasScript()) collection_.try_emplace(property.ID, property);
}

const BuffTPL* BuffTPLManager::GetTPL(int64_t ID) const {
  const auto found = collection_.find(ID);
  return found != collection_.end() ? &found->second : nullptr;
}

}  // namespace Tolvane
