/*
 * Maps a comparison sign to a plain function over two floats, so that a caller can look the sign
 * up once and then compare pairs without matching text again.
 */
#include "battle/skills/script/Condition.h"

#include "engine/base/Text.h"

namespace Tolvane {

Condition::Test Condition::TestOf(std::string_view type) {
  // These lambdas capture nothing and so convert to the plain pointer Test; the result holds no
  // state and does not depend on the text it was looked up with.
  if (type == TYPE_EQUALS) return [](float a, float b) { return a == b; };
  if (type == TYPE_MORE_THAN) return [](float a, float b) { return a > b; };
  if (type == TYPE_MORE_AND_EQUALS_THAN) return [](float a, float b) { return a >= b; };
  if (type == TYPE_LESS_THAN) return [](float a, float b) { return a < b; };
  if (type == TYPE_LESS_AND_EQUALS_THAN) return [](float a, float b) { return a <= b; };
  if (type == TYPE_NOR) return [](float a, float) { return a != 0; };
  return [](float, float) { return false; };
}

std::string Condition::ToString() const {
  return fmt::format("type:{}\nvalue1:{}\nvalue2:{}", type, engine::Text::Of(value1), engine::Text::Of(value2));
}

}  // namespace Tolvane
