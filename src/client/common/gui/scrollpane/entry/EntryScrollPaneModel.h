#pragma once

class Dimension;
class EntryScrollPane;
class RaraClip;

// Gives a long list its entries, by their places from 0. It is asked for a clip each time that the entry comes near
// what is visible: it makes a new one, or hands out one that it keeps.
class EntryScrollPaneModel : public Interface {
    INTERFACE()
    // Once, when the pane is ready.
    virtual void attachScrollPane(Ref<EntryScrollPane> scrollPane) = 0;
    virtual int getEntryCount() = 0;
    // What it takes in the list, whatever its clip is like.
    virtual Ref<Dimension> getEntrySize(int index) = 0;
    virtual Ref<RaraClip> getEntryRaraClip(int index) = 0;
    virtual void onEntryRemovedFromView(int index, Ref<RaraClip> clip) = 0;
    virtual void beforeEntryAddedToView(int index, Ref<RaraClip> clip) = 0;
};
