#pragma once

#include "ui/shell/frame_state.h"

class DashboardScreen;

/// One page of the main window and its entry in the sidebar.
struct MainPage {
    enum class Place { Main, More };

    enum Number {
        Dashboard = 0,
        Editor = 1,
        Invoices = 2,
        Quotations = 3,
        Receipts = 4,
        Customers = 5,
        Products = 6,
        Reports = 7,
        Settings = 8,
        CashExchange = 9,
        PurchaseBills = 10,
        Suppliers = 11,
        CreditNotes = 12,
        DebitNotes = 13,
    };

    Number number;
    Place place;
    const char *icon;
    QString (*label)();
    bool (*available)(const FrameState &state);
    QWidget *(*build)(DashboardScreen &screen);
};

/// In the order of the sidebar.
const std::vector<MainPage> &mainPages();

const MainPage *findMainPage(int number);
