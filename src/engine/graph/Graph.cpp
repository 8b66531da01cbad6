/*
 * Runs graphs of nodes from start to stop, delivers events to them, edits their connections and
 * clones them. A shared service lists the running graphs; a frame's pass updates those that asked
 * for it, and each Update works through OnUpdate of the derived class. Callbacks may stop, restart
 * or drop a graph at almost any point, so state is changed before nodes and listeners are told,
 * and a reference to itself is held meanwhile. Events carry growing numbers, which separate those
 * an update may hear from those sent during it.
 */
#include "engine/graph/Graph.h"

#include <unordered_map>

#include "engine/base/Text.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/graph/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

namespace {

// `graphs` holds bare pointers, which Halt and the destructor must remove; `pass` holds Refs, so a
// graph destroyed during the pass turns up as null. lastEvent counts across all graphs and never
// goes back within the life of the service.
struct RunningGraphs {
  std::vector<Graph*> graphs;
  std::vector<Ref<Graph>> pass;  // those of the present frame
  Graph* updating = nullptr;
  int64_t lastEvent = 0;
};
RunningGraphs& All() { return Services::Get<RunningGraphs>(); }

}  // namespace

Graph::Graph() = default;

Graph::~Graph() {
  // The service may be gone before the last graph is; Has keeps the destructor from making it
  // anew.
  if (running_ && Services::Has<RunningGraphs>()) std::erase(All().graphs, this);
}

// --- from start to stop

bool Graph::Start(Ref<SceneObject> agent, Blackboard* board, bool autoUpdate, Delegate<void(bool)> finished,
                  int startNode) {
  auto refuse = [&](std::string_view why) {
    Log::Warning("graph \"{}\" does not start: {}", name_, why);
    return false;
  };
  if (running_) {
    // The start is refused, yet the caller still hears when the present run ends.
    if (finished) finished_ += std::move(finished);
    return refuse("it runs already");
  }
  if (NeedsAgent() && !agent) return refuse("it needs an agent");
  if (NeedsPrime() && !prime) return refuse("it has no prime node");

  auto self = weak_from_this().lock();  // the run may end in here, and with it the holder's interest
  // Set replaces earlier listeners, unlike += above. Without a new one, a paused run keeps those
  // it had.
  if (finished) finished_.Set(std::move(finished));
  autoUpdate_ = autoUpdate;
  if (!board && agent) board = agent->Get<Blackboard>().Get();
  Bind(agent, board);
  // A paused graph goes on where it was, and startNode has no effect. Binding comes first in both
  // cases, since agent and board may differ from last time.
  if (paused_) {
    Resume();
  } else {
    Begin(startNode);
  }
  // The first update happens at once instead of in the next frame. OnStarted or a node may have
  // stopped the graph by now; the result is true all the same.
  if (running_ && autoUpdate_) Update();
  return true;
}

void Graph::Bind(Ref<SceneObject> agent, Blackboard* board) {
  agent_ = agent;
  board_ = board;
  for (const auto& node : nodes) {
    node->graph = this;
    Task::Adopt(*node, this, node.get());
  }
}

void Graph::Begin(int startNode) {
  for (const auto& node : nodes) node->Reset(false);  // one that stopped its own graph has kept its last status
  for (const auto& link : connections_) link->executing_ = false;  // and may begin this run inside its own
  // 0, a negative number or an id that no node has falls back to the prime node.
  first = startNode > 0 ? Find(startNode) : nullptr;
  if (!first) first = prime;
  // Must precede OnStarted: Stop called from there would otherwise find nothing running and
  // return.
  Run();
  OnStarted();
  if (running_) Tell(&Node::OnGraphStarted);
}

// Only for a graph that is not running, or it would be listed twice. Together with Halt it keeps
// running_ and the list in step.
void Graph::Run() {
  running_ = true;
  paused_ = false;
  All().graphs.push_back(this);
}

void Graph::Halt() {
  running_ = false;
  std::erase(All().graphs, this);
}

void Graph::Tell(void (Node::*what)()) {
  // By index, because a call that adds nodes may move the vector's storage, which would break an
  // iterator.
  for (size_t i = 0; i < nodes.size(); ++i) (nodes[i].get()->*what)();
}

// Unlike Stop, this keeps events, node states and listeners for Resume.
void Graph::Pause() {
  if (!running_) return;
  Halt();
  paused_ = true;
  OnPaused();
  Tell(&Node::OnGraphPaused);
}

void Graph::Resume() {
  if (!paused_) return;
  Run();
  OnResumed();
  Tell(&Node::OnGraphResumed);
}

void Graph::Stop(bool success) {
  if (!running_ && !paused_) return;
  auto self = weak_from_this().lock();  // whoever hears of it may drop the graph
  // With running_ and paused_ both cleared before anyone is told, a nested Stop returns at the
  // first line and listeners are called once.
  Halt();
  paused_ = false;
  events_.clear();
  Tell(&Node::OnGraphStopped);
  for (const auto& node : nodes) {  // one that stops its own graph may still count as resting
    node->OnReset();
    node->status = Status::Resting;
  }
  auto finished = std::exchange(finished_, {});  // a new start in here has its own
  OnStopped(success);
  finished.CallGuarded(success);
}

// --- each frame

const std::vector<Graph*>& Graph::Running() { return All().graphs; }

void Graph::UpdateRunning() {
  auto& all = All();
  all.pass.assign(all.graphs.begin(), all.graphs.end());  // one that starts meanwhile waits for the next frame
  Log::Running running("graph", nullptr, [](const void* graph) { return static_cast<const Graph*>(graph)->Name(); });
  for (const auto& each : all.pass) {
    Graph* graph = each.Get();
    // Checked again for each graph, as one updated earlier in this pass may have stopped it.
    if (!graph || !graph->running_ || !graph->autoUpdate_) continue;
    running.subject = graph;
    const auto& agent = graph->agent_;
    try {
      // Id 0 stands for a run without an agent, which always updates. With an agent that is
      // inactive but still reachable, neither branch applies and the graph simply waits.
      if (agent.Id() == 0 || (agent && agent->ActiveInHierarchy()))
        graph->Update();
      else if (!agent.GetHandle().Reachable())  // gone, and nobody has stopped the graph
        graph->Stop(false);
    } catch (...) {
      // Caught inside the loop, so one failing graph does not keep the others from their update.
      Log::Caught();
    }
  }
}

void Graph::Update() {
  auto self = weak_from_this().lock();
  // Updates can nest when a node updates another graph; the destructor restores the outer one even
  // if OnUpdate throws.
  struct Turn {
    Graph*& updating;
    Graph* const outer;
    ~Turn() { updating = outer; }
  } turn{All().updating, std::exchange(All().updating, this)};
  // With lastEvent at 5, events up to 5 are heard in this update. One sent during it gets 6, stays
  // unheard and survives the erase below.
  heard_ = All().lastEvent;
  executed_ = false;
  OnUpdate();
  // If nothing set executed_, the heard events stay for a later update.
  if (executed_) std::erase_if(events_, [&](const Event& each) { return each.number <= heard_; });
}

// --- events

namespace {

// Ignores case for A to Z only, so "Jump" equals "JUMP"; other bytes have to match exactly.
bool SameName(std::string_view a, std::string_view b) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::ranges::equal(a, b, {}, lower, lower);
}

}  // namespace

void Graph::SendEvent(std::string_view name) {
  if (!running_) return;
  int64_t number = ++All().lastEvent;
  // Repeats of an unheard event share one entry with the newest number: "Jump" at 6 sent again
  // becomes 7. An entry already heard is left alone, since the present update may still ask for
  // it, and a second one is added.
  auto waiting = std::ranges::find_if(
      events_, [&](const Event& each) { return each.number > heard_ && SameName(each.name, name); });
  if (waiting != events_.end())
    waiting->number = number;
  else
    events_.push_back({std::string(name), number});
}

Graph* Graph::Updating() { return All().updating; }

int64_t Graph::LatestEvent(std::string_view name) const {
  // Event numbers begin at 1, so 0 means that none was heard.
  int64_t latest = 0;
  for (const Event& each : events_) {
    bool heard = each.number <= heard_ || All().updating != this;  // a graph that is run by hand hears at once
    if (heard && SameName(each.name, name)) latest = std::max(latest, each.number);
  }
  return latest;
}

// --- what it is made of

Blackboard& Graph::Board() {
  // The graph's own board serves when none was given, the given one is gone or UsesLocalBoard()
  // says so. It is made on first need and kept over later runs.
  Blackboard* given = board_.Get();
  if (given && !UsesLocalBoard()) return *given;
  if (!ownBoard_) ownBoard_ = std::make_unique<Blackboard>();
  return *ownBoard_;
}

Node* Graph::Find(int id) const {
  auto place = std::ranges::find(nodes, id, &Node::id);
  return place == nodes.end() ? nullptr : place->get();
}

Connection* Graph::Connect(Node& from, Node& to, int at) {
  // A negative limit means no limit, as with Composite's -1; a limit of 1, as Repeater has,
  // refuses the second link.
  auto full = [](const auto& links, int most) { return most >= 0 && static_cast<int>(links.size()) >= most; };
  if (full(from.out, from.MaxOut()) || full(to.in, to.MaxIn())) {
    Log::Warning("graph \"{}\": node {} cannot be connected to node {}", name_, from.id, to.id);
    return nullptr;
  }
  auto* link = connections_.emplace_back(std::make_unique<Connection>()).get();
  from.graph = to.graph = this;
  link->source = &from;
  link->target = &to;
  // The place matters because composites execute `out` in order: with two links, at = 1 goes
  // between them, while -1 or 3 goes to the end.
  bool last = at < 0 || at > static_cast<int>(from.out.size());
  from.out.insert(last ? from.out.end() : from.out.begin() + at, link);
  to.in.push_back(link);
  return link;
}

void Graph::Disconnect(Connection& link) {
  // Taken now, because the link is destroyed when connections_ lets go of it below; the caller's
  // reference is invalid afterwards.
  Node& source = *link.source;
  auto place = std::ranges::find(source.out, &link);
  if (place == source.out.end()) return;
  int index = static_cast<int>(place - source.out.begin());
  source.out.erase(place);
  std::erase(link.target->in, &link);
  std::erase_if(connections_, [&](const auto& each) { return each.get() == &link; });
  // Told last, with the index the link had before removal. A Composite running child 2 that loses
  // child 0 then counts it as child 1.
  source.OnChildDisconnected(index);
}

// --- copies

namespace {

// typeid of a reference gives the object's real class, so a derived node is copied as itself and
// not as T. Null if that class is not registered or cannot be made.
template <class T>
std::unique_ptr<T> CopyOf(const T& original) {
  const Type* type = TypeRegistry::Instance().Of(typeid(original));
  auto copy = type ? type->Make() : nullptr;
  if (!copy) return nullptr;
  type->Copy(copy.get(), &original);
  return std::unique_ptr<T>(static_cast<T*>(copy.release()));
}

}  // namespace

std::shared_ptr<Graph> Graph::Clone() const {
  std::shared_ptr<Graph> copy = CopyOf(*this);
  // If a node cannot be copied, the half-filled copy is released here and the caller gets null.
  if (copy && copy->CopyNodes(*this)) return copy;
  Log::Error("graph \"{}\" cannot be copied: one of its types was never added", name_);
  return nullptr;
}

bool Graph::CopyNodes(const Graph& from) {
  // The null entry lets a graph without a prime node map to null like any other pointer. Nodes
  // come first, since links and prime are translated through this table.
  std::unordered_map<const Node*, Node*> copies{{nullptr, nullptr}};
  for (const auto& node : from.nodes) {
    auto copy = CopyOf(*node);
    if (!copy) return false;
    copy->id = node->id;
    copy->graph = this;
    copies[node.get()] = nodes.emplace_back(std::move(copy)).get();
  }
  prime = copies[from.prime];

  std::unordered_map<const Connection*, Connection*> links;
  for (const auto& link : from.connections_) {
    auto* copy = connections_.emplace_back(std::make_unique<Connection>()).get();
    copy->source = copies[link->source];
    copy->target = copies[link->target];
    copy->disabled = link->disabled;
    links[link.get()] = copy;
  }
  // Follows each node's own lists instead of connections_, which is in order of creation. A link
  // inserted at 0 may be the newest and yet has to run first in the copy too.
  for (const auto& node : from.nodes) {
    for (Connection* link : node->in) copies[node.get()]->in.push_back(links[link]);
    for (Connection* link : node->out) copies[node.get()]->out.push_back(links[link]);
  }

  name_ = from.name_;
  // Only the graph's own board is copied, by value, so the clone changes its variables
  // independently; a board given from outside comes with the clone's own Start.
  if (from.ownBoard_) {
    ownBoard_ = std::make_unique<Blackboard>();
    ownBoard_->variables = from.ownBoard_->variables;
  }
  return true;
}

}  // namespace engine
