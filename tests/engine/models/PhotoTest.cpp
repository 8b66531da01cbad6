/*
 * Packs pictures that show a photo of a model and checks their pixels. The fixture writes a
 * stencil, a model with a view, and a picture that joins them; each call of PackedPhoto packs
 * again and decodes the outcome from the packed data. Tests therefore change a file and call it
 * once more, which also puts the cache between runs to the test.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/app/World.h"
#include "engine/content/RawAsset.h"
#include "engine/content/Resources.h"
#include "engine/content/pack/PhotoStudio.h"
#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "support/TestContent.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PhotoTest : public testing::Test {
 protected:
  PhotoTest() {
    content_.Write("stencils/photo.svg", R"(<!-- defaults: model= view=head -->
<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}"><image width="{w}" height="{h}" href="{photo model view}"/></svg>)");
    content_.Write("resources/models/materials/scenery.material.json", R"({"shader": "Engine/Unlit"})");
    // The view is 2 m wide and centred at height 5, so in 40 pixels a metre takes 20. The skull's
    // centre at 5.4 lies 8 pixels above the middle, at row 12.
    content_.Write("resources/models/doll.model", "scenery 8;  view head 2 at 0 5 0;  use skull");
    content_.Write("resources/models/skull.part", "ball 1 at 0 5.4 0 FF0000");
    content_.Write("resources/head.picture", "photo 40 model=doll");
  }

  Image PackedPhoto() {
    EXPECT_EQ(content_.Pack(), "");
    // The World lives only for this call, so the next one opens the newly packed data.
    World world({.data = content_.Data()});
    return Image::Decode(Resources::Load<RawAsset>("head")->bytes).value();
  }
  static std::vector<int> PixelOf(const Image& image, int x, int y) {
    // Pixels lie row by row with four bytes each. The result holds int so that a failed match
    // prints numbers, not characters.
    auto first = image.rgba.begin() + 4 * (y * image.width + x);
    return {first, first + 4};
  }

  TestContent content_;
};

TEST_F(PhotoTest, ShowsTheViewOnNothingAndFollowsWhatTheModelUses) {
  Image photo = PackedPhoto();
  EXPECT_THAT(PixelOf(photo, 20, 12), ElementsAre(255, 0, 0, 255));
  // Row 30 is height 4.5, below the ball's lowest point at 4.9, so nothing covers it.
  EXPECT_EQ(PixelOf(photo, 20, 30)[3], 0);
  for (size_t i = 0; i < photo.rgba.size(); i += 4) {
    if (photo.rgba[i + 3] > 30) {
      // Half covered pixels must keep the full red and differ in alpha alone; nearly empty ones
      // are passed over.
      ASSERT_GT(photo.rgba[i], 240) << "the soft edge has no dark fringe";
    }
  }

  // Only the part changes, neither the model nor the picture that names it, so a cached photo must
  // depend on the parts as well.
  content_.Write("resources/models/skull.part", "ball 1 at 0 5.4 0 0000FF");
  EXPECT_THAT(PixelOf(PackedPhoto(), 20, 12), ElementsAre(0, 0, 255, 255)) << "not the cached one";
}

TEST_F(PhotoTest, ALargeOneHasTheSameShapeAndSoftEdgesToo) {
  constexpr int kTimes = 30;
  const Image small = PackedPhoto();
  content_.Write("resources/head.picture", fmt::format("photo {} model=doll", 40 * kTimes));
  const Image large = PackedPhoto();
  int soft = 0;
  std::vector<int> sums(40 * 40);
  for (int i = 0; i < large.width * large.height; ++i) {
    const int alpha = large.rgba[size_t(i) * 4 + 3];
    soft += alpha > 0 && alpha < 255;
    // Adds up the alpha of each block of 30 by 30 large pixels under the small pixel it matches.
    // With a width of 1200, i = 36035 is row 30, column 35, and goes to 1 * 40 + 1 = 41.
    sums[size_t(i / large.width / kTimes * 40 + i % large.width / kTimes)] += alpha;
  }
  // The ball is 600 pixels wide here, so its outline is about 1885 pixels long.
  EXPECT_GT(soft, 1500) << "along the whole outline";
  for (size_t i = 0; i < sums.size(); ++i)
    ASSERT_NEAR(sums[i] / (kTimes * kTimes), small.rgba[i * 4 + 3], 40) << i % 40 << ", " << i / 40;
}

TEST_F(PhotoTest, ALineWidthHoldsForAViewOfAnySize) {
  content_.Write("stencils/photo.svg", R"(<!-- defaults: model= view=near line= -->
<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}"><image width="{w}" height="{h}" href="{photo model view line}"/></svg>)");
  content_.Write("resources/models/materials/figure.material.json", R"({"shader": "Test/Outline"})");
  // Shows the outline's width, in hundredths of a metre, as a shade of red.
  content_.Write("resources/shaders/outline.shader", R"({"name": "Test/Outline", "properties": {"_Outline": 0}}
---
vec4 shade() { return vec4(_Outline * 100.0 / 255.0, 0, 0, 1); }
)");
  content_.Write("resources/models/doll.model", "figure 8;  view near 2 at 0 0 0;  view far 8 at 0 0 0;  ball 8 white");
  auto outline = [&](const std::string& values) {
    content_.Write("resources/head.picture", "photo 40 model=doll " + values);
    return PixelOf(PackedPhoto(), 20, 20)[0];
  };
  // The line is 2 pixels: 2 * 2 m / 40 = 0.1 m in the near view, shown as 10, and 2 * 8 m / 40 =
  // 0.4 m in the far one, shown as 40.
  EXPECT_EQ(outline("line=2"), 10);
  EXPECT_EQ(outline("view=far line=2"), 40);
  // Without a line width the outline grows with the view: 8 * 0.019 / 1.7 = 0.089 m, rounded to 9.
  EXPECT_EQ(outline("view=far"), 9) << "0.019 m in a view of 1.7 m, and so on";
}

TEST_F(PhotoTest, ComesOutTheSameWithoutTheCache) {
  Image first = PackedPhoto();
  // More than one removed entry proves that the cache was there and had content.
  ASSERT_GT(std::filesystem::remove_all(content_.Data() + "!assets.cache"), 1u);
  EXPECT_EQ(PackedPhoto().rgba, first.rgba);
}

TEST_F(PhotoTest, LeavesItsFilmToTheNext) {
  ASSERT_EQ(content_.Pack(), "");
  World world({.data = content_.Data()});
  // The weak pointer adds nothing to the count, and the returned owner is gone after this
  // statement. The size must be the one the studio asks the pool for, four times 40 each way, or
  // the count would tell nothing about it.
  std::weak_ptr<RenderTexture> film = RenderTexture::Temporary(160, 160, 24);
  PhotoStudio(std::filesystem::path(content_.Data()).replace_filename("content")).Take("doll", "head", {40, 40, {}});
  EXPECT_EQ(film.use_count(), 1) << "besides the pool nobody holds it, though no frame has ended";
}

TEST_F(PhotoTest, AnUnknownModelOrViewStopsThePacker) {
  content_.Write("resources/a.picture", "photo 40 model=ghost");
  content_.Write("resources/b.picture", "photo 40 model=doll view=feet");
  content_.Write("resources/c.picture", "photo 40 model=../../outside");
  // A sound model with the wanted view lies just where "../../outside" leads from the models
  // folder, so the refusal is about the name and not about a missing file.
  content_.Write("outside.model", "scenery 8;  view head 2");
  EXPECT_THAT(content_.Pack(), testing::AllOf(HasSubstr("a.picture:1"), HasSubstr("there is no model \"ghost\""),
                                              HasSubstr("the model \"doll\" has no view \"feet\""),
                                              HasSubstr("there is no model \"../../outside\"")));
}

}  // namespace
}  // namespace engine
