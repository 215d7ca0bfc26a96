/*
 * Turns the bytes of an Ogg film into RGBA frames and mono samples. TheoraPackets cuts out the
 * packets of the picture stream, and Theora keeps them: its constructor uses up the first three as
 * headers, and each NextFrame takes one more. The sound is read in a second pass over the same
 * bytes. If the headers fail, the frame count simply stays 0, which Video::Read turns into null.
 */
#include "engine/video/video.h"

#include <theora/theoradec.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <string_view>

#include "engine/sound/library.h"

namespace engine {

namespace {

constexpr unsigned most_side = 2048;
// Five minutes at the mixer's rate. VorbisSound tests it between blocks, so the last block may run
// a little past it.
constexpr std::size_t most_samples = 300 * sound_rate;

// Those of the first Theora stream; none if it doesn't come to its end.
std::vector<std::string> TheoraPackets(const std::string& bytes) {
    ogg_sync_state sync;
    ogg_sync_init(&sync);
    if (char* into = ogg_sync_buffer(&sync, long(bytes.size()))) {
        std::memcpy(into, bytes.data(), bytes.size());
        ogg_sync_wrote(&sync, long(bytes.size()));
    }
    std::vector<std::string> packets;
    ogg_stream_state stream{};
    bool found = false, ended = false;
    // Running out of data or losing step in it ends the loop with `ended` still false, and then no
    // packets are returned.
    for (ogg_page page; !ended && ogg_sync_pageout(&sync, &page) == 1;) {
        if (!found && ogg_page_bos(&page) && std::string_view(reinterpret_cast<char*>(page.body), page.body_len).starts_with("\x80theora"))
            found = ogg_stream_init(&stream, ogg_page_serialno(&page)) == 0;
        // ogg_stream_pagein refuses pages with another serial number, so the sound's pages are
        // skipped here.
        if (!found || ogg_stream_pagein(&stream, &page) != 0) continue;
        // libogg uses this memory again for later pages, so the packets are copied.
        for (ogg_packet packet; ogg_stream_packetout(&stream, &packet) == 1;)
            packets.emplace_back(reinterpret_cast<char*>(packet.packet), packet.bytes);
        ended = ogg_page_eos(&page);
    }
    ogg_stream_clear(&stream);
    ogg_sync_clear(&sync);
    return ended ? packets : std::vector<std::string>();
}

std::vector<std::int16_t> VorbisSound(std::string_view rest) {
    // The string_view is itself the reading position: what is copied out is cut from its front,
    // until vorbisfile gets 0 for the end.
    const auto read = [](void* into, std::size_t size, std::size_t count, void* from) {
        auto& bytes = *static_cast<std::string_view*>(from);
        const std::size_t taken = bytes.copy(static_cast<char*>(into), size * count);
        bytes.remove_prefix(taken);
        return taken / size;
    };
    OggVorbis_File file;
    if (ov_open_callbacks(&rest, &file, nullptr, 0, {read, nullptr, nullptr, nullptr}) != 0) return {};
    std::vector<std::int16_t> sound;
    double due = 0;
    float** channels;
    for (long count; sound.size() < most_samples && (count = ov_read_float(&file, &channels, 4096, nullptr)) > 0;) {
        const vorbis_info& form = *ov_info(&file, -1);
        if (form.rate < 8000) break;
        for (long i = 0; i < count; ++i) {
            const float mixed = (channels[0][i] + channels[form.channels > 1][i]) / 2;
            // Resamples by repeating or leaving out samples: `due` gathers the output owed. From
            // half the mixer's rate a step adds 2 and writes the sample twice; from double the
            // rate it adds 0.5 and writes every second one.
            for (due += double(sound_rate) / double(form.rate); due >= 1; --due)
                sound.push_back(std::int16_t(std::clamp(mixed, -1.f, 1.f) * 32767));
        }
    }
    ov_clear(&file);
    return sound;
}

class Theora : public Video {
public:
    explicit Theora(std::vector<std::string> all) : packets(std::move(all)) {
        th_info_init(&info);
        th_comment comment;
        th_comment_init(&comment);
        th_setup_info* setup = nullptr;
        bool good = packets.size() > 3;
        while (good && next < 3) {
            ogg_packet head = NextPacket();
            good = th_decode_headerin(&info, &comment, &setup, &head) > 0;
        }
        if (good && info.frame_width <= most_side && info.frame_height <= most_side && info.pic_width && info.pic_height)
            decoder = th_decode_alloc(&info, setup);
        th_setup_free(setup);
        th_comment_clear(&comment);
        if (!decoder) return;
        width = int(info.pic_width), height = int(info.pic_height), frames = int(packets.size()) - 3;
        rate = double(info.fps_numerator) / info.fps_denominator;
    }
    ~Theora() override {
        th_decode_free(decoder);
        th_info_clear(&info);
    }

    bool NextFrame(std::vector<std::uint8_t>* rgba) override {
        if (next >= packets.size()) return false;
        const ogg_packet packet = NextPacket();
        th_ycbcr_buffer planes;
        // The packet is decoded even when no picture is wanted, because later frames build on it.
        // One that can't be decoded still counts as a frame and leaves `rgba` untouched.
        if (th_decode_packetin(decoder, &packet, nullptr) >= 0 && rgba && th_decode_ycbcr_out(decoder, planes) == 0) Convert(planes, *rgba);
        return true;
    }

private:
    ogg_packet NextPacket() {
        std::string& bytes = packets[next];
        // Braces are evaluated from left to right, so `next` moves on only after its last use
        // here.
        return {reinterpret_cast<unsigned char*>(bytes.data()), long(bytes.size()), next == 0, 0, -1, ogg_int64_t(next++)};
    }

    void Convert(const th_ycbcr_buffer planes, std::vector<std::uint8_t>& rgba) const {
        rgba.resize(std::size_t(width) * height * 4);
        std::uint8_t* to = rgba.data();
        for (int y = int(info.pic_y); y < int(info.pic_y) + height; ++y)
            for (int x = int(info.pic_x); x < int(info.pic_x) + width; ++x) {
                const auto at = [&](const th_img_plane& p) {
                    // Scales to the plane's own size: with colour planes half as wide, x = 5 reads
                    // their column 2.
                    return p.data[y * p.height / planes[0].height * p.stride + x * p.width / planes[0].width];
                };
                // Video-range YCbCr to RGB in 256ths: Y 16 gives 0, and Y 235 with both colours at
                // 128 gives 298 * 219 / 256 = 254.
                const int light = 298 * (at(planes[0]) - 16), blue = at(planes[1]) - 128, red = at(planes[2]) - 128;
                for (const int value : {light + 409 * red, light - 100 * blue - 208 * red, light + 516 * blue, 255 * 256})
                    *to++ = std::uint8_t(std::clamp(value / 256, 0, 255));
            }
    }

    std::vector<std::string> packets;
    std::size_t next = 0;
    th_info info;
    th_dec_ctx* decoder = nullptr;
};

}  // namespace

std::unique_ptr<Video> Video::Read(const std::string& bytes) {
    auto video = std::make_unique<Theora>(TheoraPackets(bytes));
    if (video->frames == 0) return nullptr;
    video->sound = VorbisSound(bytes);
    return video;
}

}  // namespace engine
