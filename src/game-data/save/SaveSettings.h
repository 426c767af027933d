#pragma once

#include "engine/data/Fields.h"

namespace Quendel
{
struct SaveSettings
{
    int minSecondsBetweenRemoteSaves = 120;
    std::string localSaveFilePath = "/Save/LocalSave.json"; // below the player's folder
    std::string remoteSaveFilePath = "Save"; // the copy's name on the server
    // With another password or salt no existing save opens.
    std::string EncodeKey;
    std::string salt; // hexadecimal

    void Describe(Fields& fields)
    {
        fields("minSecondsBetweenRemoteSaves", minSecondsBetweenRemoteSaves);
        fields("localSaveFilePath", localSaveFilePath)("remoteSaveFilePath", remoteSaveFilePath);
        fields("EncodeKey", EncodeKey)("salt", salt);
    }
};
} // namespace Quendel
