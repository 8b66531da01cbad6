#include "ui/framework/MngrAntMethod.h"

#include <fmt/format.h>

#include "core/UtilLog.h"
#include "engine/base/TypeNames.h"
#include "engine/core/Services.h"
#include "model/progress/CurrentBattle.h"

namespace Tolvane {
namespace {

using Item = MngrAntMethod::Item;

struct Queue {
  Ref<MngrAntMethod> instance;
};

bool IsInBattle() { return Mirel::Playmode::CurrentBattle::IsPlayModeInCoreCombat(); }
std::string NameOf(const MngrAntMethod::IMngrAntMethod& item) { return engine::ReadableTypeName(typeid(item).name()); }

// Returns false if the item threw. It holds the item, whose callbacks may change the list.
bool TryStart(Item item) try {
  UtilLog::LogWarning("MngrAntMethod Done >> {} >> {} >> {}", NameOf(*item), IsInBattle(), fmt::ptr(item.get()));
  item->Done();
  return true;
} catch (...) {
  engine::Log::Caught();
  return false;
}

bool IsOver(const Item& item) try { return item->IsDoneOver(); } catch (...) {
  engine::Log::Caught();
  return true;
}

// Puts what the running item waits for before it. Returns false if there is no such item.
bool BringForward(std::vector<Item>& items) {
  const auto awaited = std::ranges::find_if(items, [&](const Item& item) { return items.front()->WaitsFor(*item); });
  if (awaited == items.end()) return false;
  std::rotate(items.begin(), awaited, std::next(awaited));
  return true;
}

}  // namespace

Ref<MngrAntMethod> MngrAntMethod::instance() {
  Ref<MngrAntMethod>& queue = engine::Services::Get<Queue>().instance;
  if (queue) return queue;
  Ref<SceneObject> object = SceneObject::Create("_MngrAntMethod");
  object->KeepAcrossScenes();
  return queue = object->Add<MngrAntMethod>();
}

void MngrAntMethod::AddAnt(Item item) {
  if (!item) return;
  UtilLog::LogWarning("MngrAntMethod.AdAnt >> {} >> {}", NameOf(*item), fmt::ptr(item.get()));
  PlayList& list = item->IsRunInBattle() ? antListInBattle_ : antList_;
  const auto waiting = list.items.begin() + (list.isDone ? 1 : 0);
  const auto place = std::ranges::upper_bound(waiting, list.items.end(), item->SortID(), {}, &IMngrAntMethod::SortID);
  list.items.insert(place, std::move(item));
}

void MngrAntMethod::Clear() {
  antList_ = {};
  antListInBattle_ = {};
  isRun_ = true;
}

const std::vector<Item>& MngrAntMethod::GetCurrPlayList() const {
  return (IsInBattle() ? antListInBattle_ : antList_).items;
}

bool MngrAntMethod::GetCurrPlayListContainsGuide() const {
  return std::ranges::any_of(GetCurrPlayList(), [](const Item& item) { return item->IsLesson(); });
}

void MngrAntMethod::Update() {
  if (isRun_) Done(IsInBattle() ? antListInBattle_ : antList_);
}

// The next item starts in the frame in which its predecessor is found over.
void MngrAntMethod::Done(PlayList& list) {
  const auto dropRunning = [&list] {
    if (std::exchange(list.isDone, false)) list.items.erase(list.items.begin());
  };
  if (!list.isDone || IsOver(list.items.front()))
    dropRunning();
  else if (!BringForward(list.items))
    return;
  if (list.items.empty()) return;
  list.isDone = true;
  if (!TryStart(list.items.front())) dropRunning();
}

}  // namespace Tolvane
