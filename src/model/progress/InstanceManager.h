// An older list of the lobby's view models. Screens find those of others by ViewModelContainer::Current().
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane {
class DrawSystemManagerViewModel;
class ExpeditionManagerViewModel;
class MailSystemManagerViewModel;
class PurchaseSystemManagerViewModel;
class ServantListManagerViewModel;
class UserAchievementManagerViewModel;
class UserPackageManagerViewModel;
class UserPlayerManagerViewModel;
class UserProgressManagerViewModel;
class UserServantManagerViewModel;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

class AchievementDetail;
struct PackageDetail;
class ProgressDetail;

// Who makes one that lasts registers it. It stays its maker's: once it is gone, there is none.
class InstanceManager {
 public:
  static InstanceManager& GetInstance() { return engine::Services::Get<InstanceManager>(); }

#define REGISTERED(Type, Set, Get) \
 private:                          \
  Ref<Type> Get##Registered_;      \
                                   \
 public:                           \
  int Set(Ref<Type> origin) {      \
    Get##Registered_ = origin;     \
    return 0;                      \
  }                                \
  Ref<Type> Get() const { return Get##Registered_; }

  REGISTERED(ProgressDetail, SetProgressDetail, GetProgressDetail)
  REGISTERED(PackageDetail, SetPackageDetail, GetPackageDetail)
  REGISTERED(AchievementDetail, SetAchievementDetail, GetAchievementDetail)
  REGISTERED(UserServantManagerViewModel, SetUSMVM, GetUSMVM)
  REGISTERED(UserProgressManagerViewModel, SetUProMVM, GetUProMVM)
  REGISTERED(UserPackageManagerViewModel, SetUPacMVM, GetUPacMVM)
  REGISTERED(UserPlayerManagerViewModel, SetUPlaMVM, GetUPlaMVM)
  REGISTERED(PurchaseSystemManagerViewModel, SetPurchaseVM, GetPurchaseMVM)
  REGISTERED(DrawSystemManagerViewModel, SetDrawVM, GetDrawMVM)
  REGISTERED(MailSystemManagerViewModel, SetMailMVM, GetMailMVM)
  REGISTERED(UserAchievementManagerViewModel, SetAchieveMVM, GetAchieveMVM)
  REGISTERED(ExpeditionManagerViewModel, SetExpeditionVM, GetExpeditionMVM)
  REGISTERED(ServantListManagerViewModel, SetSvListVM, GetSvListVM)
#undef REGISTERED

  void init(Ref<AchievementDetail>, Ref<UserAchievementManagerViewModel>) {}  // nothing

  // The servants that were last chosen for a normal battle, by their ids
  std::vector<int64_t>& GetSelectedServantsForNormal() { return selectedServantsForNormal_; }
  void SetSelectedServantsForNormal(std::vector<int64_t> ids) { selectedServantsForNormal_ = std::move(ids); }

 private:
  std::vector<int64_t> selectedServantsForNormal_;
};

}  // namespace Tolvane::Mirel::Data::Entity
