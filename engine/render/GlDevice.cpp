#include "engine/render/Device.h"

#include <GL/glcorearb.h>

#include <string>
#include <unordered_map>

#include "engine/app/Machine.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

class NullDevice final : public Device {
public:
    bool Draws() const override { return false; }
    uint32_t MakeShader(std::string_view, std::string_view) override { return ++m_last; }
    uint32_t MakeBuffer(std::span<const std::byte>, bool) override { return ++m_last; }
    void WriteBuffer(uint32_t, std::span<const std::byte>) override {}
    uint32_t MakeTexture(int, int, const std::byte*, bool) override { return ++m_last; }
    void WriteTexture(uint32_t, int, int, int, int, const std::byte*) override {}
    uint32_t MakeTarget(int, int, bool) override { return ++m_last; }
    uint32_t TextureOf(uint32_t target) override { return target; }
    void Copy(uint32_t, uint32_t, int, int) override {}
    void FreeBuffer(uint32_t) override {}
    void FreeTexture(uint32_t) override {}
    void FreeTarget(uint32_t) override {}
    void Begin(uint32_t, int, int, const Color*) override {}
    void End(uint32_t, int, int) override {}
    void Clip(const Rect*) override {}
    void Set(uint32_t, std::span<const ShaderValue>) override {}
    void Draw(const DrawCall&) override {}
    std::vector<std::byte> Read(uint32_t, int width, int height) override {
        return std::vector<std::byte>(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    }
    void Finish() override {}

private:
    uint32_t m_last = 0;
};

// clang-format off
#define GL_FUNCTIONS(X) \
    X(ATTACHSHADER, AttachShader) X(BINDBUFFER, BindBuffer) X(BINDFRAMEBUFFER, BindFramebuffer) \
    X(BINDRENDERBUFFER, BindRenderbuffer) X(BINDTEXTURE, BindTexture) X(BINDVERTEXARRAY, BindVertexArray) \
    X(BLENDFUNCSEPARATE, BlendFuncSeparate) X(BLITFRAMEBUFFER, BlitFramebuffer) X(BUFFERDATA, BufferData) \
    X(CHECKFRAMEBUFFERSTATUS, CheckFramebufferStatus) X(CLEAR, Clear) X(CLEARCOLOR, ClearColor) \
    X(CLEARSTENCIL, ClearStencil) X(COLORMASK, ColorMask) X(COMPILESHADER, CompileShader) \
    X(COPYTEXSUBIMAGE2D, CopyTexSubImage2D) \
    X(CREATEPROGRAM, CreateProgram) X(CREATESHADER, CreateShader) X(DELETEBUFFERS, DeleteBuffers) \
    X(DELETEFRAMEBUFFERS, DeleteFramebuffers) X(DELETERENDERBUFFERS, DeleteRenderbuffers) \
    X(DELETESHADER, DeleteShader) X(DELETETEXTURES, DeleteTextures) X(DEPTHFUNC, DepthFunc) X(DEPTHMASK, DepthMask) \
    X(DISABLE, Disable) X(DISABLEVERTEXATTRIBARRAY, DisableVertexAttribArray) X(DRAWARRAYS, DrawArrays) \
    X(DRAWELEMENTS, DrawElements) X(DRAWELEMENTSINSTANCED, DrawElementsInstanced) X(ENABLE, Enable) \
    X(ENABLEVERTEXATTRIBARRAY, EnableVertexAttribArray) X(FINISH, Finish) \
    X(FRAMEBUFFERRENDERBUFFER, FramebufferRenderbuffer) X(FRAMEBUFFERTEXTURE2D, FramebufferTexture2D) \
    X(FRONTFACE, FrontFace) X(GENBUFFERS, GenBuffers) X(GENERATEMIPMAP, GenerateMipmap) \
    X(GENFRAMEBUFFERS, GenFramebuffers) X(GENRENDERBUFFERS, GenRenderbuffers) X(GENTEXTURES, GenTextures) \
    X(GENVERTEXARRAYS, GenVertexArrays) X(GETINTEGERV, GetIntegerv) X(GETSTRING, GetString) \
    X(GETPROGRAMINFOLOG, GetProgramInfoLog) X(GETPROGRAMIV, GetProgramiv) X(GETSHADERINFOLOG, GetShaderInfoLog) \
    X(GETSHADERIV, GetShaderiv) X(GETUNIFORMLOCATION, GetUniformLocation) X(LINKPROGRAM, LinkProgram) \
    X(PIXELSTOREI, PixelStorei) X(POLYGONOFFSET, PolygonOffset) X(READPIXELS, ReadPixels) \
    X(RENDERBUFFERSTORAGEMULTISAMPLE, RenderbufferStorageMultisample) X(SCISSOR, Scissor) \
    X(SHADERSOURCE, ShaderSource) X(STENCILFUNC, StencilFunc) X(STENCILMASK, StencilMask) X(STENCILOP, StencilOp) \
    X(TEXIMAGE2D, TexImage2D) X(TEXPARAMETERI, TexParameteri) X(TEXSUBIMAGE2D, TexSubImage2D) \
    X(UNIFORM1FV, Uniform1fv) X(UNIFORM2FV, Uniform2fv) X(UNIFORM3FV, Uniform3fv) X(UNIFORM4FV, Uniform4fv) \
    X(UNIFORMMATRIX4FV, UniformMatrix4fv) X(USEPROGRAM, UseProgram) X(VERTEXATTRIBDIVISOR, VertexAttribDivisor) \
    X(VERTEXATTRIBIPOINTER, VertexAttribIPointer) X(VERTEXATTRIBPOINTER, VertexAttribPointer) X(VIEWPORT, Viewport)
// clang-format on

class GlDevice final : public Device {
public:
    GlDevice(void* (*load)(const char*), bool embedded) : m_embedded(embedded) {
#define LOAD(type, name) m_ready &= (gl##name = reinterpret_cast<PFNGL##type##PROC>(load("gl" #name))) != nullptr;
        GL_FUNCTIONS(LOAD)
#undef LOAD
        if (!m_ready) return;
        GLint samples = 0;
        glGetIntegerv(GL_MAX_SAMPLES, &samples);
        m_samples = Clamp(samples, 0, MostSamples);
        const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        const std::string_view card = name ? name : "";
        for (std::string_view software : {"llvmpipe", "softpipe", "SwiftShader"})
            m_slow |= card.find(software) != card.npos;
        NoteFacts();
        glGenVertexArrays(1, &m_array);
        glBindVertexArray(m_array);
        glFrontFace(GL_CW);  // the world is left-handed
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        glDepthFunc(GL_LEQUAL);
        glClearStencil(0);
    }
    bool Ready() const { return m_ready; }
    bool Draws() const override { return true; }
    bool Slow() const override { return m_slow; }

    uint32_t MakeShader(std::string_view name, std::string_view source) override {
        const GLuint program = glCreateProgram();
        for (GLenum stage : {GL_VERTEX_SHADER, GL_FRAGMENT_SHADER}) {
            std::string text =
                m_embedded ? "#version 300 es\nprecision highp float;\nprecision highp int;\n" : "#version 330 core\n";
            text +=
                stage == GL_VERTEX_SHADER ? "#define VERTEX\n#define link out\n" : "#define link in\nout vec4 pixel;\n";
            text += source;
            const GLchar* start = text.c_str();
            const GLuint part = glCreateShader(stage);
            glShaderSource(part, 1, &start, nullptr);
            glCompileShader(part);
            GLint good = 0;
            glGetShaderiv(part, GL_COMPILE_STATUS, &good);
            if (!good) {
                GLchar message[2000] = "";
                glGetShaderInfoLog(part, sizeof message, nullptr, message);
                LogError(std::string("Shader ") + std::string(name) + ": " + message);
            }
            glAttachShader(program, part);
            glDeleteShader(part);
        }
        glLinkProgram(program);
        GLint good = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &good);
        if (!good) {
            GLchar message[2000] = "";
            glGetProgramInfoLog(program, sizeof message, nullptr, message);
            LogError(std::string("Shader ") + std::string(name) + ": " + message);
        }
        return program;
    }

    uint32_t MakeBuffer(std::span<const std::byte> bytes, bool indices) override {
        GLuint buffer = 0;
        glGenBuffers(1, &buffer);
        const GLenum kind = indices ? GL_ELEMENT_ARRAY_BUFFER : GL_ARRAY_BUFFER;
        glBindBuffer(kind, buffer);
        glBufferData(kind, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), GL_STATIC_DRAW);
        return buffer;
    }
    void WriteBuffer(uint32_t buffer, std::span<const std::byte> bytes) override {
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), GL_STREAM_DRAW);
    }
    uint32_t MakeTexture(int width, int height, const std::byte* rgba, bool small) override {
        GLuint texture = 0;
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, small ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        // After the filter, from which a driver tells whether to make room for the smaller copies.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
        if (small) m_small[texture] = false;
        return texture;
    }
    void WriteTexture(uint32_t texture, int x, int y, int width, int height, const std::byte* rgba) override {
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
        if (const auto small = m_small.find(texture); small != m_small.end()) small->second = false;
    }
    uint32_t MakeTarget(int width, int height, bool smooth) override {
        Target t{width, height};
        t.texture = MakeTexture(width, height, nullptr, false);
        glGenFramebuffers(1, &t.flat);
        glBindFramebuffer(GL_FRAMEBUFFER, t.flat);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, t.texture, 0);
        t.drawn = t.flat;
        const GLint samples = smooth ? m_samples : 0;
        const auto store = [&](GLuint& buffer, GLenum form, GLenum place) {
            glGenRenderbuffers(1, &buffer);
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, form, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
        };
        if (samples > 0) {
            glGenFramebuffers(1, &t.drawn);
            glBindFramebuffer(GL_FRAMEBUFFER, t.drawn);
            store(t.color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
        }
        store(t.depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
        if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
            LogError("The graphics card refuses a picture to draw into.");
        m_targets[t.drawn] = t;
        return t.drawn;
    }
    uint32_t TextureOf(uint32_t target) override { return m_targets[target].texture; }
    void Copy(uint32_t target, uint32_t texture, int x, int y) override {
        const Target& t = m_targets[target];
        glBindFramebuffer(GL_READ_FRAMEBUFFER, t.flat);
        glBindTexture(GL_TEXTURE_2D, texture);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, x, y, 0, 0, t.width, t.height);
    }
    void FreeBuffer(uint32_t buffer) override { glDeleteBuffers(1, &buffer); }
    void FreeTexture(uint32_t texture) override {
        glDeleteTextures(1, &texture);
        m_small.erase(texture);
    }
    void FreeTarget(uint32_t target) override {
        const Target t = m_targets[target];
        glDeleteFramebuffers(1, &t.drawn);
        glDeleteFramebuffers(1, &t.flat);
        glDeleteRenderbuffers(1, &t.color);
        glDeleteRenderbuffers(1, &t.depth);
        glDeleteTextures(1, &t.texture);
        m_targets.erase(target);
    }

    void Begin(uint32_t target, int width, int height, const Color* clear) override {
        m_height = height;
        glBindFramebuffer(GL_FRAMEBUFFER, target);
        glViewport(0, 0, width, height);
        glDisable(GL_SCISSOR_TEST);
        glDepthMask(GL_TRUE);
        glStencilMask(0xff);
        GLbitfield parts = target ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0;
        if (clear) {
            glClearColor(clear->r, clear->g, clear->b, clear->a);
            parts |= GL_COLOR_BUFFER_BIT;
        }
        if (parts) glClear(parts);
    }
    void End(uint32_t target, int windowWidth, int windowHeight) override {
        const Target& t = m_targets[target];
        const GLuint shown = windowWidth ? 0 : t.flat;
        if (shown != t.drawn) {
            glBindFramebuffer(GL_READ_FRAMEBUFFER, t.drawn);
            glBindFramebuffer(GL_DRAW_FRAMEBUFFER, shown);
            glDisable(GL_SCISSOR_TEST);
            const int width = windowWidth ? windowWidth : t.width, height = windowWidth ? windowHeight : t.height;
            glBlitFramebuffer(0, 0, t.width, t.height, 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                              width == t.width && height == t.height ? GL_NEAREST : GL_LINEAR);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    }
    void Clip(const Rect* r) override {
        if (!r) {
            glDisable(GL_SCISSOR_TEST);
            return;
        }
        glEnable(GL_SCISSOR_TEST);
        const int left = ToInt(std::floor(r->x + 0.5f)), top = ToInt(std::floor(r->y + 0.5f));
        const int right = ToInt(std::floor(r->x + r->width + 0.5f)),
                  bottom = ToInt(std::floor(r->y + r->height + 0.5f));
        glScissor(left, m_height - bottom, std::max(right - left, 0), std::max(bottom - top, 0));
    }

    void Set(uint32_t shader, std::span<const ShaderValue> values) override {
        Use(shader);
        for (const ShaderValue& v : values) {
            const GLint place = PlaceOf(shader, v.name);
            if (place < 0) continue;
            switch (v.width) {
            case 1: glUniform1fv(place, v.count, v.values); break;
            case 2: glUniform2fv(place, v.count, v.values); break;
            case 3: glUniform3fv(place, v.count, v.values); break;
            case 4: glUniform4fv(place, v.count, v.values); break;
            default: glUniformMatrix4fv(place, v.count, GL_FALSE, v.values); break;
            }
        }
    }

    void Draw(const DrawCall& call) override {
        if (call.count <= 0 || call.instanceCount <= 0) return;
        Use(call.shader);
        Switch(GL_DEPTH_TEST, call.depthTest || call.depthWrite);
        glDepthMask(call.depthWrite);
        Switch(GL_CULL_FACE, !call.twoSided);
        Switch(GL_BLEND, call.blend != Blend::None);
        if (call.blend == Blend::Alpha)
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        if (call.blend == Blend::Multiply) glBlendFuncSeparate(GL_ZERO, GL_SRC_COLOR, GL_ZERO, GL_ONE);
        Switch(GL_POLYGON_OFFSET_FILL, call.bias != 0);
        if (call.bias != 0) glPolygonOffset(-call.bias, -call.bias);
        Switch(GL_STENCIL_TEST, call.once);
        if (call.once) {
            glStencilFunc(GL_EQUAL, 0, 0xff);
            glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        }
        if (call.texture) BindForDrawing(call.texture);

        GLuint place = Fields(*call.form, call.vertices, 0, 0, 0);
        if (call.instances) place = Fields(*call.instanceForm, call.instances, place, 1, call.firstInstance);
        for (GLuint i = place; i < m_fields; ++i) glDisableVertexAttribArray(i);
        for (GLuint i = m_fields; i < place; ++i) glEnableVertexAttribArray(i);
        m_fields = place;

        if (call.indices) {
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, call.indices);
            const auto* start = reinterpret_cast<const void*>(static_cast<uintptr_t>(call.first) * sizeof(uint32_t));
            if (call.instances)
                glDrawElementsInstanced(GL_TRIANGLES, call.count, GL_UNSIGNED_INT, start, call.instanceCount);
            else glDrawElements(GL_TRIANGLES, call.count, GL_UNSIGNED_INT, start);
        } else {
            glDrawArrays(GL_TRIANGLES, call.first, call.count);
        }
        triangles += call.count / 3 * call.instanceCount;
        ++calls;
    }

    std::vector<std::byte> Read(uint32_t target, int width, int height) override {
        glBindFramebuffer(GL_FRAMEBUFFER, target ? m_targets[target].flat : 0);
        const size_t row = static_cast<size_t>(width) * 4;
        std::vector<std::byte> upside(row * static_cast<size_t>(height)), pixels(upside.size());
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upside.data());
        for (size_t y = 0; y < static_cast<size_t>(height); ++y)
            std::copy_n(upside.begin() + static_cast<std::ptrdiff_t>((static_cast<size_t>(height) - 1 - y) * row), row,
                        pixels.begin() + static_cast<std::ptrdiff_t>(y * row));
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        return pixels;
    }
    void Finish() override { glFinish(); }

private:
    void NoteFacts() const {  // for reports
        if (!Runtime::CurrentOrNone()) return;
        auto& facts = TheMachine().facts;
        facts["graphics"] = m_embedded ? "OpenGLES3" : "OpenGLCore";
        for (auto [key, name] :
             {std::pair("graphicsName", GL_RENDERER), {"graphicsVendor", GL_VENDOR}, {"graphicsVersion", GL_VERSION}})
            if (const auto* text = glGetString(static_cast<GLenum>(name)))
                facts[key] = reinterpret_cast<const char*>(text);
        GLint largest = 0;
        glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
        facts["largestTexture"] = std::to_string(largest);
        constexpr GLenum DedicatedVideoMemory = 0x9047;  // of GL_NVX_gpu_memory_info, in kilobytes
        GLint kilobytes = 0;                             // a driver without the extension leaves it at 0
        glGetIntegerv(DedicatedVideoMemory, &kilobytes);
        facts["graphicsMegabytes"] = std::to_string(kilobytes / 1024);
    }

    struct Target {
        int width = 0, height = 0;
        GLuint drawn = 0, flat = 0;  // flat holds the texture; only a multisampled target is drawn elsewhere
        GLuint texture = 0, color = 0, depth = 0;
    };

    void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }
    void Use(GLuint shader) {
        if (shader != m_shader) glUseProgram(m_shader = shader);
    }
    void BindForDrawing(GLuint texture) {
        glBindTexture(GL_TEXTURE_2D, texture);
        const auto small = m_small.find(texture);
        if (small == m_small.end() || small->second) return;
        glGenerateMipmap(GL_TEXTURE_2D);  // once after many writes: it takes long without a graphics card
        small->second = true;
    }
    GLint PlaceOf(GLuint shader, const char* name) {
        auto& places = m_places[shader];
        if (auto known = places.find(name); known != places.end()) return known->second;
        return places[name] = glGetUniformLocation(shader, name);
    }
    GLuint Fields(const VertexForm& form, GLuint buffer, GLuint place, GLuint step, int first) {
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        for (const VertexField& f : form.fields) {
            const auto* start = reinterpret_cast<const void*>(static_cast<uintptr_t>(f.offset) +
                                                              static_cast<uintptr_t>(first) * form.stride);
            if (f.type == VertexField::Whole) {
                glVertexAttribIPointer(place, f.count, GL_UNSIGNED_BYTE, form.stride, start);
            } else {
                const GLenum type = f.type == VertexField::Float  ? GL_FLOAT
                                    : f.type == VertexField::Unit ? GL_UNSIGNED_BYTE
                                                                  : GL_BYTE;
                glVertexAttribPointer(place, f.count, type, f.type != VertexField::Float, form.stride, start);
            }
            glVertexAttribDivisor(place, step);
            ++place;
        }
        return place;
    }

    static constexpr GLint MostSamples = 4;
#define DECLARE(type, name) PFNGL##type##PROC gl##name = nullptr;
    GL_FUNCTIONS(DECLARE)
#undef DECLARE
    bool m_embedded, m_ready = true, m_slow = false;
    GLint m_samples = 0;
    int m_height = 0;
    GLuint m_array = 0, m_shader = 0, m_fields = 0;
    std::unordered_map<GLuint, Target> m_targets;
    std::unordered_map<GLuint, bool> m_small;  // textures that keep smaller copies of themselves: are they up to date?
    std::unordered_map<GLuint, std::unordered_map<std::string, GLint>> m_places;
};

}  // namespace

std::unique_ptr<Device> MakeNullDevice() { return std::make_unique<NullDevice>(); }

std::unique_ptr<Device> MakeGlDevice(void* (*load)(const char* name), bool embedded) {
    auto device = std::make_unique<GlDevice>(load, embedded);
    return device->Ready() ? std::move(device) : nullptr;
}

}  // namespace engine
