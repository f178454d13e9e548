#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "gameBase/popups/BaseMessagePopup.h"

class Bitmap;
class Texture;

// A page that shows one texture below its name and size. The texture is only drawn while the page is near the visible
// one.
class PakViewerTexturePage : public SwipablePanel {
    CLASS()
public:
    PakViewerTexturePage(Text title, Text indexText, Ref<Texture> texture, Ref<Bitmap> bitmapData, bool hasNoCopy);
    PROPERTY Ref<Container> component() override { return _component; }
    void beforePanelBecomeVisible() override;
    void afterPanelBecameHidden() override;

private:
    const Text _caption;
    const Ref<Texture> _texture;
    const Ref<Container> _component;
};

// Shows testers the textures that were on the GPU when the popup was opened.
class TextureViewerPopup : public BaseMessagePopup {
    CLASS()
protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();
    void collectPages(Ref<List<Text>> pakNames);
    void step(int by);
    void showCounter();

    const Ref<List<Ref<PakViewerTexturePage>>> _pages = make<List<Ref<PakViewerTexturePage>>>();
    Ref<SwipableList> _list;
};
