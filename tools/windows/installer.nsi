; Installs for one user, without an administrator's rights. Companies lie in AppData and are never touched.
Unicode true
ManifestDPIAware true
RequestExecutionLevel user
SetCompressor /SOLID lzma
Target amd64-unicode

!include MUI2.nsh

Name "Quorvanite"
OutFile "${FILE}"
InstallDir "$LOCALAPPDATA\Programs\Quorvanite"
!define ENTRY "Software\Microsoft\Windows\CurrentVersion\Uninstall\Quorvanite"

!define MUI_ICON quorvanite.ico
!define MUI_UNICON quorvanite.ico
!define MUI_FINISHPAGE_RUN "$INSTDIR\quorvanite.exe"
!define MUI_UNCONFIRMPAGE_TEXT_TOP "The program will be removed. Your companies and their backups stay."
!insertmacro MUI_PAGE_INSTFILES
!insertmacro MUI_PAGE_FINISH
!insertmacro MUI_UNPAGE_CONFIRM
!insertmacro MUI_UNPAGE_INSTFILES
!insertmacro MUI_LANGUAGE English

; A running program can't be written to, and would be replaced or removed by halves.
!macro WAIT_UNTIL_CLOSED
    ${DoWhile} ${FileExists} "$INSTDIR\quorvanite.exe"
        ClearErrors
        FileOpen $0 "$INSTDIR\quorvanite.exe" a
        ${IfNot} ${Errors}
            FileClose $0
            ${Break}
        ${EndIf}
        MessageBox MB_RETRYCANCEL|MB_ICONEXCLAMATION "Please close Quorvanite first." /SD IDCANCEL IDRETRY +2
        Abort
    ${Loop}
!macroend

Section
    !insertmacro WAIT_UNTIL_CLOSED
    SetOutPath "$INSTDIR"
    File /r "${FOLDER}/*"
    WriteUninstaller "$INSTDIR\uninstall.exe"
    CreateShortcut "$SMPROGRAMS\Quorvanite.lnk" "$INSTDIR\quorvanite.exe"
    WriteRegStr HKCU "${ENTRY}" DisplayName "Quorvanite"
    WriteRegStr HKCU "${ENTRY}" DisplayVersion "${VERSION}"
    WriteRegStr HKCU "${ENTRY}" DisplayIcon "$INSTDIR\quorvanite.exe"
    WriteRegStr HKCU "${ENTRY}" UninstallString '"$INSTDIR\uninstall.exe"'
    WriteRegDWORD HKCU "${ENTRY}" NoModify 1
    WriteRegDWORD HKCU "${ENTRY}" NoRepair 1
SectionEnd

Section Uninstall
    !insertmacro WAIT_UNTIL_CLOSED
    !include "${REMOVALS}"
    Delete "$INSTDIR\uninstall.exe"
    RMDir "$INSTDIR"
    Delete "$SMPROGRAMS\Quorvanite.lnk"
    DeleteRegKey HKCU "${ENTRY}"
SectionEnd
