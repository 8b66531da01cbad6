#include "model/progress/InstanceManager.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/viewmodel/ViewModel.h"

namespace Tolvane {

class MailSystemManagerViewModel : public engine::ViewModel {};

namespace Mirel::Data::Entity {
namespace {

TEST(InstanceManagerTest, OneThatIsGoneIsNoLongerThere) {
  engine::World world;
  InstanceManager& manager = InstanceManager::GetInstance();
  EXPECT_FALSE(manager.GetMailMVM());
  auto mails = std::make_shared<MailSystemManagerViewModel>();
  manager.SetMailMVM(mails.get());
  EXPECT_EQ(manager.GetMailMVM(), mails.get());
  mails.reset();
  EXPECT_FALSE(manager.GetMailMVM());
}

}  // namespace
}  // namespace Mirel::Data::Entity
}  // namespace Tolvane
