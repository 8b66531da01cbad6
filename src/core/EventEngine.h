// Typed events: a handler hears the events of exactly its class, on the bus that it subscribed to.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>

namespace Tolvane::Framework::Event {

class EventBase {
 public:
  virtual ~EventBase() = default;
  std::string_view getName() const { return name; }

  std::string_view name;  // a literal: some events are raised in every step, and must not allocate

 protected:
  EventBase() = default;  // only its kinds are fired
};

template <class T>
using EventHandler = Delegate<void(const T&)>;

// An error of a handler ends the event and reaches who fired it.
class EventEngine {
 public:
  static EventEngine& GetInstance();          // battles and levels
  static EventEngine& GetInstance_UIGuide();  // what the tutorial waits for
  static EventEngine& GetInstance_BattleGuide();

  template <class T>
  void AddListener(EventHandler<T> handler);  // once for each class
  template <class T>
  void RemoveListener(const EventHandler<T>& handler);
  void Fire(const EventBase& event);
  void ClearAllListener();
  int CountListeners() const;  // including those whose target is gone

  template <class T>
  static void NewListener(EventHandler<T> handler) {
    GetInstance().AddListener<T>(std::move(handler));
  }
  template <class T>
  static void RmListener(const EventHandler<T>& handler) {
    GetInstance().RemoveListener<T>(handler);
  }
  static void FireEvent(const EventBase& event) { GetInstance().Fire(event); }

  template <class T>
  static void NewListener_UIGuide(EventHandler<T> handler) {
    GetInstance_UIGuide().AddListener<T>(std::move(handler));
  }
  template <class T>
  static void RmListener_UIGuide(const EventHandler<T>& handler) {
    GetInstance_UIGuide().RemoveListener<T>(handler);
  }
  static void FireEvent_UIGuide(const EventBase& event) { GetInstance_UIGuide().Fire(event); }

 private:
  struct Handlers {  // of one class, in order of subscription
    virtual ~Handlers() = default;
    virtual void Call(const EventBase& event) const = 0;
    virtual void Clear() = 0;
    virtual int Count() const = 0;
  };
  template <class T>
  struct HandlersOf : Handlers {
    void Call(const EventBase& event) const override { signal(static_cast<const T&>(event)); }
    void Clear() override { signal.Clear(); }
    int Count() const override { return signal.Count(); }
    bool Has(const EventHandler<T>& handler) const {
      auto list = signal.Handlers();
      return list && std::ranges::find(*list, handler) != list->end();
    }
    Signal<const T&> signal;
  };
  template <class T>
  HandlersOf<T>& Of() {
    auto& handlers = handlers_[typeid(T)];
    if (!handlers) handlers = std::make_unique<HandlersOf<T>>();
    return static_cast<HandlersOf<T>&>(*handlers);
  }
  static void LogTwice(const std::string& handler);

  std::unordered_map<std::type_index, std::unique_ptr<Handlers>> handlers_;  // kept when emptied: one may be calling
};

template <class T>
void EventEngine::AddListener(EventHandler<T> handler) {
  auto& handlers = Of<T>();
  if (handlers.Has(handler)) return LogTwice(handler.Text());
  handlers.signal += std::move(handler);
}

template <class T>
void EventEngine::RemoveListener(const EventHandler<T>& handler) {
  Of<T>().signal -= handler;
}

}  // namespace Tolvane::Framework::Event
