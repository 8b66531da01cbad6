// Resumes all routines, frame by frame.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/tasks/Routine.h"

namespace engine {

class Component;

class RoutineRunner {
 public:
  static RoutineRunner& Instance();

  RoutineHandle Start(const Component& host, Routine routine, std::string_view name);  // and runs it to its first wait
  bool IsRunning(int id) const;
  int Count() const;  // routines that have not ended
  void Stop(int id);
  void Stop(const Component& host);
  void Stop(const Component& host, std::string_view name);

  void Step();      // the Calls phase
  void EndFrame();  // those that wait for it

 private:
  struct Task {
    RoutineWait& Wait() { return routine.coroutine_.promise().wait; }

    const int id;
    const Component& host;
    Routine routine;
    std::string name;
    int since = 0;           // the frame in which its wait began
    bool isRunning = false;  // its code is on the stack
    bool isStopped = false;  // Stopped while running: it ends at its next wait.
    bool isDue = false;
  };
  struct Place {
    int id;
    std::unique_ptr<Task> task;  // null: ended
  };

  Place* Find(int id);
  void Run(Task& task);
  void Stop(Place& place);
  static std::string Describe(const void* task);

  std::vector<Place> places_;     // in order of starting
  static inline int lastId_ = 0;  // handles may outlive the world
};

}  // namespace engine
