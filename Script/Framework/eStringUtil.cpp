#include "Script/Framework/eStringUtil.h"

namespace {

struct BuiltInText {
    std::string_view key, otherKey;
    std::string_view texts[11];  // in the order of the languages
};

constexpr BuiltInText Texts[] = {
    {"Code_Permission_Request_Main",
     {},
     {"Request Permission", "허가 요청", "許可リクエスト", "申请权限", "請求權限", "Autorizzazione richiesta",
      "Solicitud de permisos", "Pedir Permissão", "Meminta Izin", "Yêu cầu quyền hạn", "अनुमति का अनुरोध"}},
    {"Code_Permission_Request_Desc",
     {},
     {"The game needs to save your progress to the device. To do so, we need permission to access storage on your "
      "device.",
      "게임 진행에 있어 장치 스토리지에 액세스 접근 권한이 필요 합니다.",
      "ゲームの進行状況を端末に保存するため、端末のストレージへのアクセス許可が必要です。",
      "游戏需要将您的进度保存到设备。为此，我们需要访问您设备存储空间的权限。",
      "遊戲需要將您的進度儲存到裝置。為此，我們需要存取您裝置儲存空間的權限。",
      "Il gioco deve salvare i tuoi progressi sul dispositivo. Per farlo, ci serve l'autorizzazione ad accedere alla "
      "memoria.",
      "El juego necesita guardar tu progreso en el dispositivo. Para ello, necesitamos permiso para acceder al "
      "almacenamiento.",
      "O jogo precisa salvar seu progresso no dispositivo. Para isso, precisamos de permissão para acessar o "
      "armazenamento.",
      "Game perlu menyimpan kemajuanmu di perangkat. Untuk itu, kami memerlukan izin untuk mengakses penyimpanan "
      "perangkat.",
      "Trò chơi cần lưu tiến trình của bạn vào thiết bị. Vì vậy, chúng tôi cần quyền truy cập bộ nhớ của thiết bị.",
      "गेम को आपकी प्रगति डिवाइस पर सहेजनी होती है। इसके लिए हमें आपके डिवाइस के स्टोरेज तक पहुँचने की अनुमति चाहिए।"}},
    {"Code_Permission_Request_Desc_OK",
     {},
     {"OK", "확인", "OK", "确定", "確定", "OK", "Aceptar", "OK", "OK", "OK", "ठीक है"}},
    {"Code_Permission_Denied_Main",
     "Code_Permission_Denied2_Main",
     {"Permission Denied", "접근 권한 거부", "アクセスが拒否されました", "权限被拒绝", "權限遭拒",
      "Autorizzazione negata", "Permiso denegado", "Permissão negada", "Izin Ditolak", "Quyền bị từ chối",
      "अनुमति अस्वीकृत"}},
    {"Code_Permission_Denied_Desc",
     {},
     {"Since you refused to provide permission for the game to access your storage, your game progress will not be "
      "saved. "
      "Do you want to reconsider?",
      "스토리지 액세스 접근 권환이 없기 때문에 진행 상황이 저장되지 않습니다. 이대로 진행 합니까?",
      "ストレージへのアクセスが許可されていないため、ゲームの進行状況は保存されません。考え直しますか？",
      "由于您拒绝了游戏访问存储空间的权限，您的游戏进度将不会保存。您要重新考虑吗？",
      "由於您拒絕了遊戲存取儲存空間的權限，您的遊戲進度將不會儲存。您要重新考慮嗎？",
      "Poiché hai negato al gioco l'accesso alla memoria, i tuoi progressi non verranno salvati. Vuoi ripensarci?",
      "Como has denegado al juego el acceso al almacenamiento, tu progreso no se guardará. ¿Quieres reconsiderarlo?",
      "Como você negou ao jogo o acesso ao armazenamento, seu progresso não será salvo. Deseja reconsiderar?",
      "Karena kamu menolak izin akses penyimpanan, kemajuan game tidak akan disimpan. Apakah kamu ingin "
      "mempertimbangkannya lagi?",
      "Vì bạn đã từ chối quyền truy cập bộ nhớ, tiến trình trò chơi sẽ không được lưu. Bạn có muốn xem xét lại không?",
      "आपने गेम को स्टोरेज तक पहुँचने की अनुमति नहीं दी, इसलिए आपकी प्रगति सहेजी नहीं जाएगी। क्या आप फिर से विचार करना चाहते हैं?"}},
    {"Code_Permission_Denied_Again",
     {},
     {"ASK FOR PERMISSION AGAIN", "허가 재 요청", "もう一度許可を求める", "再次请求权限", "再次請求權限",
      "RICHIEDI DI NUOVO", "PEDIR PERMISO DE NUEVO", "PEDIR PERMISSÃO NOVAMENTE", "MINTA IZIN LAGI",
      "YÊU CẦU LẠI QUYỀN", "फिर से अनुमति माँगें"}},
    {"Code_Permission_Denied2_Desc",
     {},
     {"To save the game, please go to Settings and grant the game the required permissions.",
      "게임 진행 상황을 저장 할려면 디바이스 설정으로 이동하여 게임에 필요한 권한을 부여해야 합니다.",
      "ゲームを保存するには、設定で必要な権限を許可してください。", "要保存游戏，请前往设置并授予游戏所需的权限。",
      "若要儲存遊戲，請前往設定並授予遊戲所需的權限。",
      "Per salvare il gioco, vai alle Impostazioni e concedi le autorizzazioni necessarie.",
      "Para guardar la partida, ve a Ajustes y concede al juego los permisos necesarios.",
      "Para salvar o jogo, vá até Configurações e conceda as permissões necessárias.",
      "Untuk menyimpan game, buka Pengaturan dan berikan izin yang diperlukan.",
      "Để lưu trò chơi, hãy vào Cài đặt và cấp các quyền cần thiết.",
      "गेम सहेजने के लिए सेटिंग्स में जाएँ और गेम को आवश्यक अनुमतियाँ दें।"}},
    {"Code_Permission_Denied_Continue",
     "Code_Permission_Denied2_Continue",
     {"CONTINUE PLAYING", "게임 계속 진행", "プレイを続ける", "继续游戏", "繼續遊戲", "CONTINUA A GIOCARE",
      "SEGUIR JUGANDO", "CONTINUAR JOGANDO", "LANJUT BERMAIN", "TIẾP TỤC CHƠI", "खेलना जारी रखें"}},
    {"Code_Permission_Denied2_Settings",
     {},
     {"SETTINGS", "디바이스 설정", "設定", "设置", "設定", "IMPOSTAZIONI", "AJUSTES", "CONFIGURAÇÕES", "PENGATURAN",
      "CÀI ĐẶT", "सेटिंग्स"}},
    {"Code_BT_Sure",
     {},
     {"Sure", "물론", "もちろん", "当然", "當然", "Certo", "Claro", "Claro", "Tentu", "Chắc chắn", "ज़रूर"}},
    {"Code_BT_Later",
     {},
     {"Later", "나중에", "あとで", "稍后", "稍後", "Più tardi", "Más tarde", "Mais tarde", "Nanti", "Để sau", "बाद में"}},
    {"Code_BT_Yes", {}, {"Yes", "예", "はい", "是", "是", "Sì", "Sí", "Sim", "Ya", "Có", "हाँ"}},
    {"Code_BT_No", {}, {"No", "아니오", "いいえ", "否", "否", "No", "No", "Não", "Tidak", "Không", "नहीं"}},
};

}  // namespace

std::string eStringUtil::GetScript(std::string_view key, eLanguage language) {
    auto place = static_cast<size_t>(language) - static_cast<size_t>(eLanguage::English);
    if (key.empty() || place >= std::size(Texts[0].texts)) return {};
    for (const BuiltInText& text : Texts)
        if (text.key == key || text.otherKey == key) return std::string(text.texts[place]);
    return {};
}

std::string eStringUtil::GetScript(eString id, eLanguage language) { return GetScript(engine::NameOf(id), language); }
