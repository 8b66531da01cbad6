#include "battle/levels/runtime/MonsterBornInfo.h"

#include "battle/levels/model/InstanceSettingData.h"
#include "battle/units/MonsterEntity.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Level {
namespace {

struct TauntPresets {
  std::vector<std::vector<std::string>> ai_taunt_list_collection;
};

auto& Presets() { return engine::Services::Get<TauntPresets>().ai_taunt_list_collection; }

}  // namespace

void MonsterBornInfo::InitAIConfig(const Model::AIInfo& aiInfo) {
  Presets().clear();
  for (const std::string& preset : aiInfo.ai_taunt_list_presets) Presets().push_back(engine::Text::Split(preset, ";"));
}

const std::vector<std::string>* MonsterBornInfo::GetAITauntList(const unit::MonsterEntity& e) {
  const int index = e.bornInfo.ai_taunt_list_index;
  return index >= 0 && index < std::ssize(Presets()) ? &Presets()[index] : nullptr;
}

void MonsterBornInfo::ReadTags(std::string_view text) {
  if (text.empty()) return;
  const std::vector<std::string> tags = engine::Text::Split(text, ";");
  const auto has = [&](const char* tag) { return std::ranges::count(tags, tag) > 0; };

  const auto camera = std::ranges::find_if(
      tags, [](const std::string& tag) { return tag.find(TAG_TRIGGER_CAMERA_ANIMATION) != tag.npos; });
  if (camera != tags.end()) {
    const std::vector<std::string> parts = engine::Text::Split(*camera, ":");
    tag_triggerCameraAnimation = true;
    tag_triggerCameraAnimationDuration = parts.size() > 1 ? engine::Text::ToFloat(parts[1]).value_or(0) : 0;
  }
  tag_triggerBossWarningUI = has(TAG_TRIGGER_BOSS_WARNING);
  tag_hpBarStyle = has(TAG_HP_BAR_STYLE1)   ? MOB_HPBAR_STYLE_BOSS
                   : has(TAG_HP_BAR_STYLE2) ? MOB_HPBAR_STYLE_NORMAL
                                            : MOB_HPBAR_STYLE_DEFAULT;
}

}  // namespace Tolvane::Mirel::Level
