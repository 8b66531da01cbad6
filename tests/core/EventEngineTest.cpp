#include "core/EventEngine.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "core/UtilLog.h"
#include "engine/app/World.h"

namespace Tolvane::Framework::Event {
namespace {

using testing::ElementsAre;

struct Rang : EventBase {
  explicit Rang(int times = 1) : times(times) { name = "Rang"; }
  int times;
};
struct RangTwice : Rang {
  RangTwice() : Rang(2) {}
};

struct Listener : engine::Object {
  void Hear(const Rang& event) { heard.push_back(event.times); }
  void HearAll(const EventBase& event) { heard.push_back(static_cast<int>(event.getName().size())); }
  void Fail(const Rang&) { throw std::runtime_error("no"); }
  std::vector<int> heard;
};

class EventEngineTest : public testing::Test {
 protected:
  engine::World world_;
  Listener one_, two_;
};

TEST_F(EventEngineTest, AHandlerHearsExactlyItsClass) {
  EventEngine::NewListener<Rang>({&one_, &Listener::Hear});
  EventEngine::FireEvent(RangTwice());
  EXPECT_TRUE(one_.heard.empty());
  EventEngine::NewListener<RangTwice>({&one_, &Listener::HearAll});
  EventEngine::NewListener<Rang>({&one_, &Listener::HearAll});
  EventEngine::FireEvent(RangTwice());
  EventEngine::FireEvent(Rang(7));
  EXPECT_THAT(one_.heard, ElementsAre(4, 7, 4));
  EventEngine::RmListener<RangTwice>({&one_, &Listener::HearAll});
  EventEngine::FireEvent(RangTwice());
  EventEngine::FireEvent(Rang(8));
  EXPECT_THAT(one_.heard, ElementsAre(4, 7, 4, 8, 4)) << "one class less";
}

TEST_F(EventEngineTest, ASecondSubscriptionIsRefused) {
  for (int i = 0; i < 2; ++i) EventEngine::NewListener<Rang>({&one_, &Listener::Hear});
  EventEngine::FireEvent(Rang());
  EXPECT_EQ(one_.heard.size(), 1u);
  ASSERT_EQ(UtilLog::Logs().size(), 1u);
  EXPECT_EQ(UtilLog::Logs()[0].myValue.find("same xxxxxxxxxxxxxxxxxxxxx handler= "), 0u);
}

TEST_F(EventEngineTest, TheBusesDoNotHearOneAnother) {
  EventEngine* buses[] = {&EventEngine::GetInstance(), &EventEngine::GetInstance_UIGuide(),
                          &EventEngine::GetInstance_BattleGuide()};
  Listener listeners[3];
  for (int i = 0; i < 3; ++i) buses[i]->AddListener<Rang>({&listeners[i], &Listener::Hear});
  EventEngine::FireEvent(Rang(1));
  EventEngine::FireEvent_UIGuide(Rang(2));
  EventEngine::GetInstance().ClearAllListener();
  for (EventEngine* bus : buses) bus->Fire(Rang(3));
  EXPECT_THAT(listeners[0].heard, ElementsAre(1));
  EXPECT_THAT(listeners[1].heard, ElementsAre(2, 3));
  EXPECT_THAT(listeners[2].heard, ElementsAre(3));
  EventEngine::NewListener<Rang>({&listeners[0], &Listener::Hear});
  EventEngine::FireEvent(Rang(4));
  EXPECT_THAT(listeners[0].heard, ElementsAre(1, 4));
}

TEST_F(EventEngineTest, ChangesDuringAnEventHoldFromTheNextOne) {
  EventEngine::NewListener<Rang>([this](const Rang&) {
    EventEngine::GetInstance().ClearAllListener();
    EventEngine::NewListener<Rang>({&two_, &Listener::Hear});
  });
  EventEngine::NewListener<Rang>({&one_, &Listener::Hear});
  EventEngine::FireEvent(Rang(1));
  EventEngine::FireEvent(Rang(2));
  EXPECT_THAT(one_.heard, ElementsAre(1));
  EXPECT_THAT(two_.heard, ElementsAre(2));
}

TEST_F(EventEngineTest, AnErrorReachesWhoFiredTheEvent) {
  EventEngine::NewListener<Rang>({&one_, &Listener::Fail});
  EventEngine::NewListener<Rang>({&two_, &Listener::Hear});
  EXPECT_THROW(EventEngine::FireEvent(Rang()), std::runtime_error);
  EXPECT_TRUE(two_.heard.empty());
}

}  // namespace
}  // namespace Tolvane::Framework::Event
