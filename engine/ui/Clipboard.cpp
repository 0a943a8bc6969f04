#include "engine/ui/Clipboard.h"

#include "engine/app/Window.h"
#include "engine/base/Runtime.h"

namespace engine {

std::string Clipboard::Text() const { return window ? window->Clipboard() : m_text; }

void Clipboard::SetText(const std::string& text) {
    m_text = text;
    if (window) window->SetClipboard(text);
}

Clipboard& TheClipboard() { return Runtime::Current().Service<Clipboard>(); }

}  // namespace engine
