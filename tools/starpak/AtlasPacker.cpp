#include "tools/starpak/AtlasPacker.h"

#include <climits>

// A large picture that is filled with smaller ones. Each of them is placed as high up as possible. There is a free
// pixel between neighbours, so that their colours don't mix when they are scaled.
class FilledSheet {
public:
    FilledSheet(int width, int mostHeight) : _width(width + 1), _mostHeight(mostHeight) {}

    // Returns the position of the picture, or nothing if there isn't enough space.
    std::optional<std::pair<int, int>> place(int width, int height)
    {
        ++width;
        size_t best = 0;
        int bestTop = INT_MAX;
        for (size_t i = 0; i < _steps.size() && _steps[i].x + width <= _width; ++i) {
            int top = 0;
            for (size_t j = i; j < _steps.size() && _steps[j].x < _steps[i].x + width; ++j)
                top = std::max(top, _steps[j].y);
            if (top < bestTop)
                best = i, bestTop = top;
        }
        if (bestTop > _mostHeight - height)
            return {};
        int x = _steps[best].x, end = x + width;
        auto first = _steps.begin() + ptrdiff_t(best), last = first;
        int below = 0;
        for (; last != _steps.end() && last->x < end; ++last)
            below = last->y;
        bool isLevel = end == _width || (last != _steps.end() && last->x == end);
        first = _steps.insert(_steps.erase(first, last), {x, bestTop + height + 1});
        if (!isLevel)
            _steps.insert(first + 1, {end, below});
        _height = std::max(_height, bestTop + height);
        return std::pair(x, bestTop);
    }
    int height() const { return _height; }

private:
    // The lower edge of all pictures so far, from left to right. Each step reaches to the next one.
    struct Step {
        int x, y;
    };
    std::vector<Step> _steps{{0, 0}};
    int _width, _mostHeight, _height = 0;
};

std::vector<AtlasPacker::Sheet> AtlasPacker::pack()
{
    int widest = 1;
    for (auto& picture : _pictures) {
        widest = std::max(widest, picture.bitmap->width());
        if (std::max(picture.bitmap->width(), picture.bitmap->height()) > MOST_SIZE)
            throw Error(Text(picture.name) + " is larger than " + MOST_SIZE + " pixels");
    }
    std::stable_sort(
        _pictures.begin(), _pictures.end(), [](auto& a, auto& b) { return a.bitmap->height() > b.bitmap->height(); });
    std::vector<Sheet> sheets;
    while (!_pictures.empty()) {
        // If all pictures fit on one sheet, use the width with the least free space. Otherwise, fill a sheet of the
        // largest size.
        int width = MOST_SIZE, least = INT_MAX;
        for (int tried = widest; tried <= MOST_SIZE; tried += 64) {
            FilledSheet sheet(tried, MOST_SIZE);
            bool takesAll = std::ranges::all_of(_pictures,
                [&](auto& picture) { return bool(sheet.place(picture.bitmap->width(), picture.bitmap->height())); });
            if (takesAll && tried * sheet.height() < least)
                width = tried, least = tried * sheet.height();
        }
        FilledSheet sheet(width, MOST_SIZE);
        std::vector<Picture> onSheet, left;
        int right = 0;
        for (auto& picture : _pictures) {
            auto place = sheet.place(picture.bitmap->width(), picture.bitmap->height());
            if (place)
                std::tie(picture.x, picture.y) = *place;
            (place ? onSheet : left).push_back(picture);
            right = std::max(right, place ? picture.x + picture.bitmap->width() : 0);
        }
        sheets.push_back(draw(onSheet, right, sheet.height()));
        _pictures = std::move(left);
    }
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
