#pragma once

#include <string>

namespace engine {

// Gives each ellipse, circle and rectangle with a radial gradient a copy of it in the shape's own coordinates. The
// drawing library sizes a gradient by an upright box around the shape, so on a turned wide ellipse it would end too far
// out and leave a hard edge. What is no XML comes back as it is.
std::string FitRadialGradients(std::string svg);

}  // namespace engine
