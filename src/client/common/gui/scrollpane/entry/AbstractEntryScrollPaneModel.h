#pragma once

#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"

// An empty list. Scripts extend this class to make their own lists.
class AbstractEntryScrollPaneModel : public Object, public virtual EntryScrollPaneModel {
    CLASS(scriptable)
public:
    void attachScrollPane(Ref<EntryScrollPane> scrollPane) override;
    int getEntryCount() override { return 0; }
    Ref<Dimension> getEntrySize(int index) override;
    Ref<RaraClip> getEntryRaraClip(int index) override;
    void onEntryRemovedFromView(int index, Ref<RaraClip> clip) override;
    void beforeEntryAddedToView(int index, Ref<RaraClip> clip) override;
};
