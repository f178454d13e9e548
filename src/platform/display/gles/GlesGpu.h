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

    void visitReferences(ReferenceVisitor& visitor) override
    {
        Gpu::visitReferences(visitor);
        visitor.visit(_white);
    }

private:
    // The shaders, which are small programs on the GPU. There is one for each way of drawing the pixels of an image.
    // `Joined` draws rectangles that show an image together with some that show the page.
    enum Shader { Plain, Edged, Joined, Filtered, Threshold, ShaderCount };
    struct Program {
        uint32_t name = 0;
        int pixelSize = -1, colors = -1, added = -1, threshold = -1;
    };

    // Steps of the frame that are drawn together. If they show only the page, `look.image` is null.
    struct Call {
        FrameStep::Look look;
        Shader shader;
        size_t firstVertex, endVertex;

        // Returns whether the look differs from that of this call in nothing but the image.
        bool isLike(FrameStep::Look other) const;
        // Adds another step if it can be drawn in the same call. Returns false if it can't.
        bool join(const FrameStep::Look& other, Shader otherShader, size_t first, size_t end);
    };

    // Memory on the GPU for the vertices of a frame, which are followed by their image edges.
    struct Buffer {
        // `layout` is the vertex array, which tells the shaders where to find what in the buffer.
        uint32_t name = 0, layout = 0;
        // The number of vertices that have room.
        size_t capacity = 0;
        // The vertex with the index 0 in draw calls.
        size_t countedFrom = 0;
    };

    void begin(const Frame& frame, int width, int height);
    // Uploads the images of the frame, and finds out which steps can be drawn together.
    void planCalls(const Frame& frame);
    void emptyPage();
    // Copies the image to the page if that is worth it. Returns whether it is there.
    bool putOnPage(GpuImage& image);
    // Returns the vertices of a step in `_vertexCopy`.
    std::span<Vertex> copyOf(const FrameStep& step, const Frame& frame);
    void prepare(const Call& call, const Frame& frame);
    void useProgram(Shader shader);
    void fillBuffer(const Frame& frame);
    void drawVertices(size_t first, size_t end);
    // Makes this vertex the one with the index 0 in the following draw calls.
    void countFrom(size_t vertex);

    // The number of the OpenGL context in which this object draws. No earlier context had the same number.
    uint32_t _context;
    std::array<Program, ShaderCount> _programs;
    // The buffers are used in turn, so that none is filled while the GPU still reads it.
    std::array<Buffer, 3> _buffers;
    size_t _turn = 0;
    // The image edges of each vertex in the current frame. Only kept so that its memory can be used again.
    std::vector<ImageEdges> _allEdges;
    std::vector<Call> _calls;
    // A copy of the current frame's vertices. Empty if none of them must be changed.
    std::vector<Vertex> _vertexCopy;
    // A white pixel, which rectangles without an image show.
    Ref<GpuImage> _white;
    // The page is a texture to which small images are copied, most of them texts. They can then be drawn in the same
    // call as any other image, while each would need a call of its own otherwise.
    uint32_t _pageTexture = 0;
    // The number of the page. It has a new one whenever it is emptied.
    int _page = 1;
    // The page is filled in rows. This is where the next image goes, and the height of the current row.
    int _freeX = 0, _freeY = 0, _rowHeight = 0;
    // The number of frames since the page became full; 0 if it isn't.
    int _framesFull = 0;
    int _largestImage = 0;
    bool _hasSamples = false;
    double _memory = 0;

    // The size of the window in pixels. Only used while a frame is being drawn.
    int _width = 0, _height = 0;
    // The shader in use; ShaderCount before the first one.
    Shader _shader = ShaderCount;
    // How many masks, one inside the other, cut the objects that are being drawn.
    int _depth = 0;
};
