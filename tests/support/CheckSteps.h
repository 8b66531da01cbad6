// The order in which a check asks for its conditions.
#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"

namespace Tolvane {

struct CheckStep {
  std::string answer;
  std::function<void()> mend;  // makes the condition behind that answer true, as narrowly as it can be
};

// For a player who fulfils no condition at all. Asking must not change him.
//   ExpectSteps([] { return UserInfoHelper::CanBuyGold(); }, {{"CE40901", [&] { player.SetDiamond(10); }}, {"0"}});
inline void ExpectSteps(const std::function<std::string()>& check, const std::vector<CheckStep>& steps) {
  struct Watcher : engine::Object {
    void Changed(Mirel::Data::Entity::PropertyChangeedObservable&) { ++changes; }
    int changes = 0;
  };
  for (size_t i = 0; i < steps.size(); ++i) {
    Watcher watcher;
    auto watch = Mirel::Data::Entity::UserInfo::GetInstance().GetPlayer().Subscribe({&watcher, &Watcher::Changed});
    EXPECT_EQ(check(), steps[i].answer) << "at step " << i;
    EXPECT_EQ(watcher.changes, 0) << "at step " << i;
    if (steps[i].mend) steps[i].mend();
  }
}

}  // namespace Tolvane
