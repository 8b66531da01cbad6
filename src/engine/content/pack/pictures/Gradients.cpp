#include "engine/content/pack/pictures/Gradients.h"

#include <fmt/core.h>

#include <algorithm>
#include <optional>
#include <pugixml.hpp>
#include <sstream>

#include "engine/data/Xml.h"
#include "engine/math/Math.h"

namespace engine {
namespace {

constexpr const char* kRadial = "radialGradient";

struct Area {
  Vec2 corner, size;
};

// Shares of the whole picture in a shape; in a gradient, of other things once the units have changed.
bool HasPercents(const pugi::xml_node& node) {
  return std::ranges::any_of(node.attributes(), [](const pugi::xml_attribute& attribute) {
    return std::string_view(attribute.value()).ends_with('%');
  });
}

std::optional<Area> AreaOf(const pugi::xml_node& shape) {
  if (HasPercents(shape)) return std::nullopt;
  const std::string_view kind = shape.name();
  auto number = [&](const char* name) { return shape.attribute(name).as_float(); };
  if (kind == "rect") return Area{{number("x"), number("y")}, {number("width"), number("height")}};
  if (kind != "ellipse" && kind != "circle") return std::nullopt;
  const bool isCircle = kind == "circle";
  const Vec2 radius(number(isCircle ? "r" : "rx"), number(isCircle ? "r" : "ry"));
  return Area{Vec2(number("cx"), number("cy")) - radius, radius * 2.0f};
}

// The gradient of the shape's fill, if it is measured in shares of the shape.
pugi::xml_node GradientOf(const pugi::xml_node& shape, const pugi::xml_document& document) {
  const std::string_view fill = shape.attribute("fill").value();
  if (!fill.starts_with("url(#") || !fill.ends_with(")")) return {};
  const std::string_view id = fill.substr(5, fill.size() - 6);
  return document.find_node([id](const pugi::xml_node& node) {
    return std::string_view(node.name()) == kRadial && node.attribute("id").value() == id &&
           !node.attribute("gradientUnits") && !HasPercents(node);
  });
}

pugi::xml_attribute Need(pugi::xml_node node, const char* name) {
  pugi::xml_attribute attribute = node.attribute(name);
  return attribute ? attribute : node.append_attribute(name);
}

void FitTo(pugi::xml_node gradient, const Area& area) {
  Need(gradient, "gradientUnits") = "userSpaceOnUse";
  for (const char* name : {"cx", "cy", "r"}) {
    if (!gradient.attribute(name)) gradient.append_attribute(name) = "0.5";
  }
  const std::string own = gradient.attribute("gradientTransform").value();
  Need(gradient, "gradientTransform") = fmt::format("translate({:g} {:g}) scale({:g} {:g}) {}", area.corner.x,
                                                    area.corner.y, area.size.x, area.size.y, own)
                                            .c_str();
}

class Walker : public pugi::xml_tree_walker {
 public:
  explicit Walker(pugi::xml_document& document) : document_(document) {}

  bool for_each(pugi::xml_node& shape) override {
    const std::optional<Area> area = AreaOf(shape);
    const pugi::xml_node gradient = area ? GradientOf(shape, document_) : pugi::xml_node();
    if (!gradient) return true;
    const std::string id = fmt::format("{}-of-shape-{}", gradient.attribute("id").value(), ++count_);
    pugi::xml_node own = shape.parent().insert_copy_before(gradient, shape);
    own.attribute("id") = id.c_str();
    FitTo(own, *area);
    shape.attribute("fill") = fmt::format("url(#{})", id).c_str();
    return true;
  }

 private:
  pugi::xml_document& document_;
  int count_ = 0;
};

}  // namespace

std::string FitRadialGradients(std::string svg) {
  if (svg.find(kRadial) == svg.npos) return svg;
  const std::unique_ptr<pugi::xml_document> document = ParseXml(svg);
  if (!document) return svg;
  Walker walker(*document);
  document->traverse(walker);
  std::ostringstream text;
  document->save(text, "", pugi::format_raw | pugi::format_no_declaration);
  return std::move(text).str();
}

}  // namespace engine
