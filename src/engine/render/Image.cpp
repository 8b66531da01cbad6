#include "engine/render/Image.h"

#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include <algorithm>
#include <memory>

#include "engine/render/PackedImage.h"

namespace engine {
namespace {

void Append(void* text, void* bytes, int count) {
  static_cast<std::string*>(text)->append(static_cast<const char*>(bytes), static_cast<size_t>(count));
}

bool IsWhole(const Image& image) {
  return image.width > 0 && image.height > 0 && image.rgba.size() == size_t(image.width) * size_t(image.height) * 4;
}

}  // namespace

std::optional<Image> Image::Decode(std::string_view file) {
  if (const std::optional<PackedImage> packed = PackedImage::Open(file)) return packed->Unpack();
  auto* bytes = reinterpret_cast<const stbi_uc*>(file.data());
  int size = static_cast<int>(std::min<size_t>(file.size(), INT32_MAX));
  Image image;
  int channels = 0;
  if (!stbi_info_from_memory(bytes, size, &image.width, &image.height, &channels)) return {};
  if (image.width > kLargest || image.height > kLargest) return {};

  std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
      stbi_load_from_memory(bytes, size, &image.width, &image.height, &channels, 4), stbi_image_free);
  if (!pixels) return {};
  image.rgba.assign(pixels.get(), pixels.get() + size_t(image.width) * size_t(image.height) * 4);
  return image;
}

Image Image::Black(int width, int height) {
  Image image{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
  for (size_t i = 3; i < image.rgba.size(); i += 4) image.rgba[i] = 255;
  return image;
}

std::string Image::Png() const {
  std::string file;
  if (IsWhole(*this)) stbi_write_png_to_func(Append, &file, width, height, 4, rgba.data(), width * 4);
  return file;
}

std::string Image::Jpeg(int quality) const {
  std::string file;
  if (IsWhole(*this)) stbi_write_jpg_to_func(Append, &file, width, height, 4, rgba.data(), std::clamp(quality, 1, 100));
  return file;
}

}  // namespace engine
