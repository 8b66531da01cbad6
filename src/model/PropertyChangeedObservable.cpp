#include "model/PropertyChangeedObservable.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

struct PropertyChangeedObservable::Watcher final : Watchers::Subscriber {
  Watcher(PropertyChangeedObservable& record, Action action) : record(record), action(std::move(action)) {}
  const engine::DelegateBase& Handler() const override { return action; }
  void Call(const void*) override { action(record); }

  PropertyChangeedObservable& record;
  Action action;
};

engine::Subscription PropertyChangeedObservable::Subscribe(Action action) {
  if (!action) return {};
  isSubscribed_ = true;
  return watchers_.AddSubscriber(std::make_unique<Watcher>(*this, std::move(action)));
}

void PropertyChangeedObservable::SelfChange() { watchers_.Publish(this); }

void PropertyChangeedObservable::Describe(engine::TypeInfo<PropertyChangeedObservable>& type) {
  type.Property("IsSubscribed", &PropertyChangeedObservable::IsSubscribed, nullptr);
  type.Method("SelfChange", &PropertyChangeedObservable::SelfChange);
}

}  // namespace Tolvane::Mirel::Data::Entity
