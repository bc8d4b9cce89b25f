#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <string>

#include "cocos2d/textures/CCImage.h"

namespace cocos2d {

// A picture's file: what its head says is known at once, the picture itself comes from another thread.
class CCImageFile {
public:
    static std::shared_ptr<CCImageFile> open(const std::string& path);  // null when it holds no picture

    const CCBitmap& getHead() const { return _head; }  // without its data
    bool isDecoded() const { return _isDecoded; }
    CCImage* getImage();  // decodes it now, or waits for the thread that does; empty when the file is damaged

private:
    explicit CCImageFile(const std::string& path) : _path(path) {}
    bool _readHead();

    const std::string _path;
    CCBitmap _head;
    std::once_flag _once;
    std::atomic<bool> _isDecoded{false};
    const RefPtr<CCImage> _image = RefPtr<CCImage>::adopt(new CCImage);
};

}  // namespace cocos2d
