// Lets a tap anywhere end a skill's cut-in.
#pragma once

namespace Tolvane {

class CallSkillAnimUnit;

// Its object is active only while a cut-in may be skipped.
class UIBattleSkipAnim : public engine::Component {
 public:
  static Ref<UIBattleSkipAnim> instance() { return instance_; }  // null outside a battle

  void show(Ref<CallSkillAnimUnit> unit);
  void hide() { Owner()->SetActive(false); }
  void skip();

  void Start() override;
  void Update() override;

 private:
  static inline Ref<UIBattleSkipAnim> instance_;
  Ref<CallSkillAnimUnit> control_;
};

}  // namespace Tolvane
