/*
 * Writes samples into memory as complete files: Wav as plain 16-bit mono, Ogg as Vorbis in stereo.
 * Wav can state all sizes at once, since they follow from the number of samples. Ogg feeds the
 * encoder in pieces and collects the pages as they fill.
 */
#include "pack/sound/encode.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace synth {

std::string Wav(const Samples& s) {
    std::string out;
    // Lowest byte first, as WAV wants it: 300 in two bytes is 44, then 1.
    const auto put = [&](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) out += char(value >> 8 * i);
    };
    const std::uint32_t size = std::uint32_t(s.size()) * 2;
    // The size leaves out the first 8 bytes: 4 for "WAVE", 24 for the format and 8 for the head of
    // the data make 36.
    out += "RIFF", put(36 + size, 4);
    out += "WAVEfmt ", put(16, 4), put(1, 2), put(1, 2), put(rate, 4), put(rate * 2, 4), put(2, 2), put(16, 2);
    out += "data", put(size, 4);
    // Unclamped, a sample beyond 1 would wrap round to the other sign. Of a negative number the
    // two low bytes are kept, so -1 becomes FF FF.
    for (float x : s) put(std::uint32_t(std::lround(std::clamp(x, -1.f, 1.f) * 32767)), 2);
    return out;
}

std::string Ogg(const Stereo& s, bool loops) {
    std::string out;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, rate, .4f)) throw std::runtime_error("the Vorbis encoder refuses to start");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    if (loops) {
        vorbis_comment_add_tag(&comment, "LOOPSTART", "0");
        // Counted in samples of one side, so the whole piece repeats.
        vorbis_comment_add_tag(&comment, "LOOPLENGTH", std::to_string(s.left.size()).c_str());
    }
    vorbis_dsp_state dsp;
    vorbis_block block;
    ogg_stream_state stream;
    vorbis_analysis_init(&dsp, &info);
    vorbis_block_init(&dsp, &block);
    ogg_stream_init(&stream, 1);

    auto write = [&](auto next_page) {
        for (ogg_page page; next_page(&stream, &page);) {
            out.append(reinterpret_cast<char*>(page.header), page.header_len);
            out.append(reinterpret_cast<char*>(page.body), page.body_len);
        }
    };
    ogg_packet head[3], packet;
    vorbis_analysis_headerout(&dsp, &comment, &head[0], &head[1], &head[2]);
    for (auto& h : head) ogg_stream_packetin(&stream, &h);
    // The headers must fill pages of their own; sound begins on a fresh one.
    write(ogg_stream_flush);

    // The count of 1 only opens the loop. After the last samples one more round runs with 0, which
    // the encoder needs. Both sides must be equally long.
    for (size_t at = 0, count = 1; count > 0; at += count) {
        count = std::min<size_t>(4096, s.left.size() - at);
        float** buffer = vorbis_analysis_buffer(&dsp, 4096);
        std::copy_n(s.left.data() + at, count, buffer[0]);
        std::copy_n(s.right.data() + at, count, buffer[1]);
        vorbis_analysis_wrote(&dsp, count);  // 0 ends the stream
        while (vorbis_analysis_blockout(&dsp, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&dsp, &packet)) ogg_stream_packetin(&stream, &packet);
            write(ogg_stream_pageout);
        }
    }
    // Pages were written only when full until here; this brings out the rest.
    write(ogg_stream_flush);

    // Taken down in reverse, as the later states point into the earlier ones.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&dsp);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}

}  // namespace synth
