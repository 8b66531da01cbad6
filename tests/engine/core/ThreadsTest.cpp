#include "engine/core/Threads.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "engine/base/Delegate.h"
#include "engine/core/Arrivals.h"
#include "engine/core/Services.h"

namespace engine {
namespace {

class ThreadsTest : public testing::Test {
 protected:
  ~ThreadsTest() override { Services::Reset(); }
};

TEST_F(ThreadsTest, PostsArriveOnceAndInOrder) {
  constexpr int kThreads = 8, kPosts = 1250;
  std::vector<int> arrived[kThreads];
  std::vector<std::thread> threads;
  for (int thread = 0; thread < kThreads; ++thread) {
    threads.emplace_back([&arrived, thread] {
      EXPECT_FALSE(MainThread::Is());
      for (int i = 0; i < kPosts; ++i) MainThread::Post([&arrived, thread, i] { arrived[thread].push_back(i); });
    });
  }
  for (std::thread& thread : threads) thread.join();
  Arrivals::Deliver();

  for (const auto& list : arrived) {
    ASSERT_EQ(list.size(), kPosts);
    for (int i = 0; i < kPosts; ++i) ASSERT_EQ(list[i], i);
  }
}

TEST_F(ThreadsTest, WhatAPostPostsComesInTheNextFrame) {
  std::string order;
  MainThread::Post([&] {
    order += "a";
    MainThread::Post([&] { order += "c"; });
    throw std::runtime_error("this stops nobody else");
  });
  MainThread::Post([&] { order += "b"; });
  Arrivals::Deliver();
  EXPECT_EQ(order, "ab");
  Arrivals::Deliver();
  EXPECT_EQ(order, "abc");
}

TEST_F(ThreadsTest, WorkReportsBackInOrderOfItsStart) {
  std::promise<void> second;
  std::string order;
  RunAsync(
      [&] {
        second.get_future().wait();
        MainThread::Post([&] { order += "a"; });
      },
      [&] { order += "A"; });
  RunAsync(
      [&] {
        EXPECT_FALSE(MainThread::Is());
        MainThread::Post([&] { order += "b"; });
        second.set_value();
        throw std::runtime_error("its end is told all the same");
      },
      [&] {
        EXPECT_TRUE(MainThread::Is());
        order += "B";
      });
  Arrivals::WaitForWork();
  Arrivals::Deliver();
  EXPECT_EQ(order, "aAbB");
}

TEST_F(ThreadsTest, WhatTheWorkSharesWithItsEndGoesOnTheMainThread) {
  struct Result {
    ~Result() { EXPECT_TRUE(MainThread::Is()); }
  };
  for (int i = 0; i < 1000; ++i) {
    bool told = false;
    auto result = std::make_shared<Result>();
    RunAsync([result] {}, [result, &told] { told = true; });
    result.reset();
    while (!told) Arrivals::Deliver();
  }
}

TEST_F(ThreadsTest, NothingComesToADeadTarget) {
  bool told = false;
  auto target = std::make_unique<Object>();
  RunAsync([] {}, {target.get(), [&] { told = true; }});
  target.reset();
  Arrivals::WaitForWork();
  Arrivals::Deliver();
  EXPECT_FALSE(told);
}

TEST_F(ThreadsTest, ResetEndsWorkAndDropsWhatArrived) {
  bool told = false;
  for (int i = 0; i < 100; ++i) RunAsync([] {}, [&] { told = true; });
  MainThread::Post([&] { told = true; });
  Services::Reset();
  Arrivals::WaitForWork();
  Arrivals::Deliver();
  EXPECT_FALSE(told);
}

}  // namespace
}  // namespace engine
