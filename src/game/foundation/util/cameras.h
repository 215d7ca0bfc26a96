// Cameras that draw somewhere else than straight onto the screen.
#pragma once

#include "game/game.h"

// Shows what another camera has drawn, stretched over the screen.
class PixelCamera : public Behaviour {
public:
    std::shared_ptr<Texture> InputTexture;

    void WhenStarted() override;
};

// Lets its camera draw with fewer pixels, which the PixelCamera enlarges.
class CameraRenderImage : public Behaviour {
public:
    inline static Ref<CameraRenderImage> Ins;

    float lowPixelRatio = .5f;
    Ref<Object> lowPixelModeCamera;  // switched off at first

    void WhenCreated() override { Ins = this; }
    void WhenStarted() override;
    bool LowPixelMode() const { return lowPixelMode; }
    void SetLowPixelMode(bool on);

private:
    std::shared_ptr<Texture> lowPixelRenderTexture;
    bool lowPixelMode = false;
};

struct CameraCapturer {
    // What these cameras see now, one over the other, on a picture of that size.
    static std::shared_ptr<Texture> CaptureCamera(Rect rect, const std::vector<Ref<Camera>>& cameras);
    static std::shared_ptr<Texture> CaptureCameraAndSave(const std::string& filePath, Rect rect, const std::vector<Ref<Camera>>& cameras);
};
