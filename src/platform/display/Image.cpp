/*
 * Holds what three kinds of display objects show and passes it to the Painter in render(). Changes
 * to this content end in changed(). The bounds come from the stored sizes and rectangles, not from
 * what was drawn.
 */
#include "platform/display/Image.h"

#include "platform/display/Painter.h"

Image::Image(Ref<Texture> texture) : _texture(std::move(texture)) { readjustSize(); }

void Image::setTexture(Ref<Texture> texture)
{
    if (_texture == texture)
        return;
    // The old size stays, so a texture of another size is fitted to it until readjustSize() is
    // called.
    _texture = std::move(texture);
    changed();
}

void Image::readjustSize()
{
    _imageWidth = _texture ? _texture->width() : 0;
    _imageHeight = _texture ? _texture->height() : 0;
    changed();
}

void Image::setColor(int color)
{
    if (_color == color)
        return;
    _color = color;
    changed();
}

void Image::setMaskThreshold(double threshold)
{
    _maskThreshold = float(threshold);
    changed();
}

void Image::render(Painter& painter)
{
    painter.drawTexture(_texture, {0, 0, _imageWidth, _imageHeight}, _color, 1, _maskThreshold);
}

void Canvas::drawRectangle(double x, double y, double width, double height, int color, double alpha)
{
    _rectangles.push_back({{x, y, width, height}, color, alpha});
    changed();
}

void Canvas::clear()
{
    _rectangles.clear();
    changed();
}

void Canvas::render(Painter& painter)
{
    for (auto& [area, color, alpha] : _rectangles)
        painter.drawRectangle(area, color, alpha);
}

Rectangle Canvas::contentBounds() const
{
    Rectangle bounds;
    for (auto& rectangle : _rectangles)
        bounds = bounds.united(rectangle.area);
    return bounds;
}

bool Canvas::covers(Point point) const
{
    // Gaps don't count: with rectangles from x = 0 to 10 and from 20 to 30, x = 15 lies within the
    // bounds but isn't covered.
    return std::any_of(_rectangles.begin(), _rectangles.end(), [&](auto& r) { return r.area.contains(point); });
}

void MeshBatch::clear()
{
    _copies.clear();
    changed();
}

void MeshBatch::addImage(Ref<Image> image)
{
    // Stores the values of this moment, so moving or colouring the image later doesn't change the
    // copy.
    _copies.push_back(
        {image->texture(), image->transformationMatrix(), image->getBounds(), image->color(), image->alpha()});
    changed();
}

void MeshBatch::render(Painter& painter)
{
    for (auto& copy : _copies)
        painter.placed(copy.matrix, [&] { painter.drawTexture(copy.texture, copy.area, copy.color, copy.alpha); });
}

Rectangle MeshBatch::contentBounds() const
{
    Rectangle bounds;
    // The matrix is applied here because render() also draws each copy through it.
    for (auto& copy : _copies)
        bounds = bounds.united(copy.matrix.map(copy.area));
    return bounds;
}
