/*
 * Checks texts on their way from characters to pixels, and the registration of font files. A text
 * field holds text, format and box, its layout breaks the text into lines and glyphs, and
 * TextPicture draws a layout into a bitmap that knows its own position. Most tests look at one of
 * these steps without a window; the last one compares pixels on a real stage. The font tests make
 * their files from the standard font by changing names inside it.
 */
#include "platform/display/TextLayout.h"
#include "platform/display/TextPicture.h"
#include "tests/platform/display/WindowTest.h"

// Wrapping is off by default, so that a field of width 0 can measure the natural width of a text.
static Ref<TextField> field(const char* text, double width, double height, TextFormat format = {nullptr, 20},
    TextOptions options = {.wordWrap = false})
{
    return make<TextField>(width, height, text, format, options);
}

// Returns the text of each line. Spaces at the end of a line belong to it, but line breaks do not.
static std::vector<std::string> linesOf(const Ref<TextField>& field)
{
    std::vector<std::string> lines;
    for (auto& line : field->layout().lines())
        lines.push_back(field->text().substring(line.begin, line.end).str());
    return lines;
}

using Lines = std::vector<std::string>;

TEST(Texts, BreakLinesAtAllowedPlaces)
{
    auto wrapped = [](const char* text, double width) {
        return linesOf(field(text, width, 100, {nullptr, 20}, {.wordWrap = true}));
    };
    double word = field("Jackpot", 0, 0)->textBounds().width;
    // The space at the end may hang over the edge, but "Jackpot!" is too wide and has no allowed
    // place to break, so it is split before the "!".
    EXPECT_EQ(wrapped("Jackpot Jackpot!", word + 1), (Lines{"Jackpot ", "Jackpot", "!"}));
    EXPECT_EQ(wrapped("Jackpot   x", word + 1), (Lines{"Jackpot   ", "x"}));
    EXPECT_EQ(wrapped("a\r\n\nb\n", 500), (Lines{"a", "", "b", ""}));
    EXPECT_EQ(wrapped("", 500), Lines{""});
    // Even if no character fits, each line takes one, so that breaking comes to an end.
    EXPECT_EQ(wrapped("iii", 1), (Lines{"i", "i", "i"}));
    // A line may break after the hyphen inside a word, and the hyphen of "-5" stays with its
    // number.
    EXPECT_EQ(wrapped("Jack-pot -5", word), (Lines{"Jack-", "pot -5"}));
    EXPECT_EQ(linesOf(field("Jackpot Jackpot", 10, 100)), Lines{"Jackpot Jackpot"});
}

TEST(Texts, ShrinkUntilTheyFit)
{
    for (bool wraps : {false, true})
        for (const char* text :
            {"1,250,000 coins for you and all of your friends", "Donaudampfschifffahrtsgesellschaft"}) {
            // The second text is one long word, so wrapping at spaces cannot help it and it has to
            // become smaller.
            auto shrunk = field(text, 150, 50, {nullptr, 40}, {.wordWrap = wraps, .autoScale = true});
            Rectangle bounds = shrunk->textBounds();
            EXPECT_LE(bounds.width, 150.001) << text;
            EXPECT_LE(bounds.height, 50.001) << text;
            // Guards against shrinking too far: the text must nearly fill the width, or take more
            // than 40 of the 50 in height.
            EXPECT_TRUE(bounds.width > 145 || bounds.height > 40) << text << ": smaller than it has to be";
        }
    auto fits = field("OK", 150, 60, {nullptr, 40}, {.autoScale = true});
    EXPECT_EQ(fits->layout().size(), 40);
    // Some screens shrink a text step by step until it fits.
    auto large = field("A long headline", 150, 50, {nullptr, 40});
    // The loop stops at the first width up to 150. The width before was above 150, so the result
    // is above about 150 * 0.95 = 142.5, which the range of 146 ± 4 covers. The limit of 50 steps
    // ends the loop even if the size stops changing.
    for (int step = 0; step < 50 && large->textBounds().width > 150; ++step)
        large->setFontSize(large->fontSize() * 0.95);
    EXPECT_NEAR(large->textBounds().width, 146, 4);
}

TEST(Texts, AreAlignedAsTheirFormatSays)
{
    struct {
        const char *horizontal, *vertical;
        double x, y;
    } cases[] = {{"left", "top", 0, 0}, {"center", "center", 0.5, 0.5}, {"right", "bottom", 1, 1}};
    for (auto& [horizontal, vertical, x, y] : cases) {
        auto set = field("Lobby", 300, 200, {nullptr, 20, 0, horizontal, vertical});
        Rectangle bounds = set->textBounds();
        // The free space is shared out by the factor: none of it lies before a left aligned text,
        // half before a centered one, and all before a right aligned one.
        EXPECT_NEAR(bounds.x, (300 - bounds.width) * x, 1e-9);
        EXPECT_NEAR(bounds.y, (200 - bounds.height) * y, 1e-9);
    }
}

TEST(Texts, UseTheKerningOfTheFont)
{
    auto width = [](const char* text) { return field(text, 0, 0)->textBounds().width; };
    // Pairs of A and V move together, so six letters are narrower than the sum of their single
    // widths. Pairs of H do not, and their widths just add up.
    EXPECT_LT(width("AVAVAV"), 3 * (width("A") + width("V")) - 5);
    EXPECT_NEAR(width("HHHHHH"), 6 * width("H"), 0.01);
}

TEST(Texts, ShowGlyphsForEveryLanguage)
{
    // Texts, and how many glyphs must be visible at least.
    std::pair<const char*, int> names[] = {{"Ærøskøbing", 10}, {"Δημήτρης", 8}, {"محمد علي", 7}, {"שלום", 4},
        {"山田太郎", 4}, {"e\xCC\x80", 1}, {"👑", 1}, {"♠♥", 2}, {"\x01\x02x", 1}};
    for (auto& [name, least] : names) {
        // The font does not exist, so the glyphs must come from others. The numbers are lower
        // limits, because an accent may or may not be a glyph of its own and control characters
        // need not show.
        TextLayout layout(name, {"No Such Font", 20}, {}, 500, 100);
        EXPECT_GE(int(layout.glyphs().size()), least) << name;
        EXPECT_TRUE(TextPicture::draw(layout, 1, 0).bitmap) << name;
    }
    // Half a character, and characters that only join others.
    for (auto& text : {Text::ofUnit(0xd83d), Text("\xE2\x80\x8D\xEF\xB8\x8F")})
        TextPicture::draw(TextLayout(text, {}, {}, 500, 100), 1, 0);
    // Nothing visible means no bitmap, so callers have to expect a picture without one. The same
    // holds for a size that is no number in an empty box, where shrinking must still come to an
    // end.
    EXPECT_FALSE(TextPicture::draw(TextLayout("  ", {}, {}, 500, 100), 1, 0).bitmap);
    EXPECT_FALSE(TextPicture::draw(TextLayout("x", {nullptr, NaN}, {.autoScale = true}, 0, 0), 1, 0).bitmap);
}

class Changes : public Object {
public:
    void count() { ++times; }
    int times = 0;
};

TEST(Texts, NotifyListenersOfRealChangesOnly)
{
    auto changes = make<Changes>();
    auto set = field("a", 100, 20);
    set->textChanged()->add(changes, &Changes::count);
    set->setText("a");
    set->setText("b");
    set->setColor(0xff0000);
    set->dispose();
    set->setText(nullptr);
    set->setText("");
    // One change is the "b", the other is emptying the text. Setting null and then "" counts once,
    // and neither the same text nor a color counts.
    EXPECT_EQ(changes->times, 2);
    EXPECT_EQ(set->text(), "");
}

TEST(Texts, KeepTheSizeOfTheirBox)
{
    auto set = field("far longer than its box is wide", 50, 20);
    set->setScaleX(2);
    EXPECT_EQ(set->width(), 100);
    // The width includes the scale: a box of 50 at scale 2 is 100 wide. Setting 300 therefore
    // makes the box 150 wide and leaves the scale alone.
    set->setWidth(300);
    EXPECT_EQ(set->scaleX(), 2);
    EXPECT_EQ(set->getBounds().width, 150);
}

// Returns the game's own font as a file, but with another name.
extern "C" const uint8_t standardFont[], standardFontEnd[];
// Names are overwritten in place, and the positions stored in the file stay as they are. The new
// names must therefore be as long as the old ones: seven letters for the family and four for the
// style.
static Ref<Bytes> fontFile(std::string_view family, std::string_view style)
{
    std::string file(standardFont, standardFontEnd);
    auto rename = [&](std::string_view from, std::string_view to) {
        // A font can store its names with one byte per letter and also with two, the first of them
        // zero. Both forms have to be replaced.
        for (bool isWide : {false, true}) {
            std::string old, now;
            for (size_t i = 0; i < from.size(); ++i) {
                (old += isWide ? std::string(1, '\0') : "") += from[i];
                (now += isWide ? std::string(1, '\0') : "") += to[i];
            }
            for (size_t at = 0; (at = file.find(old, at)) != std::string::npos; ++at)
                file.replace(at, old.size(), now);
        }
    };
    rename("Manrope", family);
    rename("Bold", style);
    return make<Bytes>(file);
}

// Writes four bytes with the highest first, as font files need them: 300 becomes 0, 0, 1, 44.
static void putNumber(std::string& file, size_t at, size_t number)
{
    for (size_t i = 0; i < 4; ++i)
        file[at + i] = char(number >> (24 - 8 * i));
}

// Returns a file that contains several fonts. The positions of their tables have to be changed accordingly.
static Ref<Bytes> collectionOf(std::initializer_list<Ref<Bytes>> fonts)
{
    // The length is given because the header contains zeros, at which the string would otherwise
    // end.
    std::string file("ttcf\0\1\0\0\0\0\0\0", 12);
    file.resize(12 + 4 * fonts.size());
    file[11] = char(fonts.size());
    size_t number = 0;
    for (auto& font : fonts) {
        size_t start = file.size();
        // The list of fonts starts at byte 12 with four bytes each. With two fonts the first one
        // therefore starts at 12 + 4 * 2 = 20.
        putNumber(file, 12 + 4 * number++, start);
        file += font->view();
        // A font starts with 12 bytes, of which byte 5 is the low part of its number of tables. An
        // entry of 16 bytes follows for each table, with the table's position at byte 8.
        for (size_t entry = start + 12; entry < start + 12 + 16 * size_t(file[start + 5]); entry += 16) {
            size_t offset = 0;
            for (size_t i = 8; i < 12; ++i)
                offset = offset << 8 | uint8_t(file[entry + i]);
            putNumber(file, entry + 8, start + offset);
        }
    }
    return make<Bytes>(file);
}

TEST(FontFiles, RegisterTheirFontsByFamily)
{
    auto file = fontFile("Chalked", "Thin");
    auto added = Fonts::add(file);
    // The registered font must not depend on the bytes that it was read from.
    file->clear();
    ASSERT_EQ(added.size(), 1u);
    EXPECT_EQ(added[0].name, "Chalked");
    EXPECT_EQ(added[0].style, "Thin");
    EXPECT_EQ(added[0].type, "TrueType");
    // The family name is taken by now, so this font is found by family and style together.
    EXPECT_EQ(Fonts::add(fontFile("Chalked", "Wide"))[0].name, "Chalked Wide");
    EXPECT_TRUE(Fonts::has("Chalked") && Fonts::has("Chalked Wide") && Fonts::has(Fonts::standard()));
    EXPECT_FALSE(Fonts::has("Wide"));
    EXPECT_GT(field("x", 0, 0, {"Chalked", 20})->textBounds().width, 0);

    auto several = Fonts::add(collectionOf({fontFile("Flaming", "Thin"), fontFile("Glacier", "Wide")}));
    ASSERT_EQ(several.size(), 2u);
    EXPECT_EQ(several[1].name, "Glacier");
    EXPECT_GT(field("x", 0, 0, {"Glacier", 20})->textBounds().width, 0);
    EXPECT_THROW(Fonts::add(make<Bytes>(std::string_view("not a font"))), Error);
    EXPECT_THROW(Fonts::add(make<Bytes>()), Error);
}

TEST(TextEffects, AreDrawnBelowTheLetters)
{
    auto effect = make<TextEffect>();
    effect->color = 0xff0000;
    auto effects = make<List<Ref<TextEffect>>>(std::initializer_list<Ref<TextEffect>>{effect});
    TextLayout letter("I", {nullptr, 40}, {}, 100, 100);
    auto plain = TextPicture::draw(letter, 1, 0xffffff);
    // Returns the four bytes of a pixel. It takes layout coordinates and subtracts the picture's
    // own corner, so that one point can be compared between pictures of different sizes.
    auto at = [&](const TextPicture& picture, double x, double y) {
        size_t place = size_t((toInt32(y) - picture.top) * picture.bitmap->width() + toInt32(x) - picture.left) * 4;
        return std::span(picture.bitmap->pixels).subspan(place, 4);
    };
    double middleX = plain.left + plain.bitmap->width() / 2.0, middleY = plain.top + plain.bitmap->height() / 2.0;
    double right = plain.left + plain.bitmap->width() - 1;

    auto glowing = TextPicture::draw(letter, 1, 0xffffff, effects);
    // Green tells the two apart: it is 255 in the white letter and 0 in the red effect.
    EXPECT_EQ(at(glowing, middleX, middleY)[1], 255);
    // These columns are at the rim of the plain picture. The effect shows there with its full red
    // but a low alpha, so colors are stored without being multiplied by alpha.
    for (double x : {double(plain.left), right}) {
        EXPECT_EQ(at(glowing, x, middleY)[0], 255);
        EXPECT_EQ(at(glowing, x, middleY)[1], 0);
        EXPECT_NEAR(at(glowing, x, middleY)[3], 70, 50);
    }
    // Add a shadow at the right.
    effect->blur = 0;
    effect->distance = 10;
    effect->angle = 0;
    auto shadowed = TextPicture::draw(letter, 1, 0xffffff, effects);
    EXPECT_EQ(at(shadowed, middleX + 10, middleY)[3], 255);
    EXPECT_EQ(at(shadowed, middleX + 10, middleY)[1], 0);
    // With no blur and a distance of 10 to the right, nothing reaches further left than the letter
    // itself.
    EXPECT_EQ(shadowed.left, plain.left);
}

struct ShownTexts : WindowTest {};

TEST_F(ShownTexts, AreSharpAtAnySizeWhenTheyDoNotMove)
{
    auto set = field("IIIIIIII", 200, 40, {nullptr, 10, 0xffffff});
    root->addChild(set);
    auto pictureAt = [&](double x, double scale) {
        set->setX(x);
        set->setScaleX(scale);
        set->setScaleY(scale);
        // Some frames must pass without movement before the text is expected to be sharp.
        clock->advanceFrames(3);
        return picture();
    };
    auto still = pictureAt(20, 4);
    EXPECT_EQ(pictureAt(20.4, 4)->pixels, still->pixels) << "between two pixels";
    // Look at a row of pixels that crosses all letters. Each edge must be at most one pixel wide.
    std::vector<int> row;
    for (int x = 0; x < 200; ++x)
        row.push_back(pixelAt(still, x, 40) & 255);
    int letters = 0;
    for (size_t x = 1; x + 1 < row.size(); ++x) {
        // Counts a letter wherever the row rises above half brightness, which happens once for
        // each "I".
        letters += row[x] > 128 && row[x - 1] <= 128;
        bool isGrey = row[x] > 8 && row[x] < 247;
        EXPECT_FALSE(isGrey && row[x + 1] > 8 && row[x + 1] < 247) << "blurred at " << x;
    }
    EXPECT_EQ(letters, 8);
    int before = window->framesDrawn();
    clock->advanceFrames(5);
    EXPECT_EQ(window->framesDrawn(), before) << "nothing moves";
}
