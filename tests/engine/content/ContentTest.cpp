#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/World.h"
#include "engine/codec/Codec.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/content/ZipFile.h"
#include "engine/content/pack/Packer.h"
#include "engine/files/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

struct Sticker : Component {
  std::string text;
  static void Describe(TypeInfo<Sticker>& type) { FIELDS(text); }
};

struct Price {
  int gold = 0;
  Asset<RawAsset> note;
  static void Describe(TypeInfo<Price>& type) { FIELDS(gold, note); }
};

struct MoneyBar : Component {
  float interval = 1;
  Ref<Sticker> gold;
  Ref<SceneObject> cell, self;
  std::vector<Ref<SceneObject>> icons;
  Asset<Price> price;
  static void Describe(TypeInfo<MoneyBar>& type) {
    FIELDS(interval);
    OPTIONALS(gold, cell, self);
    FIELDS(icons, price);
  }
};

struct Picky : Component {
  int Size() const { return 0; }
  void SetSize(int) { throw std::invalid_argument("no size"); }
  static void Describe(TypeInfo<Picky>& type) { type.Property("size", &Picky::Size, &Picky::SetSize); }
};

void AddTypes() {
  auto& types = TypeRegistry::Instance();
  types.Add<Picky>("Test.Picky");
  types.Add<Sticker>("Test.Sticker");
  types.Add<MoneyBar>("Test.MoneyBar");
  types.Add<Price>("Test.Price");
}

constexpr const char* kBar = R"({ "name": "MoneyBar", "layer": "UI", "position": [0, 300, 0], "rotation": [0, 90, 0],
  "components": [ { "type": "MoneyBar", "interval": 0.25, "gold": "Top/gold", "cell": "asset:ui/parts/cell", "self": ".",
                    "icons": ["Top/icon", "Top/icon[1]"], "price": "shop/entry" } ],
  "children": [
    { "name": "Top", "children": [ { "name": "gold", "components": [ { "type": "Sticker", "text": "0" } ] }, { "name": "icon" }, { "name": "icon" } ] },
    { "name": "add", "template": "ui/parts/cell", "active": false, "components": [ { "type": "Sticker", "text": "+" } ] } ] })";

class ContentTest : public testing::Test {
 protected:
  ContentTest() { AddTypes(); }
  void WriteSample(const std::string& root) {
    content.Write(root + "ui/MoneyBar.template.json", kBar);
    content.Write(
        root + "ui/parts/cell.template.json",
        R"({"name": "Cell", "components": [{"type": "Sticker", "text": "cell"}], "children": [{"name": "inner"}]})");
    content.Write(root + "shop/entry.asset.json", R"({"type": "Test.Price", "gold": 5, "note": "shop/note"})");
    content.Write(root + "shop/note.txt", "cheap");
  }
  static void ExpectSample(const Ref<MoneyBar>& bar) {
    ASSERT_TRUE(bar);
    Ref<SceneObject> root = bar->Owner();
    EXPECT_EQ(bar->interval, 0.25f);
    EXPECT_EQ(bar->gold, root->FindChild("Top/gold")->Get<Sticker>());
    EXPECT_EQ(bar->self, root);
    ASSERT_EQ(bar->icons.size(), 2u);
    EXPECT_EQ(bar->icons[0], root->FindChild("Top")->Child(1));
    EXPECT_EQ(bar->icons[1], root->FindChild("Top")->Child(2));
    ASSERT_TRUE(bar->cell);
    EXPECT_EQ(bar->cell->Get<Sticker>()->text, "cell");
    ASSERT_TRUE(bar->price);
    EXPECT_EQ(bar->price->gold, 5);
    EXPECT_EQ(bar->price->note->bytes, "cheap");
    EXPECT_EQ(root->Layer(), 8);
    EXPECT_EQ(root->FindChild("Top/gold")->Layer(), 8);
    EXPECT_TRUE(Near(root->LocalPosition(), {0, 300, 0}));
    EXPECT_TRUE(Near(root->Forward(), {1, 0, 0}));
    Ref<SceneObject> add = root->FindChild("add");
    ASSERT_TRUE(add);
    EXPECT_FALSE(add->ActiveSelf());
    EXPECT_EQ(add->GetAll<Sticker>().size(), 1u);
    EXPECT_EQ(add->Get<Sticker>()->text, "+");
    EXPECT_TRUE(add->FindChild("inner"));
  }
  TestContent content;
};

TEST_F(ContentTest, ATemplateItsCopyASceneAndABundleGiveTheSameObjects) {
  WriteSample("resources/");
  WriteSample("assetbundle/assets/resources/");
  content.Write("resources/start.scene.json",
                R"({"objects": [{"name": "first"}, {"name": "bar", "template": "ui/moneybar"}]})");
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  auto builtIn = Resources::Load<SceneObject>("/UI/MoneyBar.prefab");
  ASSERT_TRUE(builtIn);
  ExpectSample(builtIn->Get<MoneyBar>());
  EXPECT_FALSE(Find("MoneyBar"));
  ExpectSample(Instantiate(Resources::Load<MoneyBar>("ui/moneybar")));

  Scenes::Load("Start");
  world.Step(0.1);
  ASSERT_TRUE(Find("/bar"));
  ExpectSample(Find("/bar")->Get<MoneyBar>());

  std::vector<std::shared_ptr<Bundle>> open;
  for (const char* name : {"shop/note", "shop/entry", "ui/parts/cell", "ui/moneybar"}) {
    open.push_back(Bundle::Open(content.Shipped("assetbundle/assets/resources/") + name + ".ab"));
    ASSERT_TRUE(open.back());
  }
  EXPECT_EQ(open.back()->AssetNames(), std::vector<std::string>{"assets/resources/ui/moneybar.template.json"});
  ExpectSample(open.back()->Load<MoneyBar>("assets/resources/ui/moneybar.template.json"));
}

TEST_F(ContentTest, ATemplateMayItselfBeACopy) {
  WriteSample("resources/");
  content.Write("resources/variant.template.json", R"({"template": "ui/parts/cell", "name": "Variant"})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto variant = Resources::Load<SceneObject>("variant");
  ASSERT_TRUE(variant && variant->FindChild("inner"));
  EXPECT_FALSE(variant->ActiveInHierarchy());
  EXPECT_FALSE(Find("Variant"));
}

TEST_F(ContentTest, TheManifestKnowsWhatABundleNeeds) {
  WriteSample("assetbundle/assets/resources/");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto bundle = Bundle::Open(content.Shipped("assetbundle/assetbundle"));
  ASSERT_TRUE(bundle);
  auto manifests = bundle->LoadAll<BundleManifest>();
  ASSERT_EQ(manifests.size(), 1u);
  std::string root = "assets/resources/";
  EXPECT_EQ(manifests[0]->AllDependencies(root + "ui/moneybar.ab"),
            (std::vector<std::string>{root + "shop/entry.ab", root + "ui/parts/cell.ab", root + "shop/note.ab"}));
  EXPECT_TRUE(manifests[0]->AllDependencies("other.ab").empty());
}

TEST_F(ContentTest, ABuiltInPartBringsWhatItNamesInBundles) {
  WriteSample("assetbundle/assets/resources/");
  content.Write("resources/tag.template.json",
                R"({"name": "tag", "components": [{"type": "MoneyBar", "price": "shop/entry"}]})");
  content.Write("assetbundle/assets/resources/shop/window.template.json",
                R"({"name": "window", "children": [{"name": "tag", "template": "tag"}]})");
  content.Write("resources/stall.scene.json", R"({"objects": [{"name": "tag", "template": "tag"}]})");
  content.Write("assetbundle/scene/hall.scene.json", R"({"objects": [{"name": "bell"}]})");
  ASSERT_EQ(content.Pack(), "");
  {
    World world({.data = content.Data()});
    auto manifest = Bundle::Open(content.Shipped("assetbundle/assetbundle"))->LoadAll<BundleManifest>().at(0);
    EXPECT_EQ(manifest->AllDependencies("assets/resources/shop/window.ab"),
              (std::vector<std::string>{"assets/resources/shop/entry.ab", "assets/resources/shop/note.ab"}));
  }
  World world({.data = content.Data()});
  Bundle::OpenOnDemand();
  Scenes::Load("stall");
  world.Step(0.1);
  ASSERT_TRUE(Find("/tag")->Get<MoneyBar>()->price);
  EXPECT_EQ(Find("/tag")->Get<MoneyBar>()->price->note->bytes, "cheap");
  Scenes::Load("Hall");
  world.Step(0.1);
  EXPECT_TRUE(Find("/bell")) << "a scene in a bundle of its own";
}

TEST_F(ContentTest, AClosedBundleLeavesWhatIsOnScreenWhole) {
  WriteSample("assetbundle/");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  std::vector<std::shared_ptr<Bundle>> open;
  for (const char* name : {"shop/note", "shop/entry", "ui/parts/cell", "ui/moneybar"})
    open.push_back(Bundle::Open(content.Shipped("assetbundle/") + name + ".ab"));
  auto source = open.back()->Load<MoneyBar>("ui/moneybar");
  Ref<MoneyBar> bar = Instantiate(source);
  for (auto& bundle : open) bundle->Close(true);
  world.Steps(2);
  ExpectSample(bar);
  EXPECT_TRUE(Instantiate(bar->cell));

  Ref<SceneObject> cell = bar->cell;
  Destroy(bar->Owner());
  for (const auto& each : FindAll<Sticker>()) Destroy(each->Owner());
  world.Step(0.1);
  Resources::ReclaimUnused();
  world.Step(0.1);
  Resources::ReclaimUnused();
  EXPECT_FALSE(source);
  EXPECT_FALSE(cell);
}

TEST_F(ContentTest, EqualContentGivesEqualBytes) {
  WriteSample("assetbundle/");
  auto digest = [&] {
    EXPECT_EQ(content.Pack(), "");
    std::string all;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(content.Shipped())) {
      if (entry.is_regular_file()) all += Md5Hex(Files::Read(entry.path()).value_or("")) + " ";
    }
    return all;
  };
  std::string first = digest();
  EXPECT_EQ(digest(), first);
}

TEST_F(ContentTest, FaultsStopThePackingWithFileAndPlace) {
  struct Case {
    const char *file, *bytes, *fault;
  };
  for (const Case& each : {
           Case{"resources/a.template.json",
                R"({"name": "A", "children": [{"name": "B", "components": [{"type": "MoneyBar", "gold": "C/none"}]}]})",
                "resources/a.template.json: B Test.MoneyBar.gold: nothing fits"},
           {"resources/a.template.json", R"({"components": [{"type": "MoneyBar", "cell": "asset:ui/gone"}]})",
            "a.template.json: Test.MoneyBar.cell: nothing fits the reference \"asset:ui/gone\""},
           {"resources/a.template.json", R"({"components": [{"type": "MoneyBar", "price": "gone"}]})",
            "there is no asset \"gone\""},
           {"resources/a.template.json", R"({"components": [{"type": "Nothing"}]})",
            "there is no component type \"Nothing\""},
           {"resources/a.template.json", R"({"components": [{"type": "MoneyBar", "speed": 1}]})", "speed"},
           {"resources/a.template.json", R"({"components": [{"type": "MoneyBar", "interval": "x"}]})",
            "Test.MoneyBar.interval"},
           {"resources/a.template.json", R"({"layer": "Nowhere"})", "Nowhere"},
           {"resources/a.template.json", "{\n\"name\": \n}", "line 3"},
           {"resources/a.template.json", R"({"template": "a"})", "a.template.json"},
           {"resources/a.template.json", R"({"children": [{"template": "a"}]})", "\"a\" would contain itself"},
           {"assetbundle/a.scene.json", R"({"object": []})", "a scene has a list of objects"},
           {"assetbundle/a.scene.json", R"({"objects": [{"components": [{"type": "MoneyBar", "cell": "."}]}]})",
            "nothing fits the reference \".\""},
           {"resources/a.asset.json", R"({"type": "Nothing"})", "its type is missing or unknown"},
           {"assetbundle/a.json", "{\"a\": {\"b\": 1},\n\"b\": 2,\n\"a\": 3}",
            "assetbundle/a.json:3: there is a \"a\" already"},
           {"assetbundle/a.xml", "<list>\n<item>\n</list>", "assetbundle/a.xml: Start-end tags mismatch in line 3"},
           {"files/a.xml", "<list", "files/a.xml: "},
           {"resources/a.atlas/torn.png", "no picture", "resources/a.atlas/atlas.json: the picture torn"},
       }) {
    TestContent broken;
    broken.Write(each.file, each.bytes);
    EXPECT_NE(broken.Pack().find(each.fault), std::string::npos) << each.bytes << "\n" << broken.Pack();
    EXPECT_FALSE(std::filesystem::exists(broken.Shipped()));
  }
}

TEST_F(ContentTest, WhatIsWrongCostsOnlyItself) {
  World world;
  TestLog log;
  auto root = ParseTemplate(
      R"({"name": "A", "position": [1, 2], "components": [{"type": "Nothing"}, {"type": "Sticker", "text": 5, "size": 1}, {"type": "Sticker", "text": "kept"}],
                                "children": [7, {"name": "B", "color": 1}]})");
  ASSERT_TRUE(root);
  EXPECT_EQ(root->GetAll<Sticker>().size(), 2u);
  EXPECT_EQ(root->GetAll<Sticker>()[1]->text, "kept");
  EXPECT_TRUE(root->FindChild("B"));
  EXPECT_EQ(log.Count("template: "), 6) << log.All();
  EXPECT_FALSE(ParseTemplate("{"));
  EXPECT_FALSE(ParseTemplate(std::string(100'000, '[')));
}

TEST_F(ContentTest, AComponentThatRefusesCostsOnlyItself) {
  World world;
  TestLog log;
  auto root = ParseTemplate(R"({"components": [{"type": "Collider"}, {"type": "Picky", "size": -1},
                                               {"type": "Sticker", "text": "kept"}]})");
  ASSERT_TRUE(root && root->Get<Sticker>());
  EXPECT_EQ(root->Get<Sticker>()->text, "kept");
  EXPECT_EQ(log.Count("Collider cannot be put on an object"), 1) << log.All();
  EXPECT_EQ(log.Count("Test.Picky: no size"), 1) << log.All();
}

TEST_F(ContentTest, ARecordNestedWithoutEndIsNone) {
  World world;
  std::string deep = R"({"a": )" + std::string(500'000, '[') + std::string(500'000, ']') + R"(, "b": 1, "c": 2})";
  auto bundle = Bundle::FromBytes(
      ZipFile::Write({{"bundle.json", R"({"assets": ["a.asset.json"]})"}, {"a.asset.json", deep}}), "test");
  ASSERT_TRUE(bundle);
  EXPECT_FALSE(bundle->Load<Price>("a"));
}

TEST_F(ContentTest, TheTargetMayEndInASlash) {
  content.Write("resources/a.txt", "a");
  World world;
  std::string source = std::filesystem::path(content.Data()).replace_filename("content");
  EXPECT_EQ(Packer::Pack(source, content.Shipped()), std::vector<std::string>());
  EXPECT_TRUE(Files::Exists(content.Shipped("resources.ab")));
}

TEST_F(ContentTest, WhatIsMissingOrDamagedIsNoneWithOneLine) {
  WriteSample("assetbundle/");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  EXPECT_FALSE(Resources::Load<SceneObject>("ui/none"));
  EXPECT_EQ(log.Count("ui/none"), 1);
  EXPECT_FALSE(Bundle::Open(content.Shipped("assetbundle/none.ab")));
  std::string file = content.Shipped("assetbundle/ui/moneybar.ab");
  std::filesystem::resize_file(file, std::filesystem::file_size(file) - 20);
  log.Clear();
  EXPECT_FALSE(Bundle::Open(file));
  EXPECT_EQ(log.Count("moneybar.ab"), 1) << log.All();
}

TEST_F(ContentTest, TemplatesMayNameEachOther) {
  content.Write("resources/a.template.json",
                R"({"name": "A", "components": [{"type": "MoneyBar", "cell": "asset:b"}]})");
  content.Write("resources/b.template.json",
                R"({"name": "B", "components": [{"type": "MoneyBar", "cell": "asset:a"}]})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto a = Resources::Load<MoneyBar>("a");
  EXPECT_EQ(a->cell->Get<MoneyBar>()->cell, a->Owner());
}

TEST_F(ContentTest, ATemplateMayBeAnotherWithChanges) {
  content.Write("resources/a.template.json",
                R"({"name": "A", "components": [{"type": "Sticker", "text": "a"}], "children": [{"name": "inner"}]})");
  content.Write(
      "resources/b.template.json",
      R"({"template": "a", "tag": "second", "components": [{"type": "Sticker", "text": "b"}, {"type": "Sticker", "text": "more"}]})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto b = Resources::Load<SceneObject>("b");
  ASSERT_TRUE(b);
  EXPECT_EQ(b->Name() + b->Tag(), "Asecond");
  EXPECT_EQ(b->GetAll<Sticker>().size(), 2u);
  EXPECT_EQ(b->Get<Sticker>()->text, "b");
  EXPECT_TRUE(b->FindChild("inner"));
  EXPECT_FALSE(Find("A"));
  EXPECT_EQ(Resources::Load<Sticker>("a")->text, "a");
}

TEST_F(ContentTest, AFolderIsOneBundleAndPicturesAreOneAtlas) {
  content.Write("assetbundle/texts/all.ab/b.txt", "second");
  content.Write("assetbundle/texts/all.ab/a.txt", "first");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto bundle = Bundle::Open(content.Shipped("assetbundle/texts/all.ab"));
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->AssetNames(), (std::vector<std::string>{"texts/all/a.txt", "texts/all/b.txt"}));
  auto texts = bundle->LoadAll<RawAsset>();
  ASSERT_EQ(texts.size(), 2u);
  EXPECT_EQ(texts[1]->name + texts[1]->bytes, "bsecond");
  EXPECT_FALSE(std::filesystem::exists(content.Shipped("assetbundle/texts/all")));
}

}  // namespace
}  // namespace engine
