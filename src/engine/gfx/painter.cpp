#include "engine/gfx/painter.h"

#include <GLES3/gl3.h>

#include "engine/base/log.h"

namespace engine {
namespace {

constexpr const char* kVertexShader = R"(#version 300 es
layout(location=0) in vec2 position; layout(location=1) in vec2 uv; layout(location=2) in vec4 color;
uniform vec4 row1; uniform vec4 row2;
out vec2 texel; out vec4 tint;
void main() {
    texel = uv; tint = color;
    gl_Position = vec4(dot(row1.xy, position) + row1.z, dot(row2.xy, position) + row2.z, 0.0, 1.0);
})";
constexpr const char* kSpriteShader = R"(#version 300 es
precision mediump float;
in vec2 texel; in vec4 tint; uniform sampler2D picture; out vec4 result;
void main() { result = texture(picture, texel) * tint; })";

GLuint Compile(GLenum kind, const char* source) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (ok) return shader;
    char message[1000];
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    throw std::logic_error(std::string("shader: ") + message);
}

struct Packed {
    float x, y, u, v;
    uint8_t color[4];  // premultiplied
};

}  // namespace

struct Painter::Gpu {
    GLuint program = 0, vertexArray = 0, vertexBuffer = 0, indexBuffer = 0, white = 0;
    GLint row1 = 0, row2 = 0;
    Affine view;
    std::vector<Packed> vertices;
    std::vector<uint16_t> indices;
    GLuint texture = 0;
    const Clip* clip = nullptr;
    int calls = 0, lastCalls = 0;

    Gpu() {
        program = glCreateProgram();
        glAttachShader(program, Compile(GL_VERTEX_SHADER, kVertexShader));
        glAttachShader(program, Compile(GL_FRAGMENT_SHADER, kSpriteShader));
        glLinkProgram(program);
        row1 = glGetUniformLocation(program, "row1"), row2 = glGetUniformLocation(program, "row2");
        glGenVertexArrays(1, &vertexArray);
        glBindVertexArray(vertexArray);
        glGenBuffers(1, &vertexBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Packed), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Packed), reinterpret_cast<void*>(8));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Packed), reinterpret_cast<void*>(16));
        for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
        glGenTextures(1, &white);
        glBindTexture(GL_TEXTURE_2D, white);
        uint8_t pixel[4] = {255, 255, 255, 255};
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }

    void Use(GLuint wanted, size_t room) {
        if (wanted == texture && vertices.size() + room < 65000) return;
        Flush();
        texture = wanted;
    }
    void Add(Vec2 p, Vec2 uv, const Color& c) {
        auto byte = [&](float f) { return uint8_t(Clamp01(f) * 255 + 0.5f); };
        vertices.push_back({p.x, p.y, uv.x, uv.y, {byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)}});
    }
    void Flush() {
        if (indices.empty()) return;
        glBindTexture(GL_TEXTURE_2D, texture);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Packed)), vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, GLsizei(indices.size()), GL_UNSIGNED_SHORT, nullptr);
        vertices.clear();
        indices.clear();
        ++calls;
    }
    void Rectangle(const Quad& q, const Rect& uv, const Color& c) {
        auto first = uint16_t(vertices.size());
        Add(q[0], {uv.x, uv.y}, c), Add(q[1], {uv.x, uv.Top()}, c), Add(q[2], uv.Max(), c), Add(q[3], {uv.Right(), uv.y}, c);
        for (int i : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(first + i));
    }
    // Counts the stencil up or down inside the area of one clip.
    void Stencil(const Clip& c, bool push) {
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        glStencilFunc(GL_EQUAL, push ? c.depth - 1 : c.depth, 255);
        glStencilOp(GL_KEEP, GL_KEEP, push ? GL_INCR : GL_DECR);
        texture = white;
        Rectangle(c.corners, {0, 0, 1, 1}, kWhite);
        Flush();
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
        glStencilFunc(GL_EQUAL, push ? c.depth : c.depth - 1, 255);
    }
};

Painter::Painter() : gpu(std::make_unique<Gpu>()) {}
Painter::~Painter() = default;

void Painter::Begin(int width, int height, const Affine& view) {
    auto& g = *gpu;
    g.view = view;
    g.clip = nullptr;
    g.calls = 0;
    alpha = 1;
    glViewport(0, 0, width, height);
    glUseProgram(g.program);
    glUniform4f(g.row1, view.a, view.c, view.tx, 0);
    glUniform4f(g.row2, view.b, view.d, view.ty, 0);
    glBindVertexArray(g.vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, g.vertexBuffer);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_STENCIL_TEST);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_EQUAL, 0, 255);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void Painter::End() {
    SetClip(nullptr);
    Flush();
    gpu->lastCalls = gpu->calls;
    glDisable(GL_STENCIL_TEST);
}

void Painter::Flush() { gpu->Flush(); }
int Painter::DrawCalls() const { return gpu->lastCalls; }

void Painter::SetClip(const Clip* wanted) {
    auto& g = *gpu;
    if (wanted == g.clip) return;
    Flush();
    auto isOuter = [](const Clip* c, const Clip* of) {
        while (of && of != c) of = of->outer;
        return of == c;
    };
    while (g.clip && !isOuter(g.clip, wanted)) {
        g.Stencil(*g.clip, false);
        g.clip = g.clip->outer;
    }
    std::vector<const Clip*> inner;
    for (auto* c = wanted; c != g.clip; c = c->outer) inner.push_back(c);
    for (auto c = inner.rbegin(); c != inner.rend(); ++c) g.Stencil(**c, true);
    g.clip = wanted;
}

void Painter::DrawQuad(Texture* texture, const Quad& corners, const Rect& uv, const Color& color, const Material*) {
    gpu->Use(texture ? texture->GpuName() : gpu->white, 4);
    gpu->Rectangle(corners, uv, color.WithAlpha(color.a * alpha));
}

void Painter::DrawMesh(Texture* texture, const Affine& place, std::span<const Vertex> vertices, std::span<const uint16_t> triangles,
                       const Color& color, const Material*) {
    if (vertices.size() > 60000) return;
    gpu->Use(texture ? texture->GpuName() : gpu->white, vertices.size());
    auto first = uint16_t(gpu->vertices.size());
    for (auto& v : vertices) {
        Color c = v.color * color;
        gpu->Add(place.Apply(v.position), v.uv, c.WithAlpha(c.a * alpha));
    }
    for (auto i : triangles)
        if (i < vertices.size()) gpu->indices.push_back(uint16_t(first + i));
}

}  // namespace engine
