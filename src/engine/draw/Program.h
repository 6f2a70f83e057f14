#pragma once
#include <array>
#include <vector>

namespace engine {

// The shaders. A graphics card draws everything with one program, in as few calls as there can be.
// A renderer in software runs through every branch of it for every pixel, so it gets a program for
// each kind of piece, made when first needed.
class Program {
 public:
  // What a piece takes beside its colours.
  enum Need : unsigned {
    kPicture = 1,
    kBox = 2,      // round corners
    kSoftBox = 4,  // a soft edge or a line as well
    kClip = 8,
    kAnything = 15  // any of up to eight pictures
  };
  // What is the same for all pieces of a batch.
  struct Values {
    unsigned number = 0;  // tells them from others
    std::array<float, 4> view{};
    std::array<float, 18> texels{};
    std::vector<float> clips;
  };

  // Makes it the current one and hands it the values. `picture`: the unit of its texture.
  static void Use(unsigned needs, const Values& values, int picture);

 private:
  void Make(unsigned needs);

  unsigned id_ = 0, known_ = 0;
  int view_ = -1, texels_ = -1, clips_ = -1, picture_ = -1;
};

}  // namespace engine
