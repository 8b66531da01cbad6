// What the reveals of a weapon and of its servant share: a large picture with light that plays in it, and the pieces
// that it turns into if the player has it already.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class RenderTexture;
class SpriteRenderer;
}  // namespace engine

namespace Tolvane::Mirel::View::Panel {

class UIMixWidget;
class UIPanelSingleContainer;

class RevealPanel : public UIPanelSingle {
 public:
  void ClosePanel(Function callback) override;  // also runs onCloseEvent, once for each opening
  Function BackAction() override { return {this, &RevealPanel::Close}; }
  void AddConfigItem() override { btnList.push_back(closeButton); }

  // Each of these materials fits the picture.
  Asset<engine::Material> dissolveMat, defaultSpriteMat;
  Ref<UIMixWidget> photoDepthControl;       // holds the picture and the light
  Ref<engine::SpriteRenderer> photo, soul;  // the light is a copy of the picture, lit by what soulEffCamera sees
  Ref<engine::Camera> soulEffCamera;        // draws into soulEffRT while the panel is active
  Asset<engine::RenderTexture> soulEffRT;
  Ref<ButtonEx> closeButton;
  Ref<engine::Label> debrisLabel;
  Ref<UIPanelSingleContainer> debrisContainer;
  Function onCloseEvent;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<RevealPanel>& type);

 protected:
  static constexpr int kAboveTheInterface = 3;  // the sorting order of its particles

  // For a panel that is a screen of its own: presents its record, and leaves the screen afterwards.
  void OpenAsScreen(UIDataPtr data, int screenID);
  virtual void OpenPanel(const LotteryLootData& loot, Function onClose) = 0;
  using UIPanelSingle::OpenPanel;

  void SetPicture(Asset<engine::Texture> picture);  // without one, the present one stays
  void SetPhotoMaterial(const Asset<engine::Material>& material);
  void ShowPieces(const std::vector<LotteryLootData>& pieces);
  void SetParameter(const char* name, bool value);  // of the panel's animator
  static std::string WeaponPicture(const std::string& image) { return "UI/UIImage/Weapon00/" + image; }
  static AssetsManager::AssetsType PictureType();

 private:
  void Close() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
