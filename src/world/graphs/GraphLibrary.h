#pragma once

#include "engine/objects/Service.h"
#include "world/graphs/Step.h"

#include <map>

namespace Quendel
{
class Files;

/// A behaviour graph as its file describes it; all who run it share this. content/graphs/guests/Guest.xml is the graph
/// "guests/Guest":
///
///     <Graph id="Guest" start="Look">
///       <String name="ZoneId"/>                    <!-- also Float, Int, Bool, Vector3, Quaternion, GameObject -->
///       <On event="RESTART" to="Look"/>            <!-- from any state that has no transition of its own for it -->
///       <State id="Look">
///         <ZoneFindByType zoneType="Canteen" storeZoneId="$ZoneId" onZoneFoundEvent="YES"/>
///         <Wait seconds="2"/>
///         <On event="YES" to="Eat"/>
///         <On event="FINISHED" to="Look"/>
///       </State>
///       …
///
/// A variable may have a `value`. That of a GameObject is the name of an object at or below the outermost graph's.
struct GraphDefinition
{
    struct State;
    struct Transition
    {
        std::string event;
        const State* to;
    };
    struct State
    {
        std::string id;
        std::vector<std::unique_ptr<Step>> steps;
        std::vector<Transition> transitions; // its own, then those from any state

        /// None if it doesn't handle the event.
        const State* After(std::string_view event) const;
    };
    struct Variable
    {
        std::string name;
        GraphVariable value;
        std::string objectName;
    };

    std::string id;
    std::vector<Variable> variables;
    std::vector<State> states;
    const State* start = nullptr;

    /// Of the sample's type; -1 if there is none.
    int FindVariable(std::string_view name, const GraphVariable& sample) const;
};

/// Reads each graph when it is first needed. The steps get the services of the container in which this is bound.
class GraphLibrary : public Service
{
public:
    bool Exists(const std::string& path) const;
    /// A missing or faulty graph is an error that names file and line.
    const GraphDefinition& Get(const std::string& path);

private:
    void Inject(Container& container) override;

    Container* _container = nullptr;
    Files* _files = nullptr;
    std::map<std::string, std::unique_ptr<GraphDefinition>> _graphs;
};
} // namespace Quendel
