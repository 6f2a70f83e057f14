/*
 * Sends a draw list to OpenGL, into the window or into a picture. Both ways go through DrawTo,
 * which clears, uploads the vertices once and then goes through the batches in order, with fresh
 * Program values for each. DrawBatch makes one call of a batch, or in software several. Four
 * vertices make a piece, so every vertex number that is passed around has to be a multiple of 4.
 * The caller of DrawTo binds the framebuffer and sets the viewport first.
 */
#include "engine/draw/Renderer.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/draw/Canvas.h"
#include "engine/draw/Program.h"
#include "engine/draw/Window.h"

namespace engine {
namespace {

struct Buffers {
  GLuint vertices = 0, indices = 0;
  size_t pieces = 0;  // that the indices reach for
};
Buffers buffers;

// Runs once, as the buffer's name is no longer 0 afterwards. Without a depth test the order in the
// list decides what lies in front. The blending expects colours already multiplied by their alpha.
void Prepare() {
  if (buffers.vertices) return;
  glGenBuffers(1, &buffers.vertices);
  glGenBuffers(1, &buffers.indices);
  for (GLuint i = 0; i < 6; ++i) glEnableVertexAttribArray(i);
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void SendIndices(size_t pieces) {
  // Bound even when nothing is uploaded, since glDrawElements reads from the bound buffer.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
  if (pieces <= buffers.pieces) return;
  // Room for twice as many, so that a slowly growing list doesn't upload each time: 600 pieces
  // make room for 1200. The indices depend on nothing but the count.
  buffers.pieces = std::max<size_t>(pieces * 2, 1024);
  std::vector<uint32_t> indices;
  indices.reserve(buffers.pieces * 6);
  // Two triangles for each piece: the second one gets 4, 5, 6 and 4, 6, 7.
  for (uint32_t i = 0; i < buffers.pieces * 4; i += 4)
    for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(i + corner);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(),
               GL_STATIC_DRAW);
}

void SendVertices(const std::vector<Vertex>& vertices, size_t count) {
  glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), vertices.data(),
               GL_STREAM_DRAW);
  const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr GLsizei kStep = sizeof(Vertex);
  // Each pointer keeps the buffer bound just now, and its number is the location in the vertex
  // shader. Colours are normalized, so 255 arrives as 1; the other numbers keep their size.
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, kStep, at(offsetof(Vertex, x)));
  glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, u)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStep, at(offsetof(Vertex, color)));
  glVertexAttribPointer(3, 4, GL_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, boxX)));
  glVertexAttribPointer(4, 2, GL_UNSIGNED_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, radius)));
  glVertexAttribIPointer(5, 4, GL_UNSIGNED_BYTE, kStep, at(offsetof(Vertex, texture)));
}

void BindTextures(const DrawList::Batch& batch, Program::Values& values) {
  for (size_t i = 0; i < DrawList::kTextures; ++i) {
    if (!batch.textures[i]) continue;
    Texture& texture = *batch.textures[i];
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
    texture.Bind();
    // Slot 0 of the batch is texture 1 of the shader, hence the shift by one entry; entry 0 stays
    // zero for pieces without a picture. Vertices count in quarters of a pixel: 512 in a texture
    // 256 wide gives 512 * 0.25 / 256 = 0.5.
    values.texels[i * 2 + 2] = 0.25f / static_cast<float>(texture.Width());
    values.texels[i * 2 + 3] = 0.25f / static_cast<float>(texture.Height());
  }
}

// Writes twelve floats for each clip, the three entries that the fragment shader reads. Numbers of
// the list become slots of the batch: with clips 5 and 9, where 5 lies around 9, the second gets
// slot 1 as its outer one. This relies on the outer clip standing in the same batch.
std::vector<float> ClipValues(const DrawList& list, const DrawList::Batch& batch) {
  std::vector<float> values;
  for (const int number : batch.clips) {
    if (!number) break;
    const DrawList::Clip& clip = list.ClipAt(number);
    const Affine& map = clip.toBox;
    const bool hidesAll = clip.bounds.width <= 0 || clip.bounds.height <= 0;
    // Half sizes far below zero put every place far outside, so a clip without an area hides all.
    const Vec2 half = hidesAll ? Vec2{-1e6f, -1e6f} : clip.half;
    const auto outer = std::find(batch.clips.begin(), batch.clips.end(), clip.outer);
    const auto slot = clip.outer ? outer - batch.clips.begin() + 1 : 0;
    values.insert(values.end(), {map.a, map.b, map.c, map.d, map.tx, map.ty, 0, 0, half.x, half.y,
                                 clip.radius, static_cast<float>(slot)});
  }
  return values;
}

// Whether the edge of a clip runs through this piece or close by.
bool IsCut(const Vertex* piece, const DrawList& list, const DrawList::Batch& batch, float pixel) {
  if (!piece->clip) return false;
  // The piece holds a slot counted from 1, while the outer clips are numbers of the list. If all
  // corners lie within every clip, the program can do without clipping.
  for (int number = batch.clips[piece->clip - 1u]; number; number = list.ClipAt(number).outer)
    for (int i = 0; i < 4; ++i)
      if (!list.ClipAt(number).Holds({piece[i].x, piece[i].y}, pixel / 2)) return true;
  return false;
}

// In one call, or in software in one for each run of pieces of a kind.
void DrawBatch(const DrawList& list, const DrawList::Batch& batch, size_t from, size_t end,
               float pixel, const Program::Values& values) {
  // With a graphics card the loop below doesn't run and the whole batch is drawn with this. In
  // software no piece comes to this value, so the first one sets its own needs, and draw returns
  // at once because its run is still empty.
  unsigned needs = Program::kAnything;
  int texture = 0;
  const auto draw = [&](size_t to) {
    if (from == to) return;
    Program::Use(needs, values, texture - 1);
    // From vertices to indices to bytes: from 8 is piece 2, index 12, byte 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((to - from) / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(from / 4 * 6 * 4));
    from = to;
  };
  for (size_t i = from; Renderer::inSoftware && i < end; i += 4) {
    const Vertex& piece = list.Vertices()[i];
    unsigned now = piece.texture ? Program::kPicture : 0;
    if (piece.halfWidth) now |= piece.softness ? Program::kSoftBox : Program::kBox;
    if (IsCut(&piece, list, batch, pixel)) now |= Program::kClip;
    if (now == needs && piece.texture == texture) continue;
    draw(i);
    needs = now;
    texture = piece.texture;
  }
  draw(end);
}

// `area` of the canvas fills the viewport that is set. Of the first `count` vertices, the `hidden`
// ones at the beginning are left out.
void DrawTo(const DrawList& list, Color background, const Rect& area, float pixelsPerUnit,
            bool upsideDown, size_t hidden, size_t count) {
  Prepare();
  const Color clear = background;
  // Multiplied by the alpha, as the blending expects.
  glClearColor(clear.r * clear.a, clear.g * clear.a, clear.b * clear.a, clear.a);
  glClear(GL_COLOR_BUFFER_BIT);
  if (count == 0) return;

  const float flip = upsideDown ? -1.f : 1.f;
  // Maps the area to -1 to 1. With x = 100 and a width of 400 the scale is 0.005 and the offset
  // -1.5, so 100 goes to -1 and 500 to 1. Upside down, the top edge goes to -1.
  const float x = 2 / area.width;
  const float y = 2 / area.height * flip;
  SendVertices(list.Vertices(), count);
  SendIndices(count / 4);
  static unsigned number = 0;
  for (size_t i = 0; i < list.Batches().size(); ++i) {
    const DrawList::Batch& batch = list.Batches()[i];
    if (batch.first >= count) break;
    const size_t next = i + 1 < list.Batches().size() ? list.Batches()[i + 1].first : count;
    // A batch that lies wholly among the hidden vertices is passed over; one that lies partly
    // there starts at the first vertex that isn't hidden.
    if (next <= hidden) continue;
    Program::Values values;
    // A new number for each batch makes every program take the new values at its first use.
    values.number = ++number;
    values.view = {x, y, -1 - area.x * x, -flip - area.y * y};
    values.clips = ClipValues(list, batch);
    BindTextures(batch, values);
    DrawBatch(list, batch, std::max(batch.first, hidden), std::min(next, count), 1 / pixelsPerUnit,
              values);
  }
}

struct Pixels {
  GLint x, y, width, height;
};

// From one part of the window to another; a window can't be copied within itself.
void Stretch(const Pixels& from, const Pixels& to) {
  if (to.width <= 0 || to.height <= 0) return;
  static GLuint between = 0, pixels = 0;
  if (!between) {
    glGenFramebuffers(1, &between);
    glGenRenderbuffers(1, &pixels);
  }
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, between);
  glBindRenderbuffer(GL_RENDERBUFFER, pixels);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, from.width, from.height);
  glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, pixels);
  const auto copy = [](const Pixels& a, const Pixels& b) {
    glBlitFramebuffer(a.x, a.y, a.x + a.width, a.y + a.height, b.x, b.y, b.x + b.width,
                      b.y + b.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  };
  const Pixels whole{0, 0, from.width, from.height};
  copy(from, whole);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, between);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  copy(whole, to);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

}  // namespace

bool Renderer::inSoftware = false;

void Renderer::Draw(const DrawList& list, Color background, size_t hidden) {
  if (!Window::IsOpen()) return;
  const Rect place = Canvas::Viewport();
  const auto x = static_cast<GLint>(place.x);
  const auto y = static_cast<GLint>(place.y);
  const auto width = static_cast<GLsizei>(place.width);
  const auto height = static_cast<GLsizei>(place.height);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(x, y, width, height);
  // glClear heeds the scissor but not the viewport. It is turned off again below, as it would also
  // cut the copies into the margins.
  glEnable(GL_SCISSOR_TEST);
  glScissor(x, y, width, height);
  DrawTo(list, background, {0, 0, Canvas::Size().x, Canvas::Size().y}, Canvas::PixelsPerUnit(),
         false, hidden, list.Vertices().size());
  glDisable(GL_SCISSOR_TEST);
  const GLint right = x + width, top = y + height;
  // The sides come first. The rows below and above are then copied over the full width of the
  // window, so they take the filled sides along into the corners. A margin of no size is skipped
  // by Stretch.
  Stretch({x, y, 1, height}, {0, y, x, height});
  Stretch({right - 1, y, 1, height}, {right, y, Window::Width() - right, height});
  Stretch({0, y, Window::Width(), 1}, {0, 0, Window::Width(), y});
  Stretch({0, top - 1, Window::Width(), 1}, {0, top, Window::Width(), Window::Height() - top});
}

Picture Renderer::Capture(const DrawList& list, Color background, const Rect& area,
                          float pixelsPerUnit, size_t vertices) {
  const int width = static_cast<int>(std::lround(area.width * pixelsPerUnit));
  const int height = static_cast<int>(std::lround(area.height * pixelsPerUnit));
  if (!Window::IsOpen() || width <= 0 || height <= 0) return {};
  GLuint target = 0;
  GLuint pixels = 0;
  glGenFramebuffers(1, &target);
  glGenRenderbuffers(1, &pixels);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glBindRenderbuffer(GL_RENDERBUFFER, pixels);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, pixels);
  glViewport(0, 0, width, height);
  // Upside down, since pictures begin at the top.
  const size_t count = std::min(list.Vertices().size(), vertices);
  // What is hidden is asked anew, since it depends on the area and on how many vertices are drawn.
  DrawTo(list, background, area, pixelsPerUnit, true, list.Hidden(area, count), count);
  Picture picture(width, height);
  // Reads from the bottom row up, which is the top of the area here. Four bytes for each pixel fit
  // GL's default row alignment, so no gaps arise.
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.At(0, 0));
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteRenderbuffers(1, &pixels);
  glDeleteFramebuffers(1, &target);
  return picture;
}

}  // namespace engine
