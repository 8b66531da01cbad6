/*
 * Builds a model from its script: a reader hands over one statement at a time, and the builder
 * turns it into a joint, a solid, a view or coloured triangles. Placing options become a list of
 * matrices, one for each copy, and a shape is made, moved into place and added to a coat of the
 * present joint for each of them. The present joint, the matrix of the enclosing `use` and one
 * random sequence are shared by the statements, so their order shapes the result. A style must
 * come before the first shape.
 */
#include "engine/models/Model.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Random.h"
#include "engine/models/Clause.h"
#include "engine/models/Surface.h"
#include "engine/render/Palette.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

// Bounds that no sensible model comes near.
constexpr int kMinDetail = 3, kMaxDetail = 64;
constexpr int kMaxCopies = 500;  // of one statement
constexpr size_t kMaxJoints = 128, kMaxSolids = 1000, kMaxTriangles = 300'000;
constexpr float kMaxReach = 1000;  // metres from a joint
// A scale of 0 would give a matrix without an inverse, which Place needs for the normals.
constexpr float kMinScale = 0.001f;

constexpr std::string_view kPlacing = "at turn scale mirror row around scatter arc";
constexpr std::string_view kPainting = "vary flat glow bare fine soft light";

// The shaders read uv.x as how much a point shines by itself, and uv.y as whether it belongs to the outline.
constexpr Vec2 kUvLit{0, 0}, kUvFace{0.55f, 0}, kUvGlowing{1, 0}, kUvOutline{1, 1};
constexpr float kOutlineInk = 0.8f;  // how far the outline's colour is from its shape's towards ink

const Mat4 kInPlace(1);

Mat4 Moved(Vec3 offset) { return glm::translate(kInPlace, offset); }
Mat4 Turned(Vec3 degrees) { return glm::mat4_cast(Euler(degrees)); }
Mat4 Scaled(Vec3 factors) { return glm::scale(kInPlace, factors); }

// FNV-1a: the same on every machine, which std::hash is not.
uint32_t SeedOf(std::string_view name) {
  uint32_t hash = 2166136261u;
  // As unsigned char, letters above 127 are not sign-extended, and the unsigned product wraps at
  // 32 bits by the rules of the language.
  for (unsigned char letter : name) hash = (hash ^ letter) * 16777619u;
  return hash;
}

Color Mix(Color a, Color b, float share) {
  return {std::lerp(a.r, b.r, share), std::lerp(a.g, b.g, share), std::lerp(a.b, b.b, share),
          std::lerp(a.a, b.a, share)};
}

Color ColorNamed(std::string_view word) {
  std::optional<Color> color = Palette::Parse(word);
  if (!color) Refuse("unknown word or colour \"{}\"", word);
  return *color;
}

// One colour, or "a>b".
struct Gradient {
  Color first, second;

  static Gradient Of(const Clause& clause) {
    if (clause.PlainWords().empty()) Refuse("a shape needs a colour");
    Gradient gradient;
    for (std::string_view word : clause.PlainWords()) {  // all are read, so that the misspelt one is named
      size_t arrow = word.find('>');
      // Without an arrow both ends are the whole word, so a single colour is a gradient between
      // equals. "red>blue" is cut at 3 into "red" and "blue".
      gradient = {ColorNamed(word.substr(0, arrow)), ColorNamed(arrow == word.npos ? word : word.substr(arrow + 1))};
    }
    if (clause.PlainWords().size() > 1) Refuse("a shape has one colour");
    return gradient;
  }

  Gradient Times(float brightness) const {
    // Alpha stays as it is, so varied brightness does not change how far one sees through a shape.
    auto times = [&](Color c) { return Color{c.r * brightness, c.g * brightness, c.b * brightness, c.a}; };
    return {times(first), times(second)};
  }
  Gradient Towards(Color color, float share) const { return {Mix(first, color, share), Mix(second, color, share)}; }
  Color At(float share) const { return Mix(first, second, share); }
};

// --- copies

// Replaces each place by `count` copies; `step(i)` moves copy i.
template <class F>
void Repeat(std::vector<Mat4>& places, int count, const F& step) {
  // The options of a statement multiply: a row of 30, set around 20 times, would be 600 places and
  // is refused.
  if (places.size() * count > kMaxCopies) Refuse("more than {} copies", kMaxCopies);
  std::vector<Mat4> copies;
  for (const Mat4& place : places) {
    for (int i = 0; i < count; ++i) copies.push_back(step(i, place));
  }
  places = std::move(copies);
}

void LineUp(std::vector<Mat4>& places, const Clause& clause) {
  std::span<const float> row = clause.Numbers("row");
  Vec3 step(row[1], row[2], row[3]);
  // The step stands left of the place, so the row runs along the outer axes even if the shape
  // itself is turned. "row 3 2 0 0" moves the copies by 0, 2 and 4 along x.
  Repeat(places, clause.Count("row", 1, kMaxCopies),
         [&](int i, const Mat4& place) { return Moved(step * float(i)) * place; });
}

void Circle(std::vector<Mat4>& places, const Clause& clause) {
  int count = clause.Count("around", 1, kMaxCopies);
  // The full circle ends one step early, or the last copy would stand on the first: 4 copies get
  // an arc to 270 and stand at 0, 90, 180 and 270. A given arc is filled to both ends, so "arc 0
  // 90" with 3 copies gives 0, 45 and 90.
  Vec2 arc = clause.Pair("arc", {0, 360 * float(count - 1) / float(count)});
  Repeat(places, count, [&](int i, const Mat4& place) {
    // The turn is about the origin, not about the copy, so it is `at` that sets the radius of the
    // circle. The max keeps a single copy from dividing 0 by 0.
    return Turned({0, std::lerp(arc.x, arc.y, float(i) / float(std::max(count - 1, 1))), 0}) * place;
  });
}

// Each copy gets its own slice of the arc, so that chance leaves no bare side.
void Scatter(std::vector<Mat4>& places, const Clause& clause, Random& random) {
  constexpr float kSmallest = 0.7f, kLargest = 1.25f;
  int count = clause.Count("scatter", 1, kMaxCopies);
  float inner = clause.Numbers("scatter")[1], outer = clause.Numbers("scatter")[2];
  Vec2 arc = clause.Pair("arc", {0, 360});
  Repeat(places, count, [&](int i, const Mat4& place) {
    // Drawing the square of the distance spreads copies evenly over the area; drawing the distance
    // itself would crowd the middle. From 0 to 10, a draw of 0.25 gives 25 and so a distance of 5.
    float distance = std::sqrt(std::lerp(inner * inner, outer * outer, random.Unit()));
    // With 4 copies over 360 degrees, copy 1 falls somewhere between 90 and 180.
    float bearing = std::lerp(arc.x, arc.y, (float(i) + random.Unit()) / float(count));
    // Each draw has its own statement, because C++ leaves the order of evaluating operands open
    // and the same seed must give the same places.
    float size = random.Float(kSmallest, kLargest);
    float spin = random.Float(0, 360);
    // Size and spin stand on the right and so act on the shape about its own origin; they leave
    // the distance from the centre alone.
    return Moved(Direction(bearing, 0) * distance) * place * Turned({0, spin, 0}) * Scaled(Vec3(size));
  });
}

// Where the copies of a statement stand, within `outer`.
std::vector<Mat4> Places(const Clause& clause, const Mat4& outer, Random& random) {
  Vec3 scale = clause.Vector("scale", Vec3(1));
  // Negative factors are refused too, so only `mirror` can turn a shape inside out within a
  // statement.
  if (std::min({scale.x, scale.y, scale.z}) < kMinScale) Refuse("a scale must be above 0");
  // Read from the right: scaled first, then turned, then moved, so `at` is not affected by the
  // other two.
  std::vector<Mat4> places = {Moved(clause.Vector("at")) * Turned(clause.Vector("turn")) * Scaled(scale)};
  // The order is fixed here, whatever the order in the text, and each step copies what the earlier
  // ones made: a row of 3, around 4, with mirror gives 24 places.
  if (clause.Has("row")) LineUp(places, clause);
  if (clause.Has("around")) Circle(places, clause);
  if (clause.Has("scatter")) Scatter(places, clause, random);
  if (clause.Has("mirror")) {
    // The flip is across x = 0 of the statement's surroundings, not of the shape. It leaves a
    // negative determinant, which Place makes up for.
    Repeat(places, 2, [](int i, const Mat4& place) { return i == 0 ? place : Scaled({-1, 1, 1}) * place; });
  }
  for (Mat4& place : places) place = outer * place;
  return places;
}

// --- from surfaces to meshes

void ExpectWithinReach(Vec3 point) {
  // Written as a negation so that NaN, for which the comparison is false, is refused too.
  if (!(glm::length(point) <= kMaxReach)) Refuse("it reaches farther than {} m", kMaxReach);
}

void Place(Surface& surface, const Mat4& place) {
  // The inverse transpose keeps normals upright on their surface under uneven scales: with x
  // doubled, the normal (1, 1, 0) has to become (0.5, 1, 0) before it is normalised.
  glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
  for (size_t i = 0; i < surface.points.size(); ++i) {
    surface.points[i] = Vec3(place * Vec4(surface.points[i], 1));
    surface.normals[i] = Normalize(turn * surface.normals[i]);
    surface.hullNormals[i] = Normalize(turn * surface.hullNormals[i]);
    ExpectWithinReach(surface.points[i]);
  }
  // A mirrored place flips the winding. Reversing the whole list flips it back for each triangle:
  // 0 1 2 3 4 5 becomes 5 4 3 2 1 0, still in groups of three.
  if (glm::determinant(glm::mat3(place)) < 0) std::ranges::reverse(surface.triangles);
}

void AddVertex(Mesh& mesh, Vec3 point, Vec3 normal, Color color, Vec2 uv) {
  mesh.vertices.push_back(point);
  mesh.normals.push_back(normal);
  mesh.colors.push_back(color);
  mesh.uv.push_back(uv);
}

void AddSmooth(Mesh& mesh, const Surface& surface, const Gradient& paint, Vec2 uv) {
  // Corners count from the surface's own first vertex, so they are shifted by the vertices already
  // in the mesh: corner 2 becomes 102 after 100 others.
  int first = static_cast<int>(mesh.vertices.size());
  for (size_t i = 0; i < surface.points.size(); ++i) {
    AddVertex(mesh, surface.points[i], surface.normals[i], paint.At(surface.shares[i]), uv);
  }
  for (int corner : surface.triangles) mesh.triangles.push_back(first + corner);
}

void AddFaceted(Mesh& mesh, const Surface& surface, const Gradient& paint, Vec2 uv) {
  // Each corner gets a vertex of its own, since neighbouring triangles need different normals at
  // the same point.
  for (size_t i = 0; i < surface.triangles.size(); i += 3) {
    std::span<const int> corners(&surface.triangles[i], 3);
    Vec3 a = surface.points[corners[0]], b = surface.points[corners[1]], c = surface.points[corners[2]];
    // The normal comes from the winding of the placed points, so Place must have run before. With
    // edges of length 1, the cross product depends on the angle between them and not on the size
    // of the triangle.
    Vec3 normal = Normalize(glm::cross(Normalize(b - a), Normalize(c - a)));
    for (int corner : corners) {
      mesh.triangles.push_back(static_cast<int>(mesh.vertices.size()));
      AddVertex(mesh, surface.points[corner], normal, paint.At(surface.shares[corner]), uv);
    }
  }
}

// The same surface inside out. The figure shader swells it, so that it shows as a rim around the shape.
void AddOutline(Mesh& mesh, Surface surface, const Gradient& paint) {
  surface.normals = std::move(surface.hullNormals);
  std::ranges::reverse(surface.triangles);
  // Smooth even for a faceted shape: corners that share a vertex keep sharing it, so the rim does
  // not split along the edges when it swells.
  AddSmooth(mesh, surface, paint.Towards(ColorNamed("ink"), kOutlineInk), kUvOutline);
}

Model::Coat CoatOf(const Clause& clause) {
  // `light` wins if a statement has both.
  if (clause.Has("light")) return Model::kLight;
  return clause.Has("soft") ? Model::kSoft : Model::kSolid;
}

Vec2 UvOf(const ShapeKind& kind, const Clause& clause) {
  // `glow` wins over the face, whether that comes from the kind of shape or from the option.
  if (clause.Has("glow")) return kUvGlowing;
  return kind.traits & ShapeKind::kOnFace || clause.Has("face") ? kUvFace : kUvLit;
}

// --- statements

// The word after the command, which several statements have in front of their options.
const std::string& Subject(Words words) {
  if (words.empty()) Refuse("a name is missing");
  return words[0];
}

class ModelBuilder {
 public:
  ModelBuilder(std::string_view name, const ScriptFinder& find, Model::Options options)
      : options_(options),
        random_(SeedOf(name)),
        bench_{options.detail, random_, std::nullopt},
        reader_(find, [this](const std::string& command, Words words) { Obey(command, words); }) {
    // The root is there from the start, as joint 0, so shapes before any `joint` statement have a
    // mesh to go to.
    model_.joints.emplace_back();
  }

  Model Build(const ModelScript& script) {
    reader_.Read(script);
    // AddShapes checks this too, but a script with joints and solids alone never gets there.
    ExpectStyle();
    // Empties the builder, which therefore serves for one model only.
    return std::move(model_);
  }

 private:
  void Obey(const std::string& command, Words words) {
    static constexpr std::pair<std::string_view, void (ModelBuilder::*)(Words)> kCommands[] = {
        {"figure", &ModelBuilder::BeFigure},  {"scenery", &ModelBuilder::BeScenery},
        {"joint", &ModelBuilder::EnterJoint}, {"use", &ModelBuilder::Use},
        {"solid", &ModelBuilder::AddSolid},   {"view", &ModelBuilder::AddView}};
    for (auto [name, obey] : kCommands) {
      if (name == command) return (this->*obey)(words);
    }
    const ShapeKind* kind = ShapeKind::Find(command);
    if (!kind) Refuse("unknown word \"{}\"", command);
    // A shape may have the common options and those of its kind. With shapes switched off the rest
    // of the statement is not read, though an unknown command has been refused by then.
    if (options_.shapes) AddShapes(*kind, Clause(words, {kPlacing, kPainting, kind->options}));
  }

  void BeFigure(Words words) { SetStyle(words, "figure", true); }
  void BeScenery(Words words) { SetStyle(words, "scenery", false); }

  // The first style holds: a model that uses another decides for it.
  void SetStyle(Words words, const char* material, bool outlined) {
    Clause clause(words, {});
    clause.ExpectSizes(1, 1);
    int detail = RoundEven(clause.Sizes()[0]);
    if (detail < kMinDetail || detail > kMaxDetail) Refuse("the detail is from {} to {}", kMinDetail, kMaxDetail);
    if (clause.PlainWords().size() > 1) Refuse("unknown word \"{}\"", clause.PlainWords()[1]);
    // Comes after the checks, so the style line of a used model must be correct even though it is
    // ignored.
    if (!model_.material.empty()) return;
    model_.material = clause.PlainWords().empty() ? material : clause.PlainWords()[0];
    outlined_ = outlined;
    // A detail given by the caller is kept; only 0 leaves the choice to the script.
    if (bench_.detail == 0) bench_.detail = detail;
  }

  void ExpectStyle() const {
    if (model_.material.empty()) Refuse("a model begins with \"figure\" or \"scenery\"");
  }

  // A name alone goes back to a joint that is there already.
  void EnterJoint(Words words) {
    const std::string& name = Subject(words);
    // A joint stores a position and angles relative to its parent and has no room for an outer
    // matrix. A `use` that leaves the matrix at identity may still bring joints.
    if (outer_ != kInPlace) Refuse("a model with joints cannot be placed by \"use\"");
    joint_ = model_.FindJoint(name);
    if (joint_ >= 0 && words.size() > 1) Refuse("there is a joint \"{}\" already", name);
    if (joint_ >= 0) return;

    Clause clause(words.subspan(1), {"of at turn named hidden"});
    clause.ExpectSizes(0, 0);
    clause.ExpectNoPlainWords();
    // Without `of` the parent is the root, whose name was left at its default.
    int parent = model_.FindJoint(clause.Name("of"));
    if (parent < 0) Refuse("there is no joint \"{}\"", clause.Name("of"));
    if (model_.joints.size() >= kMaxJoints) Refuse("more than {} joints", kMaxJoints);
    joint_ = static_cast<int>(model_.joints.size());
    // The parent was looked up among the joints already there, so its index is always lower than
    // the new one. MakeObjects relies on this.
    model_.joints.push_back({.name = name,
                             .objectName = clause.Name("named", name),
                             .parent = parent,
                             .position = clause.Vector("at"),
                             .angles = clause.Vector("turn"),
                             .hidden = clause.Has("hidden")});
  }

  void Use(Words words) {
    const std::string& name = Subject(words);
    Clause clause(words.subspan(1), {kPlacing});
    clause.ExpectSizes(0, 0);
    // The plain words are not names here but values for the script that is used.
    ScriptValues values = ReadValues(clause.PlainWords());
    Mat4 outer = outer_;
    // All places are worked out before the first copy is read, so their random draws come ahead of
    // those inside the used script. Each place already contains the outer matrix, and thus nested
    // uses add up.
    for (const Mat4& place : Places(clause, outer, random_)) {
      outer_ = place;
      reader_.Use(name, values);
    }
    // Statements after this one belong to the enclosing script again and need its matrix.
    outer_ = outer;
  }

  void AddSolid(Words words) {
    static constexpr struct {
      std::string_view word;
      Model::Solid::Form form;
      size_t sizes;
    } kForms[] = {
        {"box", Model::Solid::kBox, 3}, {"ball", Model::Solid::kBall, 1}, {"capsule", Model::Solid::kCapsule, 2}};
    auto form = std::ranges::find(kForms, Subject(words), [](const auto& each) { return each.word; });
    if (form == std::end(kForms)) Refuse("a solid is a box, a ball or a capsule");
    Clause clause(words.subspan(1), {kPlacing, "named layer"});
    clause.ExpectSizes(form->sizes, form->sizes);
    clause.ExpectNoPlainWords();
    int layer = clause.Has("layer") ? LayerNumber(clause.Name("layer")) : 0;
    if (layer < 0) Refuse("there is no layer \"{}\"", clause.Name("layer"));

    // The first size fills all axes and the others overwrite theirs: "capsule .4 1.8" gives (.4,
    // 1.8, .4), "ball .5" gives .5 throughout.
    Vec3 size(clause.Sizes()[0]);
    for (size_t axis = 1; axis < form->sizes; ++axis) size[int(axis)] = clause.Sizes()[axis];
    for (const Mat4& place : Places(clause, outer_, random_)) {
      if (model_.solids.size() >= kMaxSolids) Refuse("more than {} solids", kMaxSolids);
      ExpectWithinReach(Vec3(place * Vec4(size / 2.0f, 1)));
      model_.solids.push_back({form->form, size, place, joint_, clause.Name("named", "solid"), layer});
    }
  }

  // A later view takes the place of an earlier one of its name.
  void AddView(Words words) {
    const std::string& name = Subject(words);
    Clause clause(words.subspan(1), {"at"});
    clause.ExpectSizes(1, 2);
    clause.ExpectNoPlainWords();
    std::erase_if(model_.views, [&](const Model::View& view) { return view.name == name; });
    // With one size, front and back are the same number, so "2" gives a view of 2 by 2 and "3 2"
    // one of 3 by 2.
    model_.views.push_back({name, {clause.Sizes().front(), clause.Sizes().back()}, clause.Vector("at")});
  }

  void AddShapes(const ShapeKind& kind, const Clause& clause) {
    // Detail and outlines are settled by the style, so no shape can be made before it.
    ExpectStyle();
    clause.ExpectSizes(kind.leastSizes, kind.mostSizes);
    Gradient paint = Gradient::Of(clause);
    // Comes after the sizes and the colour are checked, so mistakes in a fine shape show at low
    // detail too.
    if (clause.Has("fine") && bench_.detail < kCloseUpDetail) return;
    for (const Mat4& place : Places(clause, outer_, random_)) {
      // Made anew for each copy, because Place changes the surface and AddSurface may use it up.
      Surface surface = kind.make(clause, bench_);
      Place(surface, place);
      // With "vary .1" the brightness lies between .9 and 1.1. The number is drawn even without
      // `vary`, so adding that option does not shift the chance of later shapes.
      float brightness = 1 + clause.Number("vary") * random_.Float(-1, 1);
      AddSurface(std::move(surface), paint.Times(brightness), kind, clause);
    }
  }

  void AddSurface(Surface surface, const Gradient& paint, const ShapeKind& kind, const Clause& clause) {
    Model::Coat coat = CoatOf(clause);
    bool faceted = kind.traits & ShapeKind::kFaceted || clause.Has("flat");
    // Blended and added coats never get an outline, nor does anything in scenery.
    bool outlined = outlined_ && coat == Model::kSolid && !(kind.traits & ShapeKind::kNoOutline) && !clause.Has("bare");
    // An outline repeats the triangles, so 200 count as 400. An empty surface counts as 1, so that
    // endless statements without triangles reach the limit as well.
    triangles_ += std::max<size_t>(surface.triangles.size() / 3, 1) * (outlined ? 2 : 1);
    if (triangles_ > kMaxTriangles) Refuse("more than {} triangles", kMaxTriangles);

    Mesh& mesh = model_.joints[joint_].coats[coat];
    if (faceted) {
      AddFaceted(mesh, surface, paint, UvOf(kind, clause));
    } else {
      AddSmooth(mesh, surface, paint, UvOf(kind, clause));
    }
    // Must come last, as it takes the surface away.
    if (outlined) AddOutline(mesh, std::move(surface), paint);
  }

  Model::Options options_;
  Random random_;
  Workbench bench_;
  ScriptReader reader_;

  Model model_;
  bool outlined_ = false;
  int joint_ = 0;          // that shapes are added to
  Mat4 outer_ = kInPlace;  // where the present `use` puts its model
  size_t triangles_ = 0;
};

}  // namespace

Model Model::Build(std::string_view name, const ModelScript& script, const ScriptFinder& find, Options options) {
  return ModelBuilder(name, find, options).Build(script);
}

Model Model::BuildNamed(const std::string& name, const ScriptFinder& find, Options options) {
  std::shared_ptr<const ModelScript> script = find(name);
  if (!script) Refuse("there is no model \"{}\"", name);
  try {
    // Only the part after the last slash seeds chance: "places/town" gives "town". Without a
    // slash, rfind returns npos, and npos + 1 wraps to 0, which keeps the whole name.
    return Build(name.substr(name.rfind('/') + 1), *script, find, options);
  } catch (const std::runtime_error& error) {
    Refuse("{}: {}", script->file, error.what());
  }
}

int Model::FindJoint(std::string_view name) const {
  auto found = std::ranges::find(joints, name, &Joint::name);
  return found == joints.end() ? -1 : static_cast<int>(found - joints.begin());
}

std::string Model::PathOf(int joint) const {
  const Joint& last = joints[joint];
  // Ends at the root's children, so the root is not part of the path: a hand on an arm on the root
  // gives "arm/hand", made of object names.
  return last.parent <= 0 ? last.objectName : PathOf(last.parent) + "/" + last.objectName;
}

}  // namespace engine
