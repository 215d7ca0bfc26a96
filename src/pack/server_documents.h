// What the file server hands out: content/server/, in the form in which the game reads it.
#pragma once

#include "pack/text/node.h"

// Copies the folder to packed/server/, and makes the documents that are enciphered or carry a digest from their plain sources:
// branches.yaml, mails.yaml and the table of error texts. The settings and the server's drawings must be packed.
void PackServerDocuments(const std::string& content, const std::string& out, Mistakes& mistakes);
