// The activity play: rule modes that open for a time.
#pragma once

#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class ActivityPlay : public PropertyChangeedObservable {
 public:
  void setContent(const ActivityPlay& act) {
    isOpen_ = act.isOpen_, actOpen_ = act.actOpen_, isDelayOpen_ = act.isDelayOpen_, serial_ = act.serial_;
    SelfChange();
  }

  bool IsOpen() const { return isOpen_; }
  void SetIsOpen(bool open) { isOpen_ = open, SelfChange(); }
  bool ActOpen() const { return actOpen_; }
  void SetActOpen(bool open) { actOpen_ = open, SelfChange(); }
  bool IsDelayOpen() const { return isDelayOpen_; }  // for a while after its end
  void SetIsDelayOpen(bool open) { isDelayOpen_ = open, SelfChange(); }
  int Serial() const { return serial_; }  // which activity it is; 0: none
  void SetSerial(int serial) { serial_ = serial, SelfChange(); }

 private:
  bool isOpen_ = false, actOpen_ = false, isDelayOpen_ = false;
  int serial_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
