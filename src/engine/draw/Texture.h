#pragma once
#include <functional>
#include <map>

#include "engine/draw/Picture.h"

namespace engine {

// A picture for drawing, shared by all who show it. It may be made before there is a window: it is
// read when first needed and goes to the graphics memory when first drawn.
class Texture {
 public:
  explicit Texture(Picture picture);
  // `load` is called once, at the first use; what it cannot load draws nothing.
  explicit Texture(std::function<Picture()> load);
  virtual ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width();
  int Height();
  void Update(Picture picture);
  // Back from the graphics memory, where it has gone there. The colours are premultiplied.
  Picture Pixels();
  // Whether more than a faint trace is seen there (pixels from the top); for hit tests.
  bool IsOpaqueAt(int x, int y);

  // For the renderer: binds it to the current texture unit with all changes in it.
  void Bind();

 protected:
  Texture() = default;
  // Brings changes to the bound texture; the first time everything.
  virtual void Upload(bool first);

  int width_ = 0;
  int height_ = 0;

 private:
  void Load();
  // From the graphics memory.
  Picture ReadBack(int x, int y, int width, int height) const;

  std::function<Picture()> load_;
  Picture waiting_;                               // not yet in the graphics memory
  std::map<std::pair<int, int>, Picture> tiles_;  // read back for hit tests, by their corners
  unsigned id_ = 0;
  bool reduced_ = false;  // has its smaller versions, for drawing it much smaller than it is
};

}  // namespace engine
