/*
 * Makes textures from pictures in memory, from a function called later or from file bytes, and
 * lends out render textures from a pool. A texture holds its picture as a function for the whole,
 * as parts laid over it, or as both; Write adds to the parts. The pool keeps a reference to each
 * render texture it made, and tells from the reference count whether somebody else still uses it.
 */
#include "engine/render/Texture.h"

#include "engine/content/RawAsset.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/render/Files.h"
#include "engine/render/GpuDevice.h"
#include "engine/render/PackedImage.h"
#include "engine/render/RenderTexturePool.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

struct WhiteTexture {
  Asset<Texture> texture = Texture::Make(Image{1, 1, {255, 255, 255, 255}}, "White");
};

}  // namespace

Asset<Texture> Texture::Make(const Image& image) { return Make(Image(image)); }

Asset<Texture> Texture::Make(Image&& image, std::string name) {
  // A picture with too few bytes is filled up with zeros, one with too many is cut: 2 x 2 pixels
  // always hold 16 bytes.
  image.rgba.resize(size_t(image.width) * size_t(image.height) * 4);  // the graphics card reads all of it
  Asset<Texture> texture(new Texture(image.width, image.height));
  texture->name_ = std::move(name);
  texture->parts_.push_back({0, 0, std::move(image)});
  return texture;
}

Asset<Texture> Texture::MakeLater(int width, int height, std::function<Image()> picture) {
  Asset<Texture> texture(new Texture(width, height));
  texture->whole_ = std::move(picture);
  return texture;
}

Asset<Texture> Texture::Read(std::string_view file, std::string name) {
  // The packed form is tried first, as it can stay packed until the picture is needed; other files
  // are decoded at once.
  std::optional<PackedImage> packed = PackedImage::Open(file);
  if (!packed) {
    std::optional<Image> image = Image::Decode(file);
    return image ? Make(std::move(*image), std::move(name)) : nullptr;
  }
  // Taken before the lambda moves the packed picture away.
  const int width = packed->Width(), height = packed->Height();
  // The lambda copies the name for its log line, because the original is moved into the texture
  // below. It keeps the packed data, so it can be called more than once.
  Asset<Texture> texture = MakeLater(width, height, [packed = std::move(*packed), name] {
    std::optional<Image> image = packed.Unpack();
    if (!image) Log::Error("the picture {} is damaged", name);
    // Damage shows only here, after the texture was handed out, so a black picture of the promised
    // size stands in.
    return image ? std::move(*image) : Image::Black(packed.Width(), packed.Height());
  });
  texture->name_ = std::move(name);
  return texture;
}

const Asset<Texture>& Texture::White() { return Services::Get<WhiteTexture>().texture; }

Texture::Texture(int width, int height) : width_(width), height_(height) {}

Texture::~Texture() {
  if (GpuDevice* device = GpuDevice::Current()) device->Forget(*this);
}

Asset<Texture> ReadTexture(const AssetSource& file) { return Texture::Read(file.bytes, file.name); }

void Texture::Write(int x, int y, const Image& part) {
  // Subtracting from the texture's size avoids the overflow that x + part.width could bring. In a
  // texture 100 wide, a part at x = 90 may be 10 wide, but not 11. A part that does not fit, or
  // has the wrong number of bytes, is ignored whole.
  bool fits = x >= 0 && y >= 0 && part.width <= width_ - x && part.height <= height_ - y;
  if (!fits || part.rgba.size() != size_t(part.width) * size_t(part.height) * 4) return;
  if (part.width == width_ && part.height == height_) {  // nothing below it will be seen
    whole_ = nullptr;
    parts_.clear();
  }
  // Later parts go to the end and lie over earlier ones.
  parts_.push_back({x, y, part});
}

Asset<RenderTexture> RenderTexture::Temporary(int width, int height, int depthBits) {
  return RenderTexturePool::Instance().Take(std::max(width, 1), std::max(height, 1), depthBits);
}

Image RenderTexture::Read() const {
  if (auto* device = GpuDevice::Current()) return device->Read(*this, {0, 0, Width(), Height()});
  return Image::Black(Width(), Height());
}

RenderTexture::RenderTexture(int width, int height, int depthBits) : Texture(width, height), depthBits_(depthBits) {}

RenderTexturePool& RenderTexturePool::Instance() { return Services::Get<RenderTexturePool>(); }

Asset<RenderTexture> RenderTexturePool::Take(int width, int height, int depthBits) {
  for (const auto& each : textures_) {
    // A count of 1 is the pool's own reference, so more means in use. Size and depth must match
    // exactly.
    if (each.use_count() > 1 || each->Width() != width || each->Height() != height || each->depthBits_ != depthBits)
      continue;
    // The last user may have changed these; they go back to the defaults of a new texture.
    each->SetSmooth(true);
    each->SetRepeat(false);
    each->lastUse_ = pictures_;
    return each;
  }
  textures_.emplace_back(new RenderTexture(width, height, depthBits));
  textures_.back()->lastUse_ = pictures_;
  return textures_.back();
}

void RenderTexturePool::DropUnused() {
  constexpr int kPatience = 60;
  ++pictures_;
  // The count runs from when a texture was taken. One taken at 10 and free again goes at 71, since
  // 71 - 10 = 61 is the first difference above 60.
  std::erase_if(textures_,
                [&](const auto& each) { return each.use_count() == 1 && pictures_ - each->lastUse_ > kPatience; });
}

void Texture::Describe(TypeInfo<Texture>& type) {
  type.Property("name", &Texture::Name, nullptr)
      .Property("width", &Texture::Width, nullptr)
      .Property("height", &Texture::Height, nullptr);
  type.Property("smooth", &Texture::Smooth, &Texture::SetSmooth)
      .Property("repeat", &Texture::Repeat, &Texture::SetRepeat);
}

}  // namespace engine
