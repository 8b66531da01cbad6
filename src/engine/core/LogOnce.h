// Warnings about content that many objects share.
#pragma once

#include <fmt/core.h>

#include <string>

namespace engine {

void LogOnce(std::string text);  // in the life of a world

template <class... T>
void LogOnce(fmt::format_string<T...> format, T&&... values) {
  LogOnce(fmt::vformat(format, fmt::make_format_args(values...)));
}

}  // namespace engine
