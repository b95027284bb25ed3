// Pages that open with the server's answer. Until it comes he may turn to something else: then it only fills
// the page. He has turned away as soon as anything was opened, closed or asked for since.
//
//     void OpenShop()
//     {
//         Want<CShopPage>();
//         AskServer<Cmd::tagShop>();
//     }
//     void HandleShop(const Cmd::tagShop& shop)
//     {
//         CShopPage& page = *GetPage<CShopPage>();
//         page.Fill(shop);
//         if (IsStillWanted(page))
//             page.Open();
//     }
//
// What he does on such a page may be answered like that, too, after he has closed it. What the server shows
// by itself opens: nobody has asked for it, or all that he has asked for is answered.
#pragma once

#include "Classes/openers/interface.h"

void Want(const ga::ui::Dialog& page);
template <class Page>
void Want()
{
    if (const ga::ui::Dialog* page = GetPageDialog<Page>())
        Want(*page);
}

bool IsStillWanted(const ga::ui::Dialog& page);

// One has come into sight, or gone out of it.
void NoteTurn(const ga::ui::Dialog& page);
// The role has left the game.
void ForgetWishes();
