/*
 * Passes paths unchanged to Content, which finds the template or document.
 */
#include "game/foundation/startup/resources_util.h"

Template ResourcesUtil::Load(const std::string& path) { return Content::FindTemplate(path); }
const Data* ResourcesUtil::LoadDocument(const std::string& path) { return Content::Document(path); }
