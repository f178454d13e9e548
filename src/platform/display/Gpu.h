#pragma once

#include "platform/Service.h"
#include "runtime/Geometry.h"

// Pixels in the GPU's memory; textures show it or parts of it. The bytes stay here, so that the GPU can get them
// again after it has lost them.
class GpuImage : public Object {
public:
    // Colours are multiplied by their alpha in all of them. ETC2 reads ETC1 as well.
    enum class Format : uint8_t { Rgba, Etc2, Etc2Alpha };

    GpuImage(int width, int height, Format format, std::vector<uint8_t> bytes);
    ~GpuImage() override;

    const int width, height;
    const Format format;
    // Frees both copies; what still shows the image shows nothing.
    void dispose();
    bool isDisposed() const { return _disposed; }
    const std::vector<uint8_t>& bytes() const { return _bytes; }
    // On the GPU, or -1 if it is not there.
    double memory() const { return double(_bytes.size()); }

    // The GPU's own name for it, 0 while it is not there.
    uint32_t handle = 0;
    // How many rows of pixels are there already.
    int rowsThere = 0;

private:
    std::vector<uint8_t> _bytes;
    bool _disposed = false;
};

struct Vertex {
    float x, y, u, v;
    // Red in the lowest byte, multiplied by alpha.
    uint32_t color;
    // The part of the texture that may be read, so that neighbours in an atlas don't shine in.
    uint16_t left, top, right, bottom;
};

struct FrameStep {
    enum Kind : uint8_t {
        Draw,
        // Cuts all that follows to a rectangle, until EndCut.
        Cut,
        EndCut,
        // What is drawn up to MaskDone is the shape that all that follows is cut to, until EndMask, whose vertices
        // cover that shape.
        Mask,
        MaskDone,
        EndMask
    };
    Kind kind = Draw;
    uint8_t blendMode = 0;
    int filter = -1;
    float threshold = 0;
    Ref<GpuImage> image;
    // Four vertices a rectangle.
    uint32_t firstVertex = 0, vertices = 0;
    Rectangle cut{};
};

// All that is on the screen, in pixels of the window.
struct Frame {
    int color = 0;
    std::vector<FrameStep> steps;
    // Longer than what is used.
    std::vector<Vertex> vertices;
    size_t vertexCount = 0;
    std::vector<std::array<float, 20>> filters;
};

// How each blend mode mixes what is drawn with what is there, by the names of its factors.
struct BlendFactors {
    Text name, source, destination;
    static const BlendFactors& at(uint8_t mode);
};

// Draws frames and keeps images. Without one, as in most tests, textures exist and nothing is drawn.
class Gpu : public Service<Gpu> {
public:
    virtual bool takes(GpuImage::Format format) = 0;
    // Brings at most so many bytes of the image there; answers whether all of it is.
    virtual bool upload(GpuImage& image, size_t mostBytes = SIZE_MAX) = 0;
    virtual void free(GpuImage& image) = 0;
    virtual void draw(const Frame& frame, int width, int height) = 0;
    virtual double memory() const = 0;
};
