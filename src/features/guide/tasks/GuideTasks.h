// What a lesson can do. Its file names the tasks by their class:
//
//   "b4cmdList": { "actions": [
//     { "type": "C_roleSpeak", "roleIdx": 0, "enableSentenceMapping": true, "sentenceIdx": 2 },
//     { "type": "FocusTrigger", "xOffset": 85 } ] }
//
// The first letter tells the layer: A the narrator, B the titles, C the conversation, D the phone, T the teaching
// marks.
#pragma once

#include <string>

#include "features/guide/lesson/GuideTask.h"

namespace engine {
class TypeRegistry;
}

namespace Tolvane::Mirel::Guide {

// Does one thing and ends.
class InstantTask : public GuideTask {
 public:
  void OnExecute() final {
    Run();
    EndAction(true);
  }
  virtual void Run() = 0;
};

// Shows a text: its own, or one of the lesson's sentences, which are there in each language. It may hold the dynamic
// tokens, such as the player's name, and "\n" for a line break.
class SentenceTask : public GuideTask {
 public:
  bool enableSentenceMapping = false;
  int sentenceIdx = -1;
  std::string wordStr;

  std::string Text() const;
  std::string Info() const override;
  void OnExecute() override = 0;
  virtual std::string I_GetRoleName() const { return Task::Info(); }  // who speaks it

  static void Describe(engine::TypeInfo<SentenceTask>& type);

 protected:
  std::string Summary(const std::string& shortName, int letters) const;  // for Info: how its text begins
};

void LiftHandicaps();  // that lessons have laid on the hero of the running battle, and on his skill buttons

void AddSpeechTasks(engine::TypeRegistry& types);
void AddLayerTasks(engine::TypeRegistry& types);    // that open, change and close the stage's layers
void AddTriggerTasks(engine::TypeRegistry& types);  // about the awaited object, and the lesson's end
void AddBattleTasks(engine::TypeRegistry& types);
void AddWorldTasks(engine::TypeRegistry& types);  // sounds, films, screens and requests

}  // namespace Tolvane::Mirel::Guide
