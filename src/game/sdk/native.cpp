#include "game/sdk/native.h"

#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/screens/common/canvas_root.h"

void NativeShare::ShareTexture(const std::shared_ptr<Texture>& picture) {
    const std::string file = Files::Folder() + "/Screenshot.png";
    if (!SaveTexture(*picture, file)) return;
    UNBUILT("offering a picture to the device's other programs");
    UICanvasRoot::Inst()->ShowMessage(Format(ScriptLocalization::Get("certificate/saved"), {file}), 5);
}
