#include "proto/Reading.h"

#include <climits>

#include "proto/error.pb.h"

namespace proto {
namespace {

bool Read(google::protobuf::MessageLite& message, std::string_view body) {
  return body.size() <= INT_MAX && message.ParseFromArray(body.data(), static_cast<int>(body.size()));
}

}  // namespace

void ParseInto(google::protobuf::MessageLite& message, std::string_view body) {
  if (Read(message, body)) return;
  throw ParseError("no whole " + message.GetTypeName() + " in " + std::to_string(body.size()) + " bytes");
}

std::optional<std::string> ErrorOf(std::string_view body, std::string_view check_text) {
  // Nearly all replies are ordinary ones. They need not be read twice: the check text is not even in them.
  if (check_text.empty() || body.find(check_text) == body.npos) return std::nullopt;
  actionmod::ErrorProto error;
  if (!Read(error, body) || error.checkstring() != check_text) return std::nullopt;
  return error.error();
}

}  // namespace proto
