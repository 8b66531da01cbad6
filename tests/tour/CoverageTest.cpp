#include <gtest/gtest.h>

#include <set>

#include "engine/types/TypeRegistry.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using engine::TypeRegistry;

// A base class counts as shown when a class derived from it is.
TEST(TourCoverage, EveryScreenClassHasARowOrAReason) {
  const TypeRegistry& types = TypeRegistry::Instance();
  std::vector<const engine::Type*> listed;
  std::vector<std::string> names = Tour::ShownClasses();
  for (const Unreached& each : Tour::UnreachedClasses()) names.push_back(each.name);
  for (const std::string& name : names) {
    listed.push_back(types.Find(name));
    ASSERT_TRUE(listed.back()) << "the tour names " << name << ", which is no registered class";
  }
  for (const char* baseName : {"CommonScenePanel", "GUtilUISuper"}) {
    const engine::Type* base = types.Find(baseName);
    for (const engine::Type* type : types.All()) {
      if (!base || !type->Is(*base)) continue;
      EXPECT_TRUE(std::ranges::any_of(listed, [&](const engine::Type* each) { return each->Is(*type); }))
          << type->Name() << " is in no row of a *Tour.cpp, and not listed as unreached";
    }
  }
}

// Their pictures have the same names.
TEST(TourCoverage, EveryRowHasANameOfItsOwn) {
  const testing::UnitTest& program = *testing::UnitTest::GetInstance();
  for (int i = 0; i < program.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *program.GetTestSuite(i);
    std::set<std::string> names;
    for (int j = 0; j < suite.total_test_count(); ++j)
      EXPECT_TRUE(names.insert(suite.GetTestInfo(j)->name()).second) << suite.GetTestInfo(j)->name();
  }
}

}  // namespace
}  // namespace Tolvane::Touring
