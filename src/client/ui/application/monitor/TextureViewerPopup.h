#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "gameBase/popups/BaseMessagePopup.h"

class Bitmap;
class Texture;

// One texture, as large as the page allows, below its name and size. It is drawn only while it is near.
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

// Pages through what is on the GPU at the moment at which it opens.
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
