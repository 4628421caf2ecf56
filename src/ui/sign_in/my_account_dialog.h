#pragma once

class QWidget;

/// Where the signed-in user sets a PIN, changes the password and makes a new recovery code.
void showMyAccountDialog(QWidget *page);
