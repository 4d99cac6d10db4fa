#pragma once

#include <string>

#include "engine/base/Object.h"

namespace engine {

// A program of the graphics driver, for sprites that are drawn in their own way. Its vertex shader is the
// engine's own. The fragment shader finds v_fragmentColor, v_texCoord and u_texture declared and writes
// premultiplied colour:
//
//     void main() { gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord); }
//
// Built on first use; what the driver refuses is logged with this name, and the sprite draws in the usual
// way. It comes back by itself when the system took the graphics context.
class ShaderProgram : public Object {
public:
    ShaderProgram(std::string name, std::string fragmentShader);
    ~ShaderProgram() override;

    // The driver's handle, 0 when the program could not be built.
    unsigned handle();

private:
    std::string name_, fragmentShader_;
    unsigned handle_ = 0;
    int contextOfHandle_ = 0;
};

}  // namespace engine
