/*
 * Ties each record class to the word that descriptions use for it, and finds the right class at
 * run time from either side. withKind() goes from an existing object to its class, so that
 * templates such as RecordLayouts::of() get the concrete type. newRecord() goes from a word to a
 * new, empty object. Both walk through the same table, kRecordKinds, so a class that is added
 * there is known to both.
 */
#pragma once

#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/RecordLayouts.h"

// All kinds of records with a layout, and the words for them in package descriptions. Clips are described differently.
template <class Record> struct RecordKind {
    using Type = Record;
    // Compared exactly, including upper and lower case. An empty word means that descriptions
    // can't create the record by name, though withKind() still finds it.
    const char* word;
};

// Words must be unique, since newRecord() takes the first match and would never reach a second
// one. Each class here must have a default constructor and be accepted by the functions that are
// passed to withKind(), because the compiler instantiates both for the whole table.
inline constexpr auto kRecordKinds = std::tuple{
    RecordKind<PakInformation>{""},
    RecordKind<BinaryDataDefinition>{"bytes"},
    // Pictures
    RecordKind<BitmapDataDefinition>{"bitmap"},
    RecordKind<VectorShapeBitmapDefinition>{"shape"},
    RecordKind<AnimatedBitmapDefinition>{"film"},
    RecordKind<ImagePlacement>{"image"},
    RecordKind<ImageSpriteDefinition>{"sprite"},
    RecordKind<ImageClipDefinition>{"imageClip"},
    RecordKind<AtlasDividedImageDefinition>{"dividedImage"},
    RecordKind<RectangleDefinition>{"rectangle"},
    RecordKind<PixelColor>{"pixel"},
    RecordKind<TextureAtlasData>{"atlasPart"},
    RecordKind<TextureAtlasDefinition>{"atlas"},
    RecordKind<RaraGlowFilter>{"glow"},
    RecordKind<RaraDropShadowFilter>{"shadow"},
    // Sounds
    RecordKind<RaraPakSoundDefinition>{"sound"},
    RecordKind<SoundPackageDefinition>{"soundPackage"},
    RecordKind<RaraPakSoundDefinition2>{"variedSound"},
    RecordKind<SoundPlaybackData>{"playback"},
    // Texts
    RecordKind<FontDefinition>{"font"},
    RecordKind<StaticTextDefinition>{"staticText"},
    RecordKind<DynamicTextDefinition>{"text"},
    RecordKind<Cropper>{"letter"},
    RecordKind<OrvixTextFieldDefinition>{"bitmapText"},
    RecordKind<ExternalOrvixTextFieldDefinition>{"externalBitmapText"},
    RecordKind<LocalizedStrings>{"strings"},
    // Clips
    RecordKind<RaraClipPlaceObject>{"place"},
    RecordKind<RaraClipRemoveObject>{"remove"},
    RecordKind<RaraClipLabelName>{"label"},
    RecordKind<RaraClipFrameCommand>{"do"},
    RecordKind<RaraClipShowFrame>{"show"},
    RecordKind<ManagedAtlas>{"managedAtlas"},
    RecordKind<ExternalRaraClipDefinition>{"externalClip"},
    RecordKind<EmbeddedRaraPakDefinition>{"embeddedPackage"},
    RecordKind<SimpleButtonDefinition>{"button"},
    RecordKind<MarqueeElementDefinition>{"marquee"},
    RecordKind<CodeBlockFunction>{"function"},
    RecordKind<OrvixGetterFunction>{"property"},
    // Commands
    RecordKind<GotoFrameCommand>{"GotoFrame"},
    RecordKind<PlayCommand>{"Play"},
    RecordKind<StopCommand>{"Stop"},
    RecordKind<DispatchEventCommand>{"DispatchEvent"},
    RecordKind<RaraClipSharedSignalDispatchCommand>{"DispatchSignal"},
    RecordKind<AddEventListenerCommand>{"AddEventListener"},
    RecordKind<RemoveEventListenerCommand>{"RemoveEventListener"},
    RecordKind<SetVariableCommand>{"SetVariable"},
    RecordKind<InitVariableCommand>{"InitVariable"},
    RecordKind<CallFunctionCommand>{"Call"},
    RecordKind<TerminateCodeBlockCommand>{"Terminate"},
    RecordKind<NoOpCommand>{"NoOp"},
    RecordKind<IfCommandCondition>{"condition"},
    RecordKind<IfCommand>{"If"},
    RecordKind<RunNativeFunctionCommand>{"RunNativeFunction"},
    RecordKind<RunScriptCommand>{"RunScript"},
    RecordKind<TraceCommand>{"Trace"},
    RecordKind<LogCommand>{"Log"},
    RecordKind<LogVarCommand>{"LogVar"},
    RecordKind<PlaySoundCommand>{"PlaySound"},
    RecordKind<StopSoundCommand>{"StopSound"},
    RecordKind<UploadTextureAtlasCommand>{"UploadTextureAtlas"},
    RecordKind<DisposeTextureAtlasCommand>{"DisposeTextureAtlas"},
    RecordKind<VibrationCommand>{"Vibrate"},
    RecordKind<TimelineSleepCommand>{"Sleep"},
    RecordKind<PlaybackSequenceCommand>{"PlaySequence"},
    RecordKind<InitSmartButtonCommand>{"InitSmartButton"},
    RecordKind<CreateEmitterCommand>{"CreateEmitter"},
    RecordKind<ConfigureEmitterCommand>{"ConfigureEmitter"},
    RecordKind<StartEmitterCommand>{"StartEmitter"},
    RecordKind<StopEmitterCommand>{"StopEmitter"},
    RecordKind<PauseEmitterCommand>{"PauseEmitter"},
    RecordKind<ResumeEmitterCommand>{"ResumeEmitter"},
};

// Calls the function with the record, converted to its actual class.
template <class F> void withKind(const Ref<IRaraPakSerializationObject>& record, F&& function)
{
    // The type must match exactly. With a dynamic_cast, an object of a derived class could match
    // the entry of its base class, and the fields that it adds would be lost. The record must not
    // be null.
    auto tryOne = [&]<class T>(RecordKind<T>) {
        auto* object = record.object();
        if (typeid(*object) != typeid(T))
            return false;
        function(static_cast<T&>(*object));
        return true;
    };
    // The fold over || stops at the first kind that matches, so the function is called at most
    // once.
    bool found = std::apply([&](auto... kind) { return (tryOne(kind) || ...); }, kRecordKinds);
    if (!found)
        throw Error("The package writer does not know the record " + record->getPakTagId()->name());
}

// Creates a record of the kind that this word stands for, or returns null if there is no such kind.
inline Ref<IRaraPakSerializationObject> newRecord(std::string_view word)
{
    // Stays null if no kind matches. RecordDescriber::records() relies on this to tell a group
    // line, whose word is just a field's name, from a record.
    Ref<IRaraPakSerializationObject> made;
    auto tryOne = [&]<class T>(RecordKind<T> kind) {
        // Without the test for an empty word, "" would match the entry of PakInformation.
        if (word.empty() || kind.word != word)
            return false;
        made = make<T>();
        return true;
    };
    // The result of the fold isn't needed, because made already tells whether a kind was found.
    std::apply([&](auto... kind) { (void)(tryOne(kind) || ...); }, kRecordKinds);
    return made;
}
