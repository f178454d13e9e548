#pragma once

#include "platform/Service.h"
#include "platform/display/Bitmap.h"

// An image on the GPU. Textures show the image or parts of it. Its pixels can be restored, because the GPU may lose
// them.
class GpuImage : public Object {
public:
    // How the pixels are stored. Colours are multiplied by alpha in all formats. The ETC2 formats can also read ETC1.
    enum class Format : uint8_t { Rgba, Etc2, Etc2Alpha };

    GpuImage(int width, int height, Format format, std::shared_ptr<GpuPixels> pixels);
    ~GpuImage() override;

    // Frees the pixels on the GPU and in memory. Textures that still use the image show nothing.
    void dispose();
    bool isDisposed() const { return _disposed; }

    const int width, height;
    const Format format;
    // The image's pixels in memory. Not available after dispose().
    GpuPixels& pixels() const { return *_pixels; }

    // Set by the Gpu that has uploaded the image: the number of its graphics context, the number that identifies the
    // image there, and how many rows of pixels were uploaded.
    uint32_t context = 0;
    uint32_t handle = 0;
    int rowsThere = 0;
    // A Gpu can copy small images to one page, so that they are drawn together: the number of the page, how often the
    // image was drawn since that page was begun, and its position there. `x` is 0 if it wasn't copied.
    struct {
        int page = 0, timesDrawn = 0, x = 0, y = 0;
    } placeOnPage;

    void visitReferences(ReferenceVisitor&) override {}

private:
    std::shared_ptr<GpuPixels> _pixels;
    bool _disposed = false;
};

// A corner of a rectangle to be drawn: its position in the window and in the image, and its colour.
struct Vertex {
    float x, y, u, v;
    // The colour of the corner, with red in the lowest byte. Colours are multiplied by alpha.
    uint32_t color;
};

// The part of an image that may be read when a texture is drawn, so that its neighbours in an atlas don't show at the
// edges. The numbers are left, top, right and bottom, from 0 to 65535.
using ImageEdges = std::array<uint16_t, 4>;

// A number of rectangles that can be drawn in one call. The steps of a frame are drawn one after the other.
struct FrameStep {
    enum Kind : uint8_t {
        Draw,
        // Draws the shape of a mask, which itself stays invisible.
        Shape,
        // The shape is complete. From here on, only what lies inside it is visible. This step has no rectangles.
        ShapeDone,
        // The mask no longer applies. The rectangle of this step covers the whole shape.
        EndMask
    };
    // The properties that all rectangles of a step have in common. Rectangles with other properties need a new step.
    struct Look {
        Kind kind = Draw;
        uint8_t blendMode = 0;
        // The filter of the rectangles, as an index in the frame's list of filters; -1 if there is none.
        int filter = -1;
        // The smallest alpha with which a pixel belongs to the shape of a mask. Only used while such a shape is drawn.
        float threshold = 0;
        // The image that the rectangles show. If it is null, they are white.
        GpuImage* image = nullptr;
        // The visible area. Nothing is drawn outside this rectangle.
        Rectangle cut;
        bool operator==(const Look&) const = default;
    };
    Look look;
    Ref<GpuImage> image;
    // The corners of the step's rectangles, as a part of the frame's list `vertices`. There are four for each
    // rectangle.
    size_t firstVertex = 0;
    size_t vertexCount = 0;
    // True if the image may only be read within its ImageEdges.
    bool hasEdges = false;

    void extend(size_t vertices, bool withEdges)
    {
        vertexCount += vertices;
        hasEdges |= withEdges;
    }
};

// Everything to be drawn on the screen at one moment. Positions are in pixels of the window.
struct Frame {
    std::vector<FrameStep> steps;
    // The corners of all rectangles, of which only the first `vertexCount` are used. `edges` has one element for each
    // rectangle.
    std::vector<Vertex> vertices;
    std::vector<ImageEdges> edges;
    size_t vertexCount = 0;
    std::vector<std::array<float, 20>> filters;
    int color = 0;
};

// Draws frames and stores images. Most tests have no Gpu: textures exist then, but nothing is drawn.
class Gpu : public Service<Gpu> {
public:
    virtual bool takes(GpuImage::Format format) const = 0;
    // Uploads the next part of the image to the GPU, about this many bytes. Returns true when the whole image is there.
    virtual bool upload(GpuImage& image, size_t bytes = SIZE_MAX) = 0;
    virtual void free(GpuImage& image) = 0;
    virtual void draw(const Frame& frame, int width, int height) = 0;
    // The memory that the images take on the GPU, in bytes.
    virtual double memory() const = 0;
};
