#pragma once

#include "platform/Service.h"
#include "platform/display/Bitmap.h"

// Pixels on the GPU; textures show them, or parts of them. They can be had here too, for the GPU may lose them.
class GpuImage : public Object {
public:
    // In all of them colours are multiplied by their alpha. The ETC2 formats read ETC1 as well.
    enum class Format : uint8_t { Rgba, Etc2, Etc2Alpha };

    GpuImage(int width, int height, Format format, std::shared_ptr<GpuPixels> pixels);
    ~GpuImage() override;

    // Frees the bytes here and there; what still shows the image shows nothing.
    void dispose();
    bool isDisposed() const { return _disposed; }

    const int width, height;
    const Format format;
    // Until it is disposed.
    GpuPixels& pixels() const { return *_pixels; }

    // Kept by the GPU: which context has it, under what name, and how many rows of it.
    uint32_t context = 0;
    uint32_t handle = 0;
    int rowsThere = 0;

    void visitReferences(ReferenceVisitor&) override {}

private:
    std::shared_ptr<GpuPixels> _pixels;
    bool _disposed = false;
};

struct Vertex {
    float x, y, u, v;
    // Red in the lowest byte, multiplied by alpha.
    uint32_t color;
};

// The part of an image that may be read, so that neighbours in an atlas don't shine in: left, top, right and bottom
// from 0 to 65535.
using ImageEdges = std::array<uint16_t, 4>;

// Rectangles that are drawn in one call.
struct FrameStep {
    enum Kind : uint8_t {
        Draw,
        // A part of the shape of a mask. All that follows ShapeDone is cut to that shape, until EndMask, whose
        // vertices cover it.
        Shape,
        ShapeDone,
        EndMask
    };
    // What they have in common.
    struct Look {
        Kind kind = Draw;
        uint8_t blendMode = 0;
        // In the frame's list, or -1.
        int filter = -1;
        // A shape is where the image's alpha reaches it.
        float threshold = 0;
        // Null stands for white.
        GpuImage* image = nullptr;
        // Nothing outside is touched.
        Rectangle cut;
        bool operator==(const Look&) const = default;
    };
    Look look;
    Ref<GpuImage> image;
    // Four a rectangle.
    size_t firstVertex = 0;
    size_t vertexCount = 0;
    // Whether the edges matter.
    bool hasEdges = false;

    void extend(size_t vertices, bool withEdges)
    {
        vertexCount += vertices;
        hasEdges |= withEdges;
    }
};

// All that is on the screen, in pixels of the window.
struct Frame {
    std::vector<FrameStep> steps;
    // More than are used; edges one a rectangle.
    std::vector<Vertex> vertices;
    std::vector<ImageEdges> edges;
    size_t vertexCount = 0;
    std::vector<std::array<float, 20>> filters;
    int color = 0;
};

// Draws frames and keeps images. Without one, as in most tests, textures exist and nothing is drawn.
class Gpu : public Service<Gpu> {
public:
    virtual bool takes(GpuImage::Format format) const = 0;
    // Brings about so many bytes of the image there; answers whether all of it is.
    virtual bool upload(GpuImage& image, size_t bytes = SIZE_MAX) = 0;
    virtual void free(GpuImage& image) = 0;
    virtual void draw(const Frame& frame, int width, int height) = 0;
    // In bytes.
    virtual double memory() const = 0;
};
