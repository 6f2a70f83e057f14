#include "engine/draw/Renderer.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <string>

#include "engine/draw/Canvas.h"
#include "engine/draw/Window.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

constexpr const char* kVertexShader = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 pixel;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 box;
layout(location = 4) in vec2 edge;
layout(location = 5) in uvec4 choice;
uniform vec4 view;
uniform vec2 texels[9];
out vec2 vUv;
out vec4 vColor;
out vec2 vBoxPlace;
flat out vec4 vBox;
out vec2 vPlace;
flat out int vClip;
flat out int vTexture;
void main() {
  gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
  vTexture = int(choice.x);
  vUv = pixel * texels[vTexture];
  vColor = color;
  vBoxPlace = box.xy;
  vBox = vec4(box.zw, edge.x, choice.w > 0u ? -edge.y : edge.y);
  vPlace = place;
  vClip = int(choice.y);
}
)";

constexpr const char* kFragmentShader = R"(#version 300 es
precision highp float;
uniform sampler2D textures[8];
// Of each: a map to its own box, the half of its size, its radius, and the one around it.
uniform vec4 clips[72];
in vec2 vUv;
in vec4 vColor;
in vec2 vBoxPlace;
flat in vec4 vBox;
in vec2 vPlace;
flat in int vClip;
flat in int vTexture;
out vec4 result;

// How much of the pixel lies inside a box with round corners, or on its line: a negative softness.
float Inside(vec2 place, vec2 halfSize, float radius, float softness) {
  vec2 corner = abs(place) - halfSize + radius;
  float far = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
  if (softness < 0.0) far = abs(far - softness * 0.5) + softness * 0.5;
  if (softness > 0.0) return 1.0 - smoothstep(-softness, softness, far);
  float pixel = length(vec2(dFdx(far), dFdy(far)));
  return clamp(0.5 - far / max(pixel, 1e-6), 0.0, 1.0);
}

void main() {
  vec4 color = vColor;
  switch (vTexture) {
    case 1: color *= texture(textures[0], vUv); break;
    case 2: color *= texture(textures[1], vUv); break;
    case 3: color *= texture(textures[2], vUv); break;
    case 4: color *= texture(textures[3], vUv); break;
    case 5: color *= texture(textures[4], vUv); break;
    case 6: color *= texture(textures[5], vUv); break;
    case 7: color *= texture(textures[6], vUv); break;
    case 8: color *= texture(textures[7], vUv); break;
  }
  if (vBox.x > 0.0) color *= Inside(vBoxPlace, vBox.xy, vBox.z, vBox.w);
  for (int clip = vClip * 3; clip > 0;) {
    vec4 map = clips[clip - 3], more = clips[clip - 2], box = clips[clip - 1];
    vec2 place = vPlace.x * map.xy + vPlace.y * map.zw + more.xy;
    color *= Inside(place, box.xy, box.z, 0.0);
    clip = int(box.w) * 3;
  }
  result = color;
}
)";

struct Program {
  GLuint id = 0, buffer = 0, indices = 0;
  GLint view = -1, texels = -1, clips = -1;
  size_t pieces = 0;  // that the indices reach for
};
Program program;

GLuint Compile(GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char text[1024] = {};
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    Log::Error(std::string("shader: ") + text);
  }
  return shader;
}

void Prepare() {
  if (program.id) return;
  program.id = glCreateProgram();
  const GLuint vertex = Compile(GL_VERTEX_SHADER, kVertexShader);
  const GLuint fragment = Compile(GL_FRAGMENT_SHADER, kFragmentShader);
  glAttachShader(program.id, vertex);
  glAttachShader(program.id, fragment);
  glLinkProgram(program.id);
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  GLint good = 0;
  glGetProgramiv(program.id, GL_LINK_STATUS, &good);
  if (!good) Log::Error("the shader program does not link");

  glUseProgram(program.id);
  program.view = glGetUniformLocation(program.id, "view");
  program.texels = glGetUniformLocation(program.id, "texels");
  program.clips = glGetUniformLocation(program.id, "clips");
  const GLint units[DrawList::kTextures] = {0, 1, 2, 3, 4, 5, 6, 7};
  glUniform1iv(glGetUniformLocation(program.id, "textures"), DrawList::kTextures, units);

  glGenBuffers(1, &program.buffer);
  glGenBuffers(1, &program.indices);
  for (GLuint i = 0; i < 6; ++i) glEnableVertexAttribArray(i);
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void SendIndices(size_t pieces) {
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, program.indices);
  if (pieces <= program.pieces) return;
  program.pieces = std::max<size_t>(pieces * 2, 1024);
  std::vector<uint32_t> indices;
  indices.reserve(program.pieces * 6);
  for (uint32_t i = 0; i < program.pieces * 4; i += 4)
    for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(i + corner);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(),
               GL_STATIC_DRAW);
}

void SendVertices(const std::vector<Vertex>& vertices, size_t count) {
  glBindBuffer(GL_ARRAY_BUFFER, program.buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), vertices.data(),
               GL_STREAM_DRAW);
  const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr GLsizei kStep = sizeof(Vertex);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, kStep, at(offsetof(Vertex, x)));
  glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, u)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStep, at(offsetof(Vertex, color)));
  glVertexAttribPointer(3, 4, GL_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, boxX)));
  glVertexAttribPointer(4, 2, GL_UNSIGNED_SHORT, GL_FALSE, kStep, at(offsetof(Vertex, radius)));
  glVertexAttribIPointer(5, 4, GL_UNSIGNED_BYTE, kStep, at(offsetof(Vertex, texture)));
}

void SendTextures(const DrawList::Batch& batch) {
  GLfloat texels[(DrawList::kTextures + 1) * 2] = {};
  for (size_t i = 0; i < DrawList::kTextures; ++i) {
    if (!batch.textures[i]) continue;
    Texture& texture = *batch.textures[i];
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
    texture.Bind();
    texels[i * 2 + 2] = 0.25f / static_cast<float>(texture.Width());
    texels[i * 2 + 3] = 0.25f / static_cast<float>(texture.Height());
  }
  glUniform2fv(program.texels, DrawList::kTextures + 1, texels);
}

void SendClips(const DrawList& list, const DrawList::Batch& batch) {
  GLfloat values[DrawList::kClips * 12] = {};
  GLfloat* out = values;
  for (const int number : batch.clips) {
    if (!number) break;
    const DrawList::Clip& clip = list.ClipAt(number);
    const Affine& map = clip.toBox;
    const bool hidesAll = clip.bounds.width <= 0 || clip.bounds.height <= 0;
    const Vec2 half = hidesAll ? Vec2{-1e6f, -1e6f} : clip.half;
    const auto outer = std::find(batch.clips.begin(), batch.clips.end(), clip.outer);
    const auto slot = clip.outer ? outer - batch.clips.begin() + 1 : 0;
    for (const float value : {map.a, map.b, map.c, map.d, map.tx, map.ty, 0.f, 0.f, half.x, half.y,
                              clip.radius, static_cast<float>(slot)})
      *out++ = value;
  }
  const auto count = static_cast<GLsizei>((out - values) / 4);
  if (count > 0) glUniform4fv(program.clips, count, values);
}

// `area` of the canvas fills the viewport that is set.
void DrawTo(const DrawList& list, Color background, const Rect& area, bool upsideDown,
            size_t vertices) {
  Prepare();
  const Color clear = background;
  glClearColor(clear.r * clear.a, clear.g * clear.a, clear.b * clear.a, clear.a);
  glClear(GL_COLOR_BUFFER_BIT);
  const size_t count = std::min(list.Vertices().size(), vertices);
  if (count == 0) return;

  const float flip = upsideDown ? -1.f : 1.f;
  const float x = 2 / area.width;
  const float y = 2 / area.height * flip;
  glUniform4f(program.view, x, y, -1 - area.x * x, -flip - area.y * y);
  SendVertices(list.Vertices(), count);
  SendIndices(count / 4);
  for (size_t i = 0; i < list.Batches().size(); ++i) {
    const DrawList::Batch& batch = list.Batches()[i];
    if (batch.first >= count) break;
    const size_t next = i + 1 < list.Batches().size() ? list.Batches()[i + 1].first : count;
    const size_t end = std::min(next, count);
    SendTextures(batch);
    SendClips(list, batch);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((end - batch.first) / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.first / 4 * 6 * 4));
  }
}

}  // namespace

void Renderer::Draw(const DrawList& list, Color background, size_t vertices) {
  if (!Window::IsOpen()) return;
  const Rect place = Canvas::Viewport();
  const auto x = static_cast<GLint>(place.x);
  const auto y = static_cast<GLint>(place.y);
  const auto width = static_cast<GLsizei>(place.width);
  const auto height = static_cast<GLsizei>(place.height);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  if (width < Window::Width() || height < Window::Height()) {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  glViewport(x, y, width, height);
  glEnable(GL_SCISSOR_TEST);
  glScissor(x, y, width, height);
  DrawTo(list, background, {0, 0, Canvas::Size().x, Canvas::Size().y}, false, vertices);
  glDisable(GL_SCISSOR_TEST);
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
  DrawTo(list, background, area, true, vertices);
  Picture picture(width, height);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.At(0, 0));
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteRenderbuffers(1, &pixels);
  glDeleteFramebuffers(1, &target);
  return picture;
}

}  // namespace engine
