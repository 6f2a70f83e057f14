#pragma once

namespace engine {

class TextField;

// The way through what a page asks for with the keys alone: its text fields, in the order in which
// they stand in the template, and then the main button, which is the one with an `OffLook`.
class Form {
 public:
  // To the next field, or to the one before; after the last comes the first.
  static void Move(const TextField& from, bool back);
  // Leaves the field, and presses the main button if that comes next.
  static void Finish(TextField& from);
};

}  // namespace engine
