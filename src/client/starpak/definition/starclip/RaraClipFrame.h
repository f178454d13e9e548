#pragma once

#include "starpak/definition/starclip/DepthState.h"

// What a clip shows and does in one frame. If nothing has changed since the previous frame, both share their lists.
class RaraClipFrame : public Object {
    CLASS()
public:
    // The objects in this frame, from the lowest to the topmost.
    Ref<List<Ref<DepthState>>> layers;
    // The instance ids of the layers, in the same order.
    Ref<List<int>> instanceIds;
    // These lists are null if the frame has no commands or labels.
    Ref<List<Ref<OrvixCommand>>> commands;
    Ref<List<Text>> labels;
    // The index of the frame, starting with 0.
    int frameNumber = 0;

    bool hasInstanceId(int id) const { return instanceIds->contains(id); }
    bool hasLabels() const { return labels && !labels->isEmpty(); }
    bool hasLabel(Text name) const { return labels && labels->contains(name); }
    void addCommand(Ref<OrvixCommand> command);
    void destroy() {}
};
