#include "features/growth/reveals/GetWeaponAnimPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "engine/animation/Animator.h"
#include "engine/render/Texture.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr float kGatherSR = 8, kGatherSSR = 9.57f;         // seconds until the weapon comes
constexpr float kResultDelay = 0.6f, kResultDelaySSR = 1;  // and from there to the result
constexpr const char* kWeaponSound = "99120100349";

const char* RaritySound(int rare) {
  if (rare == UITool::kRareSR) return "99120100347";
  if (rare == UITool::kRareSSR) return "99120100348";
  return rare > UITool::kRareSSR ? "" : "99120100344";
}

}  // namespace

void GetWeaponAnimPanel::Awake() {
  RevealPanel::Awake();
  OnClick(directShowResultButton, {this, &GetWeaponAnimPanel::DirectShowResult});
}

void GetWeaponAnimPanel::OpenPanel(UIDataPtr data) {
  OpenAsScreen(std::move(data), static_cast<int>(UISceneID::GET_WEAPON_ANIMATE_SCENE));
}

void GetWeaponAnimPanel::OpenPanel(const LotteryLootData& loot, Function onClose) {
  weaponTabelData = NeededRow(&ManagerCsv::GetServantWeapon, loot.weaponID);
  if (!weaponTabelData) return onClose();
  UIPanelSingle::OpenPanel(mData);
  onCloseEvent = std::move(onClose);
  SetPhotoMaterial(defaultSpriteMat);
  SetPicture(
      AssetsManager::LoadResources<engine::Texture>(WeaponPicture(weaponTabelData->weapon_image), PictureType()));
  SetText(nameLabel, GameTables().GetName(weaponTabelData->weapon_name));
  SetText(descLabel, GameTables().GetName(weaponTabelData->weapon_desc));
  ShowPieces(UITool::GetWeaponResolve(loot));
  SetParameter("isFirstGet", loot.isWeaponFirstGet);
  SetParameter("playResult", false);
  ShowRarity();
  GatherLight();
}

void GetWeaponAnimPanel::ShowRarity() {
  const std::string letters = UITool::GetRareStr(weaponTabelData->weapon_rare);
  for (const Ref<SceneObject>& holder : {rareIconEffect, rareEffect}) {
    for (const Ref<SceneObject>& each : holder->Children()) Show(each, each->Name() == letters);
  }
  SetSpriteName(Child<engine::Sprite>(rareIconEffect, letters + "/kind"),
                UITool::GetWeaponTypeIcon(weaponTabelData->weapon_type));
  SortParticles(rareIconEffect, kAboveTheInterface);
}

void GetWeaponAnimPanel::GatherLight() {
  for (const auto& part : {photoContent, rareIconEffect, rEffect1, srEffect1, srEffect2, ssrEffect1, ssrEffect2})
    Hide(part);
  Show(directShowResultButton);
  CancelCalls();
  switch (weaponTabelData->weapon_rare) {
    case UITool::kRareSR:
      Show(srEffect1);
      return CallLater("ShowSR", kGatherSR);
    case UITool::kRareSSR:
      Show(ssrEffect1);
      return CallLater("ShowSSR", kGatherSSR);
    default:  // all others come at once
      Show(rEffect1);
      return ShowWeapon();
  }
}

void GetWeaponAnimPanel::DirectShowResult() {
  Hide(srEffect1);
  Hide(ssrEffect1);
  ShowWeapon();
}

void GetWeaponAnimPanel::ShowWeapon() {
  if (!weaponTabelData) return;
  const int rare = weaponTabelData->weapon_rare;
  Hide(directShowResultButton);
  Show(srEffect2, rare == UITool::kRareSR);
  Show(ssrEffect2, rare == UITool::kRareSSR);
  Show(rareIconEffect);
  Show(photoContent);
  PlaySound(RaritySound(rare));
  PlaySound(kWeaponSound);
  PlayPhoto("ShowWeaponPhoto");
  CancelCalls();
  CallLater("PlayResult", rare == UITool::kRareSSR ? kResultDelaySSR : kResultDelay);
}

void GetWeaponAnimPanel::PlayResult() { SetParameter("playResult", true); }

void GetWeaponAnimPanel::AnimCallUpdatePhotoDepth() { photoDepthControl->UpdateChildrenDepth(true); }

void GetWeaponAnimPanel::AnimCallToPieces() {
  SetPhotoMaterial(dissolveMat);
  PlayPhoto("WeaponChangeToPieces");
}

void GetWeaponAnimPanel::PlayPhoto(const char* state) {
  if (const auto animator = photoContent->GetInChildren<engine::Animator>()) animator->Play(state);
}

void GetWeaponAnimPanel::Describe(engine::TypeInfo<GetWeaponAnimPanel>& type) {
  FIELDS(photoContent, directShowResultButton, nameLabel, descLabel, rareEffect, rareIconEffect, rEffect1, srEffect1,
         srEffect2, ssrEffect1, ssrEffect2);
  METHODS(DirectShowResult, ShowSR, ShowSSR, PlayResult, AnimCallUpdatePhotoDepth, AnimCallToPieces);
}

}  // namespace Tolvane::Mirel::View::Panel
