#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class HashMap;

// "@replace_content Piggy:com.orvanta.piggy.Hat": the clip shows that one in place of what it holds. It comes from the
// package that is registered as "Piggy" at that time. Without an id the name tells it, as in "Piggy_Hat".
//
// The client property "run_command_once" of the clip keeps the first content.
class ReplaceContentCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // For names that tell no other.
    static constexpr const char* DEFAULT = "default";

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit ReplaceContentCommand(Text idAndLinkage);

    // The package's name in the RaraPakLibrary.
    static void registerPak(Text pakId, Text pakName);
    // The name that it had; both give null for an id without one.
    static Text unregisterPak(Text pakId);
    static Text getPak(Text pakId);
    PROPERTY static Ref<HashMap> PaksById();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _pakId, _contentLinkage;
};

// "@replace_image_with_texture_mask": the one image in the clip becomes a mask that covers where the image is opaque.
class ReplaceImageWithTextureMaskCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
