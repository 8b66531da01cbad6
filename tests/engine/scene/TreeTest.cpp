/*
 * Checks the object tree: the order of siblings, lookup by name, path, tag and type, messages,
 * calls by name, and copying. The small component types cover what lookups must cope with: an
 * interface that is no component, a derived type, a required neighbour and a type that was never
 * registered. The fixture registers the others in the registry, through which components are
 * added, described and copied.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Errors.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

struct Paint {
  virtual ~Paint() = default;
  int colour = 1;
};
class Canvas : public Component {
 public:
  static void Describe(TypeInfo<Canvas>& type);
};
// With Paint as the first base, the Component part does not lie at the start of a Brush. Going
// from one to the other has to shift the pointer, and reading colour through a Ref<Paint> would go
// wrong if it did not.
class Brush : public Paint, public Component {  // the interface first
 public:
  Ref<Canvas> canvas;
  Ref<SceneObject> tip, elsewhere;
  std::vector<Ref<Paint>> all;
  std::vector<std::string> heard;
  float Size() const { return size_; }
  void SetSize(float size) {  // setters may look around, also in a copy that stands nowhere yet
    size_ = size;
    // Keeps where the object stood when the setter ran, which for a copy is before it gets its
    // parent.
    place = Owner()->Path() + (Owner()->Parent() ? " below " : " at ") + std::to_string(int(Owner()->Position().x));
  }
  std::string place;
  void Hear(const std::string& word) { heard.push_back(word); }
  static void Describe(TypeInfo<Brush>& type) {
    // Fields named here are copied. The word list is left out, and place is not copied either but
    // written by the setter of size.
    FIELDS(canvas, tip, elsewhere, all);
    METHODS(Hear);
    // Adding a brush also adds a canvas, unless the object has one already.
    type.Require<Canvas>().Property("size", &Brush::Size, &Brush::SetSize);
  }

 private:
  float size_ = 1;
};
class FineBrush : public Brush {};
class Unknown : public Component {};
void Canvas::Describe(TypeInfo<Canvas>&) {}

class TreeTest : public testing::Test {
 protected:
  TreeTest() {
    auto& types = TypeRegistry::Instance();
    types.Add<Canvas>("Test.Canvas");
    types.Add<Brush>("Test.Brush");
    types.Add<FineBrush>("Test.FineBrush");
  }
  // Joins the names without a separator, so "dbca" is four children in order.
  static std::string Names(const std::vector<Ref<SceneObject>>& objects) {
    std::string names;
    for (const auto& each : objects) names += each->Name();
    return names;
  }
  World world_;
};

TEST_F(TreeTest, Siblings) {
  auto root = SceneObject::Create("root");
  for (const char* name : {"a", "b", "c", "d"}) SceneObject::Create(name, root);
  // Index 3 is d, which gives d a b c. Index 1 is then a, and 99 is cut to the last place: d b c
  // a.
  root->Child(3)->SetSiblingIndex(0);
  root->Child(1)->SetSiblingIndex(99);
  EXPECT_EQ(Names(root->Children()), "dbca");
  DestroyNow(root->Child(1));
  EXPECT_EQ(root->FindChild("c")->SiblingIndex(), 1);
  // Out of range on either side gives an empty Ref; three children are left, so 3 is just past the
  // end.
  EXPECT_FALSE(root->Child(-1));
  EXPECT_FALSE(root->Child(3));

  auto c = root->FindChild("c");
  // Refused without an error, since it would close the tree into a ring.
  root->SetParent(c);
  EXPECT_FALSE(root->Parent()) << "nothing stands below its own part";
  c->SetParent(nullptr);
  EXPECT_FALSE(c->Parent());
  EXPECT_EQ(Names(root->Children()), "da");
}

TEST_F(TreeTest, FindsByNameAndPath) {
  auto a = SceneObject::Create("a");
  // Two children are named "b", the hidden one first. FindChild sees it, while Find passes over it
  // and reaches the second.
  auto hidden = SceneObject::Create("b", a);
  SceneObject::Create("c", hidden);
  hidden->SetActive(false);
  auto b = SceneObject::Create("b", a), c = SceneObject::Create("c", b), other = SceneObject::Create("c");
  auto kept = SceneObject::Create("c");
  kept->KeepAcrossScenes();

  EXPECT_EQ(a->FindChild("b/c"), hidden->Child(0)) << "inactive ones too";
  EXPECT_EQ(a->FindChild("b/c/"), hidden->Child(0));
  // A path begins at the direct children, and "c" is one level further down.
  EXPECT_FALSE(a->FindChild("c"));
  EXPECT_EQ(c->Path(), "a/b/c");
  EXPECT_EQ(c->Path(a), "b/c");

  // Without a leading slash a path may begin at any depth; with one it begins at the top. Its
  // steps must follow each other directly, so "a/c" finds nothing.
  const std::pair<const char*, Ref<SceneObject>> cases[] = {{"c", c},         {"b/c", c},    {"a/b/c", c},
                                                            {"/a/b/c", c},    {"/c", other}, {"/b/c", nullptr},
                                                            {"a/c", nullptr}, {"d", nullptr}};
  for (const auto& [path, expected] : cases) EXPECT_EQ(Find(path).Id(), expected.Id()) << path;

  // Ahead of "a" among the top-level objects, it now wins over the deeper "c".
  other->SetSiblingIndex(0);
  EXPECT_EQ(Find("c"), other);
  other->SetName("d");
  EXPECT_EQ(Find("d"), other);
  EXPECT_EQ(Find("c"), c);
  a->SetActive(false);
  // Hiding "a" hides the "c" below it and the other one is now called "d", so the kept one is
  // left.
  EXPECT_EQ(Find("c"), kept) << "kept ones come last";
  kept->SetTag("Tag");
  EXPECT_EQ(FindByTag("Tag"), kept);
  kept->SetActive(false);
  EXPECT_FALSE(FindByTag("Tag"));
}

TEST_F(TreeTest, FindsComponentsByTypeBaseAndInterface) {
  auto root = SceneObject::Create("root"), hidden = SceneObject::Create("hidden", root),
       part = SceneObject::Create("part", root);
  hidden->SetActive(false);
  auto inHidden = hidden->Add<Brush>();
  auto fine = part->Add<FineBrush>();
  auto last = part->Add<Brush>();

  EXPECT_EQ(part->GetAll<Canvas>().size(), 1u) << "required once";
  EXPECT_EQ(part->Get<Paint>()->colour, 1);
  EXPECT_EQ(part->Get<Brush>(), fine);
  EXPECT_EQ(part->GetOrAdd<Brush>(), fine);
  // The brush in the hidden object comes first but is skipped unless true is passed, as in the
  // next line.
  EXPECT_EQ(root->GetInChildren<Paint>().As<Brush>(), fine);
  EXPECT_EQ(root->GetInChildren<Brush>(true), inHidden);
  // Only the objects below the starting one are tested for being active.
  EXPECT_EQ(hidden->GetInChildren<Brush>(), inHidden) << "whether it is active is judged below";
  EXPECT_EQ(root->GetAllInChildren<Brush>().size(), 2u);
  root->Add<Canvas>();
  // The root has a canvas too, so this shows that the nearest parent wins.
  EXPECT_EQ(SceneObject::Create("leaf", part)->GetInParents<Canvas>()->Owner(), part);

  EXPECT_EQ(FindAll<Paint>(), (std::vector<Ref<Paint>>{fine, last}));
  EXPECT_EQ(FindFirst<Brush>(), fine);
  EXPECT_FALSE(FindFirst<Unknown>());
  // A type that was never registered cannot be added, while looking for it just finds nothing.
  EXPECT_THROW(root->Add<Unknown>(), std::logic_error);
}

TEST_F(TreeTest, MessagesReachAllThatHaveTheMethod) {
  auto object = SceneObject::Create("object");
  Ref<Brush> a = object->Add<Brush>(), b = object->Add<FineBrush>();
  b->SetEnabled(false);
  // Being disabled stops the frame hooks but not messages, so both brushes hear the word. A name
  // that no component has is passed over.
  object->SendMessage("Hear", {"hello"});
  object->SendMessage("NoSuchMethod");
  EXPECT_EQ(a->heard, std::vector<std::string>{"hello"});
  EXPECT_EQ(b->heard, a->heard);
}

TEST_F(TreeTest, ScriptsReachItByName) {
  const Type& type = *TypeRegistry::Instance().Find("SceneObject");
  // Static methods are called without an object, and the typed null says so.
  Object* none = nullptr;
  auto object = type.Call(none, "Create", {"made"})->As<Ref<SceneObject>>();
  EXPECT_TRUE(type.Set(object.Get(), "localScale", Vec3(2, 2, 2)));
  EXPECT_EQ(type.Get(object.Get(), "localScale")->As<Vec3>(), Vec3(2, 2, 2));
  auto brush = type.Call(object.Get(), "Add", {"Test.Brush"});
  EXPECT_EQ(type.Call(object.Get(), "Get", {"Test.Canvas"})->As<Ref<Canvas>>(), object->Get<Canvas>());
  EXPECT_EQ(brush->As<Ref<Paint>>()->colour, 1);
  type.Call(none, "Destroy", {object});
  EXPECT_FALSE(object);
}

TEST_F(TreeTest, CopiesPointIntoThemselves) {
  auto away = SceneObject::Create("away");
  away->SetPosition({10, 0, 0});
  auto root = SceneObject::Create("root"), tip = SceneObject::Create("tip", root);
  auto brush = root->Add<Brush>();
  brush->canvas = root->Get<Canvas>();
  brush->tip = tip;
  brush->elsewhere = away;
  // The list mixes a reference into the copied tree, an empty one and one to an object outside it,
  // which a copy must treat differently.
  brush->all = {brush, nullptr, away->Add<FineBrush>()};
  brush->heard = {"not described"};
  brush->SetEnabled(false);
  // With true the layer goes to the children as well, so the copied tip is expected on layer 8.
  root->SetLayer(LayerNumber("UI"), true);
  root->SetTag("Tag");
  root->SetLocalPosition({1, 2, 3});

  // Copying a component copies its whole object with what is below it, and returns the matching
  // component of the copy.
  auto copy = Instantiate(brush, away);
  auto object = copy->Owner();
  EXPECT_EQ(object->Path(), "away/root(Clone)");
  EXPECT_EQ(copy->canvas, object->Get<Canvas>());
  EXPECT_EQ(copy->tip, object->FindChild("tip"));
  // References into the copied tree now point into the copy, while those that lead outside keep
  // their target.
  EXPECT_EQ(copy->elsewhere, away);
  EXPECT_EQ(copy->all, (std::vector<Ref<Paint>>{copy, nullptr, away->Get<Paint>()}));
  EXPECT_EQ(copy->all[0]->colour, 1);
  EXPECT_TRUE(copy->heard.empty());
  EXPECT_FALSE(copy->Enabled());
  EXPECT_EQ(object->Child(0)->Layer(), 8);
  EXPECT_EQ(object->Tag(), "Tag");
  EXPECT_EQ(object->LocalPosition(), Vec3(1, 2, 3));
  // The setter ran while the copy had no parent, so it saw x = 1. Below "away", which stands at
  // 10, the same local position gives 11.
  EXPECT_EQ(copy->place, "root(Clone) at 1");
  EXPECT_EQ(object->Position(), Vec3(11, 2, 3));
  EXPECT_EQ(brush->tip, tip);
  EXPECT_FALSE(Instantiate(Ref<SceneObject>()));
}

}  // namespace
}  // namespace engine
