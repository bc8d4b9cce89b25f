#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Packs are waiting. However it closes, it leads to the table where they are opened.
class StickersPacksToOpenPopup : public ComposedPopup {
public:
    static StickersPacksToOpenPopup* create();
    std::string getName() const override { return "StickersPacksToOpenPopup"; }
    void buildContent() override;
    void close() override;

protected:
    StickersPacksToOpenPopup();
    virtual std::string getTitleKey() const { return "CollectionPacksToOpenPopupTitle"; }

private:
    void _onOpen(CCObject* sender, unsigned event) { close(); }

    const LoadedSheet _sheet, _packsSheet;
    bool _isDone = false;
};

// The same for packs that have just been bought.
class StickersPurchaseSuccessfulPopup : public StickersPacksToOpenPopup {
public:
    static StickersPurchaseSuccessfulPopup* create();
    std::string getName() const override { return "StickersPurchaseSuccessfulPopup"; }

protected:
    std::string getTitleKey() const override { return "CollectionPurchaseTitle"; }
};

// The end of a chapter has brought packs.
class NewStickersPackPopup : public ComposedPopup {
public:
    static NewStickersPackPopup* create(int caseId, int packCount, bool caseFinished);  // null for none
    std::string getName() const override { return "NewStickersPackPopup"; }
    void buildContent() override;

private:
    NewStickersPackPopup(int caseId, int packCount, bool caseFinished);
    void _buildIllustration();

    const LoadedSheet _sheet, _packsSheet;
    const int _caseId, _packCount;
    const bool _caseFinished;
};

// The pages of a case have opened in the album.
class NewStickerPagesPopup : public ComposedPopup {
public:
    static NewStickerPagesPopup* create();
    std::string getName() const override { return "NewStickerPagesPopup"; }
    void buildContent() override;

private:
    NewStickerPagesPopup();

    const LoadedSheet _sheet;
};

}  // namespace vorlane
