#include "engine/draw/DrawingProgram.h"

#include <GLES2/gl2.h>

#include <numeric>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr const char* kVertexShader = R"(
attribute vec2 a_position;
attribute vec4 a_color;
attribute vec3 a_place;
varying vec4 v_color;
varying vec3 v_place;
void main() {
    gl_Position = vec4(a_position, 0.0, 1.0);
    v_color = a_color;
    v_place = a_place;
}
)";

// Medium precision is too coarse to meet single pixels of a large texture.
constexpr const char* kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_color;
varying vec3 v_place;
uniform sampler2D u_textures[TEXTURES];
void main() {
    float grey = step(3.5, v_place.z);
    float texture = v_place.z - 4.0 * grey;
    vec4 colour;
#if TEXTURES > 1
    if (texture > 0.5) {
#if TEXTURES > 2
        if (texture > 2.5) colour = texture2D(u_textures[3], v_place.xy);
        else if (texture > 1.5) colour = texture2D(u_textures[2], v_place.xy);
        else
#endif
            colour = texture2D(u_textures[1], v_place.xy);
    } else
#endif
        colour = texture2D(u_textures[0], v_place.xy);
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), grey);
    gl_FragColor = v_color * colour;
}
)";
static_assert(kTexturesAtOnce == 4, "the shader names them one by one");

unsigned compile(unsigned kind, const char* source, int textures) {
    unsigned shader = glCreateShader(kind);
    const std::string count = formatText("#define TEXTURES %d\n", textures);
    const char* const parts[] = {count.c_str(), source};
    glShaderSource(shader, 2, parts, nullptr);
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

unsigned buildDrawingProgram(int textures) {
    unsigned program = 0;
    unsigned vertex = compile(GL_VERTEX_SHADER, kVertexShader, textures);
    unsigned fragment = compile(GL_FRAGMENT_SHADER, kFragmentShader, textures);
    if (vertex && fragment) program = link(vertex, fragment);
    if (vertex) glDeleteShader(vertex);
    if (fragment) glDeleteShader(fragment);
    if (!program) return 0;
    int units[kTexturesAtOnce];
    std::iota(std::begin(units), std::end(units), 0);
    glUseProgram(program);
    glUniform1iv(glGetUniformLocation(program, "u_textures"), textures, units);
    return program;
}

}  // namespace engine
