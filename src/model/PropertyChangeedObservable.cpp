/*
 * Lets watchers follow a record as a whole. Subscribe wraps an action in a Watcher, and SelfChange
 * has each Watcher call its action with the record. Scripts subscribe through the same path, but
 * get a watch object back.
 */
#include "model/PropertyChangeedObservable.h"

#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {

struct PropertyChangeedObservable::Watcher final : Watchers::Subscriber {
  Watcher(PropertyChangeedObservable& record, Action action) : record(record), action(std::move(action)) {}
  const engine::DelegateBase& Handler() const override { return action; }
  void Call(const void*) override { action(record); }

  // A plain reference, which does not keep the record alive; the record's own list holds the
  // watcher.
  PropertyChangeedObservable& record;
  Action action;
};

engine::Subscription PropertyChangeedObservable::Subscribe(Action action) {
  // An empty action gives an empty subscription and does not mark the record as subscribed.
  if (!action) return {};
  isSubscribed_ = true;
  return watchers_.AddSubscriber(std::make_unique<Watcher>(*this, std::move(action)));
}

void PropertyChangeedObservable::SelfChange() { watchers_.Publish(this); }

// For scripts

std::shared_ptr<engine::ScriptWatch> PropertyChangeedObservable::SubscribeScript(Action action) {
  const engine::Subscription subscription = Subscribe(std::move(action));
  // Hands the subscription to the user's bindings as well as to the script.
  UserInfo::GetInstance().AddBinding(subscription);
  return std::make_shared<engine::ScriptWatch>(subscription);
}

void PropertyChangeedObservable::Describe(engine::TypeInfo<PropertyChangeedObservable>& type) {
  // Without a setter, scripts can only read it.
  type.Property("IsSubscribed", &PropertyChangeedObservable::IsSubscribed, nullptr);
  METHODS(SelfChange);
  type.Method("Subscribe", &PropertyChangeedObservable::SubscribeScript);
}

}  // namespace Tolvane::Mirel::Data::Entity
