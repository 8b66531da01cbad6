/*
 * Gives the settings of seven drawing components new values through the type registry, then reads
 * them back from the component and from a copy of its object.
 */
#include "Pictures.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// Another value than the present one, and than those of the other settings of its kind.
Value Changed(const Value& value, int index) {
  // The index keeps settings of one type apart: the third setting has index 2 and as a float gets
  // 0.5 + 2/64 = 0.53125. Such fractions are exact in binary, so the values can be compared
  // without a tolerance.
  if (value.Is<bool>()) return !value.As<bool>();
  if (value.Is<int32_t>()) return 3 + index;
  if (value.Is<float>()) return 0.5f + float(index) / 64;
  if (value.Is<Color>()) return Color{float(index) / 64, 0, 0, 1};
  return value;
}

TEST(RendererSettings, GoUnderTheirNamesAndIntoCopies) {
  World world;
  const TypeRegistry& types = TypeRegistry::Instance();
  for (const char* name : {"Camera", "MeshRenderer", "SkinnedMeshRenderer", "SpriteRenderer", "LineRenderer",
                           "TrailRenderer", "ParticleSystem"}) {
    const Type* type = types.Find(name);
    ASSERT_TRUE(type) << name;
    auto component = SceneObject::Create(name)->Add(*type);
    std::vector<std::pair<const TypeMember*, Value>> settings;
    for (const TypeMember& member : type->Members()) {
      if (!member.IsField() || member.name == "enabled") continue;
      Value value = Changed(*member.Get(component.Get()), static_cast<int>(settings.size()));
      EXPECT_TRUE(member.Set(component.Get(), value)) << name << "." << member.name;
      settings.emplace_back(&member, value);
    }
    // Copied only after the last setting is written, so a setter that disturbs an earlier setting
    // fails the first comparison below.
    auto copy = Instantiate(component->Owner())->Components()[0];
    for (const auto& [member, value] : settings) {
      EXPECT_EQ(*member->Get(component.Get()), value) << name << "." << member->name;
      EXPECT_EQ(*member->Get(copy.Get()), value) << "copied " << name << "." << member->name;
    }
  }
}

}  // namespace
}  // namespace engine
