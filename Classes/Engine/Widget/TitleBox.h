#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A golden title above the middle of a box that classes of its own fill.
class TitleBox : public CCNodeRGBA {
public:
    virtual bool init(const std::string& title);
    using CCNode::init;
    const std::string& getTitle() const { return _title; }

protected:
    static constexpr float kTitleY = 112;

    Textfield* titleText = nullptr;

private:
    std::string _title;
};

}  // namespace vorlane
