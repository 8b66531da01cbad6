/*
 * Fills the card of one team place and draws the portraits that the rows of the servant list use
 * too. The setters for a servant all go through Fill, which hides every optional part and redraws
 * the rest, so whatever a setter adds must come after it. DrawPhoto then picks one of two widgets
 * by outfit: the default comes from the atlas with a configured offset, any other from the image
 * table. Taps lead to the servant list or, for a prescribed servant, to the preview, which uses
 * the ids stored by the last filling.
 */
#include "features/teams/selection/ServantPrefab.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantImage.h"
#include "core/UtilLog.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using namespace TeamTools;
using namespace Mirel::View::UIFrame;
using Mirel::View::Panel::SelectCardsController;

namespace {

constexpr int kDefaultOutfit = 1;
constexpr int kOutfitsPerServant = 100;  // in the ids of the image table
constexpr int kEnergyPerCell = 100;

// Falls back to the default outfit when the player does not have the servant.
int OwnOutfit(int64_t servantID) {
  const auto* own = SelectCardsData::GetObservableServant(servantID);
  return own ? own->CurrentImage() : kDefaultOutfit;
}

void DrawDefault(engine::TextureWidget& photo, int64_t servantID) {
  const TypeCsvServantClient* client = ServantClientOf(servantID);
  if (!client) return photo.SetPicture(nullptr);
  photo.SetPicture(AtlasPool::GetServantImage<engine::Texture>(client->image, kDefaultOutfit, AssetsType::Temp_1));
  // An x offset of 0 counts as not configured. The picture is already set by then, so the portrait
  // still appears, with its texture rectangle left as it was.
  if (client->offset_battle_x == 0) return UtilLog::LogError("{}未配置英灵选择出战立绘偏移", servantID);
  // The shown part of the texture grows with the widget's scale: 0.7 gives a share of 1, the whole
  // texture, and 0.35 gives half. The offsets are in hundredths, so 25 becomes 0.25.
  const Vec3 share = photo.Owner()->LocalScale() / ServantPrefab::PHOTO_SCALE_V;
  photo.SetUvRect({client->offset_battle_x / 100.0f, client->offset_battle_y / 100.0f, share.x, share.y});
}

void DrawOutfit(engine::TextureWidget& photo, int64_t servantID, int outfit) {
  const auto* row = NeededRow<TypeCsvServant>(&ManagerCsv::GetServant, servantID);
  // Image ids join both numbers: image_info 12 with outfit 3 gives 1203. The cast makes the
  // product 64 bits wide.
  const auto* image =
      row ? NeededRow(&ManagerCsv::GetServantImage, int64_t{row->image_info} * kOutfitsPerServant + outfit) : nullptr;
  // Clears the picture, so that a reused card does not go on showing the servant before.
  if (!image) return photo.SetPicture(nullptr);
  const std::string path = "UI/UIImage/Servant60/" + image->battle_pic;
  photo.SetPicture(AssetsManager::LoadResources<engine::Texture>(path, AssetsType::UIPrefab));
  photo.SetUvRect({0, 0, 1, 1});
}

}  // namespace

void ServantPrefab::Awake() {
  OnClick(Owner()->Get<ButtonEx>(), {this, &ServantPrefab::SwitchView});
  OnClick(PreviewButton(), {this, &ServantPrefab::OpenPreview});
  OnClick(lockBtn, {this, [] {}});
}

void ServantPrefab::SetNull() {
  id = 0;
  wpID = 0;
  for (const auto& part : {lockBg, servant, meracenaryIcon, challageIcon}) Hide(part);
  Show(nullIcon);
}

// Fill and SetNull hide the lock again, so this has to be called after them.
void ServantPrefab::SetLock() { Show(lockBg); }

void ServantPrefab::SetInfo(const Mirel::Data::Entity::ObservableSingleServant& own) {
  Fill(own.ServantCardID(), own.Level(), own.Rank(), own.Star(), own.CurrentImage());
}

void ServantPrefab::SetInfo(int64_t svCardID, int lv, int rankLv, int starLv, int64_t wpID, int serial) {
  this->wpID = wpID;
  // Hides challageIcon, which is why the icon is shown only afterwards.
  Fill(svCardID, lv, rankLv, starLv, serial);
  Show(challageIcon);
  SetKey(PreviewButton(), svCardID);
}

void ServantPrefab::SetExpeditionInfo(int64_t servantId, int lv, int rank, int star, int energy, bool isMercenary,
                                      int serial) {
  SetActivityInfo(servantId, lv, rank, star, energy, isMercenary, serial);
  // The bar is hidden by the Fill inside SetActivityInfo, so it can be shown only now. The
  // parameter hides the member, hence this->energy.
  Show(this->energy);
  Show(energyBg);
  SetServantEnergy(energy, this->energy);
}

void ServantPrefab::SetActivityInfo(int64_t servantId, int lv, int rank, int star, int, bool isMercenary, int serial) {
  // The player's own servant is looked up for the outfit worn now, and the passed serial is
  // dropped.
  Fill(servantId, lv, rank, star, isMercenary ? serial : OwnOutfit(servantId));
  Show(meracenaryIcon, isMercenary);
}

void ServantPrefab::Fill(int64_t svCardID, int lv, int rankLv, int starLv, int outfit) {
  id = svCardID;
  serial = outfit;
  SetKey(Owner()->Get<ButtonEx>(), id);
  for (const auto& part : {lockBg, nullIcon, servant, meracenaryIcon, challageIcon, energy, energyBg}) Hide(part);
  Show(servant);  // anew, so that its entrance plays again
  SetText(_Name, NicknameOf(id));
  SetText(_Level, std::to_string(lv));
  SetSpriteName(rank, UIUtil::GetServantRank(rankLv));
  for (int i = 0; i < star->ChildCount(); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(star, i), i < starLv ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
  SetPhoto(id, serial);
  SetUpImg(id);
}

void ServantPrefab::SetServantEnergy(int energy, Ref<SceneObject> bar) {
  UtilLog::Log("{}", energy);
  for (int i = 0; i < bar->ChildCount(); ++i) {
    // What is left for this cell after the earlier ones took 100 each. An energy of 230 gives 230,
    // 130, 30 and -70: two full cells, a half-transparent one and an invisible one. From 50 points
    // on a cell counts as full.
    const int points = energy - i * kEnergyPerCell;
    if (const auto cell = ChildAt<engine::Sprite>(bar, i))
      cell->SetAlpha(points <= 0 ? 0 : points < kEnergyPerCell / 2 ? 0.5f : 1);
  }
}

void ServantPrefab::DrawPhoto(Ref<engine::TextureWidget> photo, Ref<engine::TextureWidget> outfitPhoto, int64_t id,
                              int fashion) {
  Show(photo, fashion == kDefaultOutfit);
  Show(outfitPhoto, fashion != kDefaultOutfit);
  if (fashion == kDefaultOutfit) return DrawDefault(*photo, id);
  DrawOutfit(*outfitPhoto, id, fashion);
}

// Cards may be filled without a selection screen or before it has data; the mark is then hidden.
void ServantPrefab::SetUpImg(int64_t sid) {
  const auto& screen = SelectCardsController::current;
  Show(upImg, screen && screen->currentData && screen->currentData->IsSpecialUpSv(sid));
}

void ServantPrefab::SwitchView() {
  const auto& screen = SelectCardsController::current;
  // Without a screen or a mode there is no list to open, and the tap does nothing.
  if (!screen || !screen->currmode) return;
  UtilLog::Log("{}", NameOf(screen->currmode->GetModeType()));
  screen->InitSelectingView();
}

// The button has to stay the first child of challageIcon in the prefab; it is thus visible only on
// prescribed servants.
Ref<ButtonEx> ServantPrefab::PreviewButton() const { return ChildAt<ButtonEx>(challageIcon, 0); }

void ServantPrefab::OpenPreview() {
  auto preview = std::make_shared<Mirel::View::Panel::BattleServantPreviewUIData>(id, wpID, serial);
  GoTo(UISceneID::BATTLE_SERVANT_PREVIEW_SCENE, std::move(preview));
}

void ServantPrefab::Describe(engine::TypeInfo<ServantPrefab>& type) {
  FIELDS(servant, nullIcon, lockBg, energy, energyBg, star, challageIcon, meracenaryIcon);
  OPTIONALS(upImg);
  FIELDS(_Level, _Name, photo, speicalPhoto, rank, lockBtn);
}

}  // namespace Tolvane
