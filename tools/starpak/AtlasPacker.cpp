#include "tools/starpak/AtlasPacker.h"

std::vector<AtlasPacker::Sheet> AtlasPacker::pack()
{
    std::stable_sort(
        _pictures.begin(), _pictures.end(), [](auto& a, auto& b) { return a.bitmap->height() > b.bitmap->height(); });
    std::vector<Sheet> sheets;
    std::vector<Picture> onSheet;
    // Rows from the top, each as high as its first picture. A pixel stays free between neighbours, so that they don't
    // shine through when they are scaled.
    int x = 0, y = 0, rowHeight = 0, width = 0;
    for (auto& picture : _pictures) {
        int pictureWidth = picture.bitmap->width(), pictureHeight = picture.bitmap->height();
        if (pictureWidth > MOST_SIZE || pictureHeight > MOST_SIZE)
            throw Error(Text(picture.name) + " is larger than " + MOST_SIZE + " pixels");
        if (x + pictureWidth > MOST_SIZE) {
            x = 0;
            y += rowHeight + 1;
            rowHeight = 0;
        }
        if (y + pictureHeight > MOST_SIZE) {
            sheets.push_back(draw(onSheet, width, y - 1));
            onSheet.clear();
            x = y = rowHeight = width = 0;
        }
        picture.x = x;
        picture.y = y;
        onSheet.push_back(picture);
        x += pictureWidth + 1;
        rowHeight = std::max(rowHeight, pictureHeight);
        width = std::max(width, x - 1);
    }
    if (!onSheet.empty())
        sheets.push_back(draw(onSheet, width, y + rowHeight));
    return sheets;
}

AtlasPacker::Sheet AtlasPacker::draw(const std::vector<Picture>& pictures, int width, int height)
{
    Sheet sheet{make<Bitmap>(width, height), "<TextureAtlas>\n"};
    for (auto& [name, bitmap, x, y] : pictures) {
        for (int row = 0; row < bitmap->height(); ++row)
            std::copy_n(bitmap->pixels.begin() + ptrdiff_t(row) * bitmap->width() * 4, bitmap->width() * 4,
                sheet.bitmap->pixels.begin() + (ptrdiff_t(y + row) * width + x) * 4);
        auto attribute = [&](const char* key, int value) {
            return " " + std::string(key) + "=\"" + std::to_string(value) + "\"";
        };
        sheet.xml += "  <SubTexture name=\"" + name + "\"" + attribute("x", x) + attribute("y", y)
            + attribute("width", bitmap->width()) + attribute("height", bitmap->height()) + "/>\n";
    }
    sheet.xml += "</TextureAtlas>\n";
    return sheet;
}
