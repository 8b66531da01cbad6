#include "engine/graph/GraphFile.h"

#include "engine/base/Text.h"
#include "engine/content/AssetScope.h"
#include "engine/graph/Graph.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

namespace {

using Json = nlohmann::ordered_json;

void Complain(const std::string& fault) {  // told with file and node
  if (auto* scope = ReadScope::Current()) scope->Complain(fault);
}

const Json* Find(const Json& object, const char* key) {
  auto place = object.is_object() ? object.find(key) : object.end();
  return place == object.end() || place->is_null() ? nullptr : &*place;
}

int Whole(const Json& object, const char* key) {
  const Json* number = Find(object, key);
  int whole = 0;
  if (number) KindOf<int>().Read(&whole, *number, "");
  return whole;
}

const Type* FindType(const Json& object, const char* key, std::string_view below = "") {
  const Json* name = Find(object, key);
  return name && name->is_string() ? TypeRegistry::Instance().Find(name->get_ref<const std::string&>(), below)
                                   : nullptr;
}

template <class T>
std::unique_ptr<T> Make(const Type* type) {
  auto made = type ? type->Make() : nullptr;
  if (!dynamic_cast<T*>(made.get())) return nullptr;
  return std::unique_ptr<T>(static_cast<T*>(made.release()));
}

std::string NodePlace(const Json& node) { return "node " + Text::Of(Whole(node, "id")); }

void ReadNode(Graph& graph, const Json& json, std::string_view below) {
  std::string place = NodePlace(json);
  ReadScope::Step step(place);
  const Type* type = FindType(json, "type", below);
  auto node = Make<Node>(type);
  if (!node) return Complain("its type is unknown, so it counts as disabled");

  Json fields = json;
  fields.erase("id");
  fields.erase("out");
  type->Read(node.get(), fields, below);
  node->id = Whole(json, "id");
  node->graph = &graph;
  if (graph.Find(node->id)) Complain("another node has this id as well");
  graph.nodes.push_back(std::move(node));
}

void ReadLinks(Graph& graph, const Json& json) {
  std::string place = NodePlace(json);
  ReadScope::Step step(place);
  std::vector<int> targets;
  Node* source = graph.Find(Whole(json, "id"));
  const Json* out = Find(json, "out");
  if (!source || !out || !KindOf<std::vector<int>>().Read(&targets, *out, "")) return;
  for (int id : targets) {
    if (Node* target = graph.Find(id))
      graph.Connect(*source, *target);
    else
      Complain("there is no node " + Text::Of(id) + " to go on to");
  }
}

}  // namespace

Asset<Graph> ReadGraph(const AssetSource& source) {
  const Json file = MustParseJson(source.bytes);
  const Type* type = FindType(file, "graph");
  std::shared_ptr<Graph> graph = Make<Graph>(type);
  if (!graph) throw std::runtime_error("its kind of graph is unknown");

  graph->name_ = source.name;
  if (const Json* data = Find(file, "data")) type->Read(graph.get(), *data, type->Name());
  if (const Json* board = Find(file, "board")) graph->Board().variables.Read(*board);
  if (const Json* nodes = Find(file, "nodes")) {
    for (const Json& each : *nodes) ReadNode(*graph, each, type->Name());
    for (const Json& each : *nodes) ReadLinks(*graph, each);
  }
  graph->prime = graph->Find(Whole(file, "prime"));
  if (graph->prime && !graph->prime->CanBePrime()) {
    Complain("the prime node cannot stand there");
    graph->prime = nullptr;
  }
  return graph;
}

}  // namespace engine
