// How far the player is with one chapter.
#pragma once

#include <memory>
#include <vector>

#include "model/progress/ObservableSingleLevel.h"

namespace Tolvane::Mirel::Data::Entity {

struct SingleProgress;

class ObservableSingleChapter : public PropertyChangeedObservable {
 public:
  using LevelPtr = std::shared_ptr<ObservableSingleLevel>;

  ObservableSingleChapter() = default;
  ObservableSingleChapter(const SingleProgress& progress, bool isLock);
  void UpdateChapters(const SingleProgress& p);  // what the server says of it: it is open

  int64_t ID() const { return id_; }
  PUBLISHED(int, Count);  // battles in it today
  PUBLISHED(bool, IsLock);
  const std::vector<LevelPtr>& Levels() const { return levels_; }

  static void Describe(engine::TypeInfo<ObservableSingleChapter>& type);

 private:
  int64_t id_ = 0;
  std::vector<LevelPtr> levels_;
};

}  // namespace Tolvane::Mirel::Data::Entity
