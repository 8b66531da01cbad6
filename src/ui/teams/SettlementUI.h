// The result screen that is laid over the battle scene.
// Incomplete: it shows nothing and has no buttons; it leaves the battle by itself after a moment.
#pragma once

namespace Tolvane::Mirel::View::Panel {

class SettlementUI : public engine::Component {
 public:
  enum class AnimTypes { General, SkipAnim, SkipSvHead };

  void SetAnim(AnimTypes settlementType) { animType = settlementType; }
  void OpenPanel();
  void Restart();
  void EndGame();

  AnimTypes animType = AnimTypes::General;

 private:
  engine::Routine LeaveSoon();
};

}  // namespace Tolvane::Mirel::View::Panel
