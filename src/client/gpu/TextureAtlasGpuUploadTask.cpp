/*
 * Uploads the picture of an atlas, from a decoded bitmap or from compressed bytes, and keeps the
 * texture for those who listen for the completion. After checking that there is something to
 * upload, start may put itself off until the GPU can be used, then chooses the upload by image
 * format. Immediate uploads call onTexture directly, delayed ones arrive through onUploaded. The
 * task can also complete without a texture, so listeners must expect null.
 */
#include "gpu/TextureAtlasGpuUploadTask.h"

#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "gpu/GpuAccessState.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"

static constinit Log logger(TextureAtlasGpuUploadTask::record);

// Totals since the program was started, for the log.
struct Totals {
    double time = 0;
    int count = 0;
};
// The first two add up whole uploads; asyncCalls adds up only the calls that start delayed
// compressed uploads.
static Totals pngs, ctexs, asyncCalls;

// On a canvas platform, async is turned off whatever the caller asked for.
TextureAtlasGpuUploadTask::TextureAtlasGpuUploadTask(Text id, Ref<TextureAtlasData> textureAtlasData, bool async)
    : _id(id), _textureAtlasData(textureAtlasData),
      _async(async && !(Platform::current && Platform::current->isCanvas()))
{
}

Text TextureAtlasGpuUploadTask::name() const { return _textureAtlasData->fullName; }

bool TextureAtlasGpuUploadTask::isAsync() const
{
    auto atlas = _textureAtlasData->textureAtlasDefinition();
    return _async && atlas && atlas->imageFormat->supportsAsyncGpuUpload();
}

// Catches only what is thrown while work runs; a delayed upload reports its failure through
// onUploaded.
template <class F> void TextureAtlasGpuUploadTask::attempt(F&& work)
{
    try {
        work();
    } catch (const std::exception& error) {
        fail(Error::from(error).stackText());
    }
}

void TextureAtlasGpuUploadTask::fail(Text reason)
{
    Text text = "Error while uploading " + name() + " (async=" + Text::of(_async) + ")\n" + reason;
    logger.error("{0}", text);
    dispatchError(text);
}

void TextureAtlasGpuUploadTask::executeImpl(Ref<ExecutionContext>) { start(); }

// Also runs again after a wait for the GPU, so it looks up the atlas and repeats the checks each
// time.
void TextureAtlasGpuUploadTask::start()
{
    auto atlas = _textureAtlasData->textureAtlasDefinition();
    auto pak = atlas ? atlas->raraPak() : nullptr;
    // Having nothing to upload counts as success. The null test of pak, which also covers a
    // missing atlas, must come before its media state is read.
    if (_textureAtlasData->isInGPU() || !pak || pak->mediaState()->isBelow(RaraPakMediaState::InRAM)) {
        dispatchComplete();
        return;
    }
    if (waitsForGpu())
        return;
    // Set after the wait for the GPU: 2000 ms of waiting and 15 ms of uploading are logged as 15.
    _startTime = CoreUtils::getTimer2();
    if (atlas->imageFormat == TextureAtlasImageFormat::PNG)
        attempt([this] { uploadPng(); });
    else
        attempt([this] { uploadCtex(); });
}

// Returns true if the upload was put off, and the caller must then stop. An immediate upload can't
// wait, so it logs an error and goes on.
bool TextureAtlasGpuUploadTask::waitsForGpu()
{
    if (GpuAccessState::isGpuAccessAllowed())
        return false;
    if (!_async) {
        logger.error("GPU Upload is not allowed, but task is not async... this will result in an error.");
        return false;
    }
    logger.info("GPU Upload is not allowed, waiting to re-activation signal, atlas: {0}", name());
    auto onAllowed = [this] {
        logger.info("Received re-activation signal, going to upload content of {0}", name());
        start();
    };
    GpuAccessState::gpuAccessAllowed()->addOnce(this, onAllowed);
    return true;
}

void TextureAtlasGpuUploadTask::uploadPng()
{
    logger.info("Uploading PNG to GPU: {0}", name());
    auto bitmap = _textureAtlasData->bitmapData();
    if (!bitmap)
        throw Error("The picture was not decoded");
    if (_async)
        Texture::fromBitmapLater(bitmap, 1, {this, &TextureAtlasGpuUploadTask::onUploaded});
    else
        onTexture(Texture::fromBitmap(bitmap));
}

void TextureAtlasGpuUploadTask::uploadCtex()
{
    auto bytes = _textureAtlasData->ctexByteArray();
    if (!bytes)
        throw Error("The compressed texture has no bytes");
    if (!_async) {
        logger.debug("Synchronously uploading CTEX to GPU: {0}", name());
        auto texture = Texture::fromCompressed(bytes);
        logger.debug("CTEX Synchronously uploaded! {0}", name());
        onTexture(texture);
        return;
    }
    logger.debug("Asynchronously uploading CTEX to GPU: {0}", name());
    Texture::fromCompressedLater(bytes, {this, &TextureAtlasGpuUploadTask::onUploaded});
    int callTime = CoreUtils::getTimer2() - _startTime;
    // Calls of 3 ms and 4 ms give an average of 3.5. The full duration is added to ctexs in
    // onTexture.
    asyncCalls.time += callTime;
    ++asyncCalls.count;
    logger.debug("Async uploading took - {0}   avgSoFar: {1}", callTime, asyncCalls.time / asyncCalls.count);
}

void TextureAtlasGpuUploadTask::onUploaded(Ref<Texture> texture, Text error)
{
    if (texture)
        onTexture(texture);
    else
        fail(error);
}

void TextureAtlasGpuUploadTask::onTexture(Ref<Texture> texture)
{
    // Stored before the completion is dispatched, so that listeners can fetch it with texture().
    _texture = texture;
    auto atlas = _textureAtlasData->textureAtlasDefinition();
    // The package was removed meanwhile. Complete anyway, because other uploads wait for this one.
    if (!atlas) {
        // Clears the field as well, so listeners find null and not a disposed texture.
        std::exchange(_texture, nullptr)->dispose();
        dispatchComplete();
        return;
    }
    bool isPng = atlas->imageFormat == TextureAtlasImageFormat::PNG;
    Totals& totals = isPng ? pngs : ctexs;
    int duration = CoreUtils::getTimer2() - _startTime;
    totals.time += duration;
    ++totals.count;
    Text kind = isPng ? "PNG" : _async ? "Asynchronous CTEX" : "Synchronous CTEX";
    logger.info("Successfully Uploaded {0} to GPU: {1}    time:{2} (total={3} count={4})   #{5} - {2}", kind, name(),
        duration, totals.time, totals.count, isPng ? "png" : "ctex");
    logger.info("{0}",
        JsonLogger::format(
            isPng ? "Uploaded PNG to GPU" : "Uploaded CTEX to GPU", {"name", name(), "duration", duration, "id", _id}));
    dispatchComplete();
}
