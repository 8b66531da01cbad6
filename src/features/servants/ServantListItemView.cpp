#include "features/servants/ServantListItemView.h"

#include "assets/AtlasPool.h"
#include "config/Constants.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/servants/ServantIcons.h"
#include "features/servants/ServantListPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/Allowed.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace ScreenTools;
using ListPanel = Mirel::View::Panel::ServantListPanelController;

namespace {

constexpr float kWeaponScale = 0.6f;
constexpr Color kLockedTint = Kit::Rgb(0x646464);

ObservableSingleServant* RecordOf(int64_t servant) {
  return CurrentUser().GetServantInfo().GetObservableServantsByID(servant);
}

bool HasSomethingToDo(int64_t servant) {
  using Rules = ServantInfoHelper;
  return IsAllowed(Rules::CanAddServantStar(servant)) || IsAllowed(Rules::CanRankUp(servant)) ||
         Rules::CanReceiveFavQuest(servant) || Rules::HaveServantImageFavReward(servant) ||
         Rules::HaveServantImage(servant);
}

}  // namespace

void ServantListItemView::Awake() { OnClick(Owner()->Get<ButtonEx>(), {this, &ServantListItemView::ServantClick}); }

// A view hears the present values when it binds, before GetSortNum has drawn the card once; those change nothing.
void ServantListItemView::Bind(ServantListItemViewModel& vm) {
  using Self = ServantListItemView;
  Watch(vm.Lv, {this, &Self::UpdateServantLevel});
  Watch(vm.Rank, {this, &Self::UpdateServantRank});
  Watch(vm.Star, {this, &Self::UpdateServantStar});
  Watch(vm.WeaponLevel, {this, &Self::UpdateWeaponLevel});
  Watch(vm.Fashion, [this](int) { ReDrwaServantImage(); });
  Watch(vm.isExist, [this](bool) { RedrawAndSort(); });
  for (const auto& weapon : vm.Weapons()) {
    Watch(weapon.canPromote, [this](bool) { Redraw(); });
    Watch(weapon.canCompose, [this](bool) {
      if (!Model().isExist) RedrawAndSort();
    });
  }
}

void ServantListItemView::RedrawAndSort() {
  if (!isDrawn_) return;
  Redraw();
  if (ListPanel::current) ListPanel::current->FreshGrid();
}

void ServantListItemView::Redraw() {
  if (!isDrawn_) return;
  const auto& servant = Model();
  if (servant.isExist) return SetServantInfo();
  GetWpBySv(servant.ServantID) != 0 ? SetCanServantInfo() : SetNotServantInfo();
}

int ServantListItemView::GetSortNum() {
  const auto& servant = Model();
  Scale(Owner(), 1);
  SetKey(Owner()->Get<ButtonEx>(), servant.ServantID);
  SetText(servant_name, servant.Info->Name());
  isDrawn_ = true;
  ReDrwaServantImage();
  UpdateWeaponLevel(servant.WeaponLevel);
  Redraw();
  return sortNum;
}

// The three states

void ServantListItemView::SetServantInfo() {
  const auto& servant = Model();
  const bool isNew = ServantInfoHelper::IsNewServant(servant.ServantID);
  Show(newSprite, isNew);
  if (!isNew) Show(point, HasSomethingToDo(servant.ServantID));
  Draw(State::HAVESERVANT);
  UpdateServantLevel(servant.Lv);
  UpdateServantRank(servant.Rank);
  UpdateServantStar(servant.Star);
}

void ServantListItemView::SetCanServantInfo() {
  Hide(newSprite);
  Hide(point);
  Draw(State::CANHAVENSERVANT);
}

void ServantListItemView::SetNotServantInfo() {
  Hide(newSprite);
  Hide(point);
  Draw(State::HAVENOTSERVANT);
}

void ServantListItemView::Draw(State state) {
  servantState = state;
  sortNum = static_cast<int>(state);
  Show(nothingBg, state == State::HAVENOTSERVANT);
  Show(canHaveBg, state == State::CANHAVENSERVANT);
  for (const auto& label : {servant_name, servant_level, weapon_level})
    SetTint(label, state == State::HAVENOTSERVANT ? Kit::kMist : Kit::kCream);
  for (const Part& detail : {Part(servant_level), Part(weapon_level), Part(Stars), Part(servant_rank)})
    Show(detail, state == State::HAVESERVANT);
  SetWeaponState();
}

// The weapons

void ServantListItemView::SetWeaponState() {
  GetWeaponRare();
  if (const auto button = Owner()->Get<ButtonEx>())
    button->btnType = servantState == State::HAVENOTSERVANT ? UIBtnType::Empty : UIBtnType::servant_list_selects;
}

void ServantListItemView::GetWeaponRare() {
  auto& servant = Model();
  ObservableSingleServant* record = RecordOf(servant.ServantID);
  const int count = record ? record->ServantWeapons().Count() : 0;
  const auto slots = servant.Weapons();
  for (int i = 0; i < std::ssize(weaponWidgets); ++i) {
    Show(weaponWidgets[i], i < count);
    if (i >= count) continue;
    if (weaponWidgets[i]->ChildCount() == 0) {
      if (!weaponIcon_) weaponIcon_ = AssetsManager::LoadResources(ServantWpIconInfo::kTemplate, AssetsType::UIPrefab);
      Scale(engine::AddChild(weaponWidgets[i], weaponIcon_), kWeaponScale);
    }
    const auto icon = ChildAt<ServantWpIconInfo>(weaponWidgets[i], 0);
    if (!icon) continue;
    const ObservableServantWeapon& weapon = *record->ServantWeapons()[i];
    const int64_t id = weapon.WeaponCardID();
    const auto isPromotable = [id](const auto& slot) { return slot.id == id && slot.canPromote; };
    icon->SetWpIconInfo(id, weapon.WaponSpellPromoteLv(), weapon.WpCurSkin(), weapon.IsUnLock(),
                        IsAllowed(ServantInfoHelper::CanComposeWeapon(id)), std::ranges::any_of(slots, isPromotable));
  }
}

int64_t ServantListItemView::GetWpBySv(int64_t id) {
  ObservableSingleServant* record = RecordOf(id);
  if (!record) return 0;
  for (const auto& weapon : record->ServantWeapons()) {
    if (IsAllowed(ServantInfoHelper::CanComposeWeapon(weapon->WeaponCardID()))) return weapon->WeaponCardID();
  }
  return 0;
}

// Labels and pictures

void ServantListItemView::UpdateServantLevel(int level) { SetText(servant_level, std::to_string(level)); }
void ServantListItemView::UpdateWeaponLevel(int level) { SetText(weapon_level, std::to_string(level)); }
void ServantListItemView::UpdateServantRank(int rank) { SetSpriteName(servant_rank, UIUtil::GetSpriteForRank(rank)); }

void ServantListItemView::UpdateServantStar(int stars) {
  const int most = std::min(Constants::Number("CHARACTER_MAX_STAR"), Stars ? Stars->ChildCount() : 0);
  for (int i = 0; i < most; ++i)
    SetSpriteName(ChildAt<engine::Sprite>(Stars, i), i < stars ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
}

void ServantListItemView::ReDrwaServantImage() {
  if (!isDrawn_ || !servant_image) return;
  const std::string& picture = Model().Info->Icon();
  servant_image->SetSheet(AtlasPool::getInstance().getAtlast(picture, Model().Fashion));
  servant_image->SetSpriteName(picture);
}

// A tap

void ServantListItemView::ServantClick() {
  const int64_t id = Model().ServantID;
  const Ref<ListPanel> list = ListPanel::current;
  if (!list) return;
  list->currentServantID = id;
  switch (servantState) {
    case State::HAVENOTSERVANT:
      return list->SelectServantPreview(id);
    case State::HAVESERVANT:
      list->SelectServantDevelop(id);
      if (ServantInfoHelper::IsNewServant(id)) ServantInfoHelper::SetServantNotNew(id);
      return;
    case State::CANHAVENSERVANT:
      UtilLog::Log("compose servant {}", id);
      const int64_t weapon = GetWpBySv(id);
      return weapon != 0 ? list->ComposeWp(id, weapon) : UtilLog::LogError("wpID=0");
  }
}

// Large weapons

void ServantListItemView::SetIcon(int index, const TypeCsvServantWeapon& row, ObservableSingleServant& servant) {
  if (index < 0 || index >= std::ssize(icons)) return;
  const Ref<SceneObject>& slot = icons[index];
  const auto badge = ChildAt<engine::Sprite>(slot, 0), picture = ChildAt<engine::Sprite>(slot, 1),
             kind = ChildAt<engine::Sprite>(slot, 2);
  Show(picture);
  Show(kind);
  for (const auto& weapon : servant.ServantWeapons()) {
    if (weapon->WeaponCardID() != row.ID) continue;
    const bool isOwned = weapon->IsUnLock();
    for (const auto& sprite : {slot->Get<engine::Sprite>(), picture, kind})
      SetTint(sprite, isOwned ? Kit::kWhite : kLockedTint);
    SetIconInfo(slot, row, servant);
    Show(badge, !isOwned);
    if (!isOwned)
      SetSpriteName(badge, IsAllowed(ServantInfoHelper::CanComposeWeapon(row.ID)) ? "Icon_Synthesis_S" : "Icon_Lock_S");
  }
}

void ServantListItemView::SetIconInfo(Ref<SceneObject> slot, const TypeCsvServantWeapon& row,
                                      ObservableSingleServant& servant) {
  const auto& weapons = servant.ServantWeapons();
  const auto weapon = std::ranges::find(weapons, row.ID, [](const auto& each) { return each->WeaponCardID(); });
  const int promoteLevel = weapon != weapons.end() ? (*weapon)->WaponSpellPromoteLv() : 0;
  SetSpriteName(slot->Get<engine::Sprite>(), UIUtil::GetWeaponRare(row.weapon_rare));
  ScreenTools::SetIcon(ChildAt<engine::Sprite>(slot, 1), WeaponSprites::InSkin(row.weapon_icon, promoteLevel));
  SetSpriteName(ChildAt<engine::Sprite>(slot, 2), WeaponSprites::Type(row.weapon_type, promoteLevel));
}

void ServantListItemView::Describe(engine::TypeInfo<ServantListItemView>& type) {
  FIELDS(servant_image, servant_name, servant_level, servant_rank, weapon_level, canHaveBg, nothingBg, Stars, point,
         newSprite, weaponWidgets);
  OPTIONALS(icons);
}

}  // namespace Tolvane
