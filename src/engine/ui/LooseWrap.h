#pragma once

#include "engine/ui/TextLayout.h"

namespace engine {

// As TextLayout::Wrap, but closing marks may begin a line. For callers that hang them behind the line before.
TextLayout::Wrapped WrapLoosely(std::string_view text, const TextStyle& style);

}  // namespace engine
