#include "model/progress/ObservableJob.h"

#include "engine/types/TypeInfo.h"
#include "proto/achievemod.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableJob::ObservableJob(int64_t id, int status, int valid, int type, bool guide)
    : ID_(id), Status_(status), Valid_(valid), Guide_(guide), typeID_(type) {}

void ObservableJob::Update(const achievemod::Job& content) {
  auto mine = std::tie(Status_, Valid_, Guide_);
  const auto given = std::tuple(content.status(), content.valid(), content.guide());
  if (mine == given) return;
  mine = given;
  SelfChange();
}

ObservableMetaInfo::ObservableMetaInfo(int64_t jobID, int dailyOrTotal, int typeID, int meta)
    : JobID_(jobID), DailyOrTotal_(dailyOrTotal), TypeID_(typeID), Meta_(meta) {}

void ObservableMetaInfo::Update(const achievemod::MetaInfo& content) {
  if (Meta_ != content.meta()) SetMeta(content.meta());
}

void ObservableJob::Describe(engine::TypeInfo<ObservableJob>& type) {
  using Self = ObservableJob;
  PROPERTY(ID);
  type.Property("Type", &Self::Type, nullptr);
  PROPERTY(Status);
  PROPERTY(Valid);
  PROPERTY(Guide);
}

void ObservableMetaInfo::Describe(engine::TypeInfo<ObservableMetaInfo>& type) {
  using Self = ObservableMetaInfo;
  PROPERTY(JobID);
  PROPERTY(DailyOrTotal);
  PROPERTY(TypeID);
  PROPERTY(Meta);
}

void FavQuest::Describe(engine::TypeInfo<FavQuest>& type) { FIELDS(ID, Status, Meta); }

}  // namespace Tolvane::Mirel::Data::Entity
