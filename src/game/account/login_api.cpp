#include "game/account/login_api.h"

CLASS(LoginApi, Behaviour) {}
