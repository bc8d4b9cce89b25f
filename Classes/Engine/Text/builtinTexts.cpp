/*
 * Holds the texts compiled into the program and picks the one for the current language. A text is
 * a row of 13 pointers in the order of kLanguages, so the position of the language code in that
 * list is the index into the row. Where the row has null at that place, or the code is not in the
 * list, the English text at place 0 is used, and a row without English gives "-null-". A further
 * language needs a code at the end of kLanguages and a larger array in BuiltinText.
 */
#include "Text/builtinTexts.h"

#include <algorithm>

#include "Text/Language.h"

namespace vorlane {

namespace {

// The order is part of the data: "ko_KR" stands at 6, so place 6 of a row is Korean. Swapping two
// codes here would show their players each other's texts, and English has to stay first as the
// fallback.
constexpr const char* kLanguages[] = {"en_US", "fr_FR", "de_DE", "es_ES", "it_IT", "ja_JP", "ko_KR",
                                      "pt_BR", "tr_TR", "id_ID", "zh_CN", "zh_TW", "ru_RU"};

constexpr const char* none = nullptr;

// Place 0 stays null as well, so with such a row getBuiltinText() returns "-null-" in the other
// eleven languages.
constexpr BuiltinText inJapaneseAndKorean(const char* japanese, const char* korean) {
    return {{none, none, none, none, none, japanese, korean, none, none, none, none, none, none}};
}

}  // namespace

namespace builtin {

const BuiltinText loading{{"Loading", "Chargement", "Wird geladen", "Cargando", "Caricamento", "ロード中", "로딩 중", "Carregando", "Yükleniyor",
                           "Memuat", "游戏加载中", "載入中", "Загрузка"}};

const BuiltinText updating{{"Updating", "Mise à jour", "Wird aktualisiert", "Actualizando", "Aggiornamento", "更新中", "업데이트 중", "Atualizando",
                            "Güncelleniyor", "Memperbarui", "更新中", "更新", "Обновление"}};

// Korean has no text here, so getBuiltinText() answers with the English one.
const BuiltinText notEnoughStorageTitle{{"Not Enough Storage", "Espace insuffisant", "Nicht genug Speicherplatz", "Almacenamiento insuficiente",
                                         "Spazio insufficiente", "ストレージ不足", none, "Armazenamento insuficiente", "Yetersiz depolama alanı",
                                         "Penyimpanan tidak cukup", "存储空间不足", "儲存空間不足", "Недостаточно места"}};

// The none keeps place 6 filled. Without it the Portuguese text would slide into the Korean place,
// the later ones would follow, and the Russian place would be null.
const BuiltinText notEnoughStorageMessage{{
    "You do not have enough storage to run Thistlegrove.\nPlease free up some storage on your device.",
    "Vous n'avez pas assez d'espace pour lancer Thistlegrove.\nVeuillez libérer de l'espace sur votre appareil.",
    "Der Speicherplatz reicht nicht aus, um Thistlegrove zu starten.\nBitte gib auf deinem Gerät Speicherplatz frei.",
    "No tienes espacio suficiente para ejecutar Thistlegrove.\nLibera espacio en tu dispositivo.",
    "Non hai abbastanza spazio per avviare Thistlegrove.\nLibera dello spazio sul tuo dispositivo.",
    "ストレージの空き容量が足りないため、Thistlegroveを起動できません。\n端末の空き容量を増やしてください。",
    none,
    "Você não tem espaço suficiente para executar Thistlegrove.\nLibere espaço no seu dispositivo.",
    "Thistlegrove'u çalıştırmak için yeterli alan yok.\nLütfen cihazında yer aç.",
    "Penyimpanan tidak cukup untuk menjalankan Thistlegrove.\nKosongkan sebagian penyimpanan perangkatmu.",
    "存储空间不足，无法运行 Thistlegrove。\n请清理设备的存储空间。",
    "儲存空間不足，無法執行 Thistlegrove。\n請清出裝置的儲存空間。",
    "Недостаточно места для запуска Thistlegrove.\nОсвободите место на устройстве.",
}};

const BuiltinText ok{{"Ok", "Ok", "Ok", "Ok", "Ok", "Ok", "OK", "Ok", "Tamam", "Oke", "好", "好", "ОК"}};

// A single initializer fills place 0, and the language sets the remaining twelve to null, so this
// text appears in English everywhere.
const BuiltinText unreadableGameTitle{{"Your saved game can't be opened"}};
// Two literals with no comma between them make one text. A comma would turn the second into the
// French entry.
const BuiltinText unreadableGameMessage{
    {"It is damaged, or this program may not read it. Nothing has been changed.\n"
     "You can try again, or go on without it. Then it is kept under another name."}};
const BuiltinText tryAgain{{"Try again"}}, goOnWithout{{"Go on without it"}};
const BuiltinText formerGameTitle{{"An earlier save was opened"}};
const BuiltinText formerGameMessage{{"The latest one is damaged. What you did last may be missing."}};
const BuiltinText unsavedGameTitle{{"Your game can't be saved"}};
const BuiltinText unsavedGameMessage{{"Is the disk full, or write-protected? What you do now may be lost.\nThe game keeps trying."}};
const BuiltinText noBrowserTitle{{"No web browser"}};
const BuiltinText noBrowserMessage{{"That page needs a web browser, and this computer has none. Any one will do."}};

const BuiltinText gameTitle = inJapaneseAndKorean("Thistlegrove", "Thistlegrove");
// These copy the pointers of gameTitle and must stay below it, since objects of one file are
// initialized in the order of their definition.
const BuiltinText homeTitle2 = gameTitle, homeTitle3 = gameTitle, homeTitle4 = gameTitle, homeTitle5 = gameTitle;

const BuiltinText greatNews{{"Great News!", "Bonne Nouvelle !", "Tolle Neuigkeiten!", "¡Buenas noticias!", "Ottime notizie!", "お知らせ",
                             "좋은 소식!", "Ótimas notícias!", "Harika haber!", "Kabar baik!", "好消息！", "好消息！", "Отличные новости!"}};

const BuiltinText newVersionAvailable{{"A new version is available!", "Une nouvelle version est disponible !", "Eine neue Version ist verfügbar!",
                                       "¡Hay una nueva versión disponible!", "È disponibile una nuova versione!", "新しいバージョンがあります！",
                                       "새 버전이 나왔습니다!", "Há uma nova versão disponível!", "Yeni bir sürüm var!", "Versi baru tersedia!",
                                       "新版本现已推出！", "新版本已推出！", "Доступна новая версия!"}};

const BuiltinText updateNow{{"UPDATE NOW!", "METTRE À JOUR !", "JETZT AKTUALISIEREN!", "¡ACTUALIZAR!", "AGGIORNA ORA!", "今すぐ更新",
                             "지금 업데이트!", "ATUALIZAR!", "GÜNCELLE!", "PERBARUI!", "立即更新！", "立即更新！", "ОБНОВИТЬ!"}};

}  // namespace builtin

std::string getBuiltinText(const BuiltinText& text) {
    const auto language = std::find(std::begin(kLanguages), std::end(kLanguages), getLanguage());
    // The end check comes first, because an unlisted code has no valid index. For "ko_KR" the
    // index is 6, where loading has a text but notEnoughStorageTitle has null.
    const char* own = language == std::end(kLanguages) ? nullptr : text.texts[language - std::begin(kLanguages)];
    if (own) return own;
    // A std::string must not be built from null, hence the placeholder for rows without English.
    return text.texts[0] ? text.texts[0] : "-null-";
}

}  // namespace vorlane
