#include <gmock/gmock.h>

#include <filesystem>

#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/content/ZipFile.h"
#include "engine/files/Files.h"
#include "engine/render/Material.h"
#include "engine/render/PackedImage.h"
#include "engine/render/Palette.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Box2.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiDrawList.h"
#include "support/TestContent.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

constexpr uint32_t kGold = 0xFFC24BFF, kRose = 0xF2566EFF, kInk = 0x1B1533FF;

uint32_t PixelAt(const Image& image, int x, int y) {
  const uint8_t* pixel = &image.rgba.at(4 * (y * image.width + x));
  return uint32_t{pixel[0]} << 24 | pixel[1] << 16 | pixel[2] << 8 | pixel[3];
}

// The smallest rectangle around the visible pixels.
Rect Covered(const Image& image) {
  Vec2 low(image.width, image.height), high(0);
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      if ((PixelAt(image, x, y) & 0xFF) == 0) continue;
      low = glm::min(low, Vec2(x, y));
      high = glm::max(high, Vec2(x + 1, y + 1));
    }
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

class PicturesTest : public testing::Test {
 protected:
  PicturesTest() {
    WriteStencil("box", "c=gold inset=0", R"(<rect x="{inset}" width="{w-inset-inset}" height="{h}" fill="{c}"/>)");
    WriteStencil("glyph", "glyph=", R"(<path d="{symbol glyph h w/2 h/2}" fill="{white}"/>)");
    WriteStencil("word", "text=", R"(<path d="{word text h w/2 h/2 w-8}"/>)");
    WriteStencil("thing", "text=", R"(<image width="{w}" height="{h}" href="{emoji text}"/>)");
  }

  // The body stands on line 3.
  void WriteStencil(const std::string& name, const std::string& defaults, const std::string& body) {
    content.Write("stencils/" + name + ".svg",
                  "<!-- defaults: " + defaults + " -->\n" +
                      R"(<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}">)" + "\n" + body + "</svg>");
  }
  void WriteAtlas(const std::string& json) { content.Write("resources/a.atlas/atlas.json", json); }

  Bytes Packed() const { return Files::Read(content.Shipped("resources.ab")).value(); }
  Image InBundle(const std::string& file) const {
    return Image::Decode(ZipFile::Open(Packed())->Read(file).value()).value();
  }
  Image Draw(const std::string& line) {
    content.Write("resources/p.picture", line);
    EXPECT_EQ(content.Pack(), "");
    return InBundle("p.png");
  }

  std::string CacheFolder() const { return content.Data() + "!assets.cache"; }
  // Dates the cache's entries back, packs, and counts those that were written anew.
  int DrawnByPacking() {
    const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(24);
    for (const auto& entry : fs::directory_iterator(CacheFolder())) fs::last_write_time(entry, longAgo);
    EXPECT_EQ(content.Pack(), "");
    int count = 0;
    for (const auto& entry : fs::directory_iterator(CacheFolder()))
      count += entry.last_write_time() > longAgo + std::chrono::hours(1);
    return count;
  }

  TestContent content;
};

TEST(Palette, ShadesTowardsInkAndAWarmWhite) {
  EXPECT_EQ(Palette::Parse("gold"), Palette::Parse("FFC24B"));
  EXPECT_NEAR(Palette::Parse("gold-100")->r, Palette::Parse("ink")->r, 1e-5);
  EXPECT_NEAR(Palette::Parse("black+50")->b, 0xF0 / 510.0, 1e-5);
  EXPECT_EQ(Palette::Parse("rose/40+10"), Palette::Parse("rose+10/40"));
  EXPECT_FLOAT_EQ(Palette::Parse("rose/40/70")->a, 0.7f);
  for (const char* wrong : {"", "golden", "FFF", "gold+", "gold+101", "gold+-5", "gold/x", "-FFC24", "gold "})
    EXPECT_FALSE(Palette::Parse(wrong)) << wrong;
}

TEST_F(PicturesTest, LayersLieOverEachOtherAroundTheMiddle) {
  Image image = Draw("box 20x10 inset=2 + box 4 c=rose at=3,2\n + box 2 c=rose-100");
  ASSERT_EQ(image.width, 20);
  ASSERT_EQ(image.height, 10);
  EXPECT_EQ(PixelAt(image, 2, 9), kGold);
  EXPECT_EQ(PixelAt(image, 14, 1), kRose);
  EXPECT_EQ(PixelAt(image, 14, 5), kGold);
  EXPECT_EQ(PixelAt(image, 9, 5), kInk);
  EXPECT_EQ(PixelAt(image, 1, 5), kGold & ~0xFF) << "transparent, in its neighbour's colour";
}

TEST_F(PicturesTest, SymbolsWordsAndEmojiStandInTheMiddle) {
  for (const char* line :
       {"glyph 100 glyph=plus", "word 100 text='H H H H H H'", "word 100 text=中文中文中文", "thing 100 text=⚔️"}) {
    Rect area = Covered(Draw(line));
    EXPECT_GT(area.width, 50) << line;
    EXPECT_NEAR(area.x + area.width / 2, 50, 1.5) << line;
    EXPECT_NEAR(area.y + area.height / 2, 50, 1.5) << line;
  }
  EXPECT_LE(Covered(Draw("word 100 text='A text that is far too long'")).width, 94);
}

TEST_F(PicturesTest, ARadialGradientEndsSoftlyOnATurnedWideEllipse) {
  WriteStencil("beam", "turn=0", R"svg(
    <radialGradient id="light"><stop offset="0" stop-color="#FFFFFFFF"/><stop offset="1" stop-color="#FFFFFF00"/></radialGradient>
    <g transform="translate(100 100) rotate({turn})"><ellipse rx="96" ry="12" fill="url(#light)"/></g>)svg");
  for (const char* line : {"beam 200", "beam 200 turn=45"}) {
    Image image = Draw(line);
    int most = 0, edge = 0;  // an edge is a step between neighbours
    for (int y = 0; y < 200; ++y) {
      const int alpha = PixelAt(image, 100, y) & 0xFF, next = PixelAt(image, 100, std::min(y + 1, 199)) & 0xFF;
      most = std::max(most, alpha);
      if (std::min(alpha, next) == 0) edge = std::max({edge, alpha, next});
    }
    EXPECT_GT(most, 240) << line;
    EXPECT_LT(edge, 30) << line;
  }
}

TEST_F(PicturesTest, ARadialGradientFollowsAShapeThatIsPlacedInPercents) {
  WriteStencil("ball", "c=gold", R"svg(
    <radialGradient id="face"><stop offset="0" stop-color="#FFFFFF"/><stop offset="1" stop-color="#000000"/></radialGradient>
    <circle cx="50%" cy="50%" r="16" fill="url(#face)"/>)svg");
  const Image image = Draw("ball 40");
  EXPECT_GT(PixelAt(image, 20, 20) >> 24, 230u);
  EXPECT_LT(PixelAt(image, 6, 20) >> 24, 60u);
}

TEST_F(PicturesTest, AnAtlasHoldsFilesAndSeriesWithTheirEdgesRepeated) {
  content.Write("resources/a.atlas/file.png", Image::Black(3, 2).Png());
  WriteAtlas(R"({"density": 2, "sprites": {"file": {"border": [1, 0, 1, 0]},
    "box_{gold,rose}_{08..10}": "box $2x6 c=$1 border=3,1"}})");
  ASSERT_EQ(content.Pack(), "");
  Image texture = InBundle("a.atlas.png");
  World world({.data = content.Data()});
  auto atlas = Resources::Load<Atlas>("a");
  EXPECT_THAT(atlas->SpriteNames(), testing::ElementsAre("box_gold_08", "box_gold_09", "box_gold_10", "box_rose_08",
                                                         "box_rose_09", "box_rose_10", "file"));
  EXPECT_EQ(atlas->Find("file")->border, Vec4(1, 0, 1, 0));
  EXPECT_EQ(atlas->Find("box_rose_09")->border, Vec4(3, 1, 3, 1));
  EXPECT_EQ(atlas->Find("box_rose_09")->Size(), Vec2(9, 6));
  EXPECT_EQ(atlas->Find("box_rose_09")->pixels.width, 18);
  for (auto [name, color] : {std::pair("file", 0xFFu), {"box_gold_10", kGold}, {"box_rose_08", kRose}}) {
    Rect area = atlas->Find(name)->pixels;
    for (int y = area.y - 1; y <= area.y + area.height; ++y) {
      for (int x = area.x - 1; x <= area.x + area.width; ++x) ASSERT_EQ(PixelAt(texture, x, y), color) << name;
    }
  }
}

// With a pixel around it, since smooth edges reach that far.
TEST_F(PicturesTest, OnlyWhatShowsOfASpriteIsDrawn) {
  Image dot{8, 4, std::vector<uint8_t>(4 * 8 * 4)};
  content.Write("resources/a.atlas/nothing.png", dot.Png());
  dot.rgba[4 * (1 * 8 + 3) + 3] = 200;  // the fourth pixel of the second row
  content.Write("resources/a.atlas/dot.png", dot.Png());
  content.Write("resources/a.atlas/full.png", Image::Black(8, 4).Png());
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  Ref<SceneObject> root = SceneObject::Create("Root");
  root->Add<Panel>();
  Ref<Sprite> sprite = AddChild(root)->Add<Sprite>();
  sprite->SetSheet(Resources::Load<Atlas>("a"));
  sprite->SetWidth(8);
  sprite->SetHeight(4);
  for (const auto& [name, box] : {std::pair("dot", Box2{{-2, -1}, {1, 2}}), {"full", Box2{{-4, -2}, {4, 2}}}}) {
    sprite->SetSpriteName(name);
    world.Step(0.1);
    const auto& vertices = UiDrawList().at(0)->calls.at(0).vertices;
    EXPECT_EQ((Box2{vertices.at(0).position, vertices.at(2).position}), box) << name;
  }
  sprite->SetSpriteName("nothing");
  world.Step(0.1);
  EXPECT_TRUE(UiDrawList().empty());
  sprite->SetDrawMaterial(std::make_shared<Material>(Shader::Find("Engine/Sprite")));
  world.Step(0.1);
  EXPECT_FALSE(UiDrawList().empty()) << "a material of its own may make something of it";
}

TEST_F(PicturesTest, AnAtlasTakesLittleMoreThanItsSprites) {
  WriteAtlas(R"({"sprites": {"long{1..3}": "box 900x200", "tall{1..4}": "box 150x500", "small{1..60}": "box 60"}})");
  ASSERT_EQ(content.Pack(), "");
  const Image texture = InBundle("a.atlas.png");
  EXPECT_LT(texture.width * texture.height, 1.15 * (3 * 900 * 200 + 4 * 150 * 500 + 60 * 60 * 60));
}

TEST_F(PicturesTest, PicturesFromFilesArePackedLikeDrawnOnes) {
  const Image image{2, 1, {10, 20, 30, 255, 200, 100, 50, 40}};
  content.Write("resources/sky.png", image.Png());
  content.Write("files/sky.png", image.Png());
  ASSERT_EQ(content.Pack(), "");
  EXPECT_EQ(ZipFile::Open(Packed())->Read("sky.png"), PackedImage::Pack(image));
  EXPECT_EQ(Files::Read(content.Shipped("sky.png")), image.Png());
}

TEST_F(PicturesTest, AFaultNamesItsFileAndLine) {
  WriteStencil("torn", "", "<rect");
  WriteStencil("open", "", "<rect width=\"{w\"/>");
  WriteStencil("endless", "", "<rect width=\"{w/0}\"/>");
  const std::pair<const char*, const char*> cases[] = {
      {R"("s": "blob 8")", "there is no stencil \"blob\""},
      {R"("s": "../stencils/box 8")", "there is no stencil"},
      {R"("s": "box 8 c=golden")", "\"golden\" is neither a colour nor a number (stencils/box.svg:3)"},
      {R"("s": "box 8 c='\"/><g a=\"'")", "neither a colour nor a number"},
      {R"("s": "box 8 colour=gold")", "takes no value \"colour\""},
      {R"("s": "box 8 gold")", "no name=value"},
      {R"("s": "box")", "a stencil and a size"},
      {R"("s": "box 8 +")", "a stencil and a size"},
      {R"("s": "box 0")", "no size"},
      {R"("s": "box 8x5000")", "no size"},
      {R"("s": "box 8 border=5")", "larger than the picture"},
      {R"("s": "glyph 8 glyph=no-such")", "no glyph \"no-such\""},
      {R"("s": "word 8 text=ع")", "no glyph \"ع\""},
      {R"("s": "thing 8 text=xy")", "not one emoji"},
      {R"("s": "torn 8")", "stencils/torn.svg"},
      {R"("s": "open 8")", "not closed (stencils/open.svg:3)"},
      {R"("s": "endless 8")", "out of range"},
      {R"("s{0..2000000000}": "box 8")", "a series has 1 to 1000"},
      {R"("s{0..99}{0..99}": "box 8")", "a series has 1 to 1000"},
      {R"("s{0..99}": "box 2000")", "the atlas is full"},
      {R"("{fine,s}": "box 8")", "a sprite fine already"},
      {R"("fine": "box 9")", "a \"fine\" already"},
      {R"("s": {"size": [8, 8]})", "either a line or a picture file"},
  };
  for (auto [entry, fault] : cases) {
    WriteAtlas(std::string("{\"sprites\": {\n\"fine\": \"box 8\",\n") + entry + "}}");
    EXPECT_THAT(content.Pack(), testing::AllOf(HasSubstr("resources/a.atlas/atlas.json:3: "), HasSubstr(fault)));
  }
}

TEST_F(PicturesTest, AFaultySpriteIsTheOnlyFaultOfAllThatShowItsAtlas) {
  content.Write("resources/icons.template.json", R"({"name": "icons", "components": [
    {"type": "Sprite", "sheet": "a", "spriteName": "plus"}], "children": [
    {"name": "star", "components": [{"type": "Sprite", "sheet": "a", "spriteName": "stra"}]}]})");
  WriteAtlas(R"({"sprites": {"{plus,stra}": "glyph 8 glyph=$1"}})");
  EXPECT_THAT(content.Pack(),
              testing::AllOf(HasSubstr("no glyph \"stra\""), testing::Not(HasSubstr("icons.template"))));
  WriteAtlas(R"({"sprites": {"{plus,stra}": "glyph 8 glyh=$1"}})");
  EXPECT_THAT(content.Pack(),
              testing::AllOf(HasSubstr("no value \"glyh\""), testing::Not(HasSubstr("icons.template"))));
}

TEST_F(PicturesTest, AStencilReadsNoOtherFile) {
  const std::string secret = content.Data() + "-secret";
  ASSERT_TRUE(Files::Write(secret + ".png", Image::Black(8, 8).Png()));
  ASSERT_TRUE(Files::Write(secret + ".svg", R"(<rect xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>)"));
  for (std::string scheme : {"", "file://"}) {
    WriteStencil("nosy", "",
                 R"(<image width="8" height="8" href=")" + scheme + secret + R"(.png"/>)" +
                     R"(<include xmlns="http://www.w3.org/2001/XInclude" href=")" + scheme + secret +
                     R"(.svg"><fallback/></include>)");
    EXPECT_EQ(PixelAt(Draw("nosy 8"), 4, 4), 0u) << scheme;
  }
}

TEST_F(PicturesTest, OnlyWhatChangedIsDrawnAgainAndTheBytesStayTheSame) {
  WriteAtlas(R"({"sprites": {"box{1..3}": "box $1", "plus": "glyph 8 glyph=plus"}})");
  ASSERT_EQ(content.Pack(), "");
  const Bytes first = Packed();
  EXPECT_EQ(DrawnByPacking(), 0);
  EXPECT_EQ(Packed(), first);

  for (const auto& entry : fs::directory_iterator(CacheFolder())) fs::resize_file(entry, entry.file_size() - 1);
  EXPECT_EQ(DrawnByPacking(), 5) << "damaged entries: four sprites and their atlas";
  EXPECT_EQ(Packed(), first);

  WriteStencil("glyph", "glyph=", R"(<path d="{symbol glyph h w/2 h/2}" fill="{mint}"/>)");
  EXPECT_EQ(DrawnByPacking(), 2);
  EXPECT_NE(Packed(), first);
  EXPECT_EQ(Files::List(CacheFolder()).size(), 5u) << "what nothing needs any more is gone";
}

}  // namespace
}  // namespace engine
