#pragma once

#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"

class Dimension;
class EntryScrollPane;
class RaraClip;

// Lets an EntryScrollPane use any object as its model, if the object has functions with the same names as
// EntryScrollPaneModel.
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
