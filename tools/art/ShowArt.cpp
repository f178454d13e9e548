// Draws exported clips of a package as the client does. Started by tools/art/show:
//   showart PACKAGE FONTS OUT.png [NAME[:LABEL][+FRAMES] ...]

#include "VectorFonts/FontsPackage.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/TextureAtlas.h"
#include "platform/display/sdl/SdlWindow.h"
#include "platform/files/File.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/ui/RaraClip.h"

#include <fstream>
#include <iostream>

namespace {

// The size of the whole picture, and the height of the strip below each clip that holds its
// caption.
constexpr int kWidth = 1600, kHeight = 900, kCaption = 24;

// Makes the two built-in fonts and those of the font package known by name. This must happen
// before any clip with text is created.
void registerFonts(const char* path)
{
    for (auto* builtIn : {"Manrope Bold", "DejaVu Sans Bold"})
        GpuFonts::putFont(builtIn, nullptr, 0);
    auto fonts = make<FontsPackage>(make<File>(path)->read());
    for (Ref<Record> record : fonts->fontLinkageNames())
        GpuFonts::putFont(fonts->registerFont(record->get("fqdn").toText()).name, nullptr, 0);
}

Ref<RaraPak> readPackage(const char* path)
{
    auto pak = RaraPak::readPak(make<File>(path)->read(), PakReadLevel::Full);
    pak->setName(path);
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    // Decodes the atlases at once. The signal is dispatched after the texture is set, so whoever
    // listens finds it in place.
    for (auto atlas : pak->texturesAtlasDefinitions())
        for (auto part : atlas->textureAtlasDatas) {
            part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(Bitmap::decode(part->byteArray())), part->xml);
            part->uploadedToGpu()->dispatch(part);
        }
    return pak;
}

// Returns the clips whose names end like one of the wishes, each at the frame that its wish names.
std::vector<std::pair<Text, Ref<RaraClip>>> clipsOf(Ref<RaraPak> pak, const std::vector<Text>& wishes)
{
    std::vector<std::pair<Text, Ref<RaraClip>>> clips;
    for (auto& wish : wishes)
        for (auto definition : pak->definitions()) {
            auto exported = as<RaraClipDefinition>(definition);
            // "Button:#Up+3" splits into the name "Button", the label "#Up" and 3 more frames. An
            // empty wish matches each exported clip, because every name ends with "".
            auto plus = wish.split("+"), colon = plus[0].split(":");
            if (!exported || exported->linkageName().isNull() || !exported->linkageName().endsWith(colon[0].view()))
                continue;
            auto clip = exported->createRaraClip();
            if (colon.size() > 1)
                clip->gotoAndStop(colon[1]);
            // Counts from the frame that the label has led to, or from the first one shown if
            // there is no label.
            if (plus.size() > 1)
                clip->gotoAndStopFrame(clip->currentFrame() + Value(plus[1]).toInt());
            // In the game, the reels hide their dimmer at once.
            if (auto reels = clip->getRaraClip("_reelsFrameView"); reels && reels->getChildByName("dimmer"))
                reels->getChildByName("dimmer")->setVisible(false);
            // The caption is the full name with the rest of the wish: "Button:#Up" gives
            // "fish.Button:#Up" for the clip fish.Button.
            clips.emplace_back(exported->linkageName() + wish.substring(colon[0].length()), clip);
        }
    return clips;
}

void addCell(Ref<Container> sheet, const Text& caption, Ref<RaraClip> clip, Rectangle cell)
{
    auto area = clip->getBounds(clip);
    // Backgrounds are larger than the screen. Only show the part that is visible on the usual screen.
    if (area.width > 2200 && area.x < -960)
        area = {-960, -540, 1920, 1080};
    // Fits the clip into the cell above the caption, with a margin of 4 on each side. The 1 keeps
    // small clips from being enlarged. In a cell of 400, a clip that is 784 wide gets the scale
    // 392 / 784 = 0.5, unless its height demands less.
    double scale = std::min({(cell.width - 8) / area.width, (cell.height - kCaption - 8) / area.height, 1.});
    // Moves the middle of the area to the middle of the space above the caption. The middle of the
    // area is scaled first, because its origin needn't be a corner.
    clip->setTransformationMatrix({scale, 0, 0, scale, cell.x + cell.width / 2 - (area.x + area.width / 2) * scale,
        cell.y + (cell.height - kCaption) / 2 - (area.y + area.height / 2) * scale});
    sheet->addChild(clip);
    // Cuts off what reaches beyond the cell, such as the hidden parts of a background. The mask is
    // a child of the sheet, so it uses the same coordinates as the cell, and its alpha of 0 keeps
    // it from being seen.
    auto window = make<Canvas>();
    window->drawRectangle(cell.x, cell.y, cell.width, cell.height, 0);
    sheet->addChild(window);
    window->setAlpha(0);
    clip->setMask(window);
    auto text = make<TextField>(cell.width, kCaption, caption, TextFormat{"Manrope Bold", 15, 0xffffff, "center"},
        TextOptions{.wordWrap = false, .autoScale = true});
    text->setTransformationMatrix({1, 0, 0, 1, cell.x, cell.bottom() - kCaption});
    sheet->addChild(text);
}

void show(char** arguments, const std::vector<Text>& wishes)
{
    // Time stands still until advance is called, so the picture doesn't depend on how long loading
    // takes.
    auto clock = ManualClock::install();
    auto window = make<SdlWindow>("Art", kWidth, kHeight);
    Window::install(window);
    auto sheet = make<Container>();
    window->startGpu({sheet, [sheet] { return Ref<DisplayObject>(sheet); }}, {sheet, [](Ref<DisplayObject>) {}});
    window->stage()->setColor(0x2b2440);
    registerFonts(arguments[2]);
    // Set before the package is read and its clips are created, so that their texts can follow it.
    if (auto* language = std::getenv("ART_LANGUAGE"))
        RaraPakLanguage::CURRENT_LANGUAGE = language;

    RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
    auto pak = readPackage(arguments[1]);
    auto clips = clipsOf(pak, wishes);
    if (clips.empty())
        throw Error("The package exports no such clip");
    // Makes the grid about as wide as it is high: 5 clips get 3 columns and (5 + 2) / 3 = 2 rows,
    // with cells of 533 by 450. Both divisions need at least one clip, which the check above
    // ensures.
    int count = int(clips.size()), columns = toInt32(std::ceil(std::sqrt(count)));
    double width = kWidth / columns, height = kHeight / ((count + columns - 1) / columns);
    for (int i = 0; auto& [caption, clip] : clips) {
        addCell(sheet, caption, clip, {i % columns * width, i / columns * height, width, height});
        ++i;
    }
    // Lets a second pass for the clips before the picture is taken.
    clock->advance(1000);
    std::ofstream(arguments[3], std::ios::binary) << window->picture()->toPng()->view();
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 4)
        return 2;
    // SDL reads this when it starts its video system, so it must be set before the window is made.
    // No screen is needed then.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    std::vector<Text> wishes(arguments + 4, arguments + count);
    try {
        // Without wishes, a single empty one selects all exported clips.
        show(arguments, wishes.empty() ? std::vector<Text>{""} : wishes);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        std::_Exit(1);
    }
    // Leaves without running the destructors of static objects. The picture is already written,
    // because its stream was closed in show.
    std::_Exit(0);
}
