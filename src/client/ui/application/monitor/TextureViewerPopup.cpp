/*
 * Builds a popup that pages through textures: first the atlas bitmaps of the paks that are in RAM,
 * then the textures of TextureManager. The work is split over the popup's life. init creates the
 * clip, logs the atlases on the GPU and fills _pages; popupShown hands those pages to a swipable
 * list, so init must have run by then; popupHidden gives up both the list and the pages. A page
 * holds just its texture and caption until the list announces that it will become visible.
 */
#include "ui/application/monitor/TextureViewerPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/gui/swipelist/SwipeAxis.h"
#include "common/infrastructure/resources/TextureManager.h"
#include "common/utils/DestroyUtils.h"
#include "platform/data/Locale.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPakMediaState.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "ui/application/lazy/LazyFeature.h"

constexpr double kCaptionHeight = 56;

// ---- A page ----

PakViewerTexturePage::PakViewerTexturePage(
    Text title, Text indexText, Ref<Texture> texture, Ref<Bitmap> bitmapData, bool hasNoCopy)
    : _caption(title + "  " + indexText + "  (" + texture->width() + " x " + texture->height()
          + (bitmapData       ? ", with a copy in RAM)"
                  : hasNoCopy ? ", no copy in RAM)"
                              : ")")),
      _texture(texture), _component(make<Container>())
{
}

// Builds the page's content on demand. Clearing the component first keeps a repeated call from
// stacking a second caption and picture on the old ones.
void PakViewerTexturePage::beforePanelBecomeVisible()
{
    // popupShown gives the viewport an origin of minus half its size, so (0, 0) is the middle of
    // the page and (page.x, page.y) its top left corner.
    Rectangle page = swipableList()->viewport();
    _component->removeChildren();
    auto caption = make<TextField>(
        page.width, kCaptionHeight, _caption, TextFormat{.size = 30, .color = 0xffffff, .horizontal = "center"});
    GuiUtils::addChildAtLocation(_component, caption, {page.x, page.y});

    auto picture = make<Image>(_texture);
    // Fits the picture into the space under the caption and, because of the 1, never enlarges it.
    // On a page of 1000 x 756, a texture of 2000 x 1000 gets min(0.5, 0.7, 1) = 0.5.
    double scale = std::min({page.width / picture->width(), (page.height - kCaptionHeight) / picture->height(), 1.});
    picture->setScaleX(scale);
    picture->setScaleY(scale);
    // Half the caption height moves the picture down from the middle of the page to the middle of
    // the space below the caption. A picture 500 high starts at (56 - 500) / 2 = -222 and ends at
    // 278, so its middle is at 28.
    GuiUtils::addChildAtLocation(
        _component, picture, {-picture->width() / 2, (kCaptionHeight - picture->height()) / 2});
}

void PakViewerTexturePage::afterPanelBecameHidden() { _component->removeChildren(); }

// ---- The viewer ----

static void logAtlasesOnGpu(const Ref<List<Text>>& pakNames)
{
    auto lines = make<List<Text>>();
    for (Text name : pakNames)
        for (auto atlas : RaraPakLibrary::getLibrary(name)->texturesAtlasDefinitions()) {
            if (!atlas->isUploadedInGpu())
                continue;
            // Keeps one decimal by counting in tenths: 25 is printed as 25 / 10, a point and 25 %
            // 10, which gives "2.5".
            int tenths = toInt32(std::round(atlas->computeAtlasSize() / 1048576 * 10));
            lines->push("     -== IN GPU ==> " + name + "/" + atlas->name + " (" + atlas->count()
                + " atlases, size: " + tenths / 10 + "." + tenths % 10 + " mb)");
        }
    // The lines share the same prefix, so this orders them by pak name and then by atlas name.
    lines->sort(&compareByLocale);
    Text all = Text(".\nThe following ") + lines->size() + " textures are in the GPU\n";
    for (Text line : lines)
        all += line + "\n";
    Log(TextureViewerPopup::record).info("{0}", all);
}

void TextureViewerPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::TextureViewerPopup, {this, &TextureViewerPopup::init});
}

void TextureViewerPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.common.TextureViewerPopup");
    addPopupClosingListener(popup->fish("closeButton"));
    popup->fishSmartButton("leftButton")->clicked()->add(this, &TextureViewerPopup::step, -1);
    popup->fishSmartButton("rightButton")->clicked()->add(this, &TextureViewerPopup::step, 1);

    // One sorted list serves both the log and the pages, so the two follow the same order of paks.
    auto pakNames = RaraPakLibrary::getAllLibraryNames();
    pakNames->sort(&compareByLocale);
    logAtlasesOnGpu(pakNames);
    collectPages(pakNames);
}

void TextureViewerPopup::collectPages(Ref<List<Text>> pakNames)
{
    for (Text name : pakNames) {
        auto pak = RaraPakLibrary::getLibrary(name);
        if (pak->mediaState() != RaraPakMediaState::InRAM)
            continue;
        // An entry without a texture gets no page, but the others keep their index: if entry 1 of
        // 3 is missing, the captions say 0 and 2.
        for (auto atlas : pak->texturesAtlasDefinitions())
            for (int i = 0; i < atlas->count(); ++i)
                if (auto part = (*atlas->textureAtlasDatas)[i]; part && part->textureAtlas)
                    _pages->push(make<PakViewerTexturePage>(pak->shortName(), Text::of(i),
                        part->textureAtlas->texture(), part->bitmapData(), !part->bitmapData()));
    }
    // These textures come without a bitmap, and the false leaves out any remark about a copy. A
    // caption reads "General Texture  1/12  (512 x 256)".
    auto own = TextureManager::textures();
    for (int i = 0; i < own->size(); ++i)
        _pages->push(make<PakViewerTexturePage>(
            "General Texture", Text::of(i + 1) + "/" + own->size(), (*own)[i], nullptr, false));
}

void TextureViewerPopup::popupShown()
{
    // The "swipePanel" clip is just a placeholder. It is hidden, and the list takes over its size,
    // parent and location.
    auto place = popup->fish("swipePanel");
    place->setVisible(false);
    _list = make<SwipableList>(SwipeAxis::X);
    _list->configPanels(_pages);
    _list->setViewport({-place->width() / 2, -place->height() / 2, place->width(), place->height()});
    _list->setSpaceBetweenPanels(0);
    _list->setLeftRightPanelsDisplayBuffer(1);
    GuiUtils::addChildAtLocation(place->parent(), _list, GuiUtils::location(place));
    _list->activePanelChangedSignal()->add(this, &TextureViewerPopup::showCounter);
    // The signal reports later changes, so the first page's number has to be written here.
    showCounter();
}

void TextureViewerPopup::step(int by)
{
    // There is no list before popupShown, and without pages the remainder below would divide by
    // zero.
    if (!_list || _pages->isEmpty())
        return;
    int next = _list->listPosition() + by, count = _pages->size();
    // A step past either end wraps around by a direct change instead of a swipe. With 5 pages, 4 +
    // 1 leads to (5 + 5) % 5 = 0 and 0 - 1 to (-1 + 5) % 5 = 4; adding count keeps the remainder
    // from being negative.
    next >= 0 && next < count ? _list->swipeToPanelIndex(next) : _list->changeToPanelIndex((next + count) % count);
}

void TextureViewerPopup::showCounter()
{
    ContainerUtils::updateSmartTextField(
        popup, "pageCountLabel", Text::of(_list->listPosition() + 1) + "/" + _pages->size());
}

void TextureViewerPopup::popupHidden()
{
    // The pages hold references to their textures, so they are dropped together with the list that
    // showed them.
    _list = DestroyUtils::destroy(_list);
    _pages->clear();
}
