#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// The kinds of records in a package. Package files store the id of the kind.
class RaraPakTagId : public Enum {
    CLASS()
public:
    // The kinds of records, in the same order as in the table in RaraPakTagId.cpp.
    static Constant<RaraPakTagId> Tag_BinaryDataDefinition, Tag_BitmapDataDefinition, Tag_CallFunctionCommand,
        Tag_CodeBlockFunction, Tag_ConfigureEmitterCommand, Tag_CreateEmitterCommand, Tag_Cropper,
        Tag_DispatchEventCommand, Tag_DynamicTextDefinition, Tag_FontDefinition, Tag_GotoFrameCommand, Tag_IfCommand,
        Tag_IfCommandCondition, Tag_AnimatedBitmapDefinition, Tag_ImagePlacement, Tag_ImageSpriteDefinition,
        Tag_LogCommand, Tag_LogVarCommand, Tag_PauseEmitterCommand, Tag_PlayCommand, Tag_PlaySoundCommand,
        Tag_RectangleDefinition, Tag_ResumeEmitterCommand, Tag_SetVariableCommand, Tag_SimpleButtonDefinition,
        Tag_OrvixCommand, Tag_OrvixTextFieldDefinition, Tag_SoundDefinition, Tag_RaraClipDefinition,
        Tag_RaraClipLabelName, Tag_RaraClipPlaceObject, Tag_RaraClipRemoveObject, Tag_RaraClipShowFrame,
        Tag_RaraClipFrameCommand, Tag_RaraPak, Tag_StaticTextDefinition, Tag_TextureAtlasData,
        Tag_RaraClipFrameFunction, Tag_RaraClipSharedSignalDispatchCommand, Tag_TraceCommand,
        Tag_TextureAtlasDefinition, Tag_OrvixGetterFunction, Tag_VectorShapeBitmapDefinition, Tag_StartEmitterCommand,
        Tag_StopEmitterCommand, Tag_StopCommand, Tag_PakInformation, Tag_DisposeTextureAtlasCommand,
        Tag_UploadTextureAtlasCommand, Tag_PixelColor, Tag_RunScriptCommand, Tag_TimelineSleepCommand,
        Tag_AddEventListenerCommand, Tag_RemoveEventListenerCommand, Tag_StopSoundCommand,
        Tag_TerminateCodeBlockCommand, Tag_InitVariableCommand, Tag_SoundPlaybackData, Tag_PlaybackSequenceCommand,
        Tag_NoOpCommand, Tag_RunNativeFunctionCommand, Tag_LocalizedStrings, Tag_ExternalRaraClip,
        Tag_ExternalOrvixTextField, Tag_MarqueeElement, Tag_InitSmartButtonCommand, Tag_EmbeddedRaraPak,
        Tag_RaraGlowFilter, Tag_RaraDropShadowFilter, Tag_ManagedAtlas, Tag_VibrationCommand,
        Tag_SoundPackageDefinition, Tag_SoundDefinition2, Tag_ImageClipDefinition, Tag_SwitchingImage,
        // The kinds of records that scripts consist of.
        Tag_SvmClass, Tag_SvmField, Tag_SvmFunction, Tag_VarChainExpression, Tag_ConstructorElement, Tag_VarElement,
        Tag_AssociativeGetElement, Tag_InvocationElement, Tag_BooleanExpression, Tag_ComputationalExpression,
        Tag_DoubleExpression, Tag_NaNExpression, Tag_IntegerExpression, Tag_StringExpression, Tag_AddCommand,
        Tag_EvaluateExpressionCommand, Tag_DeleteCommand, Tag_ForLoopCommand, Tag_SvmIfCommand, Tag_SetCommand,
        Tag_WhileLoopCommand, Tag_ReturnCommand, Tag_BreakCommand, Tag_NullExpression, Tag_ThisDirective,
        Tag_GlobalDefinitionElement, Tag_DynamicObjectExpression, Tag_ArrayExpression, Tag_TryCommand,
        Tag_ForEachCommand, Tag_BinaryExpression, Tag_ConditionalExpression, Tag_DefineFunctionCommand,
        Tag_InnerFunctionExpression, Tag_ThrowCommand, Tag_SwitchCommand, Tag_SwitchCase, Tag_VarExpression,
        Tag_InvocationExpression, Tag_AssociationExpression, Tag_InstantiationExpression, Tag_UnaryExpression,
        Tag_PostfixExpression, Tag_DoWhileCommand, Tag_ContinueCommand, Tag_CastExpression, Tag_VectorInitExpression,
        Tag_StaticInitializer, Tag_InstanceOfExpression, Tag_ClassExpression, Tag_SuperLookupExpression,
        Tag_VarInitCommand, Tag_SuperConstructorCommand, Tag_FunctionParameter, Tag_AssignmentCommand,
        Tag_AssociationExpressionString, Tag_AssociationExpressionInteger;

    // The id that stands for a record in the package's constant pool, where records are stored only once.
    static constexpr int POOL_REFERENCE = 9999;

    // Returns the kind of record with this id, or null if the id is unknown. Unknown records are skipped.
    static Ref<RaraPakTagId> fromCode(int tagId);

    PROPERTY int id() const;
    PROPERTY Text name() const;
    // Returns the class of the objects into which records of this kind are read, or null if there is none.
    PROPERTY Ref<Class> clazz() const;
    // Returns the object that all records of this kind are read into, one after the other. Only the records of a clip's
    // timeline share an object, for all others it is null.
    PROPERTY Ref<IRaraPakSerializationObject> singleton() const;
    UNLISTED Ref<IRaraPakSerializationObject> newReader() const;
    // Returns whether records of this kind have an id, by which other records of the package refer to them.
    UNLISTED bool isMediaDefinition() const;

    Text toString() const override { return name(); }

private:
    mutable Ref<IRaraPakSerializationObject> _singleton;
};
