/*
 * Subscribes to the owner's animation events on start; from then on each key frame is written
 * through LogError, the key first and "pause" last.
 */
#include "battle/fx/EffectProbes.h"

#include "battle/fx/AniEvent.h"
#include "core/UtilLog.h"

namespace Tolvane {

void EffectTest::Start() { AniEventListener::Subscribe(Owner(), {this, &EffectTest::OnKeyFrame}); }

void EffectTest::OnKeyFrame(std::string_view key, Ref<SceneObject>) {
  const auto text = [](Vec3 scale) { return fmt::format("({}, {}, {})", scale.x, scale.y, scale.z); };
  UtilLog::LogError(key);
  // If this gives null, the key and "pause" are still logged.
  if (const Ref<SceneObject> child = Owner()->Child(1)) {
    UtilLog::LogError("eff test: {} local scale:{} lossyscale:{}", child->Name(), text(child->LocalScale()),
                      text(child->WorldScale()));
  }
  UtilLog::LogError("pause");
}

}  // namespace Tolvane
