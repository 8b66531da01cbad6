#include "features/lobby/MainSceneManager.h"

#include <gtest/gtest.h>

#include "support/TestSession.h"

namespace Tolvane {
namespace {

struct PageViewModel : engine::ViewModel {
  engine::Property<int> Number{this, "Number"};
};

struct PageController : LobbyController<PageViewModel> {
  void Initialize(PageViewModel& page) override { page.Number = 1; }
};

struct DiaryViewModel : engine::ViewModel {
  static constexpr const char* kName = "Diary";
  engine::Children<PageViewModel> Pages{this, "Pages"};
};

struct DiaryController : LobbyController<DiaryViewModel> {
  void Initialize(DiaryViewModel& diary) override { diary.Pages.Add(pages_->Create()); }
  engine::Inject<PageController> pages_{this};
};

TEST(MainSceneManagerTest, WhatAFeatureProvidesIsThereWithoutARow) {
  MainSceneManager::Provide<DiaryController>();
  MainSceneManager::Provide<PageController>();
  TestSession session;
  MainSceneManager::Setup();
  const auto diary = engine::ViewModelContainer::Current().Find<DiaryViewModel>();
  ASSERT_TRUE(diary);
  ASSERT_EQ(diary->Pages.Count(), 1);
  EXPECT_EQ(diary->Pages[0]->Number.Get(), 1);
}

}  // namespace
}  // namespace Tolvane
