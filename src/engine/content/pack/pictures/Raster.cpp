/*
 * Renders SVG layers onto one cairo surface with librsvg and returns the pixels as RGBA with
 * straight alpha. Layers are drawn in the order given, so later ones cover earlier ones. The
 * surface is then flushed and converted, and only after that do transparent pixels get their
 * colour, because the conversion leaves them black.
 */
#include "engine/content/pack/pictures/Raster.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/content/pack/pictures/Gradients.h"

namespace engine {
namespace {

// Makes a C library's release function the deleter of a unique_ptr, so that handles are freed when
// an exception is thrown too.
template <auto release>
struct Releaser {
  void operator()(auto* object) const { release(object); }
};
template <class T, auto release>
using Owned = std::unique_ptr<T, Releaser<release>>;

// Takes ownership of `error`, which may be null. The message is copied into the exception before
// the error is freed.
[[noreturn]] void Fail(const SvgLayer& layer, GError* error) {
  Owned<GError, g_error_free> owned(error);
  throw std::runtime_error(layer.name + ": " + (error ? error->message : "it cannot be drawn"));
}

// A document that is read from memory has no base address, and so the library follows only its "data:" references.
void Draw(const SvgLayer& layer, cairo_t* canvas) {
  GError* error = nullptr;
  const std::string svg = FitRadialGradients(layer.svg);
  Owned<RsvgHandle, g_object_unref> document(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
  if (!document) Fail(layer, error);
  // The size starts at zero and is filled in by the next call, so a document is drawn at its own
  // size.
  RsvgRectangle viewport{double(layer.left), double(layer.top), 0, 0};
  if (!rsvg_handle_get_intrinsic_size_in_pixels(document.get(), &viewport.width, &viewport.height))
    throw std::runtime_error(layer.name + ": its <svg> needs a width and a height");
  if (!rsvg_handle_render_document(document.get(), canvas, &viewport, &error)) Fail(layer, error);
}

// Gives transparent pixels the colour of a visible neighbour. Filtering mixes their colour in, and black would leave a
// dark fringe around a scaled sprite.
void SpreadEdgeColors(Image& image) {
  const ptrdiff_t row = 4 * image.width, size = std::ssize(image.rgba);
  const ptrdiff_t neighbours[] = {-4, 4, -row, row, -row - 4, -row + 4, row - 4, row + 4};
  uint8_t* const pixels = image.rgba.data();
  for (ptrdiff_t at = 0; at < size; at += 4) {
    // Alpha is read but not changed, so a pixel coloured here still counts as transparent and the
    // colour spreads by one pixel at most.
    if (pixels[at + 3] != 0) continue;
    for (ptrdiff_t step : neighbours) {
      if (at + step < 0 || at + step >= size || pixels[at + step + 3] == 0) continue;
      std::copy_n(pixels + at + step, 3, pixels + at);
      break;
    }
  }
}

}  // namespace

Image Rasterize(std::span<const SvgLayer> layers, int width, int height, int density) {
  width *= density;
  height *= density;
  Owned<cairo_surface_t, cairo_surface_destroy> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  Owned<cairo_t, cairo_destroy> canvas(cairo_create(surface.get()));
  // cairo_create on a failed surface returns a context that carries the error, so this one check
  // covers both calls.
  if (cairo_status(canvas.get()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error("no memory for the picture");
  // Lets the layers be placed and drawn in units while the surface is in pixels.
  cairo_scale(canvas.get(), density, density);
  for (const SvgLayer& layer : layers) Draw(layer, canvas.get());
  cairo_surface_flush(surface.get());

  Image image = FromPremultipliedBgra(cairo_image_surface_get_data(surface.get()), width, height,
                                      cairo_image_surface_get_stride(surface.get()));
  SpreadEdgeColors(image);
  return image;
}

Image FromPremultipliedBgra(const uint8_t* pixels, int width, int height, int pitch) {
  Image image{width, height, std::vector<uint8_t>(size_t{4} * width * height)};
  uint8_t* to = image.rgba.data();
  for (int y = 0; y < height; ++y) {
    const uint8_t* from = pixels + ptrdiff_t{y} * pitch;
    for (int x = 0; x < width; ++x, from += 4, to += 4) {
      int alpha = to[3] = from[3];
      // Leaves the colour at zero and avoids a division by zero below.
      if (alpha == 0) continue;
      for (int channel = 0; channel < 3; ++channel) {
        // Undoes the multiplication by alpha, and half of alpha is added to round: 64 at alpha 128
        // gives (16320 + 64) / 128 = 128. The index 2 - channel swaps blue and red.
        int straight = (from[2 - channel] * 255 + alpha / 2) / alpha;
        to[channel] = static_cast<uint8_t>(straight < 255 ? straight : 255);
      }
    }
  }
  return image;
}

}  // namespace engine
