#include "ui/widgets/UITool.h"

#include "core/Edition.h"

namespace Tolvane::Mirel::View::Panel {

bool UITool::IsJpPlatform() { return Edition::languageDefault() == Edition::Language::jp; }
bool UITool::IsKrPlatform() { return Edition::languageDefault() == Edition::Language::kr; }

void UITool::Describe(engine::TypeInfo<UITool>& type) {
  type.Static("IsJpPlatform", &IsJpPlatform).Static("IsKrPlatform", &IsKrPlatform);
  DescribeScene(type);
  DescribeTexts(type);
  DescribeLoot(type);
  DescribeTables(type);
}

}  // namespace Tolvane::Mirel::View::Panel
