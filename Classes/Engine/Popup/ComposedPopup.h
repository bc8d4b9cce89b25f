#pragma once

#include "Popup/ComposedPopupElements.h"
#include "Popup/Popup.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

// A popup that is a column of standard parts: title, subtitle, picture, text, hint, buttons. A subclass adds them in buildContent; the
// panel becomes as high as they need.
class ComposedPopup : public Popup {
public:
    ComposedPopup(int style, int contentWidth, int features = 0);
    ~ComposedPopup() override;

    virtual void onButtonClicked(CCObject* sender, unsigned event) { close(); }  // of the default button
    virtual void buildContent() {}
    virtual void onContentLaidOut() {}  // before it opens
    virtual bool isShareable() const { return false; }

    void open() override;
    void setSize(int width, int height) override;
    CCNode* getButtonRow() override;
    void setContentWidth(int width) { _contentWidth = width; }

    // --- parts, from the top; margins in points
    void addTitle(const std::string& text, int marginBottom = 20, int marginTop = 0);
    void addSubtitle(const std::string& text, int marginBottom, int marginTop, int maxWidth, float scale);
    void addIllustration(int width, int height, int marginBottom, int marginTop = 0, int innerMargin = 30);
    // Most lines: 0 for any number. Indent: the spaces that leave room for an icon.
    void addDescription(const std::string& text, int width, int marginBottom = 0, int marginTop = 0, bool withShadow = true, int maxLines = 0,
                        int indent = 0);
    void addHint(const std::string& text, int width, int marginBottom, int marginTop);
    void addButtons(ControlButton* button, int marginBottom, int marginTop = 0, int layout = 1);  // null: "Continue"

    ComposedPopupTitle* getTitle() const { return _title; }
    ComposedPopupIllustration* getIllustration() const { return _illustration; }
    ComposedPopupDescription* getDescription() const { return _description; }
    ComposedPopupHint* getHint() const { return _hint; }
    ComposedPopupButton* getButtons() const { return _buttons; }
    ComposedPopupElement* getLastElement() const { return static_cast<ComposedPopupElement*>(_elements->lastObject()); }

protected:
    void _addElement(ComposedPopupElement* element, int marginBottom, int marginTop);

private:
    void _placeElements();
    std::string _getCommonSheet() const { return getArtPath(getCityPrefix(), "popup_common", ".plist"); }

    int _contentWidth, _contentHeight = 0;
    RefPtr<CCArray> _elements;
    std::string _commonSheet;
    ComposedPopupTitle* _title = nullptr;
    ComposedPopupSubtitle* _subtitle = nullptr;
    ComposedPopupIllustration* _illustration = nullptr;
    ComposedPopupDescription* _description = nullptr;
    ComposedPopupHint* _hint = nullptr;
    ComposedPopupButton* _buttons = nullptr;
};

}  // namespace vorlane
