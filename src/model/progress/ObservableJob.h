// Quests as the server keeps them: finished ones, and those under way.
#pragma once

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace achievemod {
class Job;
class MetaInfo;
}  // namespace achievemod

namespace Tolvane::Mirel::Data::Entity {

class ObservableJob : public PropertyChangeedObservable {
 public:
  ObservableJob() = default;
  ObservableJob(int64_t id, int status, int valid, int type, bool guide);
  void Update(const achievemod::Job& content);  // tells only what is new

  KEPT(int64_t, ID);
  int Type() const { return typeID_; }
  PUBLISHED(int, Status);  // 0: its reward waits
  KEPT(int, Valid);
  PUBLISHED(bool, Guide);  // the player has been led to it

  static void Describe(engine::TypeInfo<ObservableJob>& type);

 private:
  int typeID_ = 0;
};

class ObservableMetaInfo : public PropertyChangeedObservable {
 public:
  ObservableMetaInfo() = default;
  ObservableMetaInfo(int64_t jobID, int dailyOrTotal, int typeID, int meta);
  void Update(const achievemod::MetaInfo& content);  // tells only what is new

  KEPT(int64_t, JobID);
  KEPT(int, DailyOrTotal);
  KEPT(int, TypeID);
  PUBLISHED(int, Meta);  // how far it is

  static void Describe(engine::TypeInfo<ObservableMetaInfo>& type);
};

struct FavQuest {  // a servant's own quest, as it stands
  int64_t ID = 0;
  int Status = 0;
  int Meta = 0;

  static void Describe(engine::TypeInfo<FavQuest>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
