#include "model/PropertyChangeedObservable.h"

#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"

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

// For scripts

// What a script gets for subscribing. Dropping it ends nothing: only Dispose does, or the end of the player's record.
struct PropertyChangeedObservable::ScriptWatch {
  void Dispose() { subscription.End(); }
  static void Describe(engine::TypeInfo<ScriptWatch>& type) { type.Method("Dispose", &ScriptWatch::Dispose); }

  engine::Subscription subscription;
};

auto PropertyChangeedObservable::SubscribeScript(ScriptAction action) -> std::shared_ptr<ScriptWatch> {
  const auto watch = std::make_shared<ScriptWatch>(Subscribe([action](auto& record) { action(&record); }));
  UserInfo::GetInstance().AddBinding(watch->subscription);
  return watch;
}

void PropertyChangeedObservable::Describe(engine::TypeInfo<PropertyChangeedObservable>& type) {
  type.Property("IsSubscribed", &PropertyChangeedObservable::IsSubscribed, nullptr);
  type.Method("SelfChange", &PropertyChangeedObservable::SelfChange);
  type.Method("Subscribe", &PropertyChangeedObservable::SubscribeScript);
}

}  // namespace Tolvane::Mirel::Data::Entity
