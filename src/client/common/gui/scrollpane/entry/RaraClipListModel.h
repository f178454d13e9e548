#pragma once

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"
#include "starpak/ui/RaraClip.h"

// A list of existing clips. The size of each entry is that of the clip's child "bounds", if it has one.
class RaraClipListModel : public AbstractEntryScrollPaneModel {
    CLASS()
public:
    void add(Ref<RaraClip> clip)
    {
        auto size = ContainerUtils::fishAndHideDimension(clip);
        _clips->push(clip);
        _sizes->push(size ? size : GuiUtils::size(clip));
    }
    int indexOf(Ref<RaraClip> clip) const { return _clips->indexOf(clip); }

    int getEntryCount() override { return _clips->size(); }
    Ref<Dimension> getEntrySize(int index) override { return _sizes[index]; }
    Ref<RaraClip> getEntryRaraClip(int index) override { return _clips[index]; }

private:
    const Ref<List<Ref<RaraClip>>> _clips = make<List<Ref<RaraClip>>>();
    const Ref<List<Ref<Dimension>>> _sizes = make<List<Ref<Dimension>>>();
};
