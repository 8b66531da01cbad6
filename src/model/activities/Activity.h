// The activities that run, and which of them change the draws.
#pragma once

#include <cstdint>
#include <vector>

namespace google::protobuf {
template <class Message>
class RepeatedPtrField;
}
namespace activitymod {
class ActivityInstanceProto;
}
namespace Tolvane {
struct TypeCsvActivity;
}

namespace Tolvane::Mirel::Data::Entity {

struct DrawActivityData {
  DrawActivityData() = default;
  DrawActivityData(int64_t drawBaseID, int64_t drawActivityEndTime);  // finds the row
  bool isDrawActivityOpen() const;                                    // up to and with its last second

  int64_t DrawBaseID = 0;
  int64_t DrawActivityEndTime = 0;                   // server seconds since 1970
  const TypeCsvActivity* CsvActivityData = nullptr;  // the first row of that activity; null: none
};

// All ids are those of activities; -1: none is open.
class Activity : public engine::Object {
 public:
  using Protos = google::protobuf::RepeatedPtrField<activitymod::ActivityInstanceProto>;

  Activity() = default;
  explicit Activity(const Protos& running);
  void setContent(const Activity& act);

  bool IsDrawActivityOpen() const;
  bool IsDrawActivityOpen(int64_t actID) const;
  bool IsFreeGold10DrawActivityOpen() const;
  bool IsFreeGold10DrawActivityOpen(int64_t actID) const;
  int64_t GetDrawActReplaceGoldDraw() const;
  int64_t GetDrawActReplaceDiamondDraw() const;
  int64_t GetDrawActFreeGoldTenDraw() const;

  // In the server's order
  std::vector<DrawActivityData> DrawActivityDatas, SpFree10GoldDrawActivityDatas;
  std::vector<int64_t> ActIds;  // of all that run

  static void Describe(engine::TypeInfo<Activity>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
