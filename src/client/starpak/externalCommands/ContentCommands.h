#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class HashMap;

// "@replace_content Piggy:com.orvanta.piggy.Hat" replaces what the clip shows by that clip. It is taken from the
// package that is currently registered with the id "Piggy". If the id is missing, it is derived from the name, as in
// "Piggy_Hat".
//
// If the clip's client property "run_command_once" is true, only the first content is inserted.
class ReplaceContentCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // The id that is used if none can be derived from the name.
    static constexpr const char* DEFAULT = "default";

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit ReplaceContentCommand(Text idAndLinkage);

    // Registers a package of the RaraPakLibrary with this id.
    static void registerPak(Text pakId, Text pakName);
    // These functions return the name of the package that is registered with this id, or null. unregisterPak() also
    // removes the registration.
    static Text unregisterPak(Text pakId);
    static Text getPak(Text pakId);
    PROPERTY static Ref<HashMap> PaksById();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _pakId, _contentLinkage;
};

// "@replace_image_with_texture_mask" turns the clip's only image into a mask that covers the places where the image is
// opaque.
class ReplaceImageWithTextureMaskCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
