/*
 * Builds the one shader program that all quads are drawn with: two shaders are compiled, linked
 * with fixed attribute numbers, and released. A corner's colour is multiplied with the texture,
 * which can first be turned to grey. Any refusal by the driver is logged and ends as program 0.
 */
#include "engine/draw/DrawingProgram.h"

#include <GLES2/gl2.h>

#include "engine/base/Log.h"

namespace engine {

namespace {

// Grey travels inside the place across the texture and so needs no attribute or call of its own. A
// place of 0.25 arrives as 2.25, step() gives 1, and 2 is taken off again; a plain 0.25 gives 0
// and stays.
constexpr const char* kVertexShader = R"(
attribute vec2 a_position;
attribute vec4 a_color;
attribute vec2 a_place;
varying vec4 v_color;
varying vec2 v_place;
varying float v_grey;
void main() {
    gl_Position = vec4(a_position, 0.0, 1.0);
    v_color = a_color;
    v_grey = step(1.5, a_place.x);
    v_place = vec2(a_place.x - 2.0 * v_grey, a_place.y);
}
)";

// Medium precision is too coarse to meet single pixels of a large texture. Chips that have no other still meet
// them as long as nothing is reckoned with the place here.
constexpr const char* kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_place;
varying float v_grey;
uniform sampler2D u_texture;
void main() {
    vec4 colour = texture2D(u_texture, v_place);
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), v_grey);
    gl_FragColor = v_color * colour;
}
)";
static_assert(kGrey == 2, "the shader takes it off again");

unsigned compile(unsigned kind, const char* source) {
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    log::error("the graphics driver refuses the shader: %s", reason);
    glDeleteShader(shader);
    return 0;
}

unsigned link(unsigned vertex, unsigned fragment) {
    unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    // Numbers given to attributes count only from the next link, so they are bound before it. They
    // must match those used when the corners are described to the driver.
    glBindAttribLocation(program, kPosition, "a_position");
    glBindAttribLocation(program, kColor, "a_color");
    glBindAttribLocation(program, kTexturePlace, "a_place");
    glLinkProgram(program);
    int fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (fine) return program;
    char reason[512] = "";
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    log::error("the graphics driver refuses the program: %s", reason);
    glDeleteProgram(program);
    return 0;
}

}  // namespace

unsigned buildDrawingProgram() {
    unsigned program = 0;
    unsigned vertex = compile(GL_VERTEX_SHADER, kVertexShader);
    unsigned fragment = compile(GL_FRAGMENT_SHADER, kFragmentShader);
    if (vertex && fragment) program = link(vertex, fragment);
    // A linked program keeps what it needs of its shaders, so they can go whether linking worked
    // or not.
    if (vertex) glDeleteShader(vertex);
    if (fragment) glDeleteShader(fragment);
    return program;
}

}  // namespace engine
