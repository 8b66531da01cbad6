// An XML file of scripts, read once and indexed by template id.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace pugi {
class xml_document;
struct xml_node_struct;
}  // namespace pugi

namespace Tolvane {

// An element of a script. It and its texts are valid while its file is; phases copy what they need.
class ScriptNode {
 public:
  ScriptNode(pugi::xml_node_struct* element, std::string_view templateID)
      : element_(element), templateID_(templateID) {}

  std::string_view Name() const;
  std::string_view Attribute(const char* name) const;  // empty when absent
  std::vector<ScriptNode> Children() const;            // elements only, in document order
  std::string_view TemplateID() const { return templateID_; }
  std::string ToString() const;  // as XML

  // Logs that this element is left out of its script, with the template id and the element's name.
  void ReportLeftOut(std::string_view reason) const;

 private:
  pugi::xml_node_struct* element_;
  std::string_view templateID_;
};

class ScriptFile {
 public:
  // Scripts are the elements named `scriptElement`, anywhere in the file; their attribute "TempletID" is the id.
  ScriptFile(std::string path, std::string scriptElement);
  ~ScriptFile();

  // The first script of that id. The first call reads the file; one that is missing or broken logs one error and holds
  // no scripts.
  std::optional<ScriptNode> Find(std::string_view templateID);

  void Load();
  void LoadText(std::string_view xml);  // in place of the file's content
  bool IsLoaded() const { return isLoaded_; }

 private:
  void Index();

  std::string path_, scriptElement_;
  bool isLoaded_ = false;
  std::unique_ptr<pugi::xml_document> document_;
  std::unordered_map<std::string_view, pugi::xml_node_struct*> scripts_;  // the keys point into the document
};

}  // namespace Tolvane
