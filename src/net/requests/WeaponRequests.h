// Requests of weapons and outfits.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Servants' weapons. Their senders change the records first.
class ServantWeaponCompose : public CommonRequest {
 public:
  explicit ServantWeaponCompose(int64_t weapon);
};
class ServantWeaponAddExp : public CommonRequest {
 public:
  ServantWeaponAddExp(int64_t servant, const std::vector<int64_t>& items, const std::vector<int>& itemnums,
                      const std::vector<int64_t>& equips, const std::vector<int>& equipnums);  // side by side
};
class ServantWeaponSpellPromote : public CommonRequest {
 public:
  explicit ServantWeaponSpellPromote(int64_t weapon);
};
class ServantSwitchWeaponSkin : public CommonRequest {
 public:
  ServantSwitchWeaponSkin(int64_t weapon, int skinIndex);  // from 1
};
class ServantWeaponPromote : public CommonRequest {  // nobody sends it
 public:
  explicit ServantWeaponPromote(int64_t weapon);
};

// The player's own outfits
class FashionCompose : public CommonRequest {
 public:
  explicit FashionCompose(int64_t fashionid);
};
class FashionUpdateRune : public CommonRequest {  // nobody sends it
 public:
  FashionUpdateRune(int64_t fashionid, const std::string& runes);
};

}  // namespace Tolvane::Mirel::Data::NetIO
