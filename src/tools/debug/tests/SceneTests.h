// Small components that try one thing each in a developer's test scene. Keys are those of the desktop.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {
class CapsuleCollider;
class HttpRequest;
}  // namespace engine

namespace Tolvane {

class BehaviourTree;
class BehaviourTreeOwner;
class BTPool;

// Starts a test level without the game around it.
class AppInit : public engine::Component {
 public:
  static void CleanupMemory();

  bool _isLogoFinish = false;

  void Awake() override;
  void Start() override;

 private:
  static engine::Routine GotoNext();
};

// Places an aim marker of the interface over a target in the scene when A is pressed.
class testAim : public engine::Component {
 public:
  void resetting();  // takes over the size of the screen
  Vec3 Trans();      // the top left corner of the target's box, in the interface

  Ref<SceneObject> aimGo, targetGO, container3D;
  float tempScreenW = 0, tempScreenH = 0;  // as last seen
  float defaultRatio = 1.7786666f;         // width to height of the design
  float currRatio = 0;
  Vec3 UIRoot_offset{0}, offset{0};  // the latter as last computed

  void Start() override { resetting(); }
  void Update() override;
  static void Describe(engine::TypeInfo<testAim>& type);
};

// Behaviour trees and their pool. A makes an object, B takes the tree from its owner and makes the next one, P lists
// the pool.
class TestMain : public engine::Component {
 public:
  void CreateAndCacheOneTree();
  void CreateCube(int num);
  void BindCube() {}
  void PrintPool(const std::string& extra);
  void StopTreeAndDestroyCube0();

  int count = 0;
  Ref<SceneObject> obj;
  Ref<BehaviourTree> bt;
  Ref<BehaviourTreeOwner> owner;
  std::shared_ptr<BTPool> pool;
  bool iscomplete = false, isReturned = false;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<TestMain>& type);
};

// Lists what all achievements ask for.
class TestServantClick : public engine::Component {
 public:
  void GetAchievementText();
  void SetPopupList(const std::vector<std::string>& list, Ref<SceneObject> go = {});
  void GetAchieInfo() {}

  Ref<SceneObject> ServantScroll, SelectServantPoint, PopupList, PopupList_can, PopupList_cannot;

  void Start() override { GetAchievementText(); }
  static void Describe(engine::TypeInfo<TestServantClick>& type);
};

// Starts a lesson, which only the scene for that allows.
class ChooseLesson2Test : public engine::Component {
 public:
  enum class TestLessonNameSet {
    prebattle,
    PlotS1E6a,
    PlotS2E1b,
    PlotS2E10a,
    PlotS3E6a,
    PlotS3E7b,
    PlotS3E10a,
    PlotS4E10a,
    PlotS5E10a,
    Theatre01,
    Theatre02,
    Theatre03,
    Theatre04,
    Theatre05,
    Theatre06
  };
  TestLessonNameSet testName = TestLessonNameSet::prebattle;

  void Start() override;
  static void Describe(engine::TypeInfo<ChooseLesson2Test>& type);
};

// A character that runs, crouches and jumps along x.
class Robot : public engine::Component {
 public:
  void Move(float move, bool crouch, bool jump);
  bool IsGrounded() const;
  bool FacesRight() const { return facesRight_; }

  float maxSpeed = 10;        // metres a second
  float crouchSpeed = 0.36f;  // the share of it that is left
  float jumpSpeed = 8;
  bool airControl = true;  // it can turn in the air

  void Awake() override;
  static void Describe(engine::TypeInfo<Robot>& type);

 private:
  Ref<engine::Body> body_;
  Ref<engine::CapsuleCollider> shape_;
  bool facesRight_ = true;
};

class RobotControl : public engine::Component {
 public:
  Ref<Robot> m_Character;
  bool m_Jump = false;  // until the next step

  void Awake() override;
  void Update() override;
  void FixedUpdate() override;
};

// Signs in at another company's service when Space is pressed. Its address and the account are the options
// "loginTestServer", "loginTestName" and "loginTestPassword"; without one of them it sends nothing.
class AGMF_Test : public engine::Component {
 public:
  void Update() override;

 private:
  void Send();
  void OnReply(engine::HttpRequest& reply);

  std::shared_ptr<engine::HttpRequest> request_;
};

class ttt : public engine::Component {};

}  // namespace Tolvane
