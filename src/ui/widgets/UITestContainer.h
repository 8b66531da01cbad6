// Controls in shipped templates that only testers may see.
#pragma once

namespace Tolvane {

enum class UITestType {
  none = 0,
  freeRes = 100,
  quickBattle = 200,
  initOptionList = 300,
  mirrorAccount = 400,
  allowGuideTest = 700
};

struct UITestConstant {
  static UITestConstant& GetInstance();
  bool IsEnable2Show(UITestType type) const;  // most types for developers, none for players
};

// Hides its object where controls of its type are not to be seen.
class UITestContainer : public engine::Component {
 public:
  UITestType type = UITestType::none;  // "testType" in templates

  void Awake() override;
  static void Describe(engine::TypeInfo<UITestContainer>& type);
};

}  // namespace Tolvane
