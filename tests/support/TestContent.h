// Content that a test writes for itself.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

//   TestContent content;
//   content.Write("resources/ui/bag.template.json", R"({"name": "Bag"})");
//   ASSERT_EQ(content.Pack(), "");
//   World world({.data = content.Data()});
class TestContent {
 public:
  TestContent();
  ~TestContent();

  void Write(const std::string& file, std::string_view bytes) const;  // below the content folder
  std::string Pack() const;  // the faults, one a line. Outside any world: it makes one of its own
  std::string Data() const { return folder_ + "/data"; }
  std::string Shipped(const std::string& file = "") const { return Data() + "!assets/" + file; }

 private:
  std::string folder_;
};

}  // namespace engine
