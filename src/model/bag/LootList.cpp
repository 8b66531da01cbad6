#include "model/bag/LootList.h"

#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

int Narrow(int64_t number) {
  if (!std::in_range<int>(number)) throw std::out_of_range(fmt::format("a reward of {} does not fit", number));
  return static_cast<int>(number);
}

// Sums run over from the highest number to the lowest.
template <class T>
void Add(T& sum, std::type_identity_t<T> more) {
  using Wrapping = std::make_unsigned_t<T>;
  sum = static_cast<T>(static_cast<Wrapping>(sum) + static_cast<Wrapping>(more));
}

// What an entry of a kind adds, and where.
using Loot = lootmod::LootObject;
template <auto sum>
void Amount(LootList& list, const Loot& loot) {
  Add(list.*sum, loot.value());
}
template <auto sum>
void SmallAmount(LootList& list, const Loot& loot) {
  Add(list.*sum, Narrow(loot.value()));
}
template <auto counts>
void Count(LootList& list, const Loot& loot) {
  Add((list.*counts)[loot.id()], Narrow(loot.num()));
}
template <auto ids>
void Id(LootList& list, const Loot& loot) {
  (list.*ids).push_back(loot.id());
}
template <auto ids>
void IdInValue(LootList& list, const Loot& loot) {
  (list.*ids).push_back(loot.value());
}
template <auto entries>
void IdAndValue(LootList& list, const Loot& loot) {
  (list.*entries).push_back({loot.id(), Narrow(loot.value())});
}
void NothingYet(LootList&, const Loot&) { UtilLog::LogError("待增加符文掉落处理"); }

using Kind = GlobalEnum::ResType;
constexpr struct Adder {
  Kind kind;
  void (*add)(LootList&, const Loot&);
} kAdders[] = {
    {Kind::Item, Count<&LootList::LootItemsDict>},
    {Kind::Equip, Count<&LootList::LootSvEquipDict>},

    {Kind::Servant, Id<&LootList::LootSvCardIDList>},
    {Kind::Weapon, Id<&LootList::LootSvWeaponDict>},
    {Kind::Fashion, Id<&LootList::LootFashionList>},
    {Kind::MonthCard, Id<&LootList::LootMonthCardList>},
    {Kind::Avatar, IdInValue<&LootList::LootHeadList>},
    {Kind::AvatarFrame, IdInValue<&LootList::LootHeadFrameList>},
    {Kind::Title, IdInValue<&LootList::LootTitleList>},
    {Kind::CharacterGesture, IdInValue<&LootList::LootCharactorGestureList>},
    {Kind::ServantDisplayGesture, IdInValue<&LootList::LootSvDisplayGestureList>},
    {Kind::ServantStandPaint, IdAndValue<&LootList::LootServantImageList>},
    {Kind::ServantWeaponFashion, IdAndValue<&LootList::LootSvWeaponFashionList>},
    {Kind::ServantFavor, IdAndValue<&LootList::FavInc>},

    {Kind::RoleExp, Amount<&LootList::PlayerExpInc>},
    {Kind::ServantExp, Amount<&LootList::ServantExpInc>},
    {Kind::Stamina, Amount<&LootList::LootStaminaInc>},
    {Kind::ActivityStamina, Amount<&LootList::LootActivityStaminaInc>},
    {Kind::Gold, Amount<&LootList::GoldInc>},
    {Kind::Diamond, Amount<&LootList::RmbInc>},
    {Kind::RealDiamond, Amount<&LootList::RealRmbInc>},
    {Kind::StoryCurrency, SmallAmount<&LootList::StoryInc>},
    {Kind::ActivityStoryCurrency, SmallAmount<&LootList::ActivityStoryInc>},
    {Kind::DrawCurrency, SmallAmount<&LootList::DrawCurrencyInc>},
    {Kind::Csc, SmallAmount<&LootList::CscInc>},
    {Kind::VC_Red, SmallAmount<&LootList::RedInc>},
    {Kind::VC_Yellow, SmallAmount<&LootList::YellowInc>},
    {Kind::VC_Green, SmallAmount<&LootList::GreenInc>},
    {Kind::VC_Blue, SmallAmount<&LootList::BlueInc>},
    {Kind::Guild, SmallAmount<&LootList::LootGuildInc>},
    {Kind::GuildVitality, SmallAmount<&LootList::LootGuildvitalityInc>},
    {Kind::VipExp, SmallAmount<&LootList::VipExp>},
    {Kind::VipPoint, SmallAmount<&LootList::VipPoint>},

    {Kind::Rune, NothingYet},
};

}  // namespace

void LootList::Parse(const LootObjects& lootList) {
  for (const Loot& loot : lootList) {
    Narrow(loot.num());  // refuses the entry, also where its kind has no count
    const auto* adder = std::ranges::find(kAdders, static_cast<Kind>(loot.type()), &Adder::kind);
    if (adder != std::end(kAdders)) adder->add(*this, loot);
  }
}

void LootList::Describe(engine::TypeInfo<LootList>& type) {
  FIELDS(PlayerExpInc, ServantExpInc, LootStaminaInc, LootActivityStaminaInc, GoldInc, RmbInc, RealRmbInc,
         DrawCurrencyInc, StoryInc, ActivityStoryInc, CscInc, RedInc, YellowInc, GreenInc, BlueInc, LootGuildInc,
         LootGuildvitalityInc, VipExp, VipPoint, LootSvCardIDList, LootSvWeaponDict, LootFashionList, LootMonthCardList,
         LootHeadList, LootHeadFrameList, LootTitleList, LootCharactorGestureList, LootSvDisplayGestureList);
  type.Constructor<>();
  METHODS(Parse, Reset);
}

}  // namespace Tolvane::Mirel::Data::Entity
