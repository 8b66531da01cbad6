// The role itself: who it is and what it owns beside things.
#pragma once

#include "engine/viewmodel/Property.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleFashion;

class ObservablePlayer : public PropertyChangeedObservable {
 public:
  // The three values are in place before the record is published, so its watchers never read a new
  // level beside old experience.
  void setContent(const ObservablePlayer& player) {
    Rolename_ = player.Rolename_;
    level_ = player.level_, exp_ = player.exp_;
    SelfChange();
  }
  const std::string& Rolename() const { return Rolename_; }
  // Tells nobody, unlike the setters of level and experience.
  void SetRolename(std::string name) { Rolename_ = std::move(name); }

  // Until the first reply they read 0.
  int Level() const { return level_; }
  int64_t Exp() const { return exp_; }
  // Publishes the whole record, also when the level stays the same.
  void SetLevel(int level) { level_ = level, SelfChange(); }
  void SetExp(int64_t exp) { exp_ = exp, SelfChange(); }
  // The property itself, for those who need the level alone or its value before the last change,
  // as the guild record does.
  engine::Property<int>& ObservarLevel() { return level_; }
  engine::Property<int64_t>& ObservarExp() { return exp_; }

  std::shared_ptr<ObservableSingleFashion> GetFashionByID(int64_t) const { return nullptr; }

 private:
  std::string Rolename_;
  engine::Property<int> level_;
  engine::Property<int64_t> exp_;
};

}  // namespace Tolvane::Mirel::Data::Entity
