#include "ui/widgets/HelpPanelControl.h"

#include "engine/base/Text.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "scripting/LuaManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

Ref<HelpPanelControl> HelpPanelControl::current_;

Ref<HelpPanelControl> HelpPanelControl::GetInstance() {
  using namespace ScreenTools;
  return SharedPopup(current_, "UI/Prefab/Help/HelpPanel", AssetsType::Temp_HelpPanelControl);
}

void HelpPanelControl::Start() {
  UIPanelSingle::Start();
  closeButton->onClick.Add({this, &HelpPanelControl::Close});
}

void HelpPanelControl::OpenPanel(const std::string& textName) { OpenPanelByDesc(UITool::LoadHelpText(textName)); }

void HelpPanelControl::OpenPanelByDesc(const std::string& desc) {
  OpenPanel(UIDataPtr());
  if (Ref<engine::Label> label = daily->GetInChildren<engine::Label>(true)) label->SetText(desc);
}

void HelpPanelControl::Close() { engine::Destroy(Owner()); }

void HelpPanelControl::Describe(engine::TypeInfo<HelpPanelControl>& type) { FIELDS(daily, closeButton, scroll); }

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

void OpenBigLibraryComponent::OpenBigLibrary(int oneLevel, int twoLevel, int pageIndex) {
  constexpr const char* kFunction = "UIBigLibrary.AddShow";
  Ref<Lunvale::LuaManager> scripts = Lunvale::LuaManager::GetInstance();
  if (!scripts || !scripts->GetLuaFunction(kFunction)) return;
  scripts->CallFunction(kFunction, oneLevel == 0 ? Value::List{} : Value::List{oneLevel, twoLevel, pageIndex});
}

void OpenBigLibraryComponent::Start() {
  engine::EventListener::Get(Owner())->onClick += {this, &OpenBigLibraryComponent::OnClicked};
}

void OpenBigLibraryComponent::OnClicked(Ref<SceneObject>) {
  const std::vector<std::string> parts = engine::Text::Split(helpID, ".");
  if (parts.size() != 3) return OpenBigLibrary(0, 0, 0);
  const auto first = engine::Text::ToInt(parts[0]);
  const auto second = engine::Text::ToInt(parts[1]);
  const auto page = engine::Text::ToInt(parts[2]);
  if (!first || !second || !page) return engine::Log::Error("the help id \"{}\" is not three numbers", helpID);
  OpenBigLibrary(*first, *second, *page);
}

void OpenBigLibraryComponent::Describe(engine::TypeInfo<OpenBigLibraryComponent>& type) { FIELDS(helpID); }

}  // namespace Tolvane
