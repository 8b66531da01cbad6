#include "features/servants/ServantIcons.h"

#include "assets/AtlasPool.h"
#include "battle/skills/targets/Utils.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

constexpr int kPromoted = 2;
constexpr int kStrips = 4;
constexpr int kArrangedStars = 5;

constexpr Color Rgb(float r, float g, float b) { return {r / 255, g / 255, b / 255, 1}; }
constexpr Color kWhite = Rgb(255, 255, 255), kLocked = Rgb(100, 100, 100);
constexpr Color kTierColors[] = {kWhite, Rgb(135, 255, 105), Rgb(85, 165, 255), Rgb(255, 100, 235), Rgb(255, 215, 85)};

// By the number of stars.
constexpr Vec2 kStarPlaces[kArrangedStars][kArrangedStars] = {
    {{0, 0}},
    {{10, 5}, {-10, 5}},
    {{0, 0}, {23, 7}, {-23, 7}},
    {{-10, 5}, {10, 5}, {-30, 13}, {30, 13}},
    {{0, 1}, {-23, 7}, {23, 7}, {-42, 20}, {42, 20}},
};

}  // namespace

std::string WeaponSprites::Type(int weaponType, int promoteLevel) {
  return UIUtil::GetWeaponType(weaponType) + (promoteLevel == kPromoted ? "_S" : "");
}

std::string WeaponSprites::InSkin(const std::string& picture, int skin) {
  return skin == kPromoted ? picture + Mirel::View::Panel::UITool::GetWeaponSuffix(skin) : picture;
}

// The servant

void ServantIconInfo::SetIconInfo(int64_t servantID, int rank, int star, int serial) {
  const TypeCsvServantClient* client = ServantClientOf(servantID);
  Show(SVIcon, client);
  if (client) {
    SVIcon->SetSheet(AtlasPool::getInstance().getAtlast(client->head, serial));
    SVIcon->SetSpriteName(client->head);
  }
  SetSpriteName(SVRankBg, UIUtil::SetRankSprite(rank));
  SetRank(rank);
  SetStar(star);
}

void ServantIconInfo::SetRank(int rank) {
  const int strips = Utils::GetRankStripNum(rank);
  Show(this->rank, strips > 0);
  if (strips == 0) return;
  const int tier = UIUtil::GetSpriteColorRank(rank);
  for (int i = 0; i < kStrips; ++i) {
    const auto strip = ChildAt<engine::Sprite>(this->rank, i);
    Show(strip, i < strips);
    if (strip && tier >= 1 && tier <= std::ssize(kTierColors)) strip->SetTint(kTierColors[tier - 1]);
  }
}

void ServantIconInfo::SetStar(int stars) {
  const int shown = std::min(stars, Constants::Number("CHARACTER_MAX_STAR"));
  for (int i = 0; i < star->ChildCount(); ++i) Show(star->Child(i), i < shown);
  const int arranged = std::min(shown, kArrangedStars);
  for (int i = 0; i < arranged; ++i) Place(star->Child(i), kStarPlaces[arranged - 1][i]);
}

void ServantIconInfo::Describe(engine::TypeInfo<ServantIconInfo>& type) {
  FIELDS(star, rank, SVIcon, SVRankBg);
  METHODS(SetIconInfo);
}

// The weapon

void ServantWpIconInfo::Awake() {
  ScreenTools::OnClick(btn, {this, [this] { delegateBtnClick.CallGuarded(wID); }});
}

void ServantWpIconInfo::SetWpIconInfo() {
  wID = 0;
  SetSpriteName(WPRankBg, "Weapon_Qulity_Empty");
  for (const auto& sprite : {WPIcon, WPType, WPRare, LockSprite, remindImg}) Hide(sprite);
  Hide(btn);
  Hide(selecWpIcon);
}

void ServantWpIconInfo::SetWpIconInfo(int64_t wID, int promoteLevel, int skin) {
  Draw(wID, promoteLevel, skin);
  Hide(LockSprite);
  Hide(btn);
}

void ServantWpIconInfo::SetWpIconInfo(int64_t wID, int promoteLevel, int skin, bool unLock) {
  Draw(wID, promoteLevel, skin);
  SetIsLock(unLock);
}

void ServantWpIconInfo::SetWpIconInfo(int64_t wID, int promoteLevel, int skin, bool unLock, bool canCompose,
                                      bool canPromote) {
  SetWpIconInfo(wID, promoteLevel, skin, unLock);
  if (canCompose) SetSpriteName(LockSprite, "Icon_Synthesis_S");
  Hide(btn);
  Show(remindImg, canPromote);
}

void ServantWpIconInfo::Draw(int64_t weaponID, int promoteLevel, int skin) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weaponID);
  if (!row) return SetWpIconInfo();
  wID = weaponID;
  for (const auto& sprite : {WPIcon, WPType, WPRare}) Show(sprite);
  SetSpriteName(WPType, WeaponSprites::Type(row->weapon_type, promoteLevel));
  SetIcon(WPIcon, WeaponSprites::InSkin(row->weapon_icon, skin));
  SetSpriteName(WPRankBg, "Weapon_Qulity_No_Possess");
  quality_ = QualityTint(row->weapon_rare + 1);  // R, SR and SSR take the three highest colours
  FitSprite(WPRare, UIUtil::GetWeaponRareSR(row->weapon_rare));
  Hide(selecWpIcon);
  Hide(remindImg);
}

void ServantWpIconInfo::SetIsLock(bool unlock) {
  Show(LockSprite, !unlock);
  SetSpriteName(LockSprite, "Icon_Lock_S");
  const Color light = unlock ? kWhite : kLocked;
  for (const auto& sprite : {WPIcon, WPType, WPRare}) sprite->SetTint(light);
  WPRankBg->SetTint({quality_.r * light.r, quality_.g * light.g, quality_.b * light.b, 1});
  if (!unlock) wID = 0;
}

void ServantWpIconInfo::Describe(engine::TypeInfo<ServantWpIconInfo>& type) {
  FIELDS(WPIcon, WPRankBg, WPType, WPRare, LockSprite);
  OPTIONALS(remindImg);
  FIELDS(selecWpIcon, btn);
}

}  // namespace Tolvane
