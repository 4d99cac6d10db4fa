#pragma once

#include <string_view>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows the left part of a picture: 0 to 100 % of its width.
class BarTimer : public Node {
public:
    BarTimer();
    static Ref<BarTimer> create(std::string_view frame);

    void setFrame(std::string_view name);
    float percentage() const { return percentage_; }
    void setPercentage(float percentage);  // held within 0 and 100
    void draw(Renderer& renderer) override;

private:
    Ref<Frame> frame_;
    float percentage_ = 0;
};

}  // namespace engine
