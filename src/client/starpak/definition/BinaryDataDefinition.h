#pragma once

#include "platform/sound/Sound.h"
#include "starpak/definition/MediaDefinition.h"

// The bytes of a picture, a sound or an embedded package. Other items of the package refer to them by id. They are
// cleared when they have been decoded, and loaded again when the package file is read again.
class BinaryDataDefinition : public MediaDefinition {
    CLASS()
public:
    // The bytes themselves. Null after clearBytes().
    PROPERTY Ref<Bytes> bytes() const { return _bytes; }
    PROPERTY void setBytes(Ref<Bytes> bytes) { _bytes = std::move(bytes); }
    // Uses the same bytes as `other`, without copying them.
    void copyFrom(Ref<BinaryDataDefinition> other) { _bytes = other->_bytes; }
    void clearBytes()
    {
        if (_bytes)
            _bytes->clear();
        _bytes = nullptr;
    }

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { _bytes = nullptr; }

    // The sound that was decoded from these bytes. All items that play this recording share it, because the bytes may
    // have been cleared.
    Weak<Sound> sound;

private:
    Ref<Bytes> _bytes;
};
