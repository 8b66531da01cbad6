/*
 * Keeps a list of calls due on game time and makes those whose moment has come. Step collects and
 * sorts the due ones by index before it calls any, because a called method may add to or cancel in
 * the same list. Cancelling only clears the target; the entry is erased at the start of the next
 * Step, so indices stay valid meanwhile.
 */
#include "engine/tasks/DelayedCalls.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/scene/Guard.h"
#include "engine/time/Clock.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

const TypeMember* FindMethod(const Component& target, std::string_view method) {
  // typeid gives the object's actual class, so methods of a derived component are found as well.
  const Type* type = TypeRegistry::Instance().Of(typeid(target));
  const TypeMember* member = type ? type->FindMethod(method, 0) : nullptr;
  return member && member->IsMethod() ? member : nullptr;
}

// The first beat of the grid that is still to come: missed ones are not made up.
double NextBeat(double last, double period, double now) {
  // The minimum keeps a period of 0 from dividing by zero. With last 10, period 2 and now 15, the
  // floor gives about 2 and the result is 16: the beats at 12 and 14 are skipped.
  period = std::max(period, 2 * kTimeGrace);
  return last + period * (std::floor((now + kTimeGrace - last) / period) + 1);
}

}  // namespace

DelayedCalls& DelayedCalls::Instance() { return Services::Get<DelayedCalls>(); }

void DelayedCalls::Add(Component& target, std::string_view method, float first, float period) {
  if (!FindMethod(target, method)) {
    return Log::Error("{} has no described method {} to call later", DescribeComponent(&target), method);
  }
  calls_.push_back({&target, std::string(method), Clock::Instance().now + std::max(0.0f, first), period});
}

void DelayedCalls::Cancel(const Component& target) {
  for (Call& each : calls_) {
    if (each.target == &target) each.target = nullptr;
  }
}

void DelayedCalls::Cancel(const Component& target, std::string_view method) {
  for (Call& each : calls_) {
    if (each.target == &target && each.method == method) each.target = nullptr;
  }
}

bool DelayedCalls::Has(const Component& target, std::string_view method) const {
  return std::ranges::any_of(calls_, [&](const Call& each) { return each.target == &target && each.method == method; });
}

// By time, then in order of making. What is added meanwhile waits for the next frame.
void DelayedCalls::Step() {
  std::erase_if(calls_, [](const Call& each) { return !each.target; });
  double now = Clock::Instance().now;
  due_.clear();
  for (size_t i = 0; i < calls_.size(); ++i) {
    if (calls_[i].due <= now + kTimeGrace) due_.push_back({calls_[i].due, i});
  }
  std::ranges::sort(due_, {}, [](const Due& each) { return std::pair(each.time, each.call); });

  for (const Due& each : due_) {
    Call& call = calls_[each.call];
    Component* target = call.target;
    // An earlier call in this step may have cancelled this one.
    if (!target) continue;
    const TypeMember* method = FindMethod(*target, call.method);
    // The entry is settled before the call: the method may add calls, which can move the vector's
    // storage and leave the reference dangling. A single call is already cleared by then, so Has
    // is false inside it unless another entry matches.
    if (call.period < 0)
      call.target = nullptr;
    else
      call.due = NextBeat(call.due, call.period, now);
    Guarded(method->name.c_str(), *target, [&](Component& called) { method->Call(&called); });
  }
}

}  // namespace engine
