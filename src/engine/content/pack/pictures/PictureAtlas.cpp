#include "engine/content/pack/pictures/PictureAtlas.h"

#include <fmt/core.h>
#include <stb/stb_rect_pack.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/codec/Codec.h"
#include "engine/content/pack/TextCheck.h"
#include "engine/content/pack/pictures/Pictures.h"
#include "engine/data/Json.h"
#include "engine/render/PackedImage.h"

namespace engine {
namespace {

constexpr int kVersion = 3;  // part of every key. Raise it when the same sprites get other places.
constexpr int kLargest = PictureLine::kLargest;
constexpr int kHighestDensity = 4;
constexpr int kGap = 2;  // between sprites; each edge is repeated in it, so that scaled sprites have clean ones

struct Sprite {
  std::string file;  // PNG or JPEG; for a drawn sprite empty until it is drawn
  std::optional<PicturePlan> plan;
  Json border;  // in units
  Image image;
  stbrp_rect place{};
};

struct PixelBox {
  int left, top, width, height;
};

// The part that is not transparent, with a pixel around it that smooth edges reach into when the sprite is scaled.
// Premultiplied pixels without alpha may still add light.
PixelBox ShownPart(const Image& image, bool premultiplied) {
  int left = image.width, top = image.height, right = 0, bottom = 0;
  const uint8_t* pixel = image.rgba.data();
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x, pixel += 4) {
      if (pixel[3] == 0 && !(premultiplied && (pixel[0] | pixel[1] | pixel[2]))) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  if (bottom == 0) return {};
  left = std::max(left - 1, 0);
  top = std::max(top - 1, 0);
  return {left, top, std::min(right + 1, image.width) - left, std::min(bottom + 1, image.height) - top};
}

// An atlas on its way from the source to the texture.
class Sheet {
 public:
  Sheet(const PictureAtlas::Source& source, Pictures& pictures) : source_(source), pictures_(pictures) {
    Json settings = source.settings.empty() ? Json::object() : MustParseJson(source.settings);
    premultiplied_ = settings.value("premultiplied", false);
    density_ = settings.value("density", 1);
    if (density_ < 1 || density_ > kHighestDensity) Fail("density", fmt::format("it is 1 to {}", kHighestDensity));
    const auto slip = source.settings.empty() ? std::nullopt : FindSlip(source.settingsName, source.settings);
    if (slip) faults_.push_back(*slip);
    for (const auto& file : source.files) sprites_[file.name].file = file.bytes;
    const Json entries = settings.value("sprites", Json::object());
    for (const auto& [name, entry] : entries.items()) {
      try {
        if (entry.is_string())
          AddSeries({name, entry});
        else
          SetBorder(name, entry);
      } catch (const std::exception& error) {
        faults_.push_back(error.what());
      }
    }
  }

  std::string Key() const {
    std::string sources = fmt::format("{} {} {}", kVersion, source_.pictureName, source_.settings);
    for (const auto& [name, sprite] : sprites_)
      sources += name + (sprite.plan ? sprite.plan->key : Sha1Hex(sprite.file));
    return Sha1Hex(sources);
  }

  bool IsSound() const { return faults_.empty(); }

  PictureAtlas Make() {
    if (IsSound()) DrawSprites();
    for (auto& [name, sprite] : sprites_) {
      if (sprite.image.rgba.empty()) sprite.image = {1, 1, std::vector<uint8_t>(4)};
    }
    Image texture = Arrange();
    Json json = {{"image", source_.pictureName}, {"premultiplied", premultiplied_}, {"sprites", Json::object()}};
    if (density_ != 1) json["density"] = density_;
    for (const auto& [name, sprite] : sprites_) {
      int left = sprite.place.x + kGap / 2, top = sprite.place.y + kGap / 2;
      CopyWithEdges(sprite.image, texture, left, top);
      Json& entry = json["sprites"][name] = {{"rect", {left, top, sprite.image.width, sprite.image.height}}};
      if (!sprite.border.is_null()) entry["border"] = sprite.border;
      const PixelBox shown = ShownPart(sprite.image, premultiplied_);
      if (shown.width < sprite.image.width || shown.height < sprite.image.height)
        entry["shown"] = {left + shown.left, top + shown.top, shown.width, shown.height};
    }
    return {json.dump(), PackedImage::Pack(texture), std::move(faults_)};
  }

 private:
  // The JSON parser keeps no places, so the key is sought in the text. Keys come in the order of the file.
  std::string PlaceOf(const std::string& key) {
    const std::string& text = source_.settings;
    if (size_t found = text.find('"' + key + '"', position_); found != text.npos) {
      line_ += std::count(text.begin() + position_, text.begin() + found, '\n');
      position_ = found;
    }
    return fmt::format("{}:{}: {}", source_.settingsName, line_, key);
  }

  [[noreturn]] void Fail(const std::string& key, const std::string& fault) {
    throw std::runtime_error(PlaceOf(key) + ": " + fault);
  }

  void AddSeries(const NamedLine& series) {
    std::vector<NamedLine> members;
    try {
      members = ExpandSeries(series);
    } catch (const std::exception& error) {
      Fail(series.name, error.what());
    }
    const std::string place = PlaceOf(series.name);
    for (const auto& [name, line] : members) {
      if (!sprites_.try_emplace(name).second) Fail(series.name, "there is a sprite " + name + " already");
    }
    for (const auto& [name, line] : members) {
      Sprite& sprite = sprites_[name];
      sprite.plan = pictures_.Plan(place, line, density_);
      if (sprite.plan->line.border) sprite.border = *sprite.plan->line.border;
      const PictureLayer& first = sprite.plan->line.layers.front();
      plannedArea_ += int64_t{first.width} * first.height * density_ * density_;
      if (plannedArea_ > kLargest * kLargest) Fail(series.name, "the atlas is full");
    }
  }

  void SetBorder(const std::string& name, const Json& entry) {
    auto sprite = sprites_.find(name);
    if (sprite == sprites_.end() || !entry.is_object()) Fail(name, "a sprite has either a line or a picture file");
    sprite->second.border = entry.value("border", Json());
  }

  void DrawSprites() {
    std::vector<PicturePlan> plans;
    for (const auto& [name, sprite] : sprites_) {
      if (sprite.plan) plans.push_back(*sprite.plan);
    }
    std::vector<DrawnPicture> drawn = pictures_.Draw(plans);
    auto next = drawn.begin();
    for (auto& [name, sprite] : sprites_) {
      const DrawnPicture picture = sprite.plan ? std::move(*next++) : DrawnPicture{.file = sprite.file};
      if (!picture.fault.empty())
        faults_.push_back(picture.fault);
      else if (std::optional<Image> image = Image::Decode(picture.file))
        sprite.image = std::move(*image);
      else
        faults_.push_back(fmt::format("{}: the picture {} cannot be read", source_.settingsName, name));
    }
  }

  // Gives each sprite its place. Returns an empty texture, which is the smallest of those tried: from about as wide as
  // high to twice as wide.
  Image Arrange() {
    constexpr int kSteps = 32;
    std::vector<stbrp_rect> places;
    int area = 1, widest = 1;
    for (const auto& [name, sprite] : sprites_) {
      places.push_back({.w = sprite.image.width + kGap, .h = sprite.image.height + kGap});
      area += places.back().w * places.back().h;
      widest = std::max(widest, places.back().w);
    }
    const int narrowest = std::max(widest, static_cast<int>(std::sqrt(area)));
    Image texture{kLargest, kLargest + 1};
    for (int step = 0; step <= kSteps; ++step) {
      const int width = std::min(narrowest + narrowest * step / kSteps, kLargest);
      const int height = PlaceInto(places, width);
      if (height > kLargest || width * height >= texture.width * texture.height) continue;
      texture.width = width;
      texture.height = height;
      auto place = places.begin();
      for (auto& [name, sprite] : sprites_) sprite.place = *place++;
    }
    if (texture.height > kLargest)
      throw std::runtime_error(fmt::format("its sprites do not fit into {0} x {0}", kLargest));
    texture.rgba.resize(size_t{4} * texture.width * texture.height);
    return texture;
  }

  // Returns the height that the sprites take at that width, or more than the largest.
  static int PlaceInto(std::vector<stbrp_rect>& places, int width) {
    stbrp_context context;
    std::vector<stbrp_node> nodes(width);
    stbrp_init_target(&context, width, kLargest, nodes.data(), width);
    if (!places.empty() && !stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size())))
      return kLargest + 1;
    int height = 1;
    for (const stbrp_rect& place : places) height = std::max(height, place.y + place.h);
    return height;
  }

  static void CopyWithEdges(const Image& from, Image& to, int left, int top) {
    const int rowBytes = 4 * from.width;
    for (int y = -1; y <= from.height; ++y) {
      const uint8_t* row = &from.rgba[std::clamp(y, 0, from.height - 1) * rowBytes];
      uint8_t* target = &to.rgba[4 * ((top + y) * to.width + left)];
      std::copy_n(row, 4, target - 4);
      std::copy_n(row, rowBytes, target);
      std::copy_n(row + rowBytes - 4, 4, target + rowBytes);
    }
  }

  const PictureAtlas::Source& source_;
  Pictures& pictures_;
  bool premultiplied_ = false;
  int density_ = 1;
  std::map<std::string, Sprite> sprites_;
  int64_t plannedArea_ = 0;  // in pixels: too much is refused before anything is drawn
  std::vector<std::string> faults_;
  size_t position_ = 0;  // of the latest key in the settings
  ptrdiff_t line_ = 1;
};

}  // namespace

PictureAtlas PictureAtlas::Make(const Source& source, Pictures& pictures) {
  Sheet sheet(source, pictures);
  PictureCache& cache = pictures.Cache();
  const std::string key = sheet.Key();
  cache.Keep(key);
  if (std::optional<std::string> entry = sheet.IsSound() ? cache.Read(key) : std::nullopt) {
    size_t end = entry->find('\n');
    return {entry->substr(0, end), entry->substr(end + 1), {}};
  }
  PictureAtlas atlas = sheet.Make();
  if (atlas.faults.empty()) cache.Write(key, atlas.json + '\n' + atlas.picture);
  return atlas;
}

}  // namespace engine
