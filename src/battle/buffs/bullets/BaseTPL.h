// The rules by which the attribute texts of "motion.xml" become numbers.
#pragma once

#include <stdexcept>
#include <string>
#include <vector>

namespace pugi {
class xml_node;
}

namespace Tolvane {

// A speed that is either plain or the product of two terms, "MULTY(DISTANCE, 0.5)".
struct MetaValue {
  float Evaluate(float distance) const;

  float factor = 0;       // the plain value, or the product of the numeric terms
  int distanceTerms = 0;  // how many terms are "DISTANCE"
};

// An absent or blank attribute reads as 0 or false, and a number that begins with "SYS" as -1. Anything that cannot be
// read throws a FormatError, which costs the whole template.
struct BaseTPL {
  struct FormatError : std::runtime_error {
    FormatError(const pugi::xml_node& element, const char* attribute);
  };

  static std::string ParseText(const pugi::xml_node& element, const char* name);
  static int ParseInt(const pugi::xml_node& element, const char* name);
  static float ParseFloat(const pugi::xml_node& element, const char* name);  // "RANDOM((1, 2)" is drawn here, once
  static bool ParseBool(const pugi::xml_node& element, const char* name);
  static Vec3 ParseVector(const pugi::xml_node& element, const char* name);
  static std::vector<float> ParseArray(const pugi::xml_node& element, const char* name);  // at least one number
  static MetaValue ParseMetaValue(const pugi::xml_node& element, const char* name);
};

}  // namespace Tolvane
