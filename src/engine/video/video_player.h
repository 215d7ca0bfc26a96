#pragma once

#include "engine/core/behaviour.h"
#include "engine/core/event.h"
#include "engine/graphics/texture.h"

namespace engine {

class Video;
class WebCall;
struct SoundInfo;

// Plays a video (video.h) on its texture, in real time. One that can't be played logs a warning, and raises no event.
class VideoPlayer : public Behaviour {
public:
    float volume = 1;
    std::shared_ptr<Texture> texture;  // from on_prepared on
    Event<void()> on_prepared, on_frame_ready, on_frame_dropped, on_end;

    void SetFile(const std::string& path);
    void SetAddress(const std::string& web_address);  // http or https; it is fetched whole before it plays
    void Play();                                      // from the beginning
    void Stop();
    bool Playing() const { return video != nullptr; }

    void EveryFrame() override;
    void WhenDisabled() override { Stop(); }

private:
    void Begin(const std::string& bytes);
    std::string source;
    bool is_file = false;
    std::shared_ptr<WebCall> fetching;
    std::shared_ptr<Video> video;
    std::shared_ptr<SoundInfo> sound;
    int sounding = 0, shown = 0;  // the mixer's number; frames
    double time = 0;
};

}  // namespace engine
