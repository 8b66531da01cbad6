// Presents a new outfit of a servant or of the keeper, above the screen that waits for it.
#pragma once

#include "config/RowTypes.h"
#include "model/bag/LotteryLootData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ServantGiftCloth;

class GetServantImagePanel : public UIPanelSingle {
 public:
  static constexpr const char* PREFAB_PATH = "UI/Prefab/GetServantImagePanel";
  static inline Ref<GetServantImagePanel> current;

  static Ref<GetServantImagePanel> GetInstance();  // created on first use; null without its template
  static bool IsPlayAnim(const LotteryLootData& loot);

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const LotteryLootData& loot, Function onClose);  // the servant's id, and the outfit's as its value
  void OpenPanel(const TypeCsvFashion& outfit, const std::string& effect);  // the keeper's
  void ClosePanel(Function callback) override;                              // runs the opener's callback once
  Function BackAction() override { return {this, &GetServantImagePanel::Close}; }

  Ref<ServantGiftCloth> servantGiftCloth;
  Ref<SceneObject> keeper;
  Ref<engine::TextureWidget> keeperPicture;
  Ref<ButtonEx> closeButton;
  Ref<engine::Label> nameLabel, descLabel;
  int64_t testID = 0;  // what the developers' key presents
  int testValue = 0;
  Function onCloseEvent;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GetServantImagePanel>& type);

 private:
  void Present(bool isKeeper, int64_t name, const std::string& text, Function onClose);
  void Close() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
