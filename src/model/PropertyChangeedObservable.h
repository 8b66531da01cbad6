// The base of the records that screens watch.
#pragma once

#include "engine/viewmodel/Member.h"
#include "engine/viewmodel/ScriptWatch.h"

namespace Tolvane::Mirel::Data::Entity {

// A record tells no single value: whoever changes it publishes it whole, and who watches it reads what he needs.
//
//   UserInfo& info = UserInfo::GetInstance();
//   info.AddBinding(info.GetPlayer().Subscribe({this, &Story::UpdatePlayer}));  // until the player's record goes
//
// A plain one serves as a signal of its own.
class PropertyChangeedObservable : public engine::Object {
 public:
  using Action = Delegate<void(PropertyChangeedObservable&)>;

  // Calls at each publication, in the order of subscribing, but not now.
  engine::Subscription Subscribe(Action action);
  void SelfChange();                                   // publishes the record, changed or not
  bool IsSubscribed() const { return isSubscribed_; }  // somebody once did

  static void Describe(engine::TypeInfo<PropertyChangeedObservable>& type);

 private:
  struct Watchers : engine::Member {
    using Member::AddSubscriber, Member::Publish, Member::Subscriber;
  };
  struct Watcher;
  std::shared_ptr<engine::ScriptWatch> SubscribeScript(Action action);

  Watchers watchers_;
  bool isSubscribed_ = false;
};

}  // namespace Tolvane::Mirel::Data::Entity
