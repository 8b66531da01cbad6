#include "ui/widgets/UITestContainer.h"

#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"

namespace Tolvane {

UITestConstant& UITestConstant::GetInstance() { return engine::Services::Get<UITestConstant>(); }

bool UITestConstant::IsEnable2Show(UITestType type) const {
  switch (type) {
    case UITestType::none:
    case UITestType::freeRes:
      return false;
    case UITestType::quickBattle:
    case UITestType::initOptionList:
    case UITestType::mirrorAccount:
    case UITestType::allowGuideTest:
      return engine::App::IsDeveloper();
  }
  UtilLog::LogError("UITest 使用了未配置的类型");
  return false;
}

void UITestContainer::Awake() { Owner()->SetActive(UITestConstant::GetInstance().IsEnable2Show(type)); }

void UITestContainer::Describe(engine::TypeInfo<UITestContainer>& type) {
  type.Field("testType", &UITestContainer::type);
}

}  // namespace Tolvane
