/*
 * Loads an XML file of scripts on the first Find and indexes its script elements by template id. A
 * ScriptNode is a thin handle: it keeps pugixml's internal pointer, and each accessor wraps that
 * pointer again. Such a node is usable only while its document lives, and LoadText replaces the
 * document together with the index.
 */
#include "battle/skills/script/ScriptFile.h"

#include <pugixml.hpp>
#include <sstream>

#include "assets/AssetsManager.h"
#include "engine/core/LogOnce.h"
#include "engine/data/Xml.h"

namespace Tolvane {
namespace {

// The node that follows the subtree of `node` in document order.
pugi::xml_node NodeBehind(pugi::xml_node node) {
  while (node && !node.next_sibling()) node = node.parent();
  // Climbing past the root leaves a null node, whose next sibling is null as well; this ends the
  // loop in Index.
  return node.next_sibling();
}

}  // namespace

std::string_view ScriptNode::Name() const { return pugi::xml_node(element_).name(); }

std::string_view ScriptNode::Attribute(const char* name) const {
  return pugi::xml_node(element_).attribute(name).value();
}

std::vector<ScriptNode> ScriptNode::Children() const {
  std::vector<ScriptNode> children;
  for (pugi::xml_node child : pugi::xml_node(element_).children()) {
    // pugixml also lists text and comments as children; they are skipped here.
    if (child.type() == pugi::node_element) children.emplace_back(child.internal_object(), templateID_);
  }
  return children;
}

std::string ScriptNode::ToString() const {
  std::ostringstream text;
  pugi::xml_node(element_).print(text, "", pugi::format_raw);
  return text.str();
}

void ScriptNode::ReportLeftOut(std::string_view reason) const {
  engine::LogOnce("script {}: <{}> is left out: {}", templateID_, Name(), reason);
}

ScriptFile::ScriptFile(std::string path, std::string scriptElement)
    : path_(std::move(path)), scriptElement_(std::move(scriptElement)) {}

ScriptFile::~ScriptFile() = default;

std::optional<ScriptNode> ScriptFile::Find(std::string_view templateID) {
  if (!isLoaded_) Load();
  auto found = scripts_.find(templateID);
  if (found == scripts_.end()) return std::nullopt;
  return ScriptNode(found->second, found->first);
}

void ScriptFile::Load() { LoadText(AssetsManager::LoadStreamReader(path_).value_or("")); }

void ScriptFile::LoadText(std::string_view xml) {
  // Set before parsing, so a missing or broken file is reported once and not loaded again by each
  // Find.
  isLoaded_ = true;
  scripts_.clear();
  document_ = xml.empty() ? nullptr : engine::ParseXml(xml);
  if (!document_) return engine::Log::Error("{} is missing or broken; battles run without its scripts", path_);
  Index();
}

// Does not look inside scripts, which make up nearly all of the file.
void ScriptFile::Index() {
  for (pugi::xml_node node = document_->first_child(); node;) {
    bool isScript = node.name() == scriptElement_;
    // When two scripts share an id, try_emplace keeps the first in document order.
    if (isScript) scripts_.try_emplace(node.attribute("TempletID").value(), node.internal_object());
    // Other elements are entered at any depth, so scripts may sit inside grouping elements. A
    // script nested in another script is not indexed.
    node = !isScript && node.first_child() ? node.first_child() : NodeBehind(node);
  }
}

}  // namespace Tolvane
