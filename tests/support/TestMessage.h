// Messages written as text.
#pragma once

#include <google/protobuf/text_format.h>

#include <stdexcept>
#include <string>

namespace Tolvane {

//   MessageOf<levelmod::Level>("ID: 501 Pass: true")
template <class M>
M MessageOf(const std::string& text) {
  M message;
  if (!google::protobuf::TextFormat::ParseFromString(text, &message))
    throw std::invalid_argument("no " + message.GetTypeName() + ": " + text);
  return message;
}

}  // namespace Tolvane
