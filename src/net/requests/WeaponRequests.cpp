#include "net/requests/WeaponRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

ServantWeaponCompose::ServantWeaponCompose(int64_t weapon)
    : GameRequest(30031, NetMsgType::svList, {{NetMsgField::weapons, weapon}}) {}

ServantWeaponAddExp::ServantWeaponAddExp(int64_t servant, const std::vector<int64_t>& items,
                                         const std::vector<int>& itemnums, const std::vector<int64_t>& equips,
                                         const std::vector<int>& equipnums)
    : GameRequest(30033, NetMsgType::svList,
                  {{NetMsgField::svcardids, servant},
                   {NetMsgField::items, items},
                   {NetMsgField::itemnums, itemnums},
                   {NetMsgField::equipids, equips},
                   {NetMsgField::equipnums, equipnums}}) {}

ServantWeaponSpellPromote::ServantWeaponSpellPromote(int64_t weapon)
    : GameRequest(30034, NetMsgType::svList, {{NetMsgField::weapons, weapon}}) {}

ServantSwitchWeaponSkin::ServantSwitchWeaponSkin(int64_t weapon, int skinIndex)
    : GameRequest(30018, NetMsgType::svList, {{NetMsgField::weapons, weapon}, {NetMsgField::skin, skinIndex}}) {}

ServantWeaponPromote::ServantWeaponPromote(int64_t weapon)
    : GameRequest(30032, NetMsgType::svList, {{NetMsgField::weapons, weapon}}) {}

FashionCompose::FashionCompose(int64_t fashionid)
    : GameRequest(30602, NetMsgType::unassign, {{NetMsgField::fashioncardid, fashionid}}) {}

FashionUpdateRune::FashionUpdateRune(int64_t fashionid, const std::string& runes)
    : GameRequest(30601, NetMsgType::unassign, {{NetMsgField::fashioncardid, fashionid}, {NetMsgField::runes, runes}}) {
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterWeaponRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<ServantWeaponCompose>();
  types.Add<ServantWeaponAddExp>();
  types.Add<ServantWeaponSpellPromote>();
  types.Add<ServantSwitchWeaponSkin>();
  types.Add<ServantWeaponPromote>();
  types.Add<FashionCompose>();
  types.Add<FashionUpdateRune>();
}

}  // namespace Tolvane
