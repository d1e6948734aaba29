/*
 * Tells how much disk space the device has left, whether a write still fits, and what to say to
 * the player when room runs short. The free space is asked of the device at each call and nothing
 * is kept between calls, so two answers may differ. The warning texts come from a table in the
 * code and follow the culture that the caller passes in, while the formatted amount takes its
 * decimal sign from the localization manager's current culture.
 */
#include "App/AppStorageSpace.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Platform/Culture.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Format.h"
#include "Engine/Text.h"

#include <algorithm>
#include <iterator>

namespace QARVO::Dunrail {

namespace {

// Culture names are kept in small letters, because the search compares them with a name brought to
// small letters. The pointers go to string literals, which last for the whole run.
struct Warning {
    std::string_view culture;
    const char *header, *body, *confirm;
};
/// In the code, for they are shown before any text has been loaded. Other cultures see the English ones.
constexpr Warning Warnings[] = {
    {"ar", "مساحة القرص غير كافية!", "لقد نفدت مساحة القرص في جهازك. قم بتحرير مساحة حتى لا تخسر التقدم!", "موافق"},
    {"de", "Geringer Speicherplatz!",
     "Dein Gerät verfügt nur noch über wenig Speicherplatz. Schaffe etwas Platz, damit dein Spielfortschritt "
     "nicht verloren geht!",
     "Okay"},
    {"en", "Low disk space!", "Your device is running out of disk space. Free up some space to avoid losing progress!",
     "Ok"},
    {"es-mx", "¡Poco espacio de almacenamiento!",
     "Te estás quedando sin almacenamiento en el dispositivo. ¡Libera espacio para no perder progreso!", "Ok"},
    {"es", "¡Poco espacio de almacenamiento!",
     "Te estás quedando sin almacenamiento en el dispositivo. ¡Libera espacio para no perder progreso!", "Vale"},
    {"fr", "Espace disque insuffisant !",
     "Ton appareil manque d’espace disque. Libère de l’espace pour ne pas perdre ta progression !", "Ok"},
    {"id", "Ruang disk hampir habis!",
     "Perangkatmu kehabisan ruang disk. Kosongkan sebagian ruang agar progres tidak hilang!", "Ok"},
    {"it", "Spazio insufficiente!",
     "Il tuo dispositivo non ha abbastanza spazio di archiviazione. Libera spazio per non rischiare di "
     "perdere i progressi!",
     "Ok"},
    {"ja", "ディスク容量の不足！",
     "ご利用端末のディスクの空き容量が少なくなっています。進行状況を失わないように空き容量を増やしてください"
     "！",
     "OK"},
    {"ko", "디스크 공간 부족!",
     "사용 중인 기기의 디스크 공간이 부족합니다. 공간이 부족해 진행 상황이 삭제될 수 있으니 디스크 공간을 "
     "확보하세요!",
     "확인"},
    {"nl", "Weinig ruimte op harde schijf!",
     "Je apparaat heeft te weinig harde schijf-ruimte. Maak ruimte vrij om geen voortgang te verliezen!", "Oké"},
    {"pt-br", "Pouco espaço em disco!",
     "Seu dispositivo está ficando sem espaço em disco. Libere algum espaço para evitar perder seu "
     "progresso!",
     "OK"},
    {"pt-pt", "Pouco espaço no disco!",
     "O teu dispositivo está a ficar sem espaço no disco. Liberta algum espaço para não perderes o teu "
     "progresso!",
     "OK"},
    {"ru", "Мало свободного места на диске!",
     "На диске вашего устройства заканчивается свободное место. Освободите память, чтобы не потерять "
     "прогресс прохождения!",
     "ОК"},
    {"th", "พื้นที่ดิสก์น้อย!", "พื้นที่ดิสก์ในอุปกรณ์ของคุณใกล้จะเต็ม เพิ่มพื้นที่ว่างเพื่อให้ระบบดำเนินการได้อย่างต่อเนื่อง!", "ตกลง"},
    {"tr", "Az depolama alanı!", "Cihazındaki depolama alanı dolmak üzere. İlerleme durumunu kaybetmemek için yer aç.",
     "Tamam"},
    {"zh-cn", "存储空间不足！", "您设备的存储空间即将耗尽。清理一些存储空间以免进度丢失吧！", "好的"},
    {"zh-hk", "磁碟空間不足！", "你的裝置快沒有磁碟空間了。空出儲存空間以避免丟失進度！", "確定"},
};
const Warning& WarningIn(const Engine::Culture& culture) {
    const auto find = [](std::string_view name) { return std::ranges::find(Warnings, name, &Warning::culture); };
    // Only the whole name matches and nothing is cut off it: ES-MX finds the row es-mx, while
    // de-at finds none.
    const auto own = find(Engine::InSmallLetters(culture.name));
    // The row en has to stay in the table, since its result is used without a look at whether it
    // was found.
    return own != std::end(Warnings) ? *own : *find("en");
}

}  // namespace

std::int64_t AppStorageSpace::GetAvailableSpaceInBytes() const {
    // MbInBytes has 64 bits, so the product has them too: 5000 free megabytes give 5,242,880,000,
    // more than 32 bits can hold.
    return Engine::Device::Current().FreeMegabytes() * MbInBytes;
}
bool AppStorageSpace::CanWrite(std::int64_t bytes) const {
    // What remains must be more than the minimum, not equal to it. With nothing to write, 96 free
    // megabytes are enough (100,663,296 bytes) and 95 are not (99,614,720). With 96 free, a write
    // of 663,296 bytes is refused, since exactly 100,000,000 would remain.
    return GetAvailableSpaceInBytes() - bytes > MinimumStorageSpaceInBytes;
}

std::string AppStorageSpace::GetWarningHeader(const Engine::Culture& culture) const {
    return WarningIn(culture).header;
}
std::string AppStorageSpace::GetWarningBody(const Engine::Culture& culture) const { return WarningIn(culture).body; }
std::string AppStorageSpace::GetConfirmLabel(const Engine::Culture& culture) const {
    return WarningIn(culture).confirm;
}

std::string AppStorageSpace::GetFormattedAvailableSpace() const {
    static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB"};
    std::size_t unit = 0;
    double value = 0.0;
    // Each division cuts bytes to a whole number, and value keeps the fraction of the latest one
    // only. 5,242,880,000 bytes become 5,120,000 KB, then 5000 MB, then 4.88 GB, where bytes is
    // down to 4 and the loop ends. The bound on unit stops it at TB, however large the number.
    // With no space left the loop is skipped, and 0 is shown in B.
    for (std::int64_t bytes = GetAvailableSpaceInBytes(); bytes >= 1024 && unit + 1 < std::size(units); bytes /= 1024) {
        value = static_cast<double>(bytes) / 1024.0;
        ++unit;
    }
    const std::string& decimal = Meta::AppManagers::Localization().CurrentCulture().decimal;
    return Engine::Replaced(Engine::FormatNumber(value, "0.00"), ".", decimal) + ' ' + units[unit];
}

}  // namespace QARVO::Dunrail
