#include "engine/viewmodel/View.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "../Heard.h"
#include "engine/app/World.h"
#include "engine/content/Template.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// A whole family: list and item, their controllers and views.
struct ItemViewModel : ViewModel {
  Property<std::string> Name{this, "Name"};
};
struct ListViewModel : ViewModel {
  static constexpr const char* kName = "List";
  Property<int> Count{this, "Count"};
  Children<ItemViewModel> Items{this, "Items"};
  Command<std::string> Add{this, "Add"};
};
struct ItemController : Controller<ItemViewModel> {};
struct ListController : Controller<ListViewModel> {
  Inject<ItemController> items{this};
  void Wire(ListViewModel& vm) override { On(vm.Add, &ListController::Add); }
  void Add(ListViewModel& vm, const std::string& name) {
    vm.Items.Add(items->Create());
    vm.Items[vm.Items.Count() - 1]->Name = name;
    vm.Count = vm.Items.Count();
  }
};
struct ItemView : View<ItemViewModel> {
  void Bind(ItemViewModel& vm) override {
    Watch(vm.Name, [this](const std::string& name) { Owner()->SetName(name); });
  }
};
struct ListView : View<ListViewModel> {
  RowList rows;
  void Bind(ListViewModel& vm) override {
    Watch(vm.Count, [](int count) { heard.push_back("count " + std::to_string(count)); });
    Executed(vm.Add, [] { heard.push_back("executed"); });
    Rows<ItemView>(
        vm.Items, rows, {this, &ListView::MakeRow}, [](Ref<ItemView> row) { Tell("+", row); },
        [](Ref<ItemView> row) { Tell("-", row); });
  }
  Ref<ItemView> MakeRow(ItemViewModel&) { return SceneObject::Create("row")->Add<ItemView>(); }
  static void Describe(TypeInfo<ListView>& type) { FIELDS(rows); }
  static void Tell(const char* what, Ref<ItemView> row) { heard.push_back(what + row->Model().Name.Get()); }
};

struct Views : testing::Test {
  World world;
  ViewModelContainer& set = ViewModelContainer::Begin();
  Ref<SceneObject> panel;

  Views() {
    heard.clear();
    auto& types = TypeRegistry::Instance();
    types.Add<ItemView>("Test.ItemView");
    types.Add<ListView>("Test.ListView");
    set.Add<ListController>("List");
    set.Add<ItemController>();
    set.Setup();
    panel = SceneObject::Create("panel");
  }
  std::string Names(Ref<SceneObject> object) {
    std::string names;
    for (const auto& child : object->Children()) names += child->Name() + " ";
    return names;
  }
};

TEST_F(Views, BindToTheRegisteredModelAndHearRealChanges) {
  auto list = set.Find<ListViewModel>();
  list->Add("a");
  auto view = panel->Add<ListView>();
  EXPECT_TRUE(heard.empty());
  world.Step(0.1);
  EXPECT_EQ(&view->Model(), list.get());
  EXPECT_EQ(heard, (Heard{"count 1", "+a"}));

  heard.clear();
  list->Count = 1;
  list->Count = 2;
  list->Count = 2;
  view->Model().Add("b");
  EXPECT_EQ(heard, (Heard{"count 2", "+", "executed"}));

  heard.clear();
  Destroy(view);
  list->Count = 9;
  list->Add("c");
  EXPECT_TRUE(heard.empty());
}

TEST_F(Views, LeaveSomeMembersAloneAndBeginWithTheirTemplatesValues) {
  auto view = panel->Add<ListView>();
  view->identifier = "Another";
  view->unbind = {"Items", "Add"};
  EXPECT_TRUE(view->initial.Read({{"Count", 4}, {"Colour", 1}}));
  auto& model = view->Model();  // binds before Start
  EXPECT_EQ(heard, Heard{"count 4"});
  EXPECT_NE(&model, set.Find<ListViewModel>().get());
  model.Add("by its controller");
  world.Step(0.1);
  EXPECT_EQ(heard, (Heard{"count 4", "count 1"}));
  EXPECT_EQ(panel->ChildCount(), 0);
}

TEST_F(Views, TakeTheirSettingsFromTheTemplate) {
  auto pattern = ParseTemplate(R"({"name": "panel", "children": [{"name": "grid"}], "components": [{"type": "ListView",
    "identifier": "Another", "initial": {"Count": 4}, "unbind": ["Add"], "rows": {"container": "grid"}}]})");
  auto view = Instantiate(pattern)->Get<ListView>();
  view->Model().Add("a");
  world.Step(0.1);
  EXPECT_EQ(heard, (Heard{"count 4", "+", "count 1"}));
  EXPECT_EQ(Names(view->Owner()->Child(0)), "a ");
}

TEST_F(Views, ShowOneRowForEachItemInItsPlace) {
  auto view = panel->Add<ListView>();
  auto& list = view->Model();
  auto item = [&](const char* name) {
    auto made = std::make_shared<ItemViewModel>();
    made->Name = name;
    return made;
  };
  list.Items.Add(item("b"));
  list.Items.Add(item("d"));
  list.Items.Insert(0, item("a"));
  list.Items.Insert(2, item("c"));
  world.Step(0.1);
  EXPECT_EQ(Names(panel), "a b c d ");

  heard.clear();
  list.Items.Replace(1, item("B"));
  world.Step(0.1);
  EXPECT_EQ(heard, (Heard{"+B", "-b"}));
  EXPECT_EQ(Names(panel), "a B c d ");

  auto other = std::make_shared<ListViewModel>();
  other->Items.Add(item("x"));
  heard.clear();
  view->SetModel(*other);
  EXPECT_EQ(heard, (Heard{"-a", "-B", "-c", "-d", "count 0", "+x"}));
  list.Items.Clear();
  world.Step(0.1);
  EXPECT_EQ(Names(panel), "x ");
}

TEST_F(Views, TakeInRowsThatStandThere) {
  auto standing = SceneObject::Create("standing", panel)->Add<ItemView>();
  standing->initial.Read({{"Name", "first"}});
  auto list = set.Find<ListViewModel>();
  list->Add("second");
  auto view = panel->Add<ListView>();
  view->rows.sceneFirst = true;
  world.Step(0.1);
  ASSERT_EQ(list->Items.Count(), 2);
  EXPECT_EQ(list->Items[0].get(), &standing->Model());
  EXPECT_EQ(Names(panel), "first second ");
}

TEST_F(Views, MayChangeTheirModelInAHook) {
  auto other = std::make_shared<ListViewModel>();
  other->Items.Add(std::make_shared<ItemViewModel>());
  other->Items[0]->Name = "other";
  struct Restless : ListView {
    std::shared_ptr<ListViewModel> next;
    void Bind(ListViewModel& vm) override {
      Rows<ItemView>(vm.Items, rows, {this, &ListView::MakeRow}, [this](Ref<ItemView>) {
        if (auto model = std::exchange(next, nullptr)) SetModel(*model);
      });
    }
  };
  TypeRegistry::Instance().Add<Restless>("Test.Restless");
  for (const char* name : {"a", "b", "c"}) set.Find<ListViewModel>()->Add(name);
  panel->Add<Restless>()->next = other;
  world.Steps(2);
  EXPECT_EQ(Names(panel), "other ");
}

// Changes the list while it is shown.
struct GreedyListView : ListView {
  Ref<ItemView> MakeRow(ItemViewModel& item) {
    if (Model().Items.Count() < 3) Model().Items.Insert(0, std::make_shared<ItemViewModel>());
    return ListView::MakeRow(item);
  }
  void Bind(ListViewModel& vm) override {
    Rows<ItemView>(vm.Items, rows, {this, &GreedyListView::MakeRow}, [&vm](Ref<ItemView> row) {
      if (vm.Items.Count() == 3 && &row->Model() == vm.Items[2].get()) vm.Items.RemoveAt(2);
    });
  }
};

TEST_F(Views, FollowAListThatTheirOwnHooksChange) {
  TypeRegistry::Instance().Add<GreedyListView>("Test.GreedyListView");
  auto& list = panel->Add<GreedyListView>()->Model();
  list.Items.Add(std::make_shared<ItemViewModel>());
  world.Step(0.1);
  EXPECT_EQ(panel->ChildCount(), list.Items.Count());
  for (int i = 0; i < list.Items.Count(); ++i)
    EXPECT_EQ(&panel->Child(i)->Get<ItemView>()->Model(), list.Items[i].get());
}

}  // namespace
}  // namespace engine
