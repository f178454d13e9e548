/*
 * Generates, through macros, the member functions that tie each record class to its tag and, where
 * needed, to its media type and its layout. Reading goes from readFromStream() to readLayout(),
 * which picks the RecordLayouts::of() overload for the class and stores the fields into the object
 * itself. KIND gives the tag alone, RECORD adds the reading, MEDIA gives the media type, and
 * DEFINITION joins the last two. A class must declare the members that its entry defines, and
 * defining a member twice breaks the build. The order of the entries has no effect on the format.
 */
#include "starpak/definition/RecordLayouts.h"

#include "starpak/definition/RaraPakMediaType.h"
#include "starpak/definition/RaraPakTagId.h"

// Defines the type of each record and how it is read. Records that need their own readFromStream() are in other files.

#define KIND(Record, tag)                                                                                              \
    Ref<RaraPakTagId> Record::getPakTagId() { return RaraPakTagId::tag; }
// Here *this has the type Record, so the layout is chosen at compile time for the class named in
// the entry, even if the object belongs to a class derived from it. A derived class that adds
// stored fields therefore needs its own entry and its own overload of RecordLayouts::of().
#define RECORD(Record, tag)                                                                                            \
    KIND(Record, tag)                                                                                                  \
    void Record::readFromStream(Ref<RaraPakInputStream> stream) { readLayout(stream, *this); }
// The name is looked up inside RaraPakMediaType, so the Rectangle in an entry is a media type and
// not the Rectangle that layouts read. Used next to KIND, as for SoundPackageDefinition, it adds a
// media type without defining readFromStream().
#define MEDIA(Record, media)                                                                                           \
    Ref<RaraPakMediaType> Record::mediaType() const { return RaraPakMediaType::media; }
// For BinaryDataDefinition this yields getPakTagId(), readFromStream() and mediaType().
#define DEFINITION(Record, tag, media) RECORD(Record, tag) MEDIA(Record, media)

// The tag does not always follow the class name: AtlasDividedImageDefinition has
// Tag_SwitchingImage, and RaraPakSoundDefinition2 has Tag_SoundDefinition2. A new record that uses
// RECORD or DEFINITION also needs a layout in RecordLayouts.h, or this file does not compile.
RECORD(PakInformation, Tag_PakInformation)
DEFINITION(BinaryDataDefinition, Tag_BinaryDataDefinition, BinaryData)

DEFINITION(BitmapDataDefinition, Tag_BitmapDataDefinition, BitmapData)
DEFINITION(VectorShapeBitmapDefinition, Tag_VectorShapeBitmapDefinition, VectorShapeBitmap)
DEFINITION(AnimatedBitmapDefinition, Tag_AnimatedBitmapDefinition, AnimatedBitmap)
RECORD(ImagePlacement, Tag_ImagePlacement)
DEFINITION(ImageSpriteDefinition, Tag_ImageSpriteDefinition, ImageSprite)
DEFINITION(ImageClipDefinition, Tag_ImageClipDefinition, ImageClip)
DEFINITION(AtlasDividedImageDefinition, Tag_SwitchingImage, SwitchingImage)
DEFINITION(RectangleDefinition, Tag_RectangleDefinition, Rectangle)
RECORD(PixelColor, Tag_PixelColor)
KIND(TextureAtlasData, Tag_TextureAtlasData)
DEFINITION(TextureAtlasDefinition, Tag_TextureAtlasDefinition, TextureAtlas)
RECORD(RaraGlowFilter, Tag_RaraGlowFilter)
RECORD(RaraDropShadowFilter, Tag_RaraDropShadowFilter)

DEFINITION(RaraPakSoundDefinition, Tag_SoundDefinition, Sound)
KIND(SoundPackageDefinition, Tag_SoundPackageDefinition)
MEDIA(SoundPackageDefinition, SoundPackage)
KIND(RaraPakSoundDefinition2, Tag_SoundDefinition2)
MEDIA(RaraPakSoundDefinition2, SoundDefinition2)
RECORD(SoundPlaybackData, Tag_SoundPlaybackData)

DEFINITION(FontDefinition, Tag_FontDefinition, Font)
DEFINITION(StaticTextDefinition, Tag_StaticTextDefinition, StaticTextField)
DEFINITION(DynamicTextDefinition, Tag_DynamicTextDefinition, DynamicTextField)
RECORD(Cropper, Tag_Cropper)
DEFINITION(OrvixTextFieldDefinition, Tag_OrvixTextFieldDefinition, OrvixTextField)
DEFINITION(ExternalOrvixTextFieldDefinition, Tag_ExternalOrvixTextField, ExternalOrvixTextField)
DEFINITION(LocalizedStrings, Tag_LocalizedStrings, LocalizedStrings)

KIND(RaraClipDefinition, Tag_RaraClipDefinition)
MEDIA(RaraClipDefinition, RaraClip)
KIND(RaraClipPlaceObject, Tag_RaraClipPlaceObject)
RECORD(RaraClipRemoveObject, Tag_RaraClipRemoveObject)
RECORD(RaraClipLabelName, Tag_RaraClipLabelName)
RECORD(RaraClipFrameCommand, Tag_RaraClipFrameCommand)
KIND(RaraClipShowFrame, Tag_RaraClipShowFrame)
RECORD(ManagedAtlas, Tag_ManagedAtlas)
DEFINITION(ExternalRaraClipDefinition, Tag_ExternalRaraClip, ExternalRaraClip)
DEFINITION(EmbeddedRaraPakDefinition, Tag_EmbeddedRaraPak, EmbeddedRaraPak)
DEFINITION(SimpleButtonDefinition, Tag_SimpleButtonDefinition, SimpleButton)
DEFINITION(MarqueeElementDefinition, Tag_MarqueeElement, MarqueeElement)

KIND(GotoFrameCommand, Tag_GotoFrameCommand)
RECORD(PlayCommand, Tag_PlayCommand)
RECORD(StopCommand, Tag_StopCommand)
RECORD(DispatchEventCommand, Tag_DispatchEventCommand)
RECORD(RaraClipSharedSignalDispatchCommand, Tag_RaraClipSharedSignalDispatchCommand)
RECORD(AddEventListenerCommand, Tag_AddEventListenerCommand)
RECORD(RemoveEventListenerCommand, Tag_RemoveEventListenerCommand)
RECORD(SetVariableCommand, Tag_SetVariableCommand)
RECORD(InitVariableCommand, Tag_InitVariableCommand)
RECORD(CodeBlockFunction, Tag_CodeBlockFunction)
RECORD(OrvixGetterFunction, Tag_OrvixGetterFunction)
RECORD(CallFunctionCommand, Tag_CallFunctionCommand)
KIND(TerminateCodeBlockCommand, Tag_TerminateCodeBlockCommand)
KIND(NoOpCommand, Tag_NoOpCommand)
RECORD(IfCommandCondition, Tag_IfCommandCondition)
RECORD(IfCommand, Tag_IfCommand)
RECORD(RunNativeFunctionCommand, Tag_RunNativeFunctionCommand)
RECORD(RunScriptCommand, Tag_RunScriptCommand)
RECORD(TraceCommand, Tag_TraceCommand)
RECORD(LogCommand, Tag_LogCommand)
RECORD(LogVarCommand, Tag_LogVarCommand)
RECORD(PlaySoundCommand, Tag_PlaySoundCommand)
RECORD(StopSoundCommand, Tag_StopSoundCommand)
RECORD(UploadTextureAtlasCommand, Tag_UploadTextureAtlasCommand)
RECORD(DisposeTextureAtlasCommand, Tag_DisposeTextureAtlasCommand)
RECORD(VibrationCommand, Tag_VibrationCommand)
RECORD(TimelineSleepCommand, Tag_TimelineSleepCommand)
RECORD(PlaybackSequenceCommand, Tag_PlaybackSequenceCommand)
RECORD(InitSmartButtonCommand, Tag_InitSmartButtonCommand)
RECORD(CreateEmitterCommand, Tag_CreateEmitterCommand)
RECORD(ConfigureEmitterCommand, Tag_ConfigureEmitterCommand)
RECORD(StartEmitterCommand, Tag_StartEmitterCommand)
RECORD(StopEmitterCommand, Tag_StopEmitterCommand)
RECORD(PauseEmitterCommand, Tag_PauseEmitterCommand)
RECORD(ResumeEmitterCommand, Tag_ResumeEmitterCommand)
