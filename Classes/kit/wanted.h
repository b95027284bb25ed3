// Pages that open with the server's answer. Until it comes he may turn to something else: then it only fills
// the page. He turns away by what he does himself: by touching a page or the scene, or by the back key.
//
//     void OpenShop()
//     {
//         Want<CShopPage>();
//         AskServer<Cmd::tagShop>();
//     }
//     void HandleShop(const Cmd::tagShop& shop, CShopPage& page)
//     {
//         page.Fill(shop);
//         if (IsStillWanted(page))
//             page.Open();
//     }
//
// What he does on such a page may be answered like that, too, after he has closed it. What the server shows
// by itself opens: nobody has asked for it, or all that he had asked for is answered.
#pragma once

#include <cstdint>

#include "Classes/openers/interface.h"

void Want(const ga::ui::Dialog& page);
template <class Page>
void Want()
{
    if (const ga::ui::Dialog* page = GetPageDialog<Page>())
        Want(*page);
}
// What is asked for now would open this one, too, but is for another page.
void DontWant(const ga::ui::Dialog& page);

bool IsStillWanted(const ga::ui::Dialog& page);
// Whether he has asked for one just before this frame (tagTouchesEvent::frame): where the scene still lay he
// means that page.
bool IsPageComing(uint32_t frame);

// He does something else.
void TurnAway();
// The role has left the game.
void ForgetWishes();
