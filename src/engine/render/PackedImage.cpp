#include "engine/render/PackedImage.h"

#include <zstd.h>

#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

constexpr std::string_view kMark = "rows";  // begins such a file; width and height follow, and the compressed pixels
constexpr size_t kHead = kMark.size() + 2 * sizeof(uint32_t);
constexpr int kLevel = 9;  // of 19: higher ones take far more time for little

size_t SizeOf(int width, int height) { return size_t{4} * size_t(width) * size_t(height); }

}  // namespace

std::string PackedImage::Pack(const Image& image) {
  const uint32_t sides[] = {uint32_t(image.width), uint32_t(image.height)};
  std::string file(kHead + ZSTD_compressBound(image.rgba.size()), '\0');
  kMark.copy(file.data(), kMark.size());
  std::memcpy(&file[kMark.size()], sides, sizeof sides);
  const size_t size = ZSTD_compress(&file[kHead], file.size() - kHead, image.rgba.data(), image.rgba.size(), kLevel);
  if (ZSTD_isError(size))
    throw std::runtime_error(std::string("a picture cannot be packed: ") + ZSTD_getErrorName(size));
  file.resize(kHead + size);
  return file;
}

std::optional<PackedImage> PackedImage::Open(std::string_view file) {
  if (file.size() < kHead || !file.starts_with(kMark)) return {};
  uint32_t sides[2];
  std::memcpy(sides, &file[kMark.size()], sizeof sides);
  if (std::min(sides[0], sides[1]) == 0 || std::max(sides[0], sides[1]) > Image::kLargest) return {};
  PackedImage packed;
  packed.width_ = int(sides[0]);
  packed.height_ = int(sides[1]);
  packed.pixels_ = file.substr(kHead);
  if (ZSTD_getFrameContentSize(packed.pixels_.data(), packed.pixels_.size()) != SizeOf(packed.width_, packed.height_))
    return {};
  return packed;
}

std::optional<Image> PackedImage::Unpack() const {
  Image image{width_, height_, std::vector<uint8_t>(SizeOf(width_, height_))};
  const size_t size = ZSTD_decompress(image.rgba.data(), image.rgba.size(), pixels_.data(), pixels_.size());
  if (size != image.rgba.size()) return {};
  return image;
}

}  // namespace engine
