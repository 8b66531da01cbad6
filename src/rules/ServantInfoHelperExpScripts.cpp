// Feeding, for scripts.
#include "engine/types/TypeInfo.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Rules = ServantInfoHelper;

// A script hands over the records that it holds, and then finds in them what has changed.

template <class Record>
Record& Given(const std::shared_ptr<Record>& record) {
  if (!record) throw std::invalid_argument("there is nothing to feed, or nothing to feed it with");
  return *record;
}

template <auto feed, class Preview, class Item>
auto Feed(std::shared_ptr<Preview> preview, std::shared_ptr<Item> item, int num) {
  return feed(Given(preview), Given(item), num);
}

using Preview = std::shared_ptr<WeaponDevelopInfo>;
using Item = std::shared_ptr<WeaponExpItemInfo>;

std::string TryAdd(int64_t servant, int level, int64_t exp, Preview preview, Item item, int num, bool needWarning,
                   Delegate<void(Value, Item)> refresh, Value cell) {
  Given(preview);
  Given(item);
  return Rules::TryAddWeaponExpFake(servant, level, exp, preview, item, num, needWarning,
                                    [=](const auto&, const auto&) { refresh(cell, item); }, {});
}

}  // namespace

void ServantInfoHelper::DescribeExp(engine::TypeInfo<ServantInfoHelper>& type) {
  STATICS(GetWeaponExpLimit, CanAddWeaponExp);
  type.Static("TryAddWeaponExpFake", &TryAdd);
  type.Static("TryCancelWeaponExpFake", &Feed<&Rules::TryCancelWeaponExpFake, WeaponDevelopInfo, WeaponExpItemInfo>);
  type.Static("CheckSvWeaponExpNeedGold",
              &Feed<&Rules::CheckSvWeaponExpNeedGold, WeaponDevelopInfo, WeaponExpItemInfo>);
  type.Static("ChangeWeaponExpFake", &Feed<&Rules::ChangeWeaponExpFake, WeaponDevelopInfo, WeaponExpItemInfo>);
  STATICS(ChangeWeaponExp);
  type.Static("ChageServantExpFake", &Feed<&Rules::ChageServantExpFake, ExpDevelopInfo, SvExpItemInfo>);
}

}  // namespace Tolvane::Mirel::Data::Entity
