#pragma once

#include "runtime/Runtime.h"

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

// Any object with operations of these names.
class ProxyEntryScrollPaneModel : public Object, public virtual EntryScrollPaneModel {
    CLASS()
public:
    explicit ProxyEntryScrollPaneModel(Ref<Object> proxy) : _proxy(std::move(proxy)) {}

    void attachScrollPane(Ref<EntryScrollPane> scrollPane) override;
    int getEntryCount() override;
    Ref<Dimension> getEntrySize(int index) override;
    Ref<RaraClip> getEntryRaraClip(int index) override;
    void onEntryRemovedFromView(int index, Ref<RaraClip> clip) override;
    void beforeEntryAddedToView(int index, Ref<RaraClip> clip) override;

private:
    Value call(const Text& operation, std::initializer_list<Value> arguments = {});

    Ref<Object> _proxy;
};
