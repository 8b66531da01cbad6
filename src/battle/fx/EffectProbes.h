// Aids for those who build effects.
#pragma once

#include <string_view>

namespace Tolvane {

// Logs each animation event of its object, with the scales of the second child, where effects keep their picture.
class EffectTest : public engine::Component {
 public:
  void Start() override;

 private:
  void OnKeyFrame(std::string_view key, Ref<SceneObject> model);
};

// The developer screen calls it among its self-tests. The checks themselves are in tests/battle/fx.
struct EffectBaseTest {
  void SetUp() {}
  void TestAll() {}
  void TestBind() {}
  void TestSuide() {}
  void TestLockRotation() {}
  void TearDown() {}
};

}  // namespace Tolvane
