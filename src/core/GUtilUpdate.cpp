#include "core/GUtilUpdate.h"

#include <cmath>

#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/time/Clock.h"

namespace Tolvane {
namespace {

struct Schedule {
  std::vector<GUtilUpdate::Registration> updateData;  // in order of registration
  Ref<GUtilUpdate> controll;
  double lookedAt = 0;  // the game clock when the last pass was done: what is registered in a pass began before it
};
Schedule& TheSchedule() { return engine::Services::Get<Schedule>(); }

}  // namespace

GUtilUpdate::Registration GUtilUpdate::addUpdate(Function function, bool isPauseControl) {
  return Add({std::move(function), isPauseControl, 0, 0, 0});
}

GUtilUpdate::Registration GUtilUpdate::addUpdateDelat(Function function, double delat, bool isPauseControl) {
  return Add({std::move(function), isPauseControl, 0, delat, 0});
}

GUtilUpdate::Registration GUtilUpdate::addUpdateCount(Function function, int count, bool isPauseControl, double delat) {
  return Add({std::move(function), isPauseControl, 0, delat, count});
}

GUtilUpdate::Registration GUtilUpdate::addUpdateTime(Function function, double time, bool isPauseControl,
                                                     double delat) {
  return Add({std::move(function), isPauseControl, time, delat, 0});
}

GUtilUpdate::Registration GUtilUpdate::Add(GUtilUpdateData data) {
  init();
  removeHasEvent(data.function());
  data.lookedAt_ = TheSchedule().lookedAt;
  return TheSchedule().updateData.emplace_back(std::make_shared<GUtilUpdateData>(std::move(data)));
}

void GUtilUpdate::removeHasEvent(const Function& function) {
  std::erase_if(TheSchedule().updateData, [&](const Registration& each) { return each->function() == function; });
}

void GUtilUpdate::removeHasEventAll() {
  TheSchedule().updateData.clear();
  GUtilListener::reset();
}

void GUtilUpdate::init() {
  if (TheSchedule().controll) return;
  Ref<SceneObject> object = SceneObject::Create("_GUtilUpdate");
  object->KeepAcrossScenes();
  TheSchedule().controll = object->Add<GUtilUpdate>();
}

// The clocks as a pass sees them: read once for all, idle registrations cost next to nothing.
struct GUtilUpdateData::Clocks {
  double game = GUtilTime::gameTime(), server = GUtilTime::serverTime();
};

// Goes by position: where a call takes out registrations before or at its own, the one that moves up is called in the
// next pass only.
void GUtilUpdate::Update() {
  GUtilTime::SetGameTime(GUtilTime::gameTime() + engine::Time::Delta());
  GUtilUpdateData::Clocks clocks;
  auto& list = TheSchedule().updateData;
  for (size_t i = 0; i < list.size();) {
    bool due = list[i]->isCanCall(clocks);
    list[i]->lookedAt_ = clocks.game;
    if (due) {
      Registration(list[i])->done(clocks);  // kept, for it may take itself out
      clocks = {};                          // and set them
      if (i >= list.size()) break;
    }
    if (list[i]->isCanRemove(clocks))
      list.erase(list.begin() + static_cast<ptrdiff_t>(i));
    else
      ++i;
  }
  TheSchedule().lookedAt = clocks.game;
}

GUtilUpdateData::GUtilUpdateData(Function function, bool isPauseControl, double time, double delat, int count)
    : function_(std::move(function)), isPauseControl_(isPauseControl), callDelat_(delat), callCount_(count) {
  createTimeStamp_ = lookedAt_ = Now({});
  if (time > 0) callTime_ = createTimeStamp_ + time;
}

double GUtilUpdateData::Now(const Clocks& clocks) const { return isPauseControl_ ? clocks.game : clocks.server; }

double GUtilUpdateData::Intervals(double clock) const {
  return std::floor((clock - createTimeStamp_ + engine::kTimeGrace) / callDelat_);
}

bool GUtilUpdateData::isCanCall(const Clocks& clocks) const {
  if (callCount_ > 0 && count_ >= callCount_) return false;
  if (callTime_ > 0 && Now(clocks) > callTime_ + engine::kTimeGrace) return false;
  if (callDelat_ <= 0) return true;
  if (isPauseControl_) return Intervals(clocks.game) != Intervals(lookedAt_);
  return Intervals(clocks.server) > count_;
}

bool GUtilUpdateData::isCanRemove(const Clocks& clocks) const {
  if (!function_) return true;
  if (callTime_ > 0 && Now(clocks) + engine::kTimeGrace >= callTime_) return true;
  return callCount_ > 0 && count_ >= callCount_;
}

void GUtilUpdateData::done(const Clocks& clocks) {
  ++count_;  // also when the call fails
  if (!isPauseControl_ && callDelat_ > 0) count_ = std::max<double>(callCount_, Intervals(clocks.server));
  try {
    function_();
  } catch (...) {
    UtilLog::LogCaught();
  }
}

}  // namespace Tolvane
