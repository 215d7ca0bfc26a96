// What the device itself offers: passing a picture on, asking for a word in the shop, permissions, toasts.
#pragma once

#include "game/game.h"

class NativeShareSDK : public Behaviour {
public:
    std::string pathName;

    void WhenCreated() override;
    void ShareScreenshotWithTexture2D(const std::shared_ptr<Texture>& texture);
    static void Share(const std::string& shareText, const std::string& imagePath, const std::string& subject);

private:
    Routine CaptureScreen();
};

struct NativeShare {
    inline static Ref<NativeShareSDK> shareSDK;

    static void Init();  // before each share
    static void ShareTexture(const std::shared_ptr<Texture>& picture) { shareSDK->ShareScreenshotWithTexture2D(picture); }
};

struct NativeReviewRequest {
    static void RequestReview() {}  // this build asks nobody
    static bool HasNativeReview() { return false; }
    static int VersionCompare(const std::string& a, const std::string& b);  // below 0: a is the older one
};

struct PermissionUtil {
    static std::string AndroidPermission(const std::string& name) { return "android.permission." + name; }  // "CAMERA"
    static bool CheckPermissions(const std::vector<std::string>& permissions);                              // all are granted
};

struct AppExtendAndroid {
    static void ShowToast(const std::string& content);
    static void RedirectUrl(const std::string& url);
};
