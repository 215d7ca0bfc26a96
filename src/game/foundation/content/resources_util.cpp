/*
 * Passes lookups of templates and documents by name on to Content, and registers ResReference with
 * its field.
 */
#include "game/foundation/content/resources_util.h"

#include "game/foundation/content/res.h"

Template ResourcesUtil::Load(const std::string& path) { return Content::FindTemplate(path); }
const Data* ResourcesUtil::LoadDocument(const std::string& path) { return Content::Document(path); }

CLASS(ResReference, Behaviour) { FIELDS(reference); }
