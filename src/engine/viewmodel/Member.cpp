#include "engine/viewmodel/Member.h"

#include "engine/viewmodel/ViewModel.h"

namespace engine {

// Outlives the member while it publishes.
struct Member::Subscribers {
  struct Entry {
    int id;
    std::unique_ptr<Subscriber> subscriber;
    bool ended = false;
  };
  std::vector<Entry> entries;
  int lastId = 0;
  int publishing = 0;  // publishes under way: what has ended stays until the last is over
  bool closed = false;

  int Add(std::unique_ptr<Subscriber> subscriber) {
    if (entries.size() == entries.capacity()) {
      for (Entry& each : entries) each.ended |= !each.subscriber->Handler();  // its target is gone
      DropEnded();
    }
    entries.push_back({++lastId, std::move(subscriber)});
    return lastId;
  }
  void End(int id) {
    auto entry = std::ranges::find(entries, id, &Entry::id);
    if (entry == entries.end()) return;
    entry->ended = true;
    DropEnded();
  }
  void DropEnded() {
    if (publishing > 0) return;
    std::vector<Entry> ended;  // goes last: what a lambda held may end further subscriptions
    for (Entry& each : entries) {
      if (each.ended) ended.push_back(std::move(each));
    }
    std::erase_if(entries, [](const Entry& each) { return each.ended; });
  }
};

Member::Member(ViewModel* owner, const char* name) : name_(name) {
  if (owner) owner->members_.push_back(this);
}

Member::~Member() {
  if (subscribers_) subscribers_->closed = true;
}

bool Member::Read(const Json&) { return false; }
void Member::Write(Json&) const {}

std::shared_ptr<ViewModel> Member::Hold(ViewModel* owner) { return owner ? owner->weak_from_this().lock() : nullptr; }

Subscription Member::OnPublish(Delegate<void()> call) {
  if (!call) return {};
  return AddSubscriber(std::make_unique<SubscriberOf<>>(std::move(call)));
}

Subscription Member::AddSubscriber(std::unique_ptr<Subscriber> subscriber) {
  if (!subscribers_) subscribers_ = std::make_shared<Subscribers>();
  int id = subscribers_->Add(std::move(subscriber));
  return Subscription([list = std::weak_ptr(subscribers_), id] {
    if (auto present = list.lock()) present->End(id);
  });
}

bool Member::HasSubscribers() const {
  return subscribers_ && std::ranges::any_of(subscribers_->entries, [](const auto& each) {
           return !each.ended && each.subscriber->Handler();
         });
}

void Member::Publish(const void* published) {
  if (!subscribers_) return;
  auto list = subscribers_;
  ++list->publishing;
  for (size_t i = 0, count = list->entries.size(); i < count && !list->closed; ++i) {
    if (list->entries[i].ended) continue;
    Subscriber& subscriber = *list->entries[i].subscriber;
    try {
      subscriber.Call(published);
    } catch (...) {
      LogHandlerError(subscriber.Handler());
    }
  }
  --list->publishing;
  list->DropEnded();
}

}  // namespace engine
