// Bytes as tests write them: "08 01 10 E9".
#pragma once

#include <cstdlib>
#include <string>

inline std::string Bytes(const std::string& hex) {
  std::string bytes;
  for (size_t at = 0; at < hex.size(); at += 3)
    bytes += static_cast<char>(std::strtol(hex.substr(at, 2).c_str(), nullptr, 16));
  return bytes;
}
