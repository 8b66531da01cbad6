#include "features/growth/reveals/RevealPanel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

std::string ItemName(int64_t itemID) {
  const TypeCsvItem* item = GameTables().GetItem(itemID);
  const TypeCsvItemClient* client = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
  return client ? GameTables().GetName(client->item_name) : "";
}

}  // namespace

void RevealPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &RevealPanel::Close});
}

void RevealPanel::OpenAsScreen(UIDataPtr data, int screenID) {
  const Function leave = [screenID] { UIFrame::UISceneManager::getInstance().Hide(static_cast<UISceneID>(screenID)); };
  if (const auto loot = std::dynamic_pointer_cast<LotteryLootData>(data)) return OpenPanel(*loot, leave);
  engine::Log::Error("{} was opened without a reward", Owner()->Name());
  HideOrDestroy();
}

void RevealPanel::ClosePanel(Function callback) {
  const bool wasOpen = isOpen;
  CancelCalls();
  UIPanelSingle::ClosePanel(std::move(callback));
  if (!wasOpen) return;
  std::exchange(onCloseEvent, {})();
  GC();
}

// The light

void RevealPanel::OnEnable() {
  UIPanelSingle::OnEnable();
  constexpr int kDepthBits = 24;
  soulEffRT = engine::RenderTexture::Temporary(engine::Screen::Width(), engine::Screen::Height(), kDepthBits);
  soulEffCamera->SetTarget(soulEffRT);
  soul->OwnMaterial()->SetTexture("_EffectTex", soulEffRT);
}

void RevealPanel::OnDisable() {
  soulEffCamera->SetTarget(nullptr);
  soul->OwnMaterial()->SetTexture("_EffectTex", nullptr);
  soulEffRT = nullptr;
  UIPanelSingle::OnDisable();
}

// The picture

void RevealPanel::SetPicture(Asset<engine::Texture> picture) {
  if (!picture) return;
  photo->SetPicture(picture);
  soul->SetPicture(std::move(picture));
}

void RevealPanel::SetPhotoMaterial(const Asset<engine::Material>& material) {
  photo->SetMaterials({material});
  photoDepthControl->UpdateChildrenDepth(true);
}

AssetsType RevealPanel::PictureType() {
  return AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_GetWeaponAndSvPanel : AssetsType::UIPrefab;
}

// The pieces

void RevealPanel::ShowPieces(const std::vector<LotteryLootData>& pieces) {
  std::string text = StaticText("分解为:");
  for (const LotteryLootData& piece : pieces)
    text += fmt::format("{} {}      ", ItemName(piece.rawID), CountText(piece.rawNum));
  SetText(debrisLabel, engine::Text::Trim(text));
  debrisContainer->Create(pieces);
}

void RevealPanel::SetParameter(const char* name, bool value) {
  if (m_Animator) m_Animator->SetBool(name, value);
}

void RevealPanel::Describe(engine::TypeInfo<RevealPanel>& type) {
  FIELDS(dissolveMat, defaultSpriteMat, photoDepthControl, photo, soul, soulEffCamera, closeButton, debrisLabel,
         debrisContainer);
}

}  // namespace Tolvane::Mirel::View::Panel
