/*
 * Asks the login server for its notice and passes the text to onSuccess; an empty notice or a
 * failed request leaves onSuccess uncalled, and the caller isn't told.
 */
#include "game/account/bulletin.h"

#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"

void BulletinUtil::RequestBulletin(std::function<void(std::string)> onSuccess) {
    HttpClient login_server(LoginApi::LoginAddress(), LoginApi::LoginPort());
    login_server.CallRpc(RpcEnum::Rpc_login_bulletin, LoginApi::Texts({"Zh", CloudSaveUtil::pf_id()}), [onSuccess](NetPack& reply) {
        const std::string text = reply.ReadString();
        if (!text.empty() && onSuccess) onSuccess(text);
    });
}
