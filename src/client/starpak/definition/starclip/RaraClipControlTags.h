#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"
#include "starpak/definition/filters/RaraPakFilter.h"

class OrvixCommand;

// The steps of a clip's timeline. The timeline compiler reads all of a kind into one object.
class RaraClipControlTag : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual void destroy() = 0;
};

// Puts an object into the frame that is being built, or changes the one at that depth.
class RaraClipPlaceObject : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    int depth = 0;
    // -1 keeps the object that is there.
    int objectDefinitionId = -1;
    // Of that id; whoever reads the tag looks it up.
    Ref<IRaraPakMediaDefinition> objectDefinition;
    Text instanceName;
    // Null and -1 leave what was there.
    UNLISTED std::optional<Matrix> matrix;
    Text blendMode;
    int clipDepth = -1;
    double alpha = -1;
    Text localizationKey;
    Ref<List<Ref<RaraPakFilter>>> filters;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
    // Answers null, for the field that held the list.
    static std::nullptr_t destroyList(Ref<List<Ref<RaraClipPlaceObject>>> list);
};

class RaraClipRemoveObject : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    int depth = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override {}
};

// Names the frame that is being built.
class RaraClipLabelName : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Text label = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override {}
};

class RaraClipFrameCommand : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Ref<OrvixCommand> command;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { command = nullptr; }
};

// Ends the frame; the next tags build the one after it.
class RaraClipShowFrame : public Object, public virtual RaraClipControlTag {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream>) override {}
    void destroy() override {}
};
