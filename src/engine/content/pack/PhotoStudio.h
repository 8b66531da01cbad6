// Takes the photos of models that the stencil `photo` shows.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/models/Model.h"
#include "engine/render/Image.h"

namespace engine {

// Photos show the models of the built-in resources as close-ups, in the pose that their text gives them. They are drawn
// by an off-screen camera, so no display is needed.
class PhotoStudio {
 public:
  explicit PhotoStudio(std::string content) : content_(std::move(content)) {}

  // Everything that the photo depends on, as a text: the key of the cache. Draws nothing. Throws when the model or the
  // view is unknown.
  std::string Fingerprint(const std::string& model, const std::string& view);

  struct Format {
    int width, height;          // in pixels, as is the outline
    std::optional<float> line;  // without one it suits the view
  };
  // The model on a transparent ground, with straight alpha. Called on the main thread, and only on a cache miss.
  Image Take(const std::string& model, const std::string& view, Format format);

 private:
  // A model without its meshes.
  struct Sitter {
    Model model;
    std::string digest;  // of all its files
  };

  const Sitter& SitterNamed(const std::string& name);
  Model Build(const std::string& name, Model::Options options, std::string& sources) const;

  std::string content_;  // the folder
  std::map<std::string, Sitter> sitters_;
};

}  // namespace engine
