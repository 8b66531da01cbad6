/*
 * Builds models from short script texts and checks the mesh, the scene objects or the refusal that
 * comes out. Build hands a text and its named parts to Model::Build, and SolidOf narrows the
 * result to one mesh, which the shape tests measure by box, volume and colour. The PackedModel
 * tests take the longer way: they write files, pack them, and then open a World on the packed
 * data. Mistakes surface as exceptions in the first group, and as the packer's returned text or a
 * log line in the second.
 */
#include "engine/models/Model.h"

#include <gmock/gmock.h>

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/content/ZipFile.h"
#include "engine/models/TestScripts.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Palette.h"
#include "engine/scene/SceneObject.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

using testing::HasSubstr;

// The name is passed apart from the text because chance in a model is drawn from it; tests that
// don't depend on chance share "test".
Model Build(const std::string& text, std::map<std::string, std::string> parts = {}, const char* name = "test") {
  return Model::Build(name, ModelScript("test.model", text), ScriptsOf(std::move(parts)), {});
}

Mesh SolidOf(const std::string& text, std::map<std::string, std::string> parts = {}) {
  // A model without joint statements still has one entry in joints, so index 0 holds for the texts
  // given here, even when the mesh is empty.
  return Build(text, std::move(parts)).joints[0].coats[Model::kSolid];
}

// Above 0 for a closed mesh that is seen from outside.
float VolumeOf(const Mesh& mesh) {
  float volume = 0;
  for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
    auto corner = [&](size_t k) { return mesh.vertices[mesh.triangles[i + k]]; };
    // Each triangle spans a tetrahedron with the origin, and a sixth of this triple product is its
    // signed volume. Over a closed mesh the parts outside the body cancel, so its place doesn't
    // matter; reversed winding turns the sign.
    volume += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
  }
  return volume;
}

TEST(Model, ShapesHaveTheirSizesAndFaceOutwards) {
  // Sizes are full widths: "ball 2 4 2" reaches from -1 to 1 in x and from -2 to 2 in y. Copies
  // add their volumes: "at 0 0 2 around 2 arc 0 90" gives one unit box at 0 0 2 and one at 2 0 0,
  // together 2.
  const struct {
    const char* text;
    Vec3 min, max;
    // Exact for flat faces, as 1 * 2 * 3 = 6. Round bodies stay a little below the ideal because
    // facets cut inside the curve: "ball 2 4 2" would have 4/3 * pi * 1 * 2 * 1 = 8.38.
    float volume;
  } cases[] = {
      {"ball 2 4 2", {-1, -2, -1}, {1, 2, 1}, 8.3f},
      {"ball 2 dome", {-1, 0, -1}, {1, 1, 1}, 2.08f},
      {"box 1 2 3 round 0 at 0 1 0", {-0.5f, 0, -1.5f}, {0.5f, 2, 1.5f}, 6},
      {"box 1 2 3 round 0 turn 0 90 0 flat", {-1.5f, -1, -0.5f}, {1.5f, 1, 0.5f}, 6},
      {"tube 2 3 top 0 sides 64", {-1, 0, -1}, {1, 3, 1}, 3.14f},
      {"ring 2 .5", {-1.25f, -0.25f, -1.25f}, {1.25f, 0.25f, 1.25f}, 1.22f},
      {"horn 1 to 0 2 0 rod", {-0.5f, 0, -0.48f}, {0.5f, 2, 0.48f}, 1.47f},
      {"box 1 round 0 at 2 0 0 mirror", {-2.5f, -0.5f, -0.5f}, {2.5f, 0.5f, 0.5f}, 2},
      {"box 1 round 0 row 3 0 2 0", {-0.5f, -0.5f, -0.5f}, {0.5f, 4.5f, 0.5f}, 3},
      {"box 1 round 0 at 0 0 2 around 2 arc 0 90", {-0.5f, -0.5f, -0.5f}, {2.5f, 0.5f, 2.5f}, 2},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.text);
    Mesh mesh = SolidOf(fmt::format("scenery 40; {} gold", each.text));
    EXPECT_LT(glm::distance(mesh.Box().min, each.min), 0.02f);
    EXPECT_LT(glm::distance(mesh.Box().max, each.max), 0.02f);
    // The tolerance is 2 percent of the volume, 0.12 for a volume of 6. A box that faced inwards
    // would give -6 and fail.
    EXPECT_NEAR(VolumeOf(mesh), each.volume, each.volume * 0.02f);
  }
}

TEST(Model, FiguresHaveAnInsideOutCopyAsTheirOutline) {
  Mesh plain = SolidOf("figure 13; ball 1 bare gold"), outlined = SolidOf("figure 13; ball 1 gold");
  EXPECT_EQ(SolidOf("scenery 13; ball 1 gold").vertices, plain.vertices);
  EXPECT_EQ(outlined.triangles.size(), 2 * plain.triangles.size());
  // The outline repeats the surface with reversed winding, so the two signed volumes cancel; a
  // copy facing the same way would double the volume instead.
  EXPECT_NEAR(VolumeOf(outlined), 0, 1e-4f);
  // The outline is appended after the plain shape, so the last vertex belongs to it.
  EXPECT_EQ(outlined.uv.back(), Vec2(1, 1));
  EXPECT_NEAR(outlined.colors.back().r, Palette::Parse("gold-80")->r, 0.01f);
}

TEST(Model, FineShapesAreForCloseUpsAndTheUserOfAModelDecides) {
  std::map<std::string, std::string> parts = {{"button", "figure 13; ball 1 fine gold"}};
  // The outer text names no size, so the part's own 13 counts and its fine ball is left out.
  // Below, the outer 40 holds over the part's 13 and the ball is built.
  EXPECT_TRUE(SolidOf("use button", parts).vertices.empty());
  EXPECT_FALSE(SolidOf("figure 40; use button", parts).vertices.empty());
}

TEST(Model, ValuesPassDownAndTheOutermostHolds) {
  std::map<std::string, std::string> parts = {{"keeper", "with hair=ember top=none\nuse tops/$top"},
                                              {"tops/hat", "with hair=white; ball 1 $hair>$hair+20"}};
  // With top=none the part "tops/none" is not among the texts, yet nothing is refused: the mesh
  // just stays empty.
  EXPECT_TRUE(SolidOf("scenery 8; use keeper", parts).vertices.empty());
  // Two values for hair meet here, white in the hat and ember in the keeper that uses it; the
  // outer one wins.
  EXPECT_EQ(SolidOf("scenery 8; use keeper top=hat", parts).colors.front(), Palette::Parse("ember"));
  Mesh digits = SolidOf("scenery 8; use keeper top=hat hair=123456  // a colour, not a number", parts);
  EXPECT_EQ(digits.colors.front(), Palette::Parse("123456"));
  // The hat's colour runs from $hair to $hair+20, so the first vertex has the plain value and the
  // last one the raised value.
  EXPECT_NEAR(digits.colors.back().g, Palette::Parse("123456+20")->g, 1e-5f);
}

TEST(Model, ChanceFollowsTheNameAlone) {
  auto scattered = [](const char* name) {
    return Build("scenery 8; rock 1 scatter 5 2 4 stone", {}, name).joints[0].coats[Model::kSolid].vertices;
  };
  // The vertices are compared exactly, so a repeated build must draw the same numbers in the same
  // order.
  EXPECT_EQ(scattered("west"), scattered("west"));
  EXPECT_NE(scattered("west"), scattered("east"));
}

TEST(Model, MistakesAreRefusedWithTheirLine) {
  World world;
  // "ping" and "pong" use each other, with pong's statement on its third line, so that the refusal
  // has a chain to tell. "crowd" and "huge" break a limit only as a product: 500 * 500 = 250000
  // uses of an empty part, and a ball 900 * 900 = 810000 m wide.
  std::map<std::string, std::string> parts = {{"ping", "use pong"},    {"pong", "\n\nuse ping"},
                                              {"arm", "joint arm"},    {"crowd", "use nothing around 500"},
                                              {"nothing", "with a=b"}, {"huge", "ball 900 scale 900 gold"}};
  // The limits are probed one behind the other: 100 around times 100 in a row are 10000 copies,
  // above 500, while 400 copies pass that limit and fail by their triangles.
  const std::pair<const char*, const char*> cases[] = {
      {"blob 1 gold", "line 2: unknown word \"blob\""},
      {"ball 1 golden", "line 2: unknown word or colour \"golden\""},
      {"ball 1 glwo gold", "line 2: unknown word or colour \"glwo\""},
      {"ball 1 $hair", "line 2: $hair has no value"},
      {"ball 1", "needs a colour"},
      {"ball 1 2 gold", "one size or three"},
      {"ball 0 gold", "a size must be above 0"},
      {"ball 5000 gold", "5000 is beyond 1000"},
      {"ball nan gold", "nan is beyond 1000"},
      {"ball 1 at 1 2 gold", "\"at\" has too few or too many values"},
      {"ball 1 hole .5 gold", "\"hole\" has no place here"},
      {"ball 1 scale 0 gold", "a scale must be above 0"},
      {"ball 1 sides 900 gold", "\"sides\" takes a whole number from 3 to 64"},
      {"ball 1 around 100 row 100 1 0 0 gold", "more than 500 copies"},
      {"ball 1 sides 64 around 400 gold", "more than 300000 triangles"},
      {"spot 9 9 ink", "no ball before it is marked \"face\""},
      {"joint hand of arm", "line 2: there is no joint \"arm\""},
      {"joint arm; joint arm at 0 1 0", "there is a joint \"arm\" already"},
      {"use arm at 0 1 0", "line 2: arm.part: line 1: a model with joints cannot be placed"},
      {"use wings", "line 2: there is no \"wings\" to use"},
      {"use ping", "line 2: ping.part: line 1: pong.part: line 3: \"ping\" uses itself"},
      {"use crowd around 500", "more than 100000 statements"},
      {"use huge", "reaches farther than 1000 m"},
      {"solid box 1 1 1 layer Clouds", "there is no layer \"Clouds\""},
  };
  for (auto [line, refusal] : cases) {
    std::string text = std::string("figure 13\n") + line;
    EXPECT_THAT(RefusalOf([&] { Build(text, parts); }), HasSubstr(refusal)) << line;
  }
  EXPECT_THAT(RefusalOf([] { Build("ball 1 gold"); }), HasSubstr("begins with \"figure\" or \"scenery\""));
}

TEST(Model, ShuffledWordsAreRefusedOrGiveASoundMesh) {
  World world;
  std::vector<std::string> words = Text::Split(
      "figure 9 ; joint a at 0 1 0 ; ball 1 face skin ; spot 9 9 on 0 0 half ink ; lock .3 from 0 80 to 3 0 gold ; "
      "horn .2 via 0 0 0 to 0 1 0 cone rose mirror ; tube 1 1 top 0 rough 1 wood row 2 0 0 0 ; box 1 round 9 top -1 "
      "sand "
      "; disc 1 hole 1 core 0 sky soft scatter 2 0 1 ; solid capsule 1 2 named \"a ; view head 1",
      " ");
  // A fixed seed makes each run damage the same words, so a failure can be repeated.
  Random random(1);
  int count = static_cast<int>(words.size());
  for (int round = 0; round < 1500; ++round) {
    std::vector<std::string> damaged = words;
    // Even rounds replace one word and odd rounds two. The new word comes from the undamaged list,
    // separators included, so statements also merge or break apart.
    for (int i = 0; i <= round % 2; ++i) damaged[random.Int(0, count)] = words[random.Int(0, count)];
    std::string text = Text::Join(damaged, " ");
    // A refusal is a valid outcome, so its message is dropped. Only std::runtime_error is caught;
    // an exception of another type leaves the loop and fails the test.
    RefusalOf([&] {
      for (const Model::Joint& joint : Build(text).joints) {
        const Mesh& mesh = joint.coats[Model::kSolid];
        // One NaN or infinite component makes the sum non-finite, so a single check covers all
        // three.
        auto isFinite = [](Vec3 v) { return std::isfinite(v.x + v.y + v.z); };
        EXPECT_TRUE(std::ranges::all_of(mesh.vertices, isFinite) && std::ranges::all_of(mesh.normals, isFinite))
            << text;
      }
    });
  }
}

class PackedModel : public testing::Test {
 protected:
  PackedModel() {
    content_.Write("resources/models/materials/figure.material.json", R"({"shader": "Engine/Model"})");
    content_.Write("resources/models/materials/soft.material.json", R"({"shader": "Engine/Particle"})");
  }
  TestContent content_;
};

TEST_F(PackedModel, IsATemplateWithJointsAndColliders) {
  content_.Write("resources/models/limbs/fist.part", "ball .2 $skin;  disc 1 ink/40 soft");
  content_.Write("resources/models/doll.model", R"(figure 8
    solid box 1 2 1 at 3 0 0 scale 2 mirror named block
    joint arm at 1 0 0 turn 0 0 90 named "Upper Arm"
    joint hand of arm at 1 0 0;  use limbs/fist skin=tan)");
  ASSERT_EQ(content_.Pack(), "");
  World world({.data = content_.Data()});
  Ref<SceneObject> doll = Instantiate(Resources::Load<SceneObject>("models/doll"));

  Ref<SceneObject> hand = doll->FindChild("Upper Arm/hand");
  // The arm stands at 1 0 0, turned 90 degrees about z, so the hand's own offset 1 0 0 points up:
  // 1 0 0 plus 0 1 0 is 1 1 0.
  EXPECT_TRUE(Near(hand->Position(), {1, 1, 0}));
  EXPECT_EQ(hand->Get<MeshRenderer>()->Shape()->parts.size(), 1u);
  EXPECT_EQ(hand->Get<MeshRenderer>()->SharedMaterials().at(1)->Name(), "soft");
  for (float side : {-1.0f, 1.0f}) {
    // The box is 1 wide and scaled by 2 around its own place at x = 3, so its near face lies at x
    // = 2. The mirrored one answers the ray to the other side at the same distance.
    auto hit = Physics::Raycast({{}, {side, 0, 0}});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->object->Name(), "block");
    EXPECT_NEAR(hit->distance, 2, 1e-3f);
  }
}

TEST_F(PackedModel, AMistakeStopsThePackerWithFileAndLine) {
  content_.Write("resources/models/doll.model", "figure 8\nuse hat");
  content_.Write("resources/models/hat.part", "// a hat\nball 1 purpel");
  content_.Write("resources/models/snake.model", "figure 8\n\nuse snake");
  EXPECT_THAT(content_.Pack(),
              testing::AllOf(HasSubstr("resources/models/doll.model: line 2: models/hat.part: line 2: unknown word or "
                                       "colour \"purpel\""),
                             HasSubstr("resources/models/snake.model: line 3: \"snake\" uses itself")));
}

TEST_F(PackedModel, ADamagedOneInABundleCostsOneLogLineAndItself) {
  ASSERT_EQ(content_.Pack(), "");
  World world({.data = content_.Data()});
  TestLog log;
  auto bundle = Bundle::FromBytes(ZipFile::Write({{"bundle.json", R"({"assets": ["good.model", "bad.model"]})"},
                                                  {"good.model", "figure 8; ball 1 gold"},
                                                  {"bad.model", std::string("figure 8; ball 1 go\0\xff", 21)}}),
                                  "test");
  EXPECT_FALSE(bundle->Load<SceneObject>("bad"));
  EXPECT_FALSE(bundle->Load<SceneObject>("bad"));
  EXPECT_TRUE(bundle->Load<SceneObject>("good"));
  EXPECT_EQ(log.Count(), 1) << log.All();
}

}  // namespace
}  // namespace engine
