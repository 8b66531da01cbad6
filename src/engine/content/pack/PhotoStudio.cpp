#include "engine/content/pack/PhotoStudio.h"

#include <stdexcept>

namespace engine {

std::string PhotoStudio::Fingerprint(const std::string& model, const std::string&) {
  throw std::runtime_error("there is no model \"" + model + '"');
}

Image PhotoStudio::Take(const std::string& model, const std::string&, int, int) {
  throw std::runtime_error("there is no model \"" + model + '"');
}

}  // namespace engine
