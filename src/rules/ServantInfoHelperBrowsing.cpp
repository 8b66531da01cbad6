// "New" marks, and stepping from one servant to the next.
#include "engine/core/Services.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

bool ServantInfoHelper::HaveNewServantImage(int64_t svId) {
  const ObservableSingleServant* servant = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(svId);
  return servant && std::ranges::any_of(servant->ServantImageList(), [&](const ServantImage& image) {
           return image.Unlock && IsNewServantImage(svId, image.Serial);
         });
}

void ServantInfoHelper::SetSvHaveNoNewImage(int64_t id) {
  ObservableSingleServant* servant = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(id);
  if (!servant) return;
  for (const ServantImage& image : std::vector(servant->ServantImageList())) {
    if (!image.Unlock) continue;
    SetServantImageNotNew(id, image.Serial);
    servant->SetServantImageNotNew(image.Serial);
  }
}

// Stepping

namespace {

struct Browsing {
  std::vector<int64_t> unLockList, lockList;
  int64_t currentPreviewSV = 0;
};
Browsing& State() { return engine::Services::Get<Browsing>(); }

// Round and round; from an id that is not in the list, forwards to the first and backwards to the last.
int64_t Neighbour(const std::vector<int64_t>& list, int64_t current, int by) {
  if (list.empty()) return current;
  auto place = std::ranges::find(list, current);
  ptrdiff_t at = (place == list.end() ? -1 : place - list.begin()) + by;
  if (at < 0) return list.back();
  return at < std::ssize(list) ? list[at] : list.front();
}

int64_t Seen(int64_t svId) {
  ServantInfoHelper::SetServantNotNew(svId);
  return svId;
}

}  // namespace

std::vector<int64_t>& ServantInfoHelper::SortedUnLockServants() { return State().unLockList; }
std::vector<int64_t>& ServantInfoHelper::SortedLockServants() { return State().lockList; }

int64_t ServantInfoHelper::GetPreUnLockServant(int64_t current) {
  return Seen(Neighbour(State().unLockList, current, -1));
}
int64_t ServantInfoHelper::GetNextUnLockServant(int64_t current) {
  return Seen(Neighbour(State().unLockList, current, 1));
}

int64_t ServantInfoHelper::CurrentPreviewSV() { return State().currentPreviewSV; }
void ServantInfoHelper::SetCurrentPreviewSV(int64_t svId) { State().currentPreviewSV = svId; }

int64_t ServantInfoHelper::GetPreLockServant() {
  return State().currentPreviewSV = Neighbour(State().lockList, State().currentPreviewSV, -1);
}
int64_t ServantInfoHelper::GetNextLockServant() {
  return State().currentPreviewSV = Neighbour(State().lockList, State().currentPreviewSV, 1);
}

std::vector<std::shared_ptr<ObservableSingleServant>> ServantInfoHelper::GetAllUnlockServant() {
  return UserInfo::GetInstance().GetServantInfo().GetAllUnlockSv();
}

void ServantInfoHelper::DescribeBrowsing(engine::TypeInfo<ServantInfoHelper>& type) {
  using Rules = ServantInfoHelper;
  STATICS(IsNewServant, SetServantNotNew, IsNewServantImage, SetServantImageNotNew, HaveNewServantImage,
          SetSvHaveNoNewImage, GetAllUnlockServant, SortedUnLockServants, SortedLockServants, GetPreUnLockServant,
          GetNextUnLockServant);
  type.Property("CurrentPreviewSV", &Rules::CurrentPreviewSV, &Rules::SetCurrentPreviewSV);
  STATICS(GetPreLockServant, GetNextLockServant);
}

}  // namespace Tolvane::Mirel::Data::Entity
