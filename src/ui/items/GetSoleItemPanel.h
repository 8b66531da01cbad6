// Presents one newly acquired cosmetic, above the screen whose rewards wait for it.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class GetSoleItemPanel : public UIPanelSingle {
 public:
  static constexpr const char* PREFAB_PATH = "UI/Prefab/GetSoleItemPanel";

  static Ref<GetSoleItemPanel> GetInstance();  // created on first use in each scene; null without its template
  static bool IsPlayAnim(const LotteryLootData& loot);

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const LotteryLootData& loot, Function onClose);
  void ClosePanel(Function action) override;  // runs the opener's callback once
  Function BackAction() override { return {this, &GetSoleItemPanel::Close}; }

  Ref<SceneObject> lootContainer;
  Ref<ButtonEx> closeButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<GetSoleItemPanel>& type);

 private:
  void Close() { ClosePanel({}); }

  static Ref<GetSoleItemPanel> current_;
  Function onCloseEvent_;
};

}  // namespace Tolvane::Mirel::View::Panel
