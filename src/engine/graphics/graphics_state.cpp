#include "engine/graphics/graphics_state.h"

#include <cstddef>
#include <memory>
#include <vector>

#include "engine/app/application.h"
#include "engine/app/window.h"
#include "engine/core/log.h"
#include "engine/graphics/brush.h"
#include "engine/graphics/shaders.h"

namespace engine {

static std::unique_ptr<GraphicsState> graphics;
static int cards;

GraphicsState* GraphicsState::Now() { return graphics.get(); }

GraphicsState* GraphicsState::Open() {
    if (!Window::Open()) return nullptr;
    if (!graphics) graphics.reset(new GraphicsState);
    return graphics.get();
}

void GraphicsState::Close() { graphics.reset(); }

GraphicsState::GraphicsState() : number(++cards) {
    const GLubyte* maker = glGetString(GL_RENDERER);
    const std::string name = maker ? reinterpret_cast<const char*>(maker) : "";
    for (const char* soft : {"llvmpipe", "softpipe", "swrast", "SwiftShader"})
        slow = slow || (!Application::Headless() && name.find(soft) != name.npos);

    GLuint array, buffers[2];
    glGenVertexArrays(1, &array);
    glBindVertexArray(array);
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    Brush::DescribeCorners();

    std::vector<GLushort> order;
    for (int first = 0; first < most_quads * 4; first += 4)
        for (int corner : {0, 1, 2, 2, 1, 3}) order.push_back(GLushort(first + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, order.size() * sizeof order[0], order.data(), GL_STATIC_DRAW);
}

GLuint GraphicsState::Build(Program program, int pictures) {
    namespace s = shaders;
    const std::string start = s::head + ("#define PICTURES " + std::to_string(pictures) + "\n") + s::pictures;
    const std::string corner = start + (program == light ? s::shine : "") + s::corner;
    const std::string pixel[] = {s::sprite, std::string(s::dusk) + s::sprite, s::shadow, s::light};
    const std::string fragment = start + pixel[program];
    const GLuint id = glCreateProgram();
    auto check = [&](auto ask, auto log, GLuint of, GLenum what) {
        GLint fine;
        char why[1000] = "";
        ask(of, what, &fine);
        if (!fine) log(of, sizeof why, nullptr, why), LogOnce(LogKind::error, std::string("A shader can't be built: ") + why);
    };
    for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, &corner}, {GL_FRAGMENT_SHADER, &fragment}}) {
        const char* source = text->c_str();
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        check(glGetShaderiv, glGetShaderInfoLog, shader, GL_COMPILE_STATUS);
        glAttachShader(id, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(id);
    check(glGetProgramiv, glGetProgramInfoLog, id, GL_LINK_STATUS);

    glUseProgram(id);
    for (int i = 0; i < pictures; ++i) glUniform1i(glGetUniformLocation(id, ("pictures[" + std::to_string(i) + "]").c_str()), i);
    glUniform1i(glGetUniformLocation(id, "shadows"), shadows_unit);
    glUniform1i(glGetUniformLocation(id, "lights"), lights_unit);
    return id;
}

GLuint GraphicsState::Use(Program program, int pictures) {
    const int room = pictures <= 1 ? 1 : pictures <= 2 ? 2 : pictures <= 4 ? 4 : most_pictures;
    GLuint& id = programs[{program, room}];
    if (!id) id = Build(program, room);
    glUseProgram(id);
    if (program == dusk) {
        glUniform3fv(glGetUniformLocation(id, "view"), 1, view);
        glUniform4fv(glGetUniformLocation(id, "frame"), 1, frame);
    }
    return id;
}

}  // namespace engine
