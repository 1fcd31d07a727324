/*
 * Plays back a recorded picture on the graphics card with OpenGL ES 3. Draw uploads the vertices
 * and indices once, then goes through the commands in order for each area: they set the viewport,
 * clear, raise or lower the stencil for clip areas, or draw triangles. Apply sets the GL state and
 * is skipped while consecutive commands have equal states. The vertex array, buffers and programs
 * live in one Gpu that all batches share, so each Draw replaces the buffer contents of the one
 * before. A GL context must be current whenever Draw is called.
 */
#include "engine/gfx/gpu_batches.h"

#include <GLES3/gl3.h>

#include "engine/gfx/texture_setup.h"

namespace engine {
namespace {

// The tint must be the first output: Mesa's fast path for rectangles takes the first one for the colour, whatever its name.
constexpr const char* kVertexShader = R"(#version 300 es
layout(location=0) in vec2 position; layout(location=1) in vec2 uv; layout(location=2) in vec4 color;
out vec4 tint; out vec2 texel;
void main() { texel = uv; tint = color; gl_Position = vec4(position, 0.0, 1.0); })";

// Goes in front of each fragment shader below, which adds only its main function. Finish applies
// the mask before it compares with the cutoff, so pixels that are masked out are discarded as soon
// as the cutoff is above 0.
constexpr const char* kHead = R"(#version 300 es
precision highp float; precision highp sampler2D;  // software renderers are slower with less
in vec4 tint; in vec2 texel; out vec4 result;
uniform sampler2D picture, source, painted, mask;
uniform float cutoff; uniform vec2 premultiplied;
uniform vec3 spotRow1, spotRow2; uniform float rest;
vec4 Straight(vec4 c, float isPremultiplied) { return isPremultiplied > 0.5 && c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : c; }
void Finish(vec4 c) {
    c.a *= texture(mask, texel).a;
    if (c.a < cutoff) discard;
    result = c;
}
)";

// In the order of `Shading`, then those of `SpriteProgram`.
constexpr const char* kFragmentShaders[] = {
    "void main() { result = texture(picture, texel) * tint; }",
    R"(void main() {
        vec4 c = texture(picture, texel) * tint;
        vec3 pixel = vec3(gl_FragCoord.xy, 1.0);
        vec2 place = vec2(dot(spotRow1, pixel), dot(spotRow2, pixel));
        bool inside = all(equal(clamp(place, 0.0, 1.0), place));
        vec3 light = inside ? texture(source, place).rgb : vec3(0.0);
        result = vec4(c.rgb * mix(vec3(rest), vec3(1.0), light), c.a);
    })",
    "void main() { Finish(Straight(texture(picture, texel), premultiplied.x) * tint); }",
    R"(void main() {
        vec4 c = Straight(texture(source, texel), premultiplied.y) * tint;
        Finish(vec4(c.rgb, c.a * texture(painted, texel).a));
    })",
    "void main() { vec4 c = texture(picture, texel); result = vec4(c.rgb * c.a, c.a) * tint; }",
    "void main() { result = texture(picture, texel); }",
};
// Here 6, which makes kStraight 4 and kUntinted 5, right after the four values of Shading. Another
// variant has to be added at the end of both lists, and the 2 has to grow with it.
constexpr size_t kPrograms = std::size(kFragmentShaders);
// Variants for sprites: for pictures with straight (not premultiplied) colours, and for untinted sprites.
enum SpriteProgram : size_t { kStraight = kPrograms - 2, kUntinted };

// The length is passed along, so the source needn't end with a zero. If compiling fails, this
// throws with as much of the driver's message as fits the buffer.
GLuint Compile(GLenum kind, std::string_view source) {
    GLuint shader = glCreateShader(kind);
    auto* text = source.data();
    auto length = GLint(source.size());
    glShaderSource(shader, 1, &text, &length);
    glCompileShader(shader);
    GLint ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (ok) return shader;
    char message[1000];
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    throw std::logic_error(std::string("shader: ") + message);
}

// A uniform that a shader doesn't use gets the location -1, and GL ignores values set there. So
// Apply can set the cutoff for every program without asking which one it has.
struct Program {
    GLuint name = glCreateProgram();
    GLint cutoff, premultiplied, spotRow1, spotRow2, rest;

    explicit Program(const char* fragmentShader) {
        glAttachShader(name, Compile(GL_VERTEX_SHADER, kVertexShader));
        glAttachShader(name, Compile(GL_FRAGMENT_SHADER, std::string(kHead) + fragmentShader));
        glLinkProgram(name);
        // glUniform1i writes to the program in use, so this has to come before the loop.
        glUseProgram(name);
        const char* samplers[] = {"picture", "source", "painted", "mask"};
        // Sampler i reads texture unit i, to which Apply binds textures[i]. The names must
        // therefore keep the order of the enum in GpuState.
        for (int i = 0; i < GpuState::kTextures; ++i) glUniform1i(glGetUniformLocation(name, samplers[i]), i);
        auto place = [&](const char* uniform) { return glGetUniformLocation(name, uniform); };
        cutoff = place("cutoff");
        premultiplied = place("premultiplied");
        spotRow1 = place("spotRow1");
        spotRow2 = place("spotRow2");
        rest = place("rest");
    }
};

// Created with the first picture and kept as long as the program runs.
struct Gpu {
    std::unique_ptr<Program> programs[kPrograms];
    GLuint vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;

    // The vertex array remembers the index buffer and the attribute layout, so it is bound before
    // they are set. A vertex has two floats of position at byte 0, two of texture place at byte 8
    // and four colour bytes at 16, which GL scales to 0…1.
    Gpu() {
        glGenVertexArrays(1, &vertexArray);
        glBindVertexArray(vertexArray);
        glGenBuffers(1, &vertexBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(GpuVertex), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(GpuVertex), reinterpret_cast<void*>(8));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(GpuVertex), reinterpret_cast<void*>(16));
        for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    }
    // Shaders are compiled when they are first used: most screens need only one.
    const Program& ProgramOf(const GpuState& state) {
        auto index = size_t(state.shading);
        // Straight colours are checked first: they must be multiplied by their alpha even if the
        // vertices are white. kUntinted ignores the vertex colour, so it only fits when isTinted
        // is 0.
        if (state.shading == int(Shading::Sprite)) {
            if (!state.premultiplied[0]) index = kStraight;
            else if (!state.isTinted) index = kUntinted;
        }
        if (!programs[index]) programs[index] = std::make_unique<Program>(kFragmentShaders[index]);
        return *programs[index];
    }
};
// Never destroyed, so it makes no GL calls while the program shuts down.
Gpu& TheGpu() {
    static auto* gpu = new Gpu;
    return *gpu;
}

// Translates the blend numbers of materials: 5 gives GL_SRC_ALPHA, 10 gives
// GL_ONE_MINUS_SRC_ALPHA. Numbers outside the table, such as -1, give GL_ONE.
GLenum BlendFactor(int number) {
    constexpr GLenum kFactors[] = {GL_ZERO, GL_ONE, GL_DST_COLOR, GL_SRC_COLOR, GL_ONE_MINUS_DST_COLOR, GL_SRC_ALPHA,
                                   GL_ONE_MINUS_SRC_COLOR, GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA, GL_SRC_ALPHA_SATURATE,
                                   GL_ONE_MINUS_SRC_ALPHA};
    return number >= 0 && number < int(std::size(kFactors)) ? kFactors[number] : GL_ONE;
}

// Reading the picture that is being drawn into is undefined: a copy of it is read instead.
struct OwnPicture {
    GLuint original, copy = 0;
    OwnPicture(RenderTarget& target, const std::vector<GpuCommand>& commands) : original(target.OnGpu().name) {
        bool isUsed = false;
        for (auto& command : commands)
            for (GLuint name : command.state.textures) isUsed = isUsed || name == original;
        if (!isUsed) return;
        // glCopyTexImage2D reads from the bound framebuffer. As the copy is taken before the first
        // command runs, all commands see the picture as it was when Draw began.
        target.Bind();
        glGenTextures(1, &copy);
        glBindTexture(GL_TEXTURE_2D, copy);
        glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 0, 0, target.Width(), target.Height(), 0);
        SetGpuSampling();
    }
    ~OwnPicture() {
        if (copy) glDeleteTextures(1, &copy);
    }
    GLuint operator()(GLuint name) const { return name == original ? copy : name; }
};

void Apply(const GpuState& state, const OwnPicture& own, const std::vector<GpuSpot>& spots) {
    auto& program = TheGpu().ProgramOf(state);
    glUseProgram(program.name);
    for (int i = 0; i < GpuState::kTextures; ++i) {
        if (!state.textures[i]) continue;
        glActiveTexture(GLenum(GL_TEXTURE0 + i));
        glBindTexture(GL_TEXTURE_2D, own(state.textures[i]));
    }
    glActiveTexture(GL_TEXTURE0);
    // The filter is stored in the texture, not in the unit, so it is set again with each state:
    // one texture may be drawn both with and without mipmaps.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, state.usesMipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    // With these factors the new colour just replaces the old one, which needs no blending.
    if (state.blendSource == 1 && state.blendSourceAlpha == 1 && state.blendTarget == 0) glDisable(GL_BLEND);
    else glEnable(GL_BLEND);
    GLenum target = BlendFactor(state.blendTarget);
    glBlendFuncSeparate(BlendFactor(state.blendSource), target, BlendFactor(state.blendSourceAlpha), target);
    glUniform1f(program.cutoff, state.cutoff);
    glUniform2fv(program.premultiplied, 1, state.premultiplied);
    if (state.cull) {
        glEnable(GL_CULL_FACE);
        glFrontFace(GL_CW);
        glCullFace(state.cull == 1 ? GL_FRONT : GL_BACK);
    } else {
        glDisable(GL_CULL_FACE);
    }
    if (state.spot < 0) return;
    auto& spot = spots[size_t(state.spot)];
    auto& m = spot.fromPixels;
    // The shader multiplies each row with (x, y, 1). With a = 0.01, c = 0 and tx = -1, a pixel at
    // x = 150.5 lands at 0.505 on the cookie.
    glUniform3f(program.spotRow1, m.a, m.c, m.tx);
    glUniform3f(program.spotRow2, m.b, m.d, m.ty);
    glUniform1f(program.rest, spot.rest);
}

void DrawTriangles(const GpuCommand& command) {
    // GL wants the offset in bytes, and an index has four: index 6 starts at byte 24.
    glDrawElements(GL_TRIANGLES, GLsizei(command.indexCount), GL_UNSIGNED_INT, reinterpret_cast<void*>(size_t(command.firstIndex) * 4));
}

// Raises or lowers the stencil value inside an area.
void DrawClip(const GpuCommand& command) {
    bool in = command.kind == GpuCommand::kClipIn;
    glEnable(GL_STENCIL_TEST);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    // Only pixels that have exactly this depth change, which makes nested areas intersect: an area
    // at depth 0 turns 0 into 1, and one inside it at depth 1 turns 1 into 2 only where both
    // overlap. To undo a step, kClipOut must carry the raised value.
    glStencilFunc(GL_EQUAL, command.clipDepth, 255);
    glStencilOp(GL_KEEP, GL_KEEP, in ? GL_INCR : GL_DECR);
    DrawTriangles(command);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void DrawOnlyIn(const PixelArea& area) {
    glScissor(area.left, area.bottom, area.right - area.left, area.top - area.bottom);
}

}  // namespace

// The vectors keep their memory for the next picture; width and height stay as they are.
void GpuBatches::Empty() {
    vertices.clear();
    indices.clear();
    commands.clear();
    spots.clear();
    partEnds.clear();
    partVertices.clear();
}

// Expects ranges that overlap, which Draw has checked. With partEnds 6, 18, 30 and a command for
// parts 0 to 3, the range 1 to 2 gives firstIndex 6 and indexCount 12. The end is worked out
// first, since it needs the old firstIndex.
GpuCommand GpuBatches::Cut(GpuCommand command, PartRange parts) const {
    uint32_t end = command.firstIndex + command.indexCount;
    if (parts.end < command.endPart) end = partEnds[parts.end - 1];
    if (parts.first > command.firstPart) command.firstIndex = partEnds[parts.first - 1];
    command.indexCount = end - command.firstIndex;
    return command;
}

int GpuBatches::Draw(RenderTarget& target, std::span<const PixelArea> areas, PartRange parts, RenderTarget* ground) const {
    auto& gpu = TheGpu();
    OwnPicture own(target, commands);
    target.Bind();
    target.UseStencil(std::any_of(commands.begin(), commands.end(), [](auto& c) { return c.kind == GpuCommand::kClipIn; }));
    glBindVertexArray(gpu.vertexArray);
    // Unlike the index buffer, this binding isn't part of the vertex array, so it has to be made
    // again before the upload.
    glBindBuffer(GL_ARRAY_BUFFER, gpu.vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(GpuVertex)), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STREAM_DRAW);
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    int calls = 0;
    const GpuState* applied = nullptr;
    for (auto& area : areas) {
        if (ground) ground->CopyTo(target, area);
        for (auto& command : commands) {
            auto& p = command.inside;
            // Views are handled before any test, since later commands depend on the viewport. It
            // isn't cut to the area, as that would squeeze the picture; the scissor does the
            // cutting.
            if (command.kind == GpuCommand::kView) glViewport(p.left, p.bottom, p.right - p.left, p.top - p.bottom);
            PixelArea shown = p.Overlap(area);
            if (command.kind == GpuCommand::kView || shown.Overlap(command.reach).IsEmpty()) continue;
            // Ranges exclude their end: a command for parts 3 to 5 is skipped when drawing starts
            // at 5. One whose endPart is 0 is skipped even with the default range, so clears and
            // clips need parts too.
            if (command.endPart <= parts.first || command.firstPart >= parts.end) continue;
            DrawOnlyIn(shown);
            if (command.kind == GpuCommand::kClear) {
                glClearColor(command.color.r, command.color.g, command.color.b, command.color.a);
                // Clearing obeys the scissor but not the viewport, and leaves the stencil alone.
                glClear(GL_COLOR_BUFFER_BIT);
                continue;
            }
            // Clip areas need their state as well: where the shader discards a pixel, the stencil
            // stays unchanged.
            if (!applied || !(*applied == command.state)) Apply(command.state, own, spots);
            applied = &command.state;
            ++calls;
            if (command.kind != GpuCommand::kDraw) {
                DrawClip(command);
                continue;
            }
            (command.clipDepth ? glEnable : glDisable)(GL_STENCIL_TEST);
            glStencilFunc(GL_EQUAL, command.clipDepth, 255);
            DrawTriangles(Cut(command, parts));
        }
    }
    // Both tests would otherwise also cut whatever is drawn after this.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    return calls;
}

}  // namespace engine
