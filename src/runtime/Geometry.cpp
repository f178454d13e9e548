/*
 * Calculates with rectangles and matrices; each function returns a new value and leaves its
 * operands unchanged.
 */
#include "runtime/Geometry.h"

Rectangle Rectangle::united(const Rectangle& other) const
{
    if (isEmpty())
        return other;
    if (other.isEmpty())
        return *this;
    double left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}

Rectangle Rectangle::intersected(const Rectangle& other) const
{
    double left = std::max(x, other.x), top = std::max(y, other.y);
    Rectangle common{left, top, std::min(right(), other.right()) - left, std::min(bottom(), other.bottom()) - top};
    // Without overlap, a size above is zero or negative. For x ranges 0 to 10 and 20 to 30, the
    // width is 10 - 20 = -10, so the result is empty.
    return common.isEmpty() ? Rectangle{left, top, 0, 0} : common;
}

Rectangle Matrix::map(const Rectangle& r) const
{
    // Rotating or mirroring can make any corner the leftmost or topmost, so all four are needed.
    Point corners[] = {map(Point{r.x, r.y}), map(Point{r.right(), r.y}), map(Point{r.x, r.bottom()}),
        map(Point{r.right(), r.bottom()})};
    auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, top, right - left, bottom - top};
}

Matrix Matrix::then(const Matrix& o) const
{
    return {a * o.a + b * o.c, a * o.b + b * o.d, c * o.a + d * o.c, c * o.b + d * o.d, tx * o.a + ty * o.c + o.tx,
        tx * o.b + ty * o.d + o.ty};
}

Matrix Matrix::inverted() const
{
    double determinant = a * d - b * c;
    if (determinant == 0 || !std::isfinite(determinant))
        return {0, 0, 0, 0, 0, 0};
    // For scale 2 and tx 10, the determinant is 4 and the new tx is -20 / 4 = -5: 3 maps to 16,
    // and 16 / 2 - 5 is 3 again.
    return {d / determinant, -b / determinant, -c / determinant, a / determinant, (c * ty - d * tx) / determinant,
        (b * tx - a * ty) / determinant};
}
