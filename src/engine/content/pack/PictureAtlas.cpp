#include "engine/content/pack/PictureAtlas.h"

#include <stb/stb_rect_pack.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/pack/NamedBox.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

constexpr int kLargest = 4096;  // pixels a side
constexpr int kGap = 2;         // between pictures; each edge is repeated in it, so that scaled sprites have clean ones

struct Sprite {
  std::string name;
  Image image;
  Json border;
};

// A size that holds all; then `places` has their corners.
int Arrange(const std::vector<Sprite>& sprites, std::vector<stbrp_rect>& places) {
  int64_t area = 0;
  int widest = 1;
  for (const Sprite& sprite : sprites) {
    area += int64_t(sprite.image.width + kGap) * (sprite.image.height + kGap);
    widest = std::max({widest, sprite.image.width + kGap, sprite.image.height + kGap});
  }
  for (int side = 32; side <= kLargest; side *= 2) {
    if (side < widest || int64_t(side) * side < area) continue;
    stbrp_context context;
    std::vector<stbrp_node> nodes(side);
    stbrp_init_target(&context, side, side, nodes.data(), side);
    if (stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size()))) return side;
  }
  throw std::runtime_error("its pictures do not fit into " + std::to_string(kLargest) + " pixels a side");
}

void Draw(const Image& from, Image& to, int left, int top) {
  for (int y = -1; y <= from.height; ++y) {
    for (int x = -1; x <= from.width; ++x) {
      const uint8_t* pixel =
          &from.rgba[4 * (std::clamp(y, 0, from.height - 1) * from.width + std::clamp(x, 0, from.width - 1))];
      std::copy_n(pixel, 4, &to.rgba[4 * ((top + y) * to.width + left + x)]);
    }
  }
}

}  // namespace

PictureAtlas PictureAtlas::Make(const std::vector<Part>& parts, const std::string& settings,
                                const std::string& pictureFile) {
  Json wanted = settings.empty() ? Json::object() : Json::parse(settings);
  Json details = wanted.value("sprites", Json::object());
  std::vector<Sprite> sprites;
  for (const Part& part : parts) {
    auto image = Image::Decode(part.file);
    if (!image || image->width < 1 || image->height < 1)
      throw std::runtime_error("the picture " + part.name + " cannot be read");
    sprites.push_back({part.name, std::move(*image), {}});
  }
  for (const auto& [name, detail] : details.items()) {
    auto sprite = std::ranges::find(sprites, name, &Sprite::name);
    if (sprite == sprites.end()) {
      if (!detail.contains("size"))
        throw std::runtime_error("the sprite " + name + " has neither a picture nor a size");
      sprites.push_back(
          {name, NamedBox(name, detail["size"][0], detail["size"][1], detail.value("color", "#8899AA")), {}});
      sprite = sprites.end() - 1;
    }
    sprite->border = detail.value("border", Json());
  }
  std::ranges::sort(sprites, {}, &Sprite::name);

  std::vector<stbrp_rect> places;
  for (const Sprite& sprite : sprites) {
    places.push_back(
        {.id = static_cast<int>(places.size()), .w = sprite.image.width + kGap, .h = sprite.image.height + kGap});
  }
  PictureAtlas atlas;
  atlas.picture.width = atlas.picture.height = Arrange(sprites, places);
  atlas.picture.rgba.resize(size_t(4) * atlas.picture.width * atlas.picture.height);

  Json json = {
      {"image", pictureFile}, {"premultiplied", wanted.value("premultiplied", false)}, {"sprites", Json::object()}};
  for (const stbrp_rect& place : places) {
    const Sprite& sprite = sprites[place.id];
    int left = place.x + kGap / 2, top = place.y + kGap / 2;
    Draw(sprite.image, atlas.picture, left, top);
    Json& entry = json["sprites"][sprite.name] = {{"rect", {left, top, sprite.image.width, sprite.image.height}}};
    if (!sprite.border.is_null()) entry["border"] = sprite.border;
  }
  atlas.json = json.dump();
  return atlas;
}

}  // namespace engine
