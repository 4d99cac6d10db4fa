#include "engine/draw/ShaderProgram.h"

#include <GLES2/gl2.h>

#include "engine/base/Log.h"
#include "engine/draw/GlRenderer.h"

namespace engine {

namespace {

constexpr const char* kVertexShader = R"(
attribute vec2 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main() {
    gl_Position = vec4(a_position, 0.0, 1.0);
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
}
)";

// Medium precision is too coarse to meet single pixels of a large texture.
constexpr const char* kFragmentHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
)";

unsigned compile(unsigned kind, const std::string& source, const std::string& name) {
    unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    log::error("shader program %s: %s", name, reason);
    glDeleteShader(shader);
    return 0;
}

unsigned link(unsigned vertex, unsigned fragment, const std::string& name) {
    unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glBindAttribLocation(program, 0, "a_position");
    glBindAttribLocation(program, 1, "a_color");
    glBindAttribLocation(program, 2, "a_texCoord");
    glLinkProgram(program);
    int fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (fine) return program;
    char reason[512] = "";
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    log::error("shader program %s: %s", name, reason);
    glDeleteProgram(program);
    return 0;
}

}  // namespace

ShaderProgram::ShaderProgram(std::string name, std::string fragmentShader)
    : name_(std::move(name)), fragmentShader_(std::move(fragmentShader)) {}

ShaderProgram::~ShaderProgram() {
    if (handle_ && contextOfHandle_ == GlRenderer::contextNumber()) glDeleteProgram(handle_);
}

unsigned ShaderProgram::handle() {
    const int context = GlRenderer::contextNumber();
    if (context == contextOfHandle_) return handle_;
    contextOfHandle_ = context;
    handle_ = 0;
    if (context == 0) return 0;
    unsigned vertex = compile(GL_VERTEX_SHADER, kVertexShader, name_);
    unsigned fragment = compile(GL_FRAGMENT_SHADER, kFragmentHead + fragmentShader_, name_);
    if (vertex && fragment) handle_ = link(vertex, fragment, name_);
    if (vertex) glDeleteShader(vertex);
    if (fragment) glDeleteShader(fragment);
    return handle_;
}

}  // namespace engine
