/*
 * Keeps a child of the main clip as an invisible marker, whose parent and index there give the
 * place for painted wins.
 */
#include "v00/ui/slot/WinPaintLayerIndexHolder.h"

#include "common/gui/GuiUtils.h"
#include "starpak/ui/RaraClip.h"

Ref<WinPaintLayerIndexHolder> WinPaintLayerIndexHolder::sharedInstance()
{
    if (!_sharedInstance)
        _sharedInstance = make<WinPaintLayerIndexHolder>();
    return _sharedInstance;
}

void WinPaintLayerIndexHolder::processClip(Ref<RaraClip> mainClip)
{
    _component = as<RaraClip>(mainClip->getChildByName("_winPaintLayerIndexHolder"));
    if (!_component)
        return;
    // Only the position of the marker matters, so its content is dropped.
    GuiUtils::removeAll(_component);
    _component->setVisible(false);
}

int WinPaintLayerIndexHolder::getLayerIndex() const { return GuiUtils::getIndexInParent(_component); }
Ref<Container> WinPaintLayerIndexHolder::holder() const { return _component ? _component->parent() : nullptr; }

void WinPaintLayerIndexHolder::destroy()
{
    _component = nullptr;
    // Destroying an instance that isn't the shared one must leave the shared one in place.
    if (_sharedInstance == this)
        _sharedInstance = nullptr;
}
