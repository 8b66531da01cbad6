#include "features/growth/reveals/GetServantAnimPanel.h"

#include "assets/AtlasPool.h"
#include "audio/CharacterVoice.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/render/Texture.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Typewriter.h"
#include "features/growth/reveals/PropertyRadar.h"
#include "features/login/UIShare.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Core::Manager::Audio;

void GetServantAnimPanel::OpenPanel(UIDataPtr data) {
  OpenAsScreen(std::move(data), static_cast<int>(UISceneID::GET_SERVANT_ANIMATE_SCENE));
}

void GetServantAnimPanel::OpenPanel(const LotteryLootData& loot, Function onClose) {
  const TypeCsvServantClient* servant = ServantClientOf(loot.svID);
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, loot.weaponID);
  if (!servant || !row) return onClose();
  UIPanelSingle::OpenPanel(UIDataPtr());
  onCloseEvent = std::move(onClose);
  Resume();
  Hide(fullScreenButton);
  fullScreenButton->onClick.Clear();
  ShowServant(*servant, loot.isSvFirstGet);
  ShowPieces(UITool::GetServantResolve(loot));
  ShowStyle(*servant);
  ShowWeapon(*row);
  SortParticles(Owner(), kAboveTheInterface);
  SetParameter("isFirstGet", loot.isSvFirstGet);
  PlayCV(loot.weaponID);
}

void GetServantAnimPanel::ShowServant(const TypeCsvServantClient& servant, bool isNew) {
  constexpr int kDefaultImage = 1;
  SetText(nameLabel, GameTables().GetName(servant.name));
  SetText(nameLabel2, GameTables().GetName(servant.name));
  SetText(desc, GameTables().GetName(servant.prologue));
  if (const auto typewriter = desc->Owner()->Get<engine::Typewriter>()) typewriter->SetEnabled(false);
  SetPhotoMaterial(fireBurnMat);
  SetPicture(AtlasPool::GetServantImage<engine::Texture>(servant.image, kDefaultImage, PictureType()));
  Show(descContainer, isNew);
  SetText(closeLabel, StaticText(isNew ? "WelcomeServant" : "Continue"));
}

void GetServantAnimPanel::ShowStyle(const TypeCsvServantClient& servant) {
  propertyRadar->Draw(servant);
  svAtkSlider->SetValue(StyleShareOf(servant));
  SetText(svAtkTypeLabel, UITool::GetServantStyle(servant.style));
}

void GetServantAnimPanel::ShowWeapon(const TypeCsvServantWeapon& row) {
  SetText(weaponName, GameTables().GetName(row.weapon_name));
  weapon->SetPicture(AssetsManager::LoadResources<engine::Texture>(WeaponPicture(row.weapon_image), PictureType()));
  FitSprite(weaponRank, UITool::GetWeaponRareIcon(row.weapon_rare, "Icon_Weapon_"));
  SetTint(weaponGround, QualityTint(row.weapon_rare + 1));
}

void GetServantAnimPanel::PlayCV(int64_t weaponID) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weaponID);
  if (!row) return UtilLog::LogError("武器id错误:{}", weaponID);
  const int index = UITool::GetWeaponIndex(weaponID);
  if (index != 1 && index != 2) return UtilLog::LogError("第{}把武器音效暂未支持。", index);
  using enum CharacterVoice::CVEventType;
  const auto line = index == 1 ? CV_TYPE_GAIN_WEAPON1 : CV_TYPE_GAIN_WEAPON2;
  CharacterVoice::GetInstance().PlayCV(row->servant_id, line, -1, -1, false, false);
}

// The clips' calls

void GetServantAnimPanel::AnimCallOpenDesc() {
  if (const auto scroll = desc->Owner()->GetInParents<engine::ScrollView>()) scroll->ResetPosition();
  const auto typewriter = desc->Owner()->Get<engine::Typewriter>();
  if (!typewriter) return;
  typewriter->SetEnabled(true);
  typewriter->Restart();
}

void GetServantAnimPanel::AnimCallWaitingCloseDesc() {
  Pause();
  Show(fullScreenButton);
  fullScreenButton->onClick.Clear();
  fullScreenButton->onClick.Add({this, &GetServantAnimPanel::GoOn});
}

void GetServantAnimPanel::GoOn() {
  fullScreenButton->onClick.Clear();
  Hide(fullScreenButton);
  Resume();
}

void GetServantAnimPanel::AnimCallCloseDesc() {
  if (UITool::CanShowShare()) UIShare::Show(UIShare::kAfterServant);
}

void GetServantAnimPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::A)) AnimCallOpenDesc();
}

void GetServantAnimPanel::Describe(engine::TypeInfo<GetServantAnimPanel>& type) {
  FIELDS(fireBurnMat, nameLabel, desc, descContainer, fullScreenButton, closeLabel, propertyRadar, weaponName,
         weaponRank, weaponGround, weapon, svAtkTypeLabel, svAtkSlider);
  OPTIONALS(nameLabel2);
  METHODS(AnimCallToPieces, AnimCallToNormal, AnimCallOpenDesc, AnimCallWaitingCloseDesc, AnimCallCloseDesc);
}

}  // namespace Tolvane::Mirel::View::Panel
