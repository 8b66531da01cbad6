// Marks a weapon button of the battle until the player has switched to that weapon.
#pragma once

#include "core/GUtilListener.h"

namespace Tolvane {
struct PauseEvent;
namespace Mirel::Level::Event {
struct PlayerExitBattleFieldFromAreaEvent;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::Guide::Content {

class ClickHintAdaptor : public engine::Component {
 public:
  int slotIdx = 0;  // set before its first frame

  void Start() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ClickHintAdaptor>& type);

 private:
  std::string WeaponEvent() const;
  void Place(const GUtilListenerEvent&);
  void OnWeaponChanged(const GUtilListenerEvent& event);
  void OnBattleLeft(const Level::Event::PlayerExitBattleFieldFromAreaEvent&) { engine::Destroy(Owner()); }
  void OnPaused(const PauseEvent& event);
};

}  // namespace Tolvane::Mirel::Guide::Content
