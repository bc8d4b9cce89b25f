#include "cocos2d/textures/CCImageFile.h"

#include <algorithm>
#include <thread>

#include "cocos2d/files/CCFileUtils.h"
#include "system/Threads.h"
#include "system/Workers.h"

namespace cocos2d {

namespace {

constexpr std::size_t kHeadSize = 1 << 16;  // no picture of the game needs more

os::Workers& decoders() {
    static os::Workers workers("pictures", std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u));
    return workers;
}

}  // namespace

std::shared_ptr<CCImageFile> CCImageFile::open(const std::string& path) {
    const std::shared_ptr<CCImageFile> file(new CCImageFile(path));
    if (!file->_readHead()) return nullptr;
    decoders().add([wanted = std::weak_ptr<CCImageFile>(file), work = std::make_shared<os::BackgroundWork>()] {
        if (const std::shared_ptr<CCImageFile> file = wanted.lock()) file->getImage();  // one that was dropped isn't needed any more
    });
    return file;
}

// A head that says too little: then the whole picture tells.
bool CCImageFile::_readHead() {
    const std::string start = CCFileUtils::sharedFileUtils()->getFileStart(_path, kHeadSize);
    if (start.empty()) return false;
    if (CCImage::readHead(start.data(), start.size(), _head)) return true;
    const CCImage* image = getImage();
    _head = {image->getWidth(), image->getHeight(), image->hasAlpha(), image->isPremultipliedAlpha(), {}};
    return _head.width > 0;
}

CCImage* CCImageFile::getImage() {
    std::call_once(_once, [this] {
        _image->initWithImageFile(_path);
        _isDecoded = true;
    });
    return _image;
}

}  // namespace cocos2d
