/*
 * Draws a frame of textured rectangles with OpenGL in few draw calls. draw() clears the window,
 * then planCalls() uploads images, moves or cuts vertices and merges neighbouring steps into
 * `_calls`. Only then can fillBuffer() send the vertices, because planning may have changed them.
 * At last the calls are drawn in their order, with useProgram() before prepare(), which sets
 * uniforms of the program in use. Masks are counted in the stencil buffer and in `_depth`, and
 * small images that are drawn often share one texture, the page.
 */
#include "platform/display/gles/GlesGpu.h"

#include "platform/display/DisplayObject.h"
#include "platform/display/GpuPixels.h"

#include <GLES3/gl3.h>

// The number of vertices that 16-bit indices can address.
static constexpr size_t kIndexable = 65536;
// The width and height of the page, and of the largest images that are copied to it.
static constexpr int kPageSize = 1024, kLargestWidth = 320, kLargestHeight = 64;
// An image is copied to the page when it is drawn for this time. A text that counts up has a new image in each frame,
// which isn't worth copying.
static constexpr int kTimesDrawn = 30;
// A full page is emptied after this many frames.
static constexpr int kFramesWhenFull = 300;

// Vertices come in window pixels with y pointing down, while OpenGL wants -1 to 1 with y pointing
// up. As `pixelSize` is 2 / size, x = 400 in a window 800 wide becomes 400 * 2 / 800 - 1 = 0, and
// y = 0 becomes 1, the top.
static constexpr const char* kVertexShader = R"(
uniform vec2 pixelSize;
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 tint;
out highp vec2 spot;
flat out lowp vec4 color;
#ifdef EDGED
layout(location = 2) in vec4 edges;
flat out highp vec4 part;
#endif
void main()
{
    gl_Position = vec4(place.x * pixelSize.x - 1.0, 1.0 - place.y * pixelSize.y, 0.0, 1.0);
    spot = place.zw;
    color = tint;
#ifdef EDGED
    part = edges;
#endif
}
)";

// `part` holds the image edges of the rectangle. Clamping to them keeps the shader from reading
// outside the part of the image that the rectangle may show. Rectangles on the page aren't
// clamped, so those with edges must not be moved there.
static constexpr const char* kFragmentStart = R"(
precision mediump float;
uniform sampler2D image;
in highp vec2 spot;
flat in lowp vec4 color;
out vec4 result;
#ifdef JOINED
uniform sampler2D page;
flat in highp vec4 part;
// Rectangles that show the page have 2 added to spot.x. It needn't be subtracted, because the texture repeats itself.
vec4 shown()
{
    return (spot.x > 1.5 ? texture(page, spot) : texture(image, clamp(spot, part.xy, part.zw))) * color;
}
#elif defined EDGED
flat in highp vec4 part;
vec4 shown() { return texture(image, clamp(spot, part.xy, part.zw)) * color; }
#else
vec4 shown() { return texture(image, spot) * color; }
#endif
)";

// Indexed by Shader, so the order must be that of the enum. The first three have the same main()
// because they differ only in shown(), which the definitions in front of the source select.
static constexpr const char* kFragmentShaders[] = {
    "void main() { result = shown(); }",
    "void main() { result = shown(); }",
    "void main() { result = shown(); }",
    // The filter needs colours that aren't multiplied by alpha.
    R"(uniform mat4 colors;
uniform vec4 added;
void main()
{
    vec4 source = shown();
    if (source.a > 0.0)
        source.rgb /= source.a;
    vec4 changed = clamp(colors * source + added, 0.0, 1.0);
    result = vec4(changed.rgb * changed.a, changed.a);
})",
    // Pixels near the threshold are partly covered, which gives the mask a smooth edge when multisampling is on.
    R"(uniform float threshold;
void main()
{
    highp float alpha = shown().a;
    highp float covered = (alpha - threshold) / max(fwidth(alpha), 0.001) + 0.5;
    if (covered < least)
        discard;
    result = vec4(min(covered, 1.0));
})",
};

// OpenGL joins the parts into one source in the given order. The version has to come first, since
// `#version` must stand before all other code.
static uint32_t compiled(uint32_t kind, std::initializer_list<const char*> parts)
{
    uint32_t shader = glCreateShader(kind);
    glShaderSource(shader, int(parts.size()), parts.begin(), nullptr);
    glCompileShader(shader);
    int isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char log[1000] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw Error(Text("a shader can't be compiled: ") + log);
    }
    return shader;
}

GlesGpu::GlesGpu()
{
    // Counting starts at 1, so the 0 that free() writes into an image matches no context.
    static uint32_t contexts = 0;
    _context = ++contexts;

    int samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    _hasSamples = samples > 1;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &_largestImage);

    // In the threshold shader, `covered` is 0.5 where alpha equals the threshold. Without
    // multisampling a pixel is therefore kept from the threshold on; with it, partly covered
    // pixels below the threshold stay as well and form the smooth edge.
    const char* least = _hasSamples ? "const float least = 0.0;\n" : "const float least = 0.5;\n";
    for (size_t i = 0; i < ShaderCount; ++i) {
        // Filtered and Threshold get EDGED too, so they respect image edges without variants of
        // their own. Joined needs both names: EDGED makes the vertex shader pass on `part`, and
        // JOINED selects the shown() that can read the page.
        const char* version = i == Plain ? "#version 300 es\n"
            : i == Joined                ? "#version 300 es\n#define EDGED\n#define JOINED\n"
                                         : "#version 300 es\n#define EDGED\n";
        uint32_t name = glCreateProgram();
        for (uint32_t shader : {compiled(GL_VERTEX_SHADER, {version, kVertexShader}),
                 compiled(GL_FRAGMENT_SHADER, {version, kFragmentStart, least, kFragmentShaders[i]})}) {
            glAttachShader(name, shader);
            // An attached shader is only marked here, and disappears together with its program.
            glDeleteShader(shader);
        }
        glLinkProgram(name);
        // A uniform that a program doesn't have gets the location -1.
        _programs[i] = {name, glGetUniformLocation(name, "pixelSize"), glGetUniformLocation(name, "colors"),
            glGetUniformLocation(name, "added"), glGetUniformLocation(name, "threshold")};
    }

    std::vector<uint16_t> indices;
    // Each rectangle has four vertices and becomes two triangles, 0 1 2 and 2 1 3, which share the
    // side between corners 1 and 2. The last index is 65535, the largest that fits in 16 bits.
    for (size_t first = 0; first < kIndexable; first += 4)
        for (size_t corner : {0, 1, 2, 2, 1, 3})
            indices.push_back(uint16_t(first + corner));
    uint32_t indexBuffer = 0;
    glGenBuffers(1, &indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, ptrdiff_t(indices.size() * sizeof(uint16_t)), indices.data(), GL_STATIC_DRAW);
    for (Buffer& buffer : _buffers) {
        glGenBuffers(1, &buffer.name);
        glGenVertexArrays(1, &buffer.layout);
        glBindVertexArray(buffer.layout);
        // The binding of the index buffer belongs to the vertex array, so it must be repeated for
        // each layout.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        for (uint32_t attribute : {0, 1, 2})
            glEnableVertexAttribArray(attribute);
    }

    glEnable(GL_BLEND);
    _white = make<GpuImage>(1, 1, GpuImage::Format::Rgba, std::make_shared<GpuPixels>(PixelValues(4, 255)));
    // The page is always bound to the second texture unit.
    glUseProgram(_programs[Joined].name);
    // glUniform1i() acts on the program in use, hence the glUseProgram() before it. The sampler
    // `image` keeps its initial value 0, the first unit.
    glUniform1i(glGetUniformLocation(_programs[Joined].name, "page"), 1);
    glGenTextures(1, &_pageTexture);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, _pageTexture);
    // The wrap mode stays at its initial value, which repeats the texture. The shaders rely on
    // this, since places on the page have 2 added to u.
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, kPageSize, kPageSize);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    // The other code binds its textures without choosing a unit, so the first one must be active
    // again whenever a method is done with the page.
    glActiveTexture(GL_TEXTURE0);
}

// The pixels stay in the texture. The new number makes the places of all images outdated, and
// putOnPage() resets each when it is next drawn. This may only happen before the steps of a frame
// are planned, or calls that already show the page would get other pixels.
void GlesGpu::emptyPage()
{
    ++_page;
    _freeX = _freeY = _rowHeight = _framesFull = 0;
}

bool GlesGpu::putOnPage(GpuImage& image)
{
    if (image.width > kLargestWidth || image.height > kLargestHeight || image.format != GpuImage::Format::Rgba)
        return false;
    auto& place = image.placeOnPage;
    // The place is from a page that has been emptied since, so the image has to be counted and
    // copied anew.
    if (place.page != _page)
        place = {.page = _page};
    // An image on the page has an x of at least 1 because of its border, so 0 means that it isn't
    // there.
    if (place.x)
        return true;
    // This counts drawn steps, not frames: an image that is shown twice in each frame is copied in
    // the 15th.
    if (++place.timesDrawn < kTimesDrawn)
        return false;

    // The pixels at the edges are repeated around the image, so that it looks as if it stood alone.
    int width = image.width + 2, height = image.height + 2;
    // The row has no room left, so the next one starts below the tallest image of this one. With
    // 900 pixels used, an image of 200 needs 202 and goes to the new row, as 1102 > 1024.
    if (_freeX + width > kPageSize) {
        _freeX = 0;
        _freeY += std::exchange(_rowHeight, 0);
    }
    if (_freeY + height > kPageSize) {
        // A count that already runs is kept, or each further image without room would delay the
        // emptying. The image is drawn from its own texture meanwhile.
        _framesFull = std::max(_framesFull, 1);
        return false;
    }
    std::vector<uint8_t> pixels;
    for (int y = 0; y < height; ++y) {
        // Clamping repeats the first and the last row. For an image 10 pixels high, y runs from 0
        // to 11 and takes the rows 0, 0, 1 and so on up to 9, 9. The three insertions do the same
        // with the first and the last pixel of the row.
        auto row = image.pixels().values().begin() + std::clamp(y - 1, 0, image.height - 1) * image.width * 4;
        auto end = row + image.width * 4;
        pixels.insert(pixels.end(), row, row + 4);
        pixels.insert(pixels.end(), row, end);
        pixels.insert(pixels.end(), end - 4, end);
    }
    image.pixels().release();
    glActiveTexture(GL_TEXTURE1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, _freeX, _freeY, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glActiveTexture(GL_TEXTURE0);
    // The place is that of the image itself, inside the border.
    place.x = _freeX + 1;
    place.y = _freeY + 1;
    _freeX += width;
    _rowHeight = std::max(_rowHeight, height);
    return true;
}

bool GlesGpu::takes(GpuImage::Format) const { return true; } // ES 3 has ETC2 everywhere.

// Uploads about `bytes` of the image, continuing after the rows that are there, and returns true
// when nothing is left to do. A disposed image counts as done. At least one step is uploaded in
// each call, so repeated calls come to an end even if `bytes` is 0.
bool GlesGpu::upload(GpuImage& image, size_t bytes)
{
    if (image.isDisposed())
        return true;
    bool isRgba = image.format == GpuImage::Format::Rgba;
    uint32_t format = isRgba                          ? GL_RGBA8
        : image.format == GpuImage::Format::Etc2Alpha ? GL_COMPRESSED_RGBA8_ETC2_EAC
                                                      : GL_COMPRESSED_RGB8_ETC2;
    // The image has no texture in this context: it was never uploaded, was freed, or belongs to an
    // earlier context. All that is known about its texture starts again, including the place on
    // the page, because a new GlesGpu numbers its pages from 1 too.
    if (image.context != _context) {
        if (std::max(image.width, image.height) > _largestImage)
            throw Error("an image of " + Text::of(image.width) + " x " + image.height
                + " pixels is too large for the GPU: " + _largestImage + " at most");
        glGenTextures(1, &image.handle);
        image.context = _context;
        image.rowsThere = 0;
        image.placeOnPage = {};
        // Added before the check for memory, because free() subtracts the same amount if it fails.
        // The message below then counts only the other images.
        _memory += double(image.pixels().size());
        glBindTexture(GL_TEXTURE_2D, image.handle);
        glTexStorage2D(GL_TEXTURE_2D, 1, format, image.width, image.height);
        if (glGetError() == GL_OUT_OF_MEMORY) {
            free(image);
            throw Error("there is no memory on the GPU for an image of " + Text::of(image.width) + " x " + image.height
                + " pixels, because other images take " + _memory + " bytes");
        }
        for (uint32_t way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, way, GL_CLAMP_TO_EDGE);
        for (uint32_t way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
    }
    if (image.rowsThere == image.height)
        return true;

    // Compressed textures are uploaded in rows of blocks, which are four pixels high.
    int step = isRgba ? 1 : 4;
    // Rounded up, as the last row of blocks may be incomplete: a compressed image 10 pixels high
    // has (10 + 3) / 4 = 3 steps.
    int allSteps = (image.height + step - 1) / step;
    size_t stepSize = image.pixels().size() / size_t(allSteps);
    // With 400 bytes in a step, a limit of 1000 allows 2 steps. The lower bound guarantees
    // progress, the upper one stops at the end of the image.
    int steps = int(std::clamp(bytes / stepSize, size_t(1), size_t(allSteps - image.rowsThere / step)));
    // The last step of a compressed image can have fewer than four rows, such as 10 - 8 = 2.
    // OpenGL accepts an incomplete block only at the edge of the image, where this one lies.
    int rows = std::min(steps * step, image.height - image.rowsThere);
    const uint8_t* from = &image.pixels().values()[size_t(image.rowsThere / step) * stepSize];
    glBindTexture(GL_TEXTURE_2D, image.handle);
    if (isRgba)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, image.rowsThere, image.width, rows, GL_RGBA, GL_UNSIGNED_BYTE, from);
    else
        glCompressedTexSubImage2D(
            GL_TEXTURE_2D, 0, 0, image.rowsThere, image.width, rows, format, int(size_t(steps) * stepSize), from);
    image.rowsThere += rows;
    if (image.rowsThere < image.height)
        return false;
    image.pixels().release();
    return true;
}

// Does nothing for an image without a texture in this context. Otherwise the image can be uploaded
// again later, as the context 0 makes upload() start anew. Its room on the page isn't given back
// before the page is emptied.
void GlesGpu::free(GpuImage& image)
{
    if (image.context != _context)
        return;
    glDeleteTextures(1, &image.handle);
    image.context = 0;
    _memory -= double(image.pixels().size());
}

// Sends the vertices to the next buffer and leaves that buffer and its layout bound, which
// countFrom() and drawVertices() need. Must run after planCalls(), whose results decide which
// vertices are sent and whether edges are needed.
void GlesGpu::fillBuffer(const Frame& frame)
{
    _turn = (_turn + 1) % _buffers.size();
    Buffer& buffer = _buffers[_turn];
    glBindVertexArray(buffer.layout);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.name);
    if (frame.vertexCount > buffer.capacity) {
        // Half as much again is reserved, so that a slowly growing frame doesn't need new memory
        // each time: 1000 vertices get room for 1500. The edges start behind the whole capacity,
        // so their offset changes and the layout must be set again.
        buffer.capacity = frame.vertexCount * 3 / 2;
        glBufferData(GL_ARRAY_BUFFER, ptrdiff_t(buffer.capacity * (sizeof(Vertex) + sizeof(ImageEdges))), nullptr,
            GL_STREAM_DRAW);
        countFrom(0);
    } else if (buffer.countedFrom) {
        // The layout still has the start that the last frame in this buffer ended with.
        countFrom(0);
    }

    const auto& vertices = _vertexCopy.empty() ? frame.vertices : _vertexCopy;
    glBufferSubData(GL_ARRAY_BUFFER, 0, ptrdiff_t(frame.vertexCount * sizeof(Vertex)), vertices.data());
    // The plain shader doesn't read the edges, so filling them in can be saved.
    if (std::ranges::all_of(_calls, [](const Call& call) { return call.shader == Plain; }))
        return;
    // A call can contain steps with and without edges, so each vertex needs some. The frame has
    // one entry for each rectangle, hence i / 4. The numbers reach the shader divided by 65535, so
    // 0 to 65535 is the whole image.
    _allEdges.resize(frame.vertexCount);
    for (const FrameStep& step : frame.steps)
        for (size_t i = step.firstVertex; i < step.firstVertex + step.vertexCount; ++i)
            _allEdges[i] = step.hasEdges ? frame.edges[i / 4] : ImageEdges{0, 0, 65535, 65535};
    glBufferSubData(GL_ARRAY_BUFFER, ptrdiff_t(buffer.capacity * sizeof(Vertex)),
        ptrdiff_t(frame.vertexCount * sizeof(ImageEdges)), _allEdges.data());
}

// The indices have only 16 bits, so later vertices are reached by moving the start of the
// attributes. glVertexAttribPointer() takes the buffer that is bound to GL_ARRAY_BUFFER and stores
// the result in the bound layout; both must be those of the current turn.
void GlesGpu::countFrom(size_t vertex)
{
    Buffer& buffer = _buffers[_turn];
    buffer.countedFrom = vertex;
    auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    size_t first = vertex * sizeof(Vertex);
    size_t firstEdges = buffer.capacity * sizeof(Vertex) + vertex * sizeof(ImageEdges);
    // Reads four floats in a row from x on, so x, y, u and v must follow each other in Vertex.
    glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), at(first + offsetof(Vertex, x)));
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(first + offsetof(Vertex, color)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_SHORT, true, sizeof(ImageEdges), at(firstEdges));
}

void GlesGpu::drawVertices(size_t first, size_t end)
{
    // Splits the range where the indices end. From 65528 to 65544, the first round draws 8
    // vertices counted from 0, the second 8 counted from 65536. As 65536 is a multiple of 4, no
    // rectangle is torn apart. The offset into the indices is in bytes, with 6 indices for 4
    // vertices.
    while (first < end) {
        size_t from = first / kIndexable * kIndexable;
        if (from != _buffers[_turn].countedFrom)
            countFrom(from);
        size_t count = std::min(end, from + kIndexable) - first;
        glDrawElements(GL_TRIANGLES, int(count / 4 * 6), GL_UNSIGNED_SHORT,
            reinterpret_cast<const void*>((first - from) / 4 * 6 * sizeof(uint16_t)));
        first += count;
    }
}

void GlesGpu::useProgram(Shader shader)
{
    // begin() sets `_shader` to ShaderCount, so the first call of a frame always gets past this.
    // Each program has its own `pixelSize`, which is thus set again after the window has changed
    // its size.
    if (std::exchange(_shader, shader) == shader)
        return;
    const Program& program = _programs[shader];
    glUseProgram(program.name);
    glUniform2f(program.pixelSize, 2.f / float(_width), 2.f / float(_height));
}

// Returns the pixels whose centre is inside the area. Drawing covers the same ones.
static Rectangle inWholePixels(const Rectangle& area)
{
    // An area from 10.6 to 20.4 gives ceil(10.1) = 11 and ceil(19.9) = 20, so the pixels 11 to 19
    // with a width of 9.
    double x = std::ceil(area.x - 0.5), y = std::ceil(area.y - 0.5);
    return {x, y, std::ceil(area.right() - 0.5) - x, std::ceil(area.bottom() - 0.5) - y};
}

static bool isInside(const Rectangle& area, std::span<const Vertex> corners)
{
    return std::ranges::all_of(corners, [&](const Vertex& corner) {
        double x = double(corner.x), y = double(corner.y);
        return x >= area.x && x <= area.right() && y >= area.y && y <= area.bottom();
    });
}

// Returns whether no rectangle is rotated or skewed.
static bool areUpright(std::span<const Vertex> corners)
{
    // Corners 0 and 1 form one horizontal side, 2 and 3 the other. The comparison is exact, so the
    // slightest rotation counts. Mirrored rectangles are upright too.
    for (size_t i = 0; i < corners.size(); i += 4)
        if (corners[i].x != corners[i + 2].x || corners[i + 1].x != corners[i + 3].x || corners[i].y != corners[i + 1].y
            || corners[i + 2].y != corners[i + 3].y)
            return false;
    return true;
}

// Shortens a side of a rectangle to what lies between `least` and `most`. Its ends are at `from` and `to`, and show the
// places `first` and `last` of the image.
static void cutSide(float& from, float& to, float& first, float& last, double least, double most)
{
    // How much of the image one pixel shows, calculated before the ends move. If a side from 0 to
    // 100 shows 0 to 1, cutting it at 25 moves its start in the image by 25 * 0.01 to 0.25. A side
    // that lies outside altogether gets two equal ends, so nothing is drawn.
    float scale = to != from ? (last - first) / (to - from) : 0;
    auto cut = [&](float& end, float& shown) {
        float place = std::clamp(end, float(least), float(most));
        shown += (place - end) * scale;
        end = place;
    };
    cut(from, first);
    cut(to, last);
}

// Cuts off what lies outside the area. The rectangles must be upright.
static void cutUpright(std::span<Vertex> corners, const Rectangle& area)
{
    for (size_t i = 0; i < corners.size(); i += 4) {
        // Corners 0 and 3 lie opposite each other and are cut; 1 and 2 are then put together from
        // their values. This would straighten a rotated rectangle, hence the condition above.
        Vertex *corner = &corners[i], &first = corner[0], &last = corner[3];
        cutSide(first.x, last.x, first.u, last.u, area.x, area.right());
        cutSide(first.y, last.y, first.v, last.v, area.y, area.bottom());
        corner[1].x = last.x, corner[1].u = last.u, corner[1].y = first.y, corner[1].v = first.v;
        corner[2].x = first.x, corner[2].u = first.u, corner[2].y = last.y, corner[2].v = last.v;
    }
}

// Returns whether the rectangle shows the whole image, pixel by pixel.
static bool isExact(const GpuImage& image, std::span<const Vertex> corners)
{
    // The rectangle must start at a whole pixel and have the scale 1: at x = 100, an image 40
    // pixels wide must have its right corners at 140, with u = 1.
    const Vertex& first = corners[0];
    return corners.size() == 4 && first.x == std::floor(first.x) && first.y == std::floor(first.y)
        && std::ranges::all_of(corners, [&](const Vertex& corner) {
               return corner.x == first.x + corner.u * float(image.width)
                   && corner.y == first.y + corner.v * float(image.height);
           });
}

// The frame itself is never changed. The first step that needs a change copies all vertices, since
// fillBuffer() sends either the frame's or the copy. Later changes, also to the same step, work on
// that copy.
std::span<Vertex> GlesGpu::copyOf(const FrameStep& step, const Frame& frame)
{
    if (_vertexCopy.empty())
        _vertexCopy.assign(frame.vertices.begin(), frame.vertices.begin() + ptrdiff_t(frame.vertexCount));
    return std::span(_vertexCopy).subspan(step.firstVertex, step.vertexCount);
}

// Turns the steps into `_calls` in their order. Looks are first made as equal as possible, by
// cutting rectangles here instead of on the GPU and by moving images to the page, so that
// Call::join() succeeds more often.
void GlesGpu::planCalls(const Frame& frame)
{
    _calls.clear();
    _vertexCopy.clear();
    if (_framesFull && ++_framesFull > kFramesWhenFull)
        emptyPage();
    const Rectangle window{0, 0, double(_width), double(_height)};
    for (const FrameStep& step : frame.steps) {
        GpuImage& image = step.image ? *step.image : *_white;
        if (image.isDisposed())
            continue;
        try {
            // The image is needed now, so everything that is still missing is uploaded at once.
            upload(image, SIZE_MAX);
        } catch (const std::exception& error) {
            // Draw the other images. Trying again in each frame would take too long.
            reportUncaught(error);
            // From the next frame on, the check for disposed images above skips it.
            image.dispose();
            continue;
        }

        FrameStep::Look look = step.look;
        look.image = &image;
        look.cut = inWholePixels(look.cut).intersected(window);
        // A threshold goes before a filter, and a filter before edges. Those two shaders handle
        // edges as well, so nothing is lost by the choice.
        Shader shader = look.threshold > 0 ? Threshold : look.filter >= 0 ? Filtered : step.hasEdges ? Edged : Plain;
        size_t end = step.firstVertex + step.vertexCount;
        // Only normal drawing is joined. Masks change the stencil buffer and ShapeDone changes the
        // depth, so they remain calls of their own. The comparison relies on the order of Shader.
        if (look.kind == FrameStep::Draw && shader < Filtered) {
            // Rectangles that the GPU needn't cut can be drawn with others.
            std::span corners(&frame.vertices[step.firstVertex], step.vertexCount);
            Rectangle cut = look.cut;
            // Rectangles that are rotated and reach over the edge can't be cut here. They keep
            // their cut, which prepare() gives to the GPU as scissors.
            bool mustCut = cut != window && !isInside(cut, corners), isCutHere = mustCut && areUpright(corners);
            if (!mustCut || isCutHere)
                look.cut = window;
            // Scaled images would be rounded differently on the page.
            bool canMove = shader == Plain && (&image == _white.get() || isExact(image, corners));
            // The white pixel may have any size and position, as all its places show the same
            // colour.
            if (canMove && putOnPage(image)) {
                auto& place = image.placeOnPage;
                for (Vertex& corner : copyOf(step, frame)) {
                    // With the image at x = 11 and 40 pixels wide, u = 0 becomes 2 + 11 / 1024 and
                    // u = 1 becomes 2 + 51 / 1024. The 2 tells the joined shader to read the page.
                    corner.u = 2 + (float(place.x) + corner.u * float(image.width)) / kPageSize;
                    corner.v = (float(place.y) + corner.v * float(image.height)) / kPageSize;
                }
                look.image = nullptr;
            }
            if (isCutHere)
                cutUpright(copyOf(step, frame), cut);
            // Only the last call is tried, because joining an earlier one would draw this step
            // below those in between.
            if (!_calls.empty() && _calls.back().join(look, shader, step.firstVertex, end))
                continue;
        }
        _calls.push_back({look, shader, step.firstVertex, end});
    }
}

bool GlesGpu::Call::isLike(FrameStep::Look other) const
{
    other.image = look.image;
    return other == look;
}

bool GlesGpu::Call::join(const FrameStep::Look& other, Shader otherShader, size_t first, size_t end)
{
    // A call can bind one image besides the page. The steps image A, page, image A fit together,
    // but image B after them needs a new call.
    bool hasOneImage = look.image == other.image || !look.image || !other.image;
    // A call draws one unbroken range of vertices, so a step that was skipped in between also
    // prevents joining.
    if (!hasOneImage || !isLike(other) || first != endVertex)
        return false;
    // Must come before `look.image` is set, as it asks whether just one side shows only the page.
    // Otherwise the later shader in the enum wins, since it can draw what the earlier one does:
    // Plain and Edged become Edged.
    shader = !look.image != !other.image ? Joined : std::max(shader, otherShader);
    if (!look.image)
        look.image = other.image;
    endVertex = end;
    return true;
}

void GlesGpu::begin(const Frame& frame, int width, int height)
{
    _width = width;
    _height = height;
    _depth = 0;
    _shader = ShaderCount;
    glViewport(0, 0, width, height);
    // Scissors and the colour mask also limit glClear(), and the last frame may have left them on.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glClearColor(
        float(frame.color >> 16 & 255) / 255, float(frame.color >> 8 & 255) / 255, float(frame.color & 255) / 255, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);

    planCalls(frame);
    fillBuffer(frame);
}

// Sets everything that depends on the look and on `_depth`, except the image. The program of the
// call must already be in use, because the uniforms at the end go to it.
void GlesGpu::prepare(const Call& call, const Frame& frame)
{
    const FrameStep::Look& look = call.look;
    bool isMask = look.kind != FrameStep::Draw;
    glColorMask(!isMask, !isMask, !isMask, !isMask);
    // Pixels that all current masks cover have the number of masks in the stencil buffer.
    if (_depth || isMask)
        glEnable(GL_STENCIL_TEST);
    else
        glDisable(GL_STENCIL_TEST);
    // At depth 1, a shape raises pixels from 1 to 2. Where shapes of the same mask overlap, the
    // second finds 2 instead of 1 and changes nothing, so each pixel is counted once. EndMask is
    // drawn at depth 2 and lowers them to 1 again.
    glStencilFunc(GL_EQUAL, _depth, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP,
        look.kind == FrameStep::Shape         ? GL_INCR
            : look.kind == FrameStep::EndMask ? GL_DECR
                                              : GL_KEEP);

    bool hasSoftEdge = look.threshold > 0 && _hasSamples;
    if (hasSoftEdge)
        glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    else
        glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);

    const Rectangle& cut = look.cut;
    if (cut.width < _width || cut.height < _height) {
        glEnable(GL_SCISSOR_TEST);
        // OpenGL counts from the bottom: in a window 600 high, a cut whose lower edge is at 200
        // starts at 400.
        glScissor(toInt32(cut.x), _height - toInt32(cut.bottom()), toInt32(cut.width), toInt32(cut.height));
    } else {
        glDisable(GL_SCISSOR_TEST);
    }

    static constexpr uint32_t factors[] = {GL_ZERO, GL_ONE, GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR, GL_SRC_ALPHA,
        GL_ONE_MINUS_SRC_ALPHA, GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR, GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA};
    // The modes store indices, so the order must be that of BlendMode::factors too; only the
    // number is checked here.
    static_assert(std::size(factors) == std::size(BlendMode::factors));
    const BlendMode::Mode& mode = BlendMode::all()[look.blendMode];
    glBlendFunc(factors[mode.source], factors[mode.destination]);

    if (call.shader == Threshold) {
        glUniform1f(_programs[Threshold].threshold, look.threshold);
    } else if (call.shader == Filtered) {
        const auto& matrix = frame.filters[size_t(look.filter)];
        std::array<float, 16> colors;
        std::array<float, 4> added;
        // Each of the four rows has five numbers, the last of which is added. OpenGL wants the
        // matrix column by column, so matrix[7], in row 1 and column 2, goes to colors[9].
        for (size_t row = 0; row < 4; ++row) {
            for (size_t column = 0; column < 4; ++column)
                colors[column * 4 + row] = matrix[row * 5 + column];
            added[row] = matrix[row * 5 + 4];
        }
        glUniformMatrix4fv(_programs[Filtered].colors, 1, false, colors.data());
        glUniform4fv(_programs[Filtered].added, 1, added.data());
    }
}

void GlesGpu::draw(const Frame& frame, int width, int height)
{
    begin(frame, width, height);
    // The call whose settings still apply. The depth is one of them.
    const Call* last = nullptr;
    for (const Call& call : _calls) {
        // The shape of a mask is complete. What follows is drawn only where the stencil buffer has
        // the new depth, so the settings must be made again.
        if (call.look.kind == FrameStep::ShapeDone) {
            ++_depth;
            last = nullptr;
            continue;
        }
        useProgram(call.shader);
        // The shader needn't be compared: Threshold and Filtered follow from the look, and the
        // others have no settings of their own in prepare().
        if (!last || !last->isLike(call.look))
            prepare(call, frame);
        // Calls that show only the page use the plain shader, which reads the first unit, so the
        // page is bound there as well.
        glBindTexture(GL_TEXTURE_2D, call.look.image ? call.look.image->handle : _pageTexture);
        drawVertices(call.firstVertex, call.endVertex);
        last = &call;
        if (call.look.kind == FrameStep::EndMask) {
            // Lowered only after the call, which has to find the pixels with the old depth.
            --_depth;
            last = nullptr;
        }
    }
}

Ref<Bitmap> GlesGpu::read(int width, int height) const
{
    auto picture = make<Bitmap>(width, height);
    size_t row = size_t(width) * 4;
    std::vector<uint8_t> lowestFirst(picture->pixels.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, lowestFirst.data());
    // OpenGL delivers the lowest row first, so the rows are turned round: with a height of 3, row
    // 0 of the picture comes from row 2.
    for (size_t y = 0; y < size_t(height); ++y)
        std::memcpy(&picture->pixels[y * row], &lowestFirst[(size_t(height) - 1 - y) * row], row);
    // Blending can leave other alpha values in the window's pixels, but the picture is to be
    // opaque.
    for (size_t alpha = 3; alpha < picture->pixels.size(); alpha += 4)
        picture->pixels[alpha] = 255;
    return picture;
}
