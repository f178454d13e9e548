#pragma once

#include "starpak/definition/starclip/DepthState.h"

// What a clip shows and does in one frame. A frame in which nothing moved shares its lists with the one before.
class RaraClipFrame : public Object {
    CLASS()
public:
    // From the lowest to the topmost.
    Ref<List<Ref<DepthState>>> layers;
    // Of the layers, in their order.
    Ref<List<int>> instanceIds;
    // Null when there are none.
    Ref<List<Ref<OrvixCommand>>> commands;
    Ref<List<Text>> labels;
    // From 0.
    int frameNumber = 0;

    bool hasInstanceId(int id) const { return instanceIds->contains(id); }
    bool hasLabels() const { return labels && !labels->isEmpty(); }
    bool hasLabel(Text name) const { return labels && labels->contains(name); }
    void addCommand(Ref<OrvixCommand> command);
    void destroy() {}
};
