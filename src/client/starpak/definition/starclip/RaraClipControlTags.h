#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"
#include "starpak/definition/filters/RaraPakFilter.h"

class OrvixCommand;

// A step in the timeline of a clip. All steps of one kind are read into the same object.
class RaraClipControlTag : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual void destroy() = 0;
};

// A step in a clip's timeline that adds an object to the current frame, or changes the object that is at this depth.
// The depth is the place in the drawing order.
class RaraClipPlaceObject : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    int depth = 0;
    // The id of the picture, text or other item to show. -1 keeps the object that is at this depth.
    int objectDefinitionId = -1;
    // The item with the id `objectDefinitionId`. The code that reads this step from the package must look it up.
    Ref<IRaraPakMediaDefinition> objectDefinition;
    Text instanceName;
    // The position and look of the object. Null and -1 mean that the value of the existing object doesn't change.
    UNLISTED std::optional<Matrix> matrix;
    Text blendMode;
    int clipDepth = -1;
    double alpha = -1;
    Text localizationKey;
    Ref<List<Ref<RaraPakFilter>>> filters;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
    // Destroys the steps in the list. Returns null for the field that contained the list.
    static std::nullptr_t destroyList(Ref<List<Ref<RaraClipPlaceObject>>> list);
};

// A step in a clip's timeline that removes the object at this depth from the current frame.
class RaraClipRemoveObject : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    int depth = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override {}
};

// A step in a clip's timeline that adds a label to the current frame.
class RaraClipLabelName : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Text label = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override {}
};

// A step in a clip's timeline that adds a command to the current frame.
class RaraClipFrameCommand : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Ref<OrvixCommand> command;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { command = nullptr; }
};

// A step in a clip's timeline that completes the current frame. The steps after this one build the next frame.
class RaraClipShowFrame : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream>) override {}
    void destroy() override {}
};
