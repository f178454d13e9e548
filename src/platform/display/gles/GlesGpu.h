#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/Gpu.h"

// OpenGL ES 3, in the context that is current when it is made.
class GlesGpu final : public Gpu {
public:
    GlesGpu();

    bool takes(GpuImage::Format format) const override;
    bool upload(GpuImage& image, size_t bytes) override;
    void free(GpuImage& image) override;
    void draw(const Frame& frame, int width, int height) override;
    double memory() const override { return _memory; }

    // What draw() has left, before it is shown.
    Ref<Bitmap> read(int width, int height) const;

    void visitReferences(ReferenceVisitor& visitor) override { Gpu::visitReferences(visitor); }

private:
    // One for each way of turning what the image holds into a pixel.
    enum Shader { Plain, Edged, Filtered, Threshold, ShaderCount };
    struct Program {
        uint32_t name = 0;
        int pixelSize = -1, colors = -1, added = -1, threshold = -1;
    };

    struct Buffer {
        uint32_t name = 0;
        size_t size = 0;
    };

    void begin(const Frame& frame, int width, int height);
    void prepare(const FrameStep& step, const Frame& frame);
    void useProgram(Shader shader);
    static void fill(Buffer& buffer, const void* data, size_t size);
    void fillBuffers(const Frame& frame);
    void drawVertices(size_t first, size_t end);
    // Makes a vertex the first one that indices count from.
    void countFrom(size_t vertex);

    // Names this context among all that there were.
    uint32_t _context;
    std::array<Program, ShaderCount> _programs;
    // In turns, so that none is filled while the GPU still reads it.
    std::array<Buffer, 3> _vertices, _edges;
    size_t _turn = 0;
    // One for each vertex; kept for its memory.
    std::vector<ImageEdges> _allEdges;
    uint32_t _indices = 0, _white = 0;
    size_t _countedFrom = 0;
    int _largestImage = 0;
    bool _hasSamples = false;
    double _memory = 0;

    // While a frame is drawn.
    int _width = 0, _height = 0;
    // How many masks are in force.
    int _depth = 0;
};
