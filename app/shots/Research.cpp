#include "app/shots/Walker.h"

// The research centre and its technologies.
Chapter researchChapter() {
    return {"research",
            true,
            {
                {"research-centre",
                 [] {
                     return Walker::enterPort() && Walker::tap("sample_build_name_08", {0, 40});
                 }},
                {"technologies", [] { return Walker::tap("Box3Button2"); }},
                {"technology", [] { return Walker::tapRow("Boxlist"); }},
                {"technology-begun", [] { return Walker::tap("TechBuildButton"); }},
                {"technology-hurried", [] { return Walker::tap("BoxAcceleratedateButton"); }},
            }};
}
