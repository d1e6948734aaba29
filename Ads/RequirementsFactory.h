#pragma once

namespace QARVO::Dunrail::Meta {

namespace Data {
struct RequirementsCollection;
}

/// Stand-in: nobody can tell yet whether the conditions of an offer are met.
struct RequirementsFactory {
    static bool Validate(const Data::RequirementsCollection* /*requirements*/, bool withoutAny) {
        return withoutAny;
    }
};

}  // namespace QARVO::Dunrail::Meta
