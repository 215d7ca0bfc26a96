/*
 * Keeps a picture's pixels in memory, or a function that makes them, and brings them to the
 * graphics card at the first call of Name, which later sends only the rows that Write has touched.
 * Canvas builds on Name, and Read goes through Canvas for targets. What lives on the card is noted
 * with the number of the graphics state it was made under, and made anew under another. PNG files
 * go through libpng, in the background while the application draws. Pixels in memory keep their
 * plain colours; only copies bound for the card are multiplied by alpha.
 */
#include "engine/graphics/texture.h"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <future>

#include "engine/app/application.h"
#include "engine/core/log.h"
#include "engine/graphics/graphics_state.h"

namespace engine {

Texture::~Texture() { Forget(); }

// Names are deleted only under the state that made them: under another, the same numbers could
// belong to somebody else's objects.
void Texture::Forget() const {
    if (GraphicsState::Now() && GraphicsState::Now()->number == card) {
        if (name) glDeleteTextures(1, &name);
        if (canvas) glDeleteFramebuffers(1, &canvas);
        if (stencil) glDeleteRenderbuffers(1, &stencil);
    }
    name = canvas = stencil = 0;
}

// The rectangle must lie within the picture, and rgba holds its rows without gaps, w * 4 bytes
// each.
void Texture::Write(int x, int y, int w, int h, const void* rgba) {
    if (pixels.empty()) pixels = source ? source() : Pixels(std::size_t(width) * height * 4);
    source = nullptr;
    for (int row = 0; row < h; ++row)
        std::memcpy(&pixels[(std::size_t(y + row) * width + x) * 4], static_cast<const std::uint8_t*>(rgba) + std::size_t(row) * w * 4,
                    w * 4);
    // Equal ends mean that nothing waits, so the range is replaced, not widened, or it would
    // always reach up to row 0. Writing rows 40 to 50 and then 10 to 20 leaves 10 to 50.
    if (changed_from == changed_to) changed_from = y, changed_to = y + h;
    changed_from = std::min(changed_from, y);
    changed_to = std::max(changed_to, y + h);
}

// Colours times alpha, so that the seams between pixels blend without dark fringes.
static Texture::Pixels Multiplied(Texture::Pixels pixels) {
    for (std::uint8_t *pixel = pixels.data(), *end = pixel + pixels.size(); pixel != end; pixel += 4) {
        const int alpha = pixel[3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255, so 100.
        for (int c = 0; c < 3; ++c) pixel[c] = alpha ? std::uint8_t((pixel[c] * alpha + 127) / 255) : 0;
    }
    return pixels;
}

unsigned Texture::Name() const {
    GraphicsState* now = GraphicsState::Now();
    if (!now) return 0;
    // After a change of state the old names mean nothing, so they are dropped without being
    // deleted, and the canvas must be built again too.
    if (!name || card != now->number) {
        name = canvas = stencil = 0;
        glGenTextures(1, &name);
        glActiveTexture(GL_TEXTURE0 + GraphicsState::work_unit);
        glBindTexture(GL_TEXTURE_2D, name);
        // A sheet of letters that has just been begun is all but empty: only what was written goes to the card.
        const bool begun = card == 0 && !source && changed_from != changed_to;
        card = now->number;
        Pixels made;
        if (!target && !begun) {
            made = pixels.empty() && source ? source() : pixels;
            // A source may return nothing, as for a damaged file. The card reads width * height *
            // 4 bytes regardless, so such a picture becomes transparent at full size.
            if (made.size() != std::size_t(width) * height * 4) made.assign(std::size_t(width) * height * 4, 0);
            made = Multiplied(std::move(made));
        }
        GraphicsState::FillTexture(width, height, made.empty() ? nullptr : made.data());
        // A full upload already holds the waiting rows. Otherwise the range stays, and the code
        // below sends it.
        if (!begun) changed_from = changed_to = 0;
    }
    if (changed_from == changed_to) return name;
    glActiveTexture(GL_TEXTURE0 + GraphicsState::work_unit);
    glBindTexture(GL_TEXTURE_2D, name);
    // Whole rows lie in one piece in memory, so they can be copied and sent without a stride: ten
    // rows of 256 pixels are 10240 bytes.
    const Pixels part = Multiplied(Pixels(pixels.begin() + changed_from * width * 4, pixels.begin() + changed_to * width * 4));
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changed_from, width, changed_to - changed_from, GL_RGBA, GL_UNSIGNED_BYTE, part.data());
    changed_from = changed_to = 0;
    return name;
}

unsigned Texture::Canvas() const {
    // Name comes first because it sets canvas to 0 when the state has changed; a stale canvas
    // would otherwise be returned.
    const unsigned picture = Name();
    if (!picture || canvas) return canvas;
    glGenFramebuffers(1, &canvas);
    glBindFramebuffer(GL_FRAMEBUFFER, canvas);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    // Fresh storage on the card has undefined contents, hence the clearing. The framebuffer stays
    // bound after it is made, but an existing one is not bound here, so callers bind it
    // themselves.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    return canvas;
}

Texture::Pixels Texture::Read() const {
    if (!target) return pixels.empty() && source ? source() : pixels;
    Pixels read(std::size_t(width) * height * 4);
    if (!Canvas()) return read;
    glBindFramebuffer(GL_FRAMEBUFFER, canvas);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    // OpenGL delivers the lowest row first, while Pixels begins with the uppermost. Of five rows,
    // 0 and 4 change places, then 1 and 3; row 2 stays.
    for (int y = 0; y < height / 2; ++y)
        std::swap_ranges(&read[std::size_t(y) * width * 4], &read[std::size_t(y + 1) * width * 4],
                         &read[std::size_t(height - 1 - y) * width * 4]);
    return read;
}

std::shared_ptr<Texture> MakeTexture(int width, int height, const void* rgba) {
    auto texture = std::make_shared<Texture>(width, height);
    if (rgba) texture->Write(0, 0, width, height, rgba);
    return texture;
}

std::shared_ptr<Texture> MakeTexture(int width, int height, std::function<Texture::Pixels()> make) {
    auto texture = std::make_shared<Texture>(width, height);
    texture->source = std::move(make);
    return texture;
}

std::shared_ptr<Texture> MakeTarget(int width, int height) {
    auto texture = std::make_shared<Texture>(width, height);
    texture->target = true;
    return texture;
}

// Empty if the file is damaged.
static Texture::Pixels Decode(const std::string& file, int width, int height) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    Texture::Pixels pixels(std::size_t(width) * height * 4);
    // The buffer was measured by the caller's size, so a file that has meanwhile changed its size
    // must be refused before libpng writes into it.
    bool fine = png_image_begin_read_from_file(&png, file.c_str()) && int(png.width) == width && int(png.height) == height;
    // Set only after the header is read, since that fills in the file's own format.
    png.format = PNG_FORMAT_RGBA;
    fine = fine && png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr);
    png_image_free(&png);
    if (!fine) pixels.clear();
    return pixels;
}

std::shared_ptr<Texture> LoadTexture(const std::string& file) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&png, file.c_str())) {
        LogOnce(LogKind::warning, "The picture " + file + " can't be read: " + png.message);
        return nullptr;
    }
    const int width = int(png.width), height = int(png.height);
    png_image_free(&png);
    // Where somebody looks it will soon be needed: other cores decode it meanwhile.
    std::shared_ptr<std::future<Texture::Pixels>> early;
    if (Application::Drawing())
        early = std::make_shared<std::future<Texture::Pixels>>(std::async(std::launch::async, Decode, file, width, height));
    return MakeTexture(width, height, [file, width, height, early] {
        // A future gives its result once and is no longer valid afterwards. The pixels are not
        // kept by Name or Read, so a later need decodes the file again.
        Texture::Pixels pixels = early && early->valid() ? early->get() : Decode(file, width, height);
        if (pixels.empty()) LogOnce(LogKind::warning, "The picture " + file + " is damaged");
        return pixels;
    });
}

bool SavePicture(const Texture::Pixels& pixels, int width, int height, const std::string& file) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(width);
    png.height = png_uint_32(height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    // A stride of 0 tells libpng that the rows follow each other without gaps.
    if (png_image_write_to_file(&png, file.c_str(), 0, pixels.data(), 0, nullptr)) return true;
    LogError("The picture " + file + " can't be written: " + png.message);
    return false;
}

bool SaveTexture(const Texture& texture, const std::string& file) {
    return SavePicture(texture.Read(), texture.width, texture.height, file);
}

}  // namespace engine
