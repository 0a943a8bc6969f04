#pragma once
// The interface to the graphics card. The null device takes the same calls, keeps nothing and draws nothing. Ids are
// never 0.
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class Blend : uint8_t { None, Alpha, Multiply };

struct VertexField {
    enum Type : uint8_t { Float, Unit, SignedUnit, Whole } type;  // Unit: a byte as 0 to 1; Whole: a byte as it is
    uint8_t count, offset;
};
struct VertexForm {  // the fields' places in the shader follow their order; those of instances come after
    std::vector<VertexField> fields;
    uint8_t stride;
};

struct ShaderValue {
    const char* name;
    const float* values;
    int width;      // 1 to 4 floats, or 16 for a matrix
    int count = 1;  // of an array
};

struct DrawCall {
    uint32_t shader = 0, vertices = 0, indices = 0, instances = 0, texture = 0;
    const VertexForm *form = nullptr, *instanceForm = nullptr;
    int first = 0, count = 0;  // of indices (32 bits each), or of vertices without them
    int firstInstance = 0, instanceCount = 1;
    Blend blend = Blend::None;
    bool depthTest = true, depthWrite = true, twoSided = false;
    bool once = false;  // no pixel takes more than one of such draws: shadows
    float bias = 0;     // pulls decals in front of what they lie on
};

class Device {
public:
    virtual ~Device() = default;
    virtual bool Draws() const = 0;
    virtual bool Slow() const { return false; }  // draws with the processor: there is no graphics card

    // One source for both stages: `#ifdef VERTEX` parts them. Fields are `layout(location = n) in`; the result is
    // `pixel`.
    virtual uint32_t MakeShader(std::string_view name, std::string_view source) = 0;
    virtual uint32_t MakeBuffer(std::span<const std::byte> bytes, bool indices = false) = 0;
    virtual void WriteBuffer(uint32_t buffer, std::span<const std::byte> bytes) = 0;  // replaces it all
    // `small`: it is also drawn small.
    virtual uint32_t MakeTexture(int width, int height, const std::byte* rgba, bool small = false) = 0;
    virtual void WriteTexture(uint32_t texture, int x, int y, int width, int height, const std::byte* rgba) = 0;
    virtual uint32_t MakeTarget(int width, int height, bool smooth) = 0;  // a picture to draw into, with depth
    virtual uint32_t TextureOf(uint32_t target) = 0;
    virtual void Copy(uint32_t target, uint32_t texture, int x, int y) = 0;  // all of a finished target, to that place
    virtual void FreeBuffer(uint32_t buffer) = 0;
    virtual void FreeTexture(uint32_t texture) = 0;
    virtual void FreeTarget(uint32_t target) = 0;

    // Target 0 is the window. Without a colour the pixels stay as they are; depth is always cleared.
    virtual void Begin(uint32_t target, int width, int height, const Color* clear) = 0;
    // Makes its texture, or with a size stretches it over the window.
    virtual void End(uint32_t target, int windowWidth, int windowHeight) = 0;
    virtual void Clip(const Rect* pixels) = 0;                                   // from the upper left; none: all
    virtual void Set(uint32_t shader, std::span<const ShaderValue> values) = 0;  // stay until set anew
    virtual void Draw(const DrawCall& call) = 0;
    virtual std::vector<std::byte> Read(uint32_t target, int width, int height) = 0;  // RGBA, from the upper left
    virtual void Finish() = 0;  // waits until all is drawn: for measuring

    int triangles = 0, calls = 0;  // since they were set to 0
};

template<class T> std::span<const std::byte> AsBytes(const std::vector<T>& list) {
    return std::as_bytes(std::span(list));
}

std::unique_ptr<Device> MakeNullDevice();
// OpenGL 3.3 core, or OpenGL ES 3; `load` finds the functions of the current context. None when it can't serve.
std::unique_ptr<Device> MakeGlDevice(void* (*load)(const char* name), bool embedded);

}  // namespace engine
