#pragma once

class Dimension;
class EntryScrollPane;
class RaraClip;

// Provides the entries of an EntryScrollPane. Indices begin at 0. getEntryRaraClip() is called each time the entry
// comes near the visible area; it can create a new clip or return one that it keeps.
class EntryScrollPaneModel : public Interface {
    INTERFACE()
    // Gives the model the list whose entries it provides. Called once, when the list is ready.
    virtual void attachScrollPane(Ref<EntryScrollPane> scrollPane) = 0;
    virtual int getEntryCount() = 0;
    // Returns the space that the entry takes in the list, which can differ from the size of its clip.
    virtual Ref<Dimension> getEntrySize(int index) = 0;
    virtual Ref<RaraClip> getEntryRaraClip(int index) = 0;
    virtual void onEntryRemovedFromView(int index, Ref<RaraClip> clip) = 0;
    virtual void beforeEntryAddedToView(int index, Ref<RaraClip> clip) = 0;
};
