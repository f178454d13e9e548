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
    // The package id that is used if the label contains none, and none can be derived from the name of the clip.
    static constexpr const char* DEFAULT = "default";

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit ReplaceContentCommand(Text idAndLinkage);

    // Registers a package of the RaraPakLibrary with this id, by which "@replace_content" can refer to it.
    static void registerPak(Text pakId, Text pakName);
    // getPak() returns the name of the package that is registered with this id, or null. unregisterPak() returns the
    // same, and removes the registration.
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
