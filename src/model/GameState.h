// The short way to what nearly all game code reads. The caller includes the header of the class that it uses.
#pragma once

namespace Tolvane {

class ManagerCsv;
namespace Mirel::Data::Entity {
class ObservablePlayer;
class UserInfo;
}  // namespace Mirel::Data::Entity

ManagerCsv& GameTables();
Mirel::Data::Entity::UserInfo& CurrentUser();            // the root of the signed-in role's records
Mirel::Data::Entity::ObservablePlayer& CurrentPlayer();  // its level, stamina and currencies

}  // namespace Tolvane
