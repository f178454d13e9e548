/*
 * Holds static templates that hand the fields of a record, each with a name, to an Io object,
 * which decides what happens to them. For reading, readLayout() builds a RecordReader on the
 * stream and calls the of() overload for the record, which may pass shared fields to helpers such
 * as head(). RecordReader ignores the names, so only the order of the calls, their types and the
 * since() checks keep it in step with the stored data. One wrong or missing call shifts everything
 * after it. Fields are passed by reference, so an Io can either fill them or take their values.
 */
#pragma once

#include "starpak/definition/BinaryDataDefinition.h"
#include "starpak/definition/PakInformation.h"
#include "starpak/definition/RecordFields.h"
#include "starpak/definition/filters/RaraPakFilter.h"
#include "starpak/definition/images/ImageDefinitions.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/definition/sound/RaraPakSoundDefinition.h"
#include "starpak/definition/sound/SoundPackageDefinition.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starclip/commands/EmitterCommands.h"
#include "starpak/definition/starclip/commands/EventCommands.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/definition/starclip/commands/GotoFrameCommand.h"
#include "starpak/definition/starclip/commands/LogCommands.h"
#include "starpak/definition/starclip/commands/MediaCommands.h"
#include "starpak/definition/starclip/commands/SetVariableCommand.h"
#include "starpak/definition/starclip/commands/TimelineCommands.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/TextDefinitions.h"

// The layout of every record in a package: its fields, in the order in which they are stored. RecordReader uses these
// functions to read packages. The package writer (tools/starpak) uses them to write packages, and to read a record's
// fields from a text description.
//
// An int takes four bytes, a bool one and a double eight. A text begins with its length, and a list with the number of
// its items. An enumeration is stored as the ordinal of the constant, so new constants must be added at the end. A
// Value begins with the ordinal of its OrvixVariableType. Fields that are stored in another way use a type from
// RecordFields.h. The layouts of scripts are in starscript/ScriptLayouts.h.
struct RecordLayouts {
    // Starts a record that has an id and an optional text that is dropped. The text must still be
    // consumed, or the next field would be read from its flag. The id goes through a local
    // variable because the record offers it through a getter and a setter: an Io that writes finds
    // the current id there, and one that reads replaces it before setDefinitionId() is called.
    template <class Io> static void head(Io& io, MediaDefinition& r)
    {
        int id = r.definitionId();
        Text unused;
        io("id", id);
        io("", fields::optional(unused));
        r.setDefinitionId(id);
    }
    // The stored form is the same as in the overload for MediaDefinition, but here the text is
    // kept as the linkage name. The compiler selects between the two by the type of the record. If
    // the flag is not set, the linkage name becomes a default Text.
    template <class Io> static void head(Io& io, ExportedDefinition& r)
    {
        int id = r.definitionId();
        Text linkageName = r.linkageName();
        io("id", id);
        io("as", fields::optional(linkageName));
        r.setDefinitionId(id);
        r.setLinkageName(linkageName);
    }
    // Starts records whose id is not followed by the optional text of head(), or that handle that
    // text themselves. SoundPackageDefinition passes its own linkageName next, while
    // LocalizedStrings goes straight on to its translations, where head() would consume a flag
    // that was not stored.
    template <class Io> static void idOnly(Io& io, MediaDefinition& r)
    {
        int id = r.definitionId();
        io("id", id);
        r.setDefinitionId(id);
    }

    template <class Io> static void of(Io& io, PakInformation& r)
    {
        // Both branches handle the same two fields, in opposite orders. Versions are compared as
        // single numbers: 4.9.9 becomes 4009009, which is below 5000000, so the name comes first.
        if (io.since(5)) {
            io("publishId", r.publishId);
            io("name", r.name);
        } else {
            io("name", r.name);
            io("publishId", r.publishId);
        }
        // Below version 7 nothing is assigned, so both fields keep the values that the record had
        // before.
        if (io.since(7)) {
            io("compressed", r.compressed);
            // The wrapper makes the reader take a single byte. A plain Ref to an enumeration with
            // ordinals is read with readInt() instead, which would consume too much here.
            io("compression", fields::byteCode(r.targetCompression));
        }
    }
    template <class Io> static void of(Io& io, BinaryDataDefinition& r)
    {
        head(io, r);
        // Uses a local variable for the same reason as head(): the record offers its bytes through
        // a getter and a setter.
        Ref<Bytes> bytes = r.bytes();
        io("bytes", bytes);
        r.setBytes(bytes);
    }

    // ---- Pictures ----

    template <class Io> static void of(Io& io, BitmapDataDefinition& r) { head(io, r); }
    template <class Io> static void of(Io& io, VectorShapeBitmapDefinition& r) { head(io, r); }
    template <class Io> static void of(Io& io, AnimatedBitmapDefinition& r)
    {
        head(io, r);
        io("bitmaps", r.bitmapIds);
        io("matrix", r.bitmapMatrix);
    }
    template <class Io> static void of(Io& io, ImagePlacement& r)
    {
        io("bitmap", r.bitmapId);
        io("matrix", r.bitmapMatrix);
    }
    template <class Io> static void of(Io& io, ImageSpriteDefinition& r)
    {
        head(io, r);
        io("images", r.imagePlacements);
    }
    template <class Io> static void of(Io& io, ImageClipDefinition& r)
    {
        head(io, r);
        io("bitmap", r.bitmapDefinitionId);
    }
    template <class Io> static void of(Io& io, AtlasDividedImageDefinition& r)
    {
        head(io, r);
        io("bitmap", r.bitmapId);
        io("matrix", r.bitmapMatrix);
    }
    template <class Io> static void of(Io& io, RectangleDefinition& r)
    {
        head(io, r);
        // A stored 250 stands for 12.5 pixels. The fraction is kept because these fields are
        // doubles, unlike the font size in outlineText().
        io("x", fields::Twips{r.x});
        io("y", fields::Twips{r.y});
        io("width", fields::Twips{r.width});
        io("height", fields::Twips{r.height});
        io("color", fields::optional(r._color));
    }
    template <class Io> static void of(Io& io, PixelColor& r)
    {
        io("x", r.x);
        io("y", r.y);
        io("color", r.color);
    }
    template <class Io> static void of(Io& io, TextureAtlasData& r)
    {
        io("xml", r.xml);
        io("bytes", r.binaryDefinitionId);
        // An older package does not store an empty list here but nothing at all, so reading one
        // would consume data that belongs to whatever follows.
        if (io.since(6))
            io("pixels", r.pixelColors);
    }
    template <class Io> static void of(Io& io, TextureAtlasDefinition& r)
    {
        head(io, r);
        io("name", r.name);
        io("expected", r.expectedImageFormat);
        io("format", r.imageFormat);
        io("quality", r.imageQuality);
        io("lazy", r.lazy);
        io("platforms", r.ctexSupportedPlatforms);
        io("parts", r.textureAtlasDatas);
        // Two cases look alike but differ in the data: from version 14 on, a missing value still
        // takes up its flag, while an older package does not even have the flag.
        if (io.since(14))
            io("flavour", fields::optional(r.ctexType));
    }
    template <class Io> static void of(Io& io, RaraGlowFilter& r) { filter(io, r); }
    template <class Io> static void of(Io& io, RaraDropShadowFilter& r)
    {
        filter(io, r);
        io("distance", r.distance);
        // In degrees. RaraDropShadowFilter::toHostFilter() converts it to radians.
        io("angle", r.angle);
    }
    // The common start of both filter layouts. RaraDropShadowFilter stores its own fields after
    // these, so a field added here would also move distance and angle, and would need a since()
    // check to keep older packages readable.
    template <class Io> static void filter(Io& io, RaraPakFilter& r)
    {
        io("color", r.color);
        io("alpha", r.alpha);
        io("blur", r.blur);
        io("strength", r.strength);
    }

    // ---- Sounds ----

    template <class Io> static void of(Io& io, RaraPakSoundDefinition& r)
    {
        head(io, r);
        // No fallback is given, so a missing start time becomes the default value of the field's
        // type. The same holds for the other calls of optional() with one argument.
        io("start", fields::optional(r.startTime));
        io("bytes", r.binaryDefinitionId);
    }
    template <class Io> static void of(Io& io, SoundPackageDefinition& r)
    {
        idOnly(io, r);
        io("name", fields::optional(r.linkageName));
        io("sounds", r.soundDefinitions);
    }
    template <class Io> static void of(Io& io, RaraPakSoundDefinition2& r)
    {
        head(io, r);
        io("method", r.playbackMethod);
        io("playbacks", r.playbacks);
    }
    template <class Io> static void of(Io& io, SoundPlaybackData& r)
    {
        io("bytes", r.binaryDefinitionId);
        io("volume", r.volume);
    }

    // ---- Texts ----

    template <class Io> static void of(Io& io, FontDefinition& r)
    {
        head(io, r);
        io("name", r.name);
    }
    template <class Io> static void of(Io& io, StaticTextDefinition& r)
    {
        head(io, r);
        outlineText(io, r);
    }
    template <class Io> static void of(Io& io, DynamicTextDefinition& r)
    {
        head(io, r);
        outlineText(io, r);
        // The position in this list is the stored number: 0 is left, 1 is right and 2 is center.
        // Any other number, such as 5, gives left. Reordering the words would change the meaning
        // of existing packages, so a new word belongs at the end.
        io("align", fields::Word{r.align, {"left", "right", "center"}});
        io("input", r.input);
    }
    // Static and dynamic texts both store these fields right after the head. DynamicTextDefinition
    // goes on with its alignment, so a change here affects both records.
    template <class Io> static void outlineText(Io& io, OutlineTextDefinition& r)
    {
        io("text", r.initialText);
        io("font", r.fontId);
        io("box", r.bounds);
        io("color", r.textColor);
        // Dividing by 20 as integers drops the fraction: a stored 250 gives 12, just as 240 does.
        io("size", fields::WholeTwips{r.fontSize});
    }
    template <class Io> static void of(Io& io, Cropper& r)
    {
        io("code", r.code);
        io("box", r.bounds);
        io("name", r.name);
    }
    template <class Io> static void of(Io& io, OrvixTextFieldDefinition& r)
    {
        head(io, r);
        io("box", r.bounds);
        io("bitmap", r.bitmapId);
        io("spacing", r.charSpacing);
        io("align", r.hAlign);
        io("valign", r.vAlign);
        io("coin", r.coinPosition);
        io("coinX", r.coinOffsetX);
        io("coinY", r.coinOffsetY);
        io("letters", r.croppers);
        // The third part of the version matters here: 8.0.0 becomes 8000000 and lacks the field,
        // while 8.0.1 becomes 8000001 and has it.
        if (io.since(8, 0, 1))
            io("multiline", r.multilineAtlas);
    }
    template <class Io> static void of(Io& io, ExternalOrvixTextFieldDefinition& r)
    {
        idOnly(io, r);
        io("name", fields::optional(r.linkageName));
        io("font", fields::optional(r.externalId));
        io("package", fields::optional(r.recordedResourcePath));
        io("from", fields::optional(r.recordedLinkageName));
        io("box", r.bounds);
        // A missing spacing becomes this constant and not the default value of the type, so code
        // that uses the spacing has to check for it.
        io("spacing", fields::optional(r.charSpacing, ExternalOrvixTextFieldDefinition::MISSING_CHAR_SPACING));
        // Each alignment has a flag here, while OrvixTextFieldDefinition stores both without one.
        // The two layouts are not interchangeable.
        io("align", fields::optional(r.hAlign));
        io("valign", fields::optional(r.vAlign));
    }
    template <class Io> static void of(Io& io, LocalizedStrings& r)
    {
        idOnly(io, r);
        // The record itself is passed, because the reader hands each translation to its
        // addEntry(). It removes nothing first, so entries that are already in the record are not
        // cleared.
        io("strings", fields::Translations{r});
    }

    // ---- Clips ----

    // The fields of a clip that are stored before its timeline. The timeline consists of the number of its records, and
    // the records.
    template <class Io, class Properties>
    static void beforeTimeline(Io& io, RaraClipDefinition& r, Properties& properties)
    {
        // The caller has to pass the whole timeline through io between this function and
        // afterTimeline(), because the fields there come after the last timeline record.
        head(io, r);
        io("functions", fields::optional(r.orvixFunctions));
        // The caller supplies this object, and its type is a template parameter, so different
        // callers can use different representations of the properties.
        io("properties", fields::optional(properties));
    }
    // What follows the timeline depends on the version: nothing below 8, the localized flag alone
    // from 8 up to but not including 10, and from 10 on also the initial frame and the managed
    // atlas.
    template <class Io> static void afterTimeline(Io& io, RaraClipDefinition& r)
    {
        if (io.since(8))
            io("localized", r.isLocalized);
        if (io.since(10)) {
            // -1 keeps a missing frame apart from a stored 0.
            io("initial", fields::optional(r.initialFrame, -1));
            io("atlas", fields::optional(r.managedAtlas));
        }
    }
    template <class Io> static void of(Io& io, RaraClipPlaceObject& r)
    {
        io("depth", r.depth);
        // A missing object gives -1, so code that looks up the definition has to test for it
        // first.
        io("object", fields::optional(r.objectDefinitionId, -1));
        io("name", fields::optional(r.instanceName));
        // A stored 500 gives 0.5. A missing value gives -1 and not full opacity, so it must be
        // told apart before it is used in a calculation.
        io("alpha", fields::Thousandths{r.alpha});
        io("blend", fields::BlendMode{r.blendMode});
        io("masks", fields::optional(r.clipDepth, -1));
        io("matrix", r.matrix);
        // Fields that came with later versions are at the end. In version 8 the record ends after
        // the key, and from version 9 on the filters follow it. A further field has to go after
        // these, behind its own since() check.
        if (io.since(8))
            io("key", fields::optional(r.localizationKey));
        if (io.since(9))
            io("filters", fields::optional(r.filters));
    }
    template <class Io> static void of(Io& io, RaraClipRemoveObject& r) { io("depth", r.depth); }
    template <class Io> static void of(Io& io, RaraClipLabelName& r) { io("label", r.label); }
    template <class Io> static void of(Io& io, RaraClipFrameCommand& r) { io("command", r.command); }
    template <class Io> static void of(Io& io, ManagedAtlas& r)
    {
        io("name", r.atlasName);
        io("disposeFrame", fields::optional(r.disposeFrameNumber, -1));
        io("disposeOffStage", r.disposeOffStage);
    }
    template <class Io> static void of(Io& io, ExternalRaraClipDefinition& r)
    {
        idOnly(io, r);
        io("name", fields::optional(r.linkageName));
        io("package", r.resourcePath);
        io("from", r.externalLinkageName);
    }
    template <class Io> static void of(Io& io, EmbeddedRaraPakDefinition& r)
    {
        idOnly(io, r);
        io("name", r.name);
        io("bytes", r.binaryDataDefinitionId);
    }
    template <class Io> static void of(Io& io, SimpleButtonDefinition& r)
    {
        head(io, r);
        io("up", r.up);
        io("over", r.over);
        io("down", r.down);
        io("hitTest", r.hitTest);
    }
    template <class Io> static void of(Io& io, MarqueeElementDefinition& r)
    {
        head(io, r);
        io("object", r.scrolledObjectDefinitionId);
        // With -1 for a missing speed or pause, a stored 0 remains a value of its own.
        io("speed", fields::optional(r.pixelsPerSecond, -1));
        io("pause", fields::optional(r.stopDurationMillis, -1));
    }

    // ---- Commands ----

    template <class Io> static void of(Io& io, GotoFrameCommand& r)
    {
        // Each of these four fields has its own flag, so the layout allows any combination of
        // them, and an absent one still takes up its flag. The play field has no flag and is
        // always stored.
        io("frame", fields::optional(r.frameNumber));
        io("label", fields::optional(r.frameLabel));
        io("variable", fields::optional(r.varName));
        io("path", fields::optional(r.callersPath));
        io("play", r.play);
    }
    template <class Io> static void of(Io& io, PlayCommand& r) { io("path", fields::optional(r.callersPath)); }
    template <class Io> static void of(Io& io, StopCommand& r) { io("path", fields::optional(r.callersPath)); }
    template <class Io> static void of(Io& io, DispatchEventCommand& r) { io("event", r.eventName); }
    template <class Io> static void of(Io& io, RaraClipSharedSignalDispatchCommand& r) { io("signal", r.eventName); }
    template <class Io> static void of(Io& io, AddEventListenerCommand& r)
    {
        io("event", r.eventName);
        io("function", r.function);
    }
    template <class Io> static void of(Io& io, RemoveEventListenerCommand& r)
    {
        io("event", r.eventName);
        io("function", r.function);
    }
    template <class Io> static void of(Io& io, SetVariableCommand& r)
    {
        io("path", r.path);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, InitVariableCommand& r)
    {
        io("variable", r.variable);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, CodeBlockFunction& r)
    {
        io("name", r.functionName);
        io("commands", r.commands);
    }
    template <class Io> static void of(Io& io, OrvixGetterFunction& r)
    {
        io("name", r.name);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, CallFunctionCommand& r) { io("path", r.path); }
    template <class Io> static void of(Io& io, IfCommandCondition& r)
    {
        io("path", r.path);
        io("is", r.comparison);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, IfCommand& r)
    {
        // Neither branch has a flag, so both are always stored after the conditions, even when one
        // of them has nothing to do.
        io("conditions", r.conditions);
        io("then", r.commands);
        io("else", r.otherwise);
    }
    template <class Io> static void of(Io& io, RunNativeFunctionCommand& r)
    {
        io("path", r.path);
        io("arguments", r.arguments);
    }
    template <class Io> static void of(Io& io, RunScriptCommand& r)
    {
        io("class", r.className);
        io("function", r.function);
    }
    template <class Io> static void of(Io& io, TraceCommand& r) { io("text", r.text); }
    template <class Io> static void of(Io& io, LogCommand& r)
    {
        io("text", r.text);
        // Index 2 gives warn, and an unknown index such as 9 gives info. As with the alignment of
        // dynamic texts, the order of the words is part of the format.
        io("level", fields::Word{r.level, {"info", "debug", "warn", "error"}});
    }
    template <class Io> static void of(Io& io, LogVarCommand& r) { io("path", r.path); }
    template <class Io> static void of(Io& io, PlaySoundCommand& r)
    {
        io("sound", r.linkageName);
        io("volume", r.volume);
        io("loops", r.loops);
    }
    template <class Io> static void of(Io& io, StopSoundCommand& r)
    {
        io("sound", r.linkageName);
        io("fadeOut", r.fadeOut);
    }
    template <class Io> static void of(Io& io, UploadTextureAtlasCommand& r) { io("atlas", r.atlasName); }
    template <class Io> static void of(Io& io, DisposeTextureAtlasCommand& r) { io("atlas", r.atlasName); }
    template <class Io> static void of(Io& io, VibrationCommand& r) { io("milliseconds", r.milliseconds); }
    template <class Io> static void of(Io& io, TimelineSleepCommand& r) { io("milliseconds", r.milliseconds); }
    template <class Io> static void of(Io& io, PlaybackSequenceCommand& r)
    {
        io("labels", r.frameLabels);
        io("loops", r.loops);
    }
    template <class Io> static void of(Io& io, InitSmartButtonCommand& r) { io("name", r.instanceName); }
    template <class Io> static void of(Io& io, CreateEmitterCommand& r)
    {
        io("emitter", r.emitter);
        io("picture", r.linkageName);
        io("x", r.x);
        io("y", r.y);
    }
    template <class Io> static void of(Io& io, ConfigureEmitterCommand& r)
    {
        // None of these settings is optional, so the command carries a complete set and cannot
        // leave a setting out to keep its current value.
        io("emitter", r.emitter);
        io("rate", r.particlesPerSecond);
        io("lifetime", r.lifetime);
        io("speed", r.speed);
        io("angle", r.angle);
        io("spread", r.spread);
        io("gravity", r.gravity);
    }
    template <class Io> static void of(Io& io, StartEmitterCommand& r) { io("emitter", r.emitter); }
    template <class Io> static void of(Io& io, StopEmitterCommand& r) { io("emitter", r.emitter); }
    template <class Io> static void of(Io& io, PauseEmitterCommand& r) { io("emitter", r.emitter); }
    template <class Io> static void of(Io& io, ResumeEmitterCommand& r) { io("emitter", r.emitter); }
    // The layouts of records without any fields.
    template <class Io> static void of(Io&, RaraClipShowFrame&) {}
    // RecordLayouts.cpp defines only the tags of these types and of RaraClipShowFrame, so it does
    // not call their overloads. They let an Io handle such records like all others, without a
    // special case.
    template <class Io> static void of(Io&, NoOpCommand&) {}
    template <class Io> static void of(Io&, TerminateCodeBlockCommand&) {}
};

// Reads one record from the current position of the stream, which must not be null and must
// already have its version, since RecordReader copies it when it is built. Nothing is rolled back
// on failure: if an enumeration code is out of range, the RangeError leaves the earlier fields
// assigned and the stream in the middle of the record.
template <class Record> void readLayout(const Ref<RaraPakInputStream>& stream, Record& record)
{
    RecordReader reader(*stream);
    // The overload is chosen by the static type of the record. A type without a layout does not
    // compile, unless it derives from a record that has one: then the layout of the base is used
    // without a warning, and the fields that the derived type adds are not read.
    RecordLayouts::of(reader, record);
}
