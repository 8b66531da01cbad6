#include "net/requests/WeaponRequests.h"

#include "proto/common_info.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Weapon) {
  using Ids = std::vector<int64_t>;
  using Nums = std::vector<int>;
  const auto done = Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }");
  const std::string told = "side data, success";
  Check({
      {Make<ServantWeaponCompose>(2001), "roleid=7&weapons=2001", done, told},
      {Make<ServantWeaponAddExp>(1001, Ids{3001}, Nums{5}, Ids{7001, 7002}, Nums{1, 2}),
       "roleid=7&servantcardids=1001&items=3001&itemnums=5&equips=7001|7002&equipnums=1|2", done, told},
      {Make<ServantWeaponAddExp>(1001, Ids{}, Nums{}, Ids{7001}, Nums{1}),
       "roleid=7&servantcardids=1001&items=&itemnums=&equips=7001&equipnums=1", done, told},
      {Make<ServantWeaponSpellPromote>(2001), "roleid=7&weapons=2001", done, told},
      {Make<ServantSwitchWeaponSkin>(2001, 2), "roleid=7&weapons=2001&skin=2", done, told},
      {Make<ServantWeaponPromote>(2001), "roleid=7&weapons=2001", done, told},
      {Make<FashionCompose>(41), "roleid=7&fashioncardid=41", done, told},
      {Make<FashionUpdateRune>(41, "1|2"), "roleid=7&fashioncardid=41&runes=1|2", done, told},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
