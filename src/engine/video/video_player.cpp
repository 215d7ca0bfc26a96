/*
 * Gets a film and shows it against the clock. Play clears away the last run and fetches the bytes,
 * at once from a file or later from the web; both ways end in Begin, which makes texture and sound
 * and resets the clock. From then on EveryFrame works out which frame is due and decodes up to it,
 * for as long as `video` is set.
 */
#include "engine/video/video_player.h"

#include "engine/app/addresses.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/net/http.h"
#include "engine/sound/library.h"
#include "engine/sound/sound.h"
#include "engine/storage/storage.h"
#include "engine/video/video.h"

namespace engine {

CLASS(VideoPlayer, Behaviour) { FIELDS(volume); }

void VideoPlayer::SetFile(const std::string& path) { source = path, is_file = true; }
void VideoPlayer::SetAddress(const std::string& web_address) { source = web_address, is_file = false; }

void VideoPlayer::Play() {
    Stop();
    if (is_file) return Begin(Files::Read(source).value_or(""));
    if (!IsWebAddress(source)) return LogWarning("A video comes from the web only, not from " + source.substr(0, 80));
    // The callback holds a Ref, so an answer that comes after the player's end does nothing.
    fetching = Send({.url = source, .timeout = 120}, [self = Ref<VideoPlayer>(this)](const WebAnswer& answer) {
        if (self) self->Begin(answer.Good() ? answer.body : "");
    });
}

void VideoPlayer::Begin(const std::string& bytes) {
    video = Video::Read(bytes);
    if (!video) return LogWarning("The video " + source + " can't be played");
    time = shown = 0;
    texture = MakeTexture(video->width, video->height);
    if (!video->sound.empty()) {
        sound = std::make_shared<SoundInfo>();
        sound->name = sound->group = "video";
        sound->length = float(video->sound.size()) / sound_rate;
        sound->variants = {std::make_shared<Recording>(std::move(video->sound))};
        sounding = Audio::Play(Sound{sound.get()}, volume);
    }
    on_prepared();
}

void VideoPlayer::Stop() {
    if (fetching) std::exchange(fetching, nullptr)->Cancel();
    Audio::Stop(std::exchange(sounding, 0));
    video = nullptr;
}

void VideoPlayer::EveryFrame() {
    if (!video) return;
    // At 25 frames a second, time 0 makes frame 1 due, and 0.1 s makes int(2.5) + 1 = 3. If only
    // frame 1 was shown, frame 2 is then decoded unseen and on_frame_dropped is raised for frame
    // 3.
    const int due = int(std::min(time * video->rate, double(video->frames))) + 1;
    time += Time::RealDelta();
    // Stopping comes first, so that a listener to on_end may call Play again.
    if (due > video->frames) return Stop(), on_end();
    if (due == shown) return;
    const bool late = due > shown + 1;
    for (; shown < due - 1; ++shown) video->NextFrame(nullptr);
    Texture::Pixels pixels;
    video->NextFrame(&pixels), ++shown;
    if (!pixels.empty()) texture->Write(0, 0, video->width, video->height, pixels.data());
    if (late)
        on_frame_dropped();
    else
        on_frame_ready();
}

}  // namespace engine
