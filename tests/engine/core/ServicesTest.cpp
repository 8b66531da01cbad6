#include "engine/core/Services.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

std::string ended;

struct Older {
  ~Older() { ended += "older "; }
  int value = 0;
};
struct Younger {
  Younger() { Services::Get<Older>(); }
  ~Younger() { ended += "younger sees " + std::to_string(Services::Get<Older>().value) + ", "; }
};

TEST(ServicesTest, ResetDestroysTheYoungestFirst) {
  Services::Reset();
  ended.clear();
  EXPECT_FALSE(Services::Has<Older>());
  Services::Get<Younger>();
  Services::Get<Older>().value = 5;
  EXPECT_EQ(Services::Get<Older>().value, 5);

  Services::Reset();
  EXPECT_EQ(ended, "younger sees 5, older ");
  EXPECT_FALSE(Services::Has<Younger>());
  EXPECT_EQ(Services::Get<Older>().value, 0) << "a new one";
  Services::Reset();
}

}  // namespace
}  // namespace engine
