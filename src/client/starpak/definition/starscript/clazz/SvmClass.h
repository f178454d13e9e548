#pragma once

#include "starpak/definition/LinkageItem.h"

class RaraPak;

// A class of a package's scripts.
class SvmClass : public Object, public virtual LinkageItem {
    CLASS()
public:
    PROPERTY int definitionId() const override;
    PROPERTY Text linkageName() const override;
    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    PROPERTY Ref<RaraPak> pak() const;
    PROPERTY void setPak(Ref<RaraPak> pak);

    Ref<Object> newInstance(Ref<Array> arguments = nullptr);
    // Its package was registered, or removed.
    void onRegister();
    void onUnregister();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
};
