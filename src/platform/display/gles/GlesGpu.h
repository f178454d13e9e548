#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/Gpu.h"

// Draws with OpenGL ES 3, in the context that is current when this object is created.
class GlesGpu final : public Gpu {
public:
    GlesGpu();

    bool takes(GpuImage::Format format) const override;
    bool upload(GpuImage& image, size_t bytes) override;
    void free(GpuImage& image) override;
    void draw(const Frame& frame, int width, int height) override;
    double memory() const override { return _memory; }

    // Returns a picture of the frame that draw() has drawn. Must be called before the window shows that frame.
    Ref<Bitmap> read(int width, int height) const;

    void visitReferences(ReferenceVisitor& visitor) override { Gpu::visitReferences(visitor); }

private:
    // The shaders, which are small programs on the GPU. There is one for each way of drawing the pixels of an image.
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
    // Makes this vertex the one with the index 0 in the following draw calls.
    void countFrom(size_t vertex);

    // The number of the OpenGL context in which this object draws. No earlier context had the same number.
    uint32_t _context;
    std::array<Program, ShaderCount> _programs;
    // Memory on the GPU for the corners and the image edges of a frame's rectangles. The three buffers are used in
    // turn, so that none is filled while the GPU still reads it.
    std::array<Buffer, 3> _vertices, _edges;
    size_t _turn = 0;
    // The image edges of each vertex in the current frame. Only kept so that its memory can be used again.
    std::vector<ImageEdges> _allEdges;
    uint32_t _indices = 0, _white = 0;
    size_t _countedFrom = 0;
    int _largestImage = 0;
    bool _hasSamples = false;
    double _memory = 0;

    // The size of the window in pixels. Only used while a frame is being drawn.
    int _width = 0, _height = 0;
    // How many masks, one inside the other, cut the objects that are being drawn.
    int _depth = 0;
};
