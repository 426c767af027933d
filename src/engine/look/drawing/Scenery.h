#pragma once

#include "engine/look/drawing/DrawList.h"
#include "engine/look/drawing/FloorMap.h"
#include "engine/look/drawing/Materials.h"

namespace Quendel
{
class ModelRenderer;
class Stage;
} // namespace Quendel

namespace Quendel::Look
{
/// Turns the grounds and models of the stage into a draw list. Builds a mesh when it is first seen, and fills the still
/// layers only when something in them has changed.
class Scenery
{
public:
    Scenery(const Stage& stage, const Shapes& shapes, Materials& materials);

    /// `toCamera` is in degrees from the south, `seconds` moves what swings.
    void Fill(DrawList& list, float toCamera, float seconds);
    const FloorMap& Floors() const { return _floorMap; }
    const std::vector<Floor>& EachFloor() const { return _floors; }

private:
    /// All that decides a mesh.
    struct Variant
    {
        std::string shape;
        int level = 1;
        ShapeForm form = ShapeForm::Built;
        int toCamera = 0; // degrees from its own front
        std::string styleOf; // another shape
        bool clearsTheView = false;

        auto operator<=>(const Variant&) const = default;
    };
    struct Shown
    {
        Variant variant;
        Placement placement;
        const Material* material;

        bool operator==(const Shown&) const = default;
    };
    /// What the still layers are made from.
    struct Stills
    {
        std::vector<Shown> models;
        std::vector<std::string> layouts;
        std::vector<Path> pavings;
        int toCamera = 0;

        bool operator==(const Stills&) const = default;
    };
    struct Landscape
    {
        std::shared_ptr<const Mesh> ground;
        std::vector<GroundsLayout::Props> props;
    };
    struct OpenedFloor
    {
        Floor floor;
        std::string shape;
    };
    using Built = std::shared_ptr<const BuiltShape>;

    Shown Read(const ModelRenderer& model, float toCamera);
    void FillStill(DrawList& list);
    Ground TakenGround() const;
    void AddProps(DrawList& list, const Landscape& landscape);
    void AddGround(DrawList& list, const Landscape& landscape);
    void AddBuilding(DrawList& list, Shown shown);
    void AddFurniture(DrawList& list, Shown shown);
    void AddStill(DrawList& list, const Built& built, const Instance& instance, const Material& material);
    void AddMoving(DrawList& list, const Shown& shown);
    void AddSwinging(DrawList& list, const Swinging& swinging, float seconds);

    bool IsOpened(const Shown& shown) const;
    bool StandsBeforeOpened(vec3 at) const;
    bool HasFlag(const Shown& shown, const char* flag) const;
    const Built& Build(const Variant& variant);
    const Landscape& LandscapeOf(const std::string& layout);

    const Stage& _stage;
    const Shapes& _shapes;
    Materials& _materials;
    std::shared_ptr<const Mesh> _halo, _lawn;
    std::map<Variant, Built> _built;
    std::map<std::string, Landscape> _landscapes;
    Ground _taken; // what they are laid out around

    Stills _now, _before;
    std::vector<Shown> _moving;
    // Of the still layers, in the world:
    std::vector<Floor> _floors;
    std::vector<OpenedFloor> _openedFloors;
    std::vector<Lamp> _lamps;
    std::vector<Swinging> _swinging;
    FloorMap _floorMap;
};
} // namespace Quendel::Look
