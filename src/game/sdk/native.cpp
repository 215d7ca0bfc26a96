/*
 * Passes requests to the device through Bridge, among them the sharing of a texture. The texture
 * is written to a file first, and a routine then waits for that file before it calls the bridge.
 * Init must come first, as it makes the object that runs the routine.
 */
#include "game/sdk/native.h"

#include "game/foundation/language/text_util.h"
#include "game/sdk/bridge/bridge.h"

CLASS(NativeShareSDK, Behaviour) {}

void NativeShare::Init() {
    if (!shareSDK) shareSDK = Object::Make("Native Share Object")->Add<NativeShareSDK>();
}

void NativeShareSDK::WhenCreated() {
    pathName = Files::Folder() + "/Screenshot.png";
    KeepAcrossScenes(object());
}

void NativeShareSDK::ShareScreenshotWithTexture2D(const std::shared_ptr<Texture>& texture) {
    if (SaveTexture(*texture, pathName)) StartRoutine(CaptureScreen());
}

Routine NativeShareSDK::CaptureScreen() {
    // Looks once a frame for up to five seconds of real time, then gives up without sharing.
    for (const double began = Time::Real(); Time::Real() - began <= 5; co_await NextFrame{})
        if (Files::Exists(pathName)) co_return Share("", pathName, "");
}

void NativeShareSDK::Share(const std::string& shareText, const std::string& imagePath, const std::string& subject) {
    Bridge::Call("ShareImage", {shareText, imagePath, subject});
}

int NativeReviewRequest::VersionCompare(const std::string& a, const std::string& b) {
    const std::vector<std::string> left = Split(a, '.'), right = Split(b, '.');
    const auto number = [](const std::vector<std::string>& version, std::size_t i) {
        // A missing or unreadable part counts as 0: 1.2 equals 1.2.0, and 1.10 is above 1.9
        // because 10 and 9 are compared as numbers.
        return i < version.size() ? WholeNumber(version[i]).value_or(0) : 0;
    };
    for (std::size_t i = 0; i < std::max(left.size(), right.size()); ++i)
        if (number(left, i) != number(right, i)) return number(left, i) < number(right, i) ? -1 : 1;
    return 0;
}

bool PermissionUtil::CheckPermissions(const std::vector<std::string>& permissions) {
    std::string joined;
    // Permissions A and B travel as A;B in a single argument.
    for (const std::string& permission : permissions) joined += (joined.empty() ? "" : ";") + permission;
    return Bridge::Call("checkPermissions", {joined}) == "true";
}

void AppExtendAndroid::ShowToast(const std::string& content) { Bridge::Call("ShowToast", {content}); }
void AppExtendAndroid::RedirectUrl(const std::string& url) { Bridge::Call("RedirectUrl", {url}); }
