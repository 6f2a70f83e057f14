/*
 * Turns one pair of shader sources into up to sixteen programs and makes the wanted one current.
 * Use takes the needs as an index into a table, has Make build that program on the first call, and
 * uploads the values of a batch when the program last saw another number. Make writes the needs as
 * defines in front of both sources, so that branches a piece doesn't need are not compiled in. A
 * GL context has to be current.
 */
#include "engine/draw/Program.h"

#include <epoxy/gl.h>

#include <string>

#include "engine/services/Log.h"

namespace engine {
namespace {

// Texture and clip count from 1, and 0 means none. A line is told from a soft edge by the sign of
// its softness.
constexpr const char* kVertexShader = R"(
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

constexpr const char* kFragmentShader = R"(
precision highp float;
#if PICTURES == 1
uniform sampler2D picture;
#elif PICTURES > 1
uniform sampler2D pictures[8];
#endif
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

// How far a place lies outside of a box with round corners.
float Beyond(vec2 place, vec2 halfSize, float radius) {
  vec2 corner = abs(place) - halfSize + radius;
  return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

// How much of the pixel lies inside of an edge that is that far away. A pixel is `least` or more.
float Inside(float far, float least) {
  float pixel = length(vec2(dFdx(far), dFdy(far)));
  return clamp(0.5 - far / max(pixel, least), 0.0, 1.0);
}

void main() {
  vec4 color = vColor;
#if PICTURES == 1
  color *= texture(picture, vUv);
#elif PICTURES > 1
  switch (vTexture) {
    case 1: color *= texture(pictures[0], vUv); break;
    case 2: color *= texture(pictures[1], vUv); break;
    case 3: color *= texture(pictures[2], vUv); break;
    case 4: color *= texture(pictures[3], vUv); break;
    case 5: color *= texture(pictures[4], vUv); break;
    case 6: color *= texture(pictures[5], vUv); break;
    case 7: color *= texture(pictures[6], vUv); break;
    case 8: color *= texture(pictures[7], vUv); break;
  }
#endif
#if BOX
  if (vBox.x > 0.0) {
    float far = Beyond(vBoxPlace, vBox.xy, vBox.z);
    // In the middle of a thin line both edges are equally far: that hides how large a pixel is.
    vec2 right = dFdx(vBoxPlace), up = dFdy(vBoxPlace);
    float least = max(min(length(vec2(right.x, up.x)), length(vec2(right.y, up.y))), 1e-6);
#if SOFT
    float softness = vBox.w;
    if (softness < 0.0) far = abs(far - softness * 0.5) + softness * 0.5;
    color *= softness > 0.0 ? 1.0 - smoothstep(-softness, softness, far) : Inside(far, least);
#else
    color *= Inside(far, least);
#endif
  }
#endif
#if CLIP
  for (int clip = vClip * 3; clip > 0;) {
    vec4 map = clips[clip - 3], more = clips[clip - 2], box = clips[clip - 1];
    vec2 place = vPlace.x * map.xy + vPlace.y * map.zw + more.xy;
    color *= Inside(Beyond(place, box.xy, box.z), 1e-6);
    clip = int(box.w) * 3;
  }
#endif
  result = color;
}
)";

// A shader that doesn't compile is logged and returned all the same; linking then fails, which
// Make logs.
GLuint Compile(GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* start = source.c_str();
  glShaderSource(shader, 1, &start, nullptr);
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

}  // namespace

void Program::Make(unsigned needs) {
  // GLSL wants the version ahead of the defines, so it can't stand in the sources themselves.
  std::string head = "#version 300 es\n";
  const auto define = [&head](const char* name, int value) {
    head += "#define " + std::string(name) + " " + std::to_string(value) + "\n";
  };
  // DrawBatch gives a single piece kBox or kSoftBox but not both, so it can't reach 15 by chance.
  // A picture with a soft box is 5: PICTURES 1, BOX 1, SOFT 1, CLIP 0.
  define("PICTURES", needs == kAnything ? 8 : needs & kPicture ? 1 : 0);
  define("BOX", (needs & (kBox | kSoftBox)) != 0);
  define("SOFT", (needs & kSoftBox) != 0);
  define("CLIP", (needs & kClip) != 0);

  id_ = glCreateProgram();
  for (const auto& [kind, source] : {std::pair(GL_VERTEX_SHADER, kVertexShader),
                                     std::pair(GL_FRAGMENT_SHADER, kFragmentShader)}) {
    const GLuint shader = Compile(static_cast<GLenum>(kind), head + source);
    glAttachShader(id_, shader);
    // GL puts off the deletion while the shader is attached to the program.
    glDeleteShader(shader);
  }
  glLinkProgram(id_);
  GLint good = 0;
  glGetProgramiv(id_, GL_LINK_STATUS, &good);
  if (!good) Log::Error("the shader program does not link");

  // What a variant doesn't use gets -1, and GL ignores writes to that location, so Use needs no
  // cases.
  view_ = glGetUniformLocation(id_, "view");
  texels_ = glGetUniformLocation(id_, "texels");
  clips_ = glGetUniformLocation(id_, "clips");
  picture_ = glGetUniformLocation(id_, "picture");
  // glUniform calls write to the current program. The units stay with it, so once is enough.
  glUseProgram(id_);
  const GLint units[] = {0, 1, 2, 3, 4, 5, 6, 7};
  glUniform1iv(glGetUniformLocation(id_, "pictures"), 8, units);
}

void Program::Use(unsigned needs, const Values& values, int picture) {
  static std::array<Program, kAnything + 1> programs;
  Program& program = programs[needs];
  if (!program.id_) program.Make(needs);
  glUseProgram(program.id_);
  // Stands before the early return, since the texture can change between two calls of one batch.
  glUniform1i(program.picture_, picture);
  // Other values need another number, or the old ones stay. 0 would pass for known in a new
  // program.
  if (program.known_ == values.number) return;
  program.known_ = values.number;
  glUniform4fv(program.view_, 1, values.view.data());
  glUniform2fv(program.texels_, 9, values.texels.data());
  // Two clips are 24 floats, so 6 entries.
  const auto count = static_cast<GLsizei>(values.clips.size() / 4);
  if (count > 0) glUniform4fv(program.clips_, count, values.clips.data());
}

}  // namespace engine
