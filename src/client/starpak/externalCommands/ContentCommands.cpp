/*
 * Replaces what a clip shows, either by a clip from a registered package or by a mask made from
 * its image. Labels are split when the command is created, but the package id is looked up at each
 * invocation. So a package must be registered before the command runs, not before the label is
 * read.
 */
#include "starpak/externalCommands/ContentCommands.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/HashMap.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/ui/Images.h"

// ---- Another clip ----

Ref<HashMap> ReplaceContentCommand::PaksById()
{
    static auto& paks = *new Ref(make<HashMap>()->clearOnApplicationRestart());
    return paks;
}

void ReplaceContentCommand::registerPak(Text pakId, Text pakName) { PaksById()->put(pakId, pakName); }
Text ReplaceContentCommand::unregisterPak(Text pakId) { return PaksById()->remove(pakId).to<Text>(); }
Text ReplaceContentCommand::getPak(Text pakId) { return PaksById()->getValue(pakId).to<Text>(); }

static Text pakIdOf(const Text& linkage)
{
    if (linkage.startsWith("Mirtaz_Chapter"))
        return "Chapter";
    return linkage.startsWith("Piggy_") ? "Piggy" : ReplaceContentCommand::DEFAULT;
}

Ref<OrvixCommand> ReplaceContentCommand::fromFrameLabel(Text label)
{
    Text idAndLinkage = LabelPieces(label)[1];
    if (!idAndLinkage)
        return make<NoOpCommand>();
    return make<ReplaceContentCommand>(idAndLinkage);
}

ReplaceContentCommand::ReplaceContentCommand(Text idAndLinkage)
{
    // "Piggy:com.orvanta.piggy.Hat" is split at 5. Without a colon the index is -1, so
    // substring(0) keeps the whole text: "Piggy_Hat" stays the linkage, and its id becomes
    // "Piggy".
    int colon = idAndLinkage.indexOf(":");
    _contentLinkage = idAndLinkage.substring(colon + 1).trim();
    _pakId = colon < 0 ? pakIdOf(_contentLinkage) : idAndLinkage.substring(0, colon).trim();
}

void ReplaceContentCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The property is tested first, so that a clip without it isn't marked and gets new content at
    // every invocation.
    if (clip->getClientProperty("run_command_once").toBoolean() && installed(clip, "ReplaceContentCommand"))
        return;
    clip->stop();
    Text pakName = getPak(_pakId);
    if (pakName.isNull())
        throw Error("No RaraPak registered under pak id '" + _pakId + "'");
    auto pak = RaraPakLibrary::getLibrary(pakName);
    if (!pak)
        throw Error("The RaraPak " + pakName + " of pak id '" + _pakId + "' is not loaded");
    // Created before the old children are removed, so that they stay if this throws.
    auto content = pak->createRaraClipInstance(_contentLinkage);
    clip->removeAll();
    clip->addChild(content);
}

// ---- A mask ----

static Ref<Texture> textureOf(const Ref<DisplayObject>& object)
{
    // Only the first texture of a sprite shapes the mask.
    if (auto sprite = as<ImageSprite>(object))
        return sprite->getFirstTexture();
    auto image = as<Image>(object);
    return image ? image->texture() : nullptr;
}

void ReplaceImageWithTextureMaskCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (clip->numChildren() != 1)
        return;
    auto image = clip->getChildAt(0);
    auto texture = textureOf(image);
    if (!texture)
        return;
    GuiUtils::addChildAtLocation(clip, make<TextureMask>(texture), GuiUtils::location(image));
    clip->removeChild(image);
}
