// Designers' graphs: behaviour trees, lesson trees.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/graph/Blackboard.h"
#include "engine/graph/Node.h"

namespace engine {

struct AssetSource;

// A kind of graph derives from this and says in OnUpdate how its nodes are run.
class Graph : public Object, public std::enable_shared_from_this<Graph> {
 public:
  Graph();
  ~Graph() override;
  std::shared_ptr<Graph> Clone() const;  // with copies of its nodes and variables
  const std::string& Name() const { return name_; }

  std::vector<std::unique_ptr<Node>> nodes;
  Node* prime = nullptr;
  Node* first = nullptr;  // where this run begins
  Node* Find(int id) const;
  Connection* Connect(Node& from, Node& to, int at = -1);  // null if either node takes no more connections
  void Disconnect(Connection& link);

  // Returns false and logs the reason if the graph is already running, in which case `finished` is called as well, or
  // if it lacks an agent or prime node that it needs. With `autoUpdate` it updates at once, then in each frame in which
  // its agent is active. A paused graph resumes.
  bool Start(Ref<SceneObject> agent, Blackboard* board, bool autoUpdate = true, Delegate<void(bool)> finished = {},
             int startNode = 0);
  void Stop(bool success = true);
  void Pause();
  void Resume();
  void SendEvent(std::string_view name);  // for its event conditions
  bool IsRunning() const { return running_; }
  bool IsPaused() const { return paused_; }
  static const std::vector<Graph*>& Running();  // in order of starting
  static void UpdateRunning();                  // once a frame

  void Bind(Ref<SceneObject> agent, Blackboard* board);  // for a graph that is run by a node of another
  Ref<SceneObject> Agent() const { return agent_; }
  Blackboard& Board();

  virtual void OnStarted() {}
  virtual void OnUpdate() {}
  virtual void OnStopped(bool success) {}
  virtual void OnPaused() {}
  virtual void OnResumed() {}
  virtual bool NeedsAgent() const { return false; }
  virtual bool NeedsPrime() const { return true; }
  virtual bool UsesLocalBoard() const { return false; }  // whatever board it is given

 private:
  friend class EventCondition;
  friend class Node;
  friend Asset<Graph> ReadGraph(const AssetSource& file);

  struct Event {
    std::string name;
    int64_t number;  // counts up over all graphs
  };

  static Graph* Updating();  // the one whose update is under way

  void Begin(int startNode);
  void Run();
  void Halt();
  void Tell(void (Node::*what)());
  void Update();
  int64_t LatestEvent(std::string_view name) const;  // 0: none that this update may react to
  bool CopyNodes(const Graph& from);

  std::string name_;
  std::vector<std::unique_ptr<Connection>> connections_;
  std::unique_ptr<Blackboard> ownBoard_;
  Ref<Blackboard> board_;  // another's
  Ref<SceneObject> agent_;
  Signal<bool> finished_;
  std::vector<Event> events_;
  int64_t heard_ = 0;  // the current update may react to events up to this one
  bool running_ = false;
  bool paused_ = false;
  bool autoUpdate_ = false;
  bool executed_ = false;  // a node was, in the present update
};

}  // namespace engine
