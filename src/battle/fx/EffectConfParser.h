// The two files that say how effects attach to units: "effects.xml" and "effectsBander.xml".
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

class CharacterBase;
class EffectBase;

// Both files are read and indexed once a run, on first use. One that is missing or broken costs an error line and
// counts as empty.
struct EffectConfParser {
  static void Init();

  // Sets `bind` and `bindPoint` as listed for the template. Of several entries for one template the last wins.
  static void FullFillProperties(const std::string& url, EffectBase& effect);
  // Fills the effect paths of the unit's binder as listed for its model. Of several lists the first wins.
  static void FullFillEffectsBanderProperties(const std::string& model, const Ref<CharacterBase>& unit);
  static void PreLoad(const std::string& model);  // instantiates the model's effects once, to warm them up

  static std::optional<int> ExtractIndexOfExtraEffect(std::string_view keyFrame);  // 3 for "eff_3"
};

}  // namespace Tolvane
