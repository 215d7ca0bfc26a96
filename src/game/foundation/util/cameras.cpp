/*
 * Sends cameras' drawing into textures, for a coarse picture enlarged on the screen or for a
 * single capture. CameraRenderImage makes the small target when it starts and hands it to
 * PixelCamera's InputTexture before it switches that object on, because PixelCamera reads the
 * texture just once, in its own start. CameraCapturer borrows the targets of the cameras it is
 * given for one frame.
 */
#include "game/foundation/util/cameras.h"

#include <filesystem>

#include "engine/graphics/painter.h"
#include "engine/interface/build.h"

void PixelCamera::WhenStarted() {
    constexpr int below_all_windows = -100;
    const Ref<Object> canvas = MakeCanvas("picture", below_all_windows);
    canvas->SetParent(object());
    const Ref<RawImage> picture = Add(canvas, "node", "image", "fill")->Add<RawImage>();
    picture->texture = InputTexture;
    picture->touchable = false;
}

void CameraRenderImage::WhenStarted() {
    // The size is worked out once, here: with a ratio of .5, a screen of 1920 by 1080 gets a
    // target of 960 by 540.
    lowPixelRenderTexture = MakeTarget(int(float(Screen::Width()) * lowPixelRatio), int(float(Screen::Height()) * lowPixelRatio));
    lowPixelModeCamera->Get<PixelCamera>()->InputTexture = lowPixelRenderTexture;
    SetLowPixelMode(true);
}

void CameraRenderImage::SetLowPixelMode(bool on) {
    lowPixelMode = on;
    Get<Camera>()->target = on ? lowPixelRenderTexture : nullptr;
    lowPixelModeCamera->SetActive(on);
}

std::shared_ptr<Texture> CameraCapturer::CaptureCamera(Rect rect, const std::vector<Ref<Camera>>& cameras) {
    const std::shared_ptr<Texture> picture = MakeTarget(int(rect.w), int(rect.h));
    std::vector<std::shared_ptr<Texture>> targets;
    // Each camera's own target is kept at the camera's index, so that the loop after the frame can
    // give it back.
    for (const Ref<Camera>& camera : cameras) targets.push_back(std::exchange(camera->target, picture));
    Painter::Frame();
    for (std::size_t i = 0; i < cameras.size(); ++i) cameras[i]->target = targets[i];
    return picture;
}

std::shared_ptr<Texture> CameraCapturer::CaptureCameraAndSave(const std::string& filePath, Rect rect,
                                                              const std::vector<Ref<Camera>>& cameras) {
    const std::shared_ptr<Texture> picture = CaptureCamera(rect, cameras);
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(filePath).parent_path(), error);
    SaveTexture(*picture, filePath);  // which says so if it can't
    return picture;
}

CLASS(PixelCamera, Behaviour) {}
CLASS(CameraRenderImage, Behaviour) {
    FIELDS(lowPixelRatio, lowPixelModeCamera);
    METHODS(SetLowPixelMode);
}
