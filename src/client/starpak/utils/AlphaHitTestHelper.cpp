#include "starpak/utils/AlphaHitTestHelper.h"

#include "platform/display/Container.h"
#include "platform/display/Ctex.h"
#include "platform/display/GpuPixels.h"
#include "platform/display/Painter.h"

// Returns the opacity of an image at a position. Both numbers are between 0 and 1.
static double alphaAt(const GpuImage& image, double across, double down)
{
    if (image.isDisposed())
        return 0;
    int x = std::clamp(toInt32(across * image.width), 0, image.width - 1);
    int y = std::clamp(toInt32(down * image.height), 0, image.height - 1);
    if (image.format == GpuImage::Format::Rgba)
        return image.pixels().alphaAt(x, y, image.width) / 255.;
    if (image.format == GpuImage::Format::Etc2)
        return 1;
    size_t block = size_t(y / 4 * ((image.width + 3) / 4) + x / 4) * 16;
    Ctex pixels{Ctex::Flavour::Etc2, true, 4, 4, std::span(image.pixels().values()).subspan(block, 16)};
    return pixels.decode()->pixels[size_t(y % 4 * 4 + x % 4) * 4 + 3] / 255.;
}

// Returns the opacity of a rectangle at a point. The corners are the two upper ones and then the two lower ones.
static double alphaAt(const FrameStep& step, const Vertex* corners, Point point)
{
    auto& [first, right, below] = *reinterpret_cast<const Vertex(*)[3]>(corners);
    Matrix place{double(right.x - first.x), double(right.y - first.y), double(below.x - first.x),
        double(below.y - first.y), double(first.x), double(first.y)};
    if (place.a * place.d == place.b * place.c)
        return 0;
    Point inside = place.inverted().map(point);
    if (!Rectangle{0, 0, 1, 1}.contains(inside))
        return 0;
    double shown = (first.color >> 24) / 255.;
    if (!step.look.image)
        return shown;
    return shown
        * alphaAt(*step.look.image, double(first.u) + inside.x * double(right.u - first.u),
            double(first.v) + inside.y * double(below.v - first.v));
}

// Whether something is visible at the point.
static bool isDrawnAt(const Frame& frame, Point point)
{
    // For each open mask, whether it covers the point.
    std::vector<bool> masks;
    bool isShaped = false;
    for (auto& step : frame.steps) {
        if (step.look.kind == FrameStep::ShapeDone)
            masks.push_back(std::exchange(isShaped, false));
        else if (step.look.kind == FrameStep::EndMask)
            masks.pop_back();
        if (step.look.kind > FrameStep::Shape || !step.look.cut.contains(point))
            continue;
        bool isCovered = false;
        for (size_t i = 0; i < step.vertexCount && !isCovered; i += 4) {
            double alpha = alphaAt(step, &frame.vertices[step.firstVertex + i], point);
            isCovered = alpha > 0 && alpha >= double(step.look.threshold);
        }
        if (isCovered && step.look.kind == FrameStep::Shape)
            isShaped = true;
        else if (isCovered && std::ranges::find(masks, false) == masks.end())
            return true;
    }
    return false;
}

Ref<DisplayObject> AlphaHitTestHelper::hitTest(Point localPoint) const
{
    if (!_displayObject->getBounds().contains(localPoint))
        return nullptr;
    // Draws the object in its size on the stage, into a picture that only consists of the pixel at this point.
    auto parent = _displayObject->parent();
    Matrix onStage = parent ? parent->matrixTo(parent->root()) : Matrix();
    Point point = onStage.map(_displayObject->transformationMatrix().map(localPoint));
    Painter painter;
    painter.beginFrame(1, 1, 0);
    painter.placed(onStage.then({1, 0, 0, 1, 0.5 - point.x, 0.5 - point.y}), [&] { painter.draw(*_displayObject); });
    // Without this, the painter would assume that the object is already on the screen.
    Painter::forgetFrames();
    return isDrawnAt(painter.frame(), {0.5, 0.5}) ? _displayObject : nullptr;
}
