/*
 * Encodes frames as Theora and joins them with the sound into one Ogg file in memory. The
 * encoder's headers have to be fetched before the first frame goes in. Its packets pass through
 * one Ogg stream, whose pages are gathered as headers and pictures apart, so that the sound's
 * pages can be put between them.
 */
#include "pack/video.h"

#include <theora/theoraenc.h>

#include <stdexcept>

#include "pack/sound/encode.h"

namespace {

constexpr int zoom = 2;

void AddPages(ogg_stream_state& stream, std::string& to) {
    // Flushing gives out pages that aren't full yet, too, so nothing waits in the stream. The
    // page's memory belongs to the stream, hence the copy.
    for (ogg_page page; ogg_stream_flush(&stream, &page);) {
        to.append(reinterpret_cast<char*>(page.header), page.header_len);
        to.append(reinterpret_cast<char*>(page.body), page.body_len);
    }
}

void AddFrame(th_enc_ctx* encoder, const art::Art& frame) {
    const int width = frame.w * zoom, height = frame.h * zoom;
    std::vector<unsigned char> planes[3];
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const art::Colour c = art::colour(frame.at(x / zoom, y / zoom));
            // Full colour to video range in whole numbers: white at 255 gives 220 * 255 / 256 + 16
            // = 235, and black 16. In the two lines below the factors add up to 0, so any grey
            // gives 128.
            planes[0].push_back((66 * c.r + 129 * c.g + 25 * c.b) / 256 + 16);
            planes[1].push_back((-38 * c.r - 74 * c.g + 112 * c.b) / 256 + 128);
            planes[2].push_back((112 * c.r - 94 * c.g - 18 * c.b) / 256 + 128);
        }
    th_ycbcr_buffer picture;
    // All three planes have the full size, as TH_PF_444 demands; the third number is the length of
    // a row in bytes.
    for (int i = 0; i < 3; ++i) picture[i] = {width, height, width, planes[i].data()};
    th_encode_ycbcr_in(encoder, picture);
}

std::size_t FirstPageLength(const std::string& ogg) {
    // An Ogg page has 27 fixed bytes, the last of which counts the segments, then one length byte
    // for each, then the content. One segment of 42 bytes makes 27 + 1 + 42 = 70. The casts keep
    // lengths above 127 from turning negative.
    const std::size_t segments = std::uint8_t(ogg.at(26));
    std::size_t length = 27 + segments;
    for (std::size_t i = 0; i < segments; ++i) length += std::uint8_t(ogg.at(27 + i));
    return length;
}

}  // namespace

std::string EncodeVideo(const std::vector<art::Art>& frames, int rate, const synth::Samples& sound) {
    th_info info;
    th_info_init(&info);
    // The first frame sets the size for all; without frames, at() throws.
    info.frame_width = info.pic_width = frames.at(0).w * zoom;
    info.frame_height = info.pic_height = frames.at(0).h * zoom;
    info.fps_numerator = rate, info.fps_denominator = 1;
    info.pixel_fmt = TH_PF_444;
    info.quality = 56;
    th_enc_ctx* encoder = th_encode_alloc(&info);
    if (!encoder) throw std::runtime_error("the Theora encoder refuses frames of this size");
    th_comment comment;
    th_comment_init(&comment);
    ogg_stream_state stream;
    // The stream's number has to differ from the sound's, or a player couldn't tell their pages
    // apart.
    ogg_stream_init(&stream, 2);

    std::string headers, pictures;
    ogg_packet packet;
    while (th_encode_flushheader(encoder, &comment, &packet) > 0) ogg_stream_packetin(&stream, &packet), AddPages(stream, headers);
    for (const art::Art& frame : frames) {
        // The packets are fetched after each frame, and the last frame is announced as such, which
        // lets the encoder mark the stream's end.
        AddFrame(encoder, frame);
        while (th_encode_packetout(encoder, &frame == &frames.back(), &packet) > 0) ogg_stream_packetin(&stream, &packet);
        AddPages(stream, pictures);
    }
    ogg_stream_clear(&stream);
    th_comment_clear(&comment);
    th_encode_free(encoder);

    // Every stream's first page comes before all others. The film is short enough for its sound to come whole before its pictures.
    const std::string music = synth::Ogg({sound, sound}, false);
    const std::size_t own = FirstPageLength(headers), its = FirstPageLength(music);
    return headers.substr(0, own) + music.substr(0, its) + headers.substr(own) + music.substr(its) + pictures;
}
