#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

// A rectangle that shows a texture. Setting another texture doesn't change its size.
class Image : public DisplayObject {
    CLASS()
public:
    explicit Image(Ref<Texture> texture = nullptr);

    PROPERTY Ref<Texture> texture() const { return _texture; }
    PROPERTY virtual void setTexture(Ref<Texture> texture);
    // Changes the size to that of the texture.
    void readjustSize();
    // The colour, as 0xRRGGBB, by which the colours of the texture are multiplied. White doesn't change them.
    PROPERTY int color() const { return _color; }
    PROPERTY virtual void setColor(int color);

    // If the image is a mask, it covers the pixels whose alpha is at least this high. At 0, it covers its whole
    // rectangle.
    PROPERTY double maskThreshold() const { return double(_maskThreshold); }
    PROPERTY void setMaskThreshold(double threshold);

    UNLISTED void render(Painter& painter) override;
    UNLISTED void fetchPicture() const override { fetchAhead(_texture.get(), sizeof(Texture)); }
    bool isRectangle() const override { return _maskThreshold <= 0; }

protected:
    Rectangle contentBounds() const override { return {0, 0, _imageWidth, _imageHeight}; }

private:
    Ref<Texture> _texture;
    double _imageWidth = 0, _imageHeight = 0;
    int _color = 0xffffff;
    float _maskThreshold = 0;
};

// A display object that consists of filled rectangles, each of one colour. Used to darken the screen, as a mask, or as
// an area that can be touched.
class Canvas : public DisplayObject {
    CLASS()
public:
    void drawRectangle(double x, double y, double width, double height, int color = 0, double alpha = 1);
    void clear();

    UNLISTED void render(Painter& painter) override;
    bool isRectangle() const override { return _rectangles.size() <= 1; }
    bool covers(Point point) const override;

protected:
    Rectangle contentBounds() const override;

private:
    struct Filled {
        Rectangle area;
        int color;
        double alpha;
    };
    std::vector<Filled> _rectangles;
};

// Shows many copies of images, which are drawn in one call.
class MeshBatch : public DisplayObject {
    CLASS()
public:
    void clear();
    // Adds a copy of the image, with its texture, position, scale and colour.
    void addImage(Ref<Image> image);

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override;

private:
    struct Copy {
        Ref<Texture> texture;
        Matrix matrix;
        Rectangle area;
        int color;
        double alpha;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(texture); }
    };
    std::vector<Copy> _copies;
};
