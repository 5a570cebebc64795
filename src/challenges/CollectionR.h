#pragma once
#include "challenges/Gathering.h"
#include "engine/Component.h"

// The page 采集: a card for each place, and what the last job has brought.
class CollectionR : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void Choose(const gathering::Place& place);
    void AskForHours(const gathering::Place& place);
    void Collect(const gathering::Place& place);
    Task CountDown();
    void ShowPlaces();
    Object& CardOf(const gathering::Place& place);

    int sinceRead = 0; // seconds since the server's clock last moved
};
