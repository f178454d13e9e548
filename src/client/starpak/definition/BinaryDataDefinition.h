#pragma once

#include "platform/sound/Sound.h"
#include "starpak/definition/MediaDefinition.h"

// The bytes of a picture, a sound or an embedded package, to which other definitions refer by id. Whoever has
// made something of them clears them; reading the file again brings them back.
class BinaryDataDefinition : public MediaDefinition {
    CLASS()
public:
    // Null once cleared.
    PROPERTY Ref<Bytes> bytes() const { return _bytes; }
    PROPERTY void setBytes(Ref<Bytes> bytes) { _bytes = std::move(bytes); }
    // Takes the other's buffer, not a copy.
    void copyFrom(Ref<BinaryDataDefinition> other) { _bytes = other->_bytes; }
    void clearBytes();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { _bytes = nullptr; }

    // The sound that was made of the bytes. All sounds with this recording share it, as the bytes may be gone.
    Weak<Sound> sound;

private:
    Ref<Bytes> _bytes;
};
