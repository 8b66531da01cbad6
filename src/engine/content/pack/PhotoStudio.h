// Takes the photos of models that the stencil `photo` shows.
// Incomplete: there are no models yet, so every photo is refused.
#pragma once

#include <string>

#include "engine/render/Image.h"

namespace engine {

class PhotoStudio {
 public:
  explicit PhotoStudio(std::string content) : content_(std::move(content)) {}

  // Everything that the photo depends on, as a text: the key of the cache. Draws nothing. Throws when the model or the
  // view is unknown.
  std::string Fingerprint(const std::string& model, const std::string& view);

  // The model on a transparent ground, with straight alpha. Called on the main thread, and only on a cache miss.
  Image Take(const std::string& model, const std::string& view, int width, int height);

 private:
  std::string content_;  // the folder
};

}  // namespace engine
