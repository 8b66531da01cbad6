#include "engine/tween/Sequence.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/tween/TweenRecord.h"

namespace engine {
namespace {

// A stretch of time in which nothing moves; a callback is one without length.
struct Interval : TweenRecord {
  using TweenRecord::TweenRecord;
  void BeginPass() override {}
  double RunTo(double, double to) override { return to; }
};

struct SequenceRecord : TweenRecord {
  struct Part {
    double at;
    std::shared_ptr<TweenRecord> tween;
    double ran = -1;  // not begun
  };

  SequenceRecord() : TweenRecord(0) {}
  ~SequenceRecord() override {
    for (auto& part : parts) {
      part.tween->Kill();
      part.tween->whole = nullptr;
    }
  }

  void Append(std::shared_ptr<TweenRecord> tween) { Add(PassSeconds(), std::move(tween)); }
  void Add(double at, std::shared_ptr<TweenRecord> tween);

  double PassSeconds() const override {
    double end = 0;
    for (const auto& part : parts) end = std::max(end, part.at + part.tween->TotalSeconds());
    return end;
  }
  void BeginPass() override {
    for (auto& part : parts) {
      part.ran = -1;
      if (part.tween->state != Gone) part.tween->Restart(true);
    }
  }
  double RunTo(double from, double to) override;
  void Kill() override {
    TweenRecord::Kill();
    for (auto& part : parts) part.tween->Kill();
  }
  void DropCallbacks() override {
    TweenRecord::DropCallbacks();
    for (auto& part : parts) part.tween->DropCallbacks();
  }
  bool Moves(Ref<SceneObject> object) const override {
    return TweenRecord::Moves(object) || std::ranges::any_of(parts, [&](const Part& part) {
             return part.tween->state == Playing && part.tween->Moves(object);
           });
  }
  void KillAll(Ref<SceneObject> object) override {
    if (TweenRecord::Moves(object)) return Kill();
    for (auto& part : parts) part.tween->KillAll(object);
  }

  std::vector<Part> parts;

 private:
  double NextMark(double now, double last) const;
};

void SequenceRecord::Add(double at, std::shared_ptr<TweenRecord> tween) {
  if (!tween || tween.get() == this || tween->whole || !tween->Alive() || !Alive()) return;
  if (whole) return Log::Warning("tween: a sequence that is part of another takes no more parts");
  tween->whole = this;
  tween->keep = true;                      // until the sequence is gone
  if (tween->loops < 0) tween->loops = 1;  // else the sequence could not go on
  tween->Restart(true);
  parts.push_back({std::max(at, 0.0), std::move(tween)});
}

// Walks from mark to mark, the starts and ends of parts, so that a callback which holds the sequence holds all later
// ones.
double SequenceRecord::RunTo(double from, double to) {
  int run = Run();
  for (double now = from;; now = NextMark(now, to)) {
    for (size_t i = 0; i < parts.size(); ++i) {  // a callback may add parts
      auto tween = parts[i].tween;
      double due = now - parts[i].at, ran = parts[i].ran;
      if (due < 0 || due <= ran || tween->state != Playing || tween->Orphaned()) continue;
      parts[i].ran = due;
      double left = tween->Advance(due - std::max(ran, 0.0));
      if (run != Run()) return now;
      if (tween->state == Playing) parts[i].ran = due - left;
      if (!GoesOn(run)) return now;
    }
    if (now >= to) return now;
  }
}

double SequenceRecord::NextMark(double now, double last) const {
  for (const auto& part : parts) {
    for (double mark : {part.at, part.at + part.tween->delay, part.at + part.tween->TotalSeconds()}) {
      if (mark > now) last = std::min(last, mark);
    }
  }
  return last;
}

SequenceRecord& SequenceOf(const std::shared_ptr<TweenRecord>& record) { return static_cast<SequenceRecord&>(*record); }

}  // namespace

Sequence::Sequence() : Tween(std::make_shared<SequenceRecord>()) {}

Sequence& Sequence::Append(Tween tween) {
  SequenceOf(RecordOf(*this)).Append(RecordOf(tween));
  return *this;
}

Sequence& Sequence::AppendInterval(float seconds) {
  SequenceOf(RecordOf(*this)).Append(std::make_shared<Interval>(seconds));
  return *this;
}

Sequence& Sequence::AppendCallback(Delegate<void()> call) {
  auto mark = std::make_shared<Interval>(0);
  mark->onStart = std::move(call);
  SequenceOf(RecordOf(*this)).Append(std::move(mark));
  return *this;
}

Sequence& Sequence::Insert(float at, Tween tween) {
  SequenceOf(RecordOf(*this)).Add(at, RecordOf(tween));
  return *this;
}

}  // namespace engine
