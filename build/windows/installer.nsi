; Installs Velmora for everybody who uses the computer. What drivers keep lies in their own folders, and always stays.
Unicode true
Target amd64-unicode
SetCompressor /SOLID lzma
!include LogicLib.nsh
!include Win/COM.nsh
!include Win/Propkey.nsh
!include WinMessages.nsh

!define ENTRY "Software\Microsoft\Windows\CurrentVersion\Uninstall\Velmora"
!define TRIAL "$INSTDIR\resources\new"

Name "Velmora"
OutFile "${OUTPUT}"
!uninstfinalize 'sh build/windows/sign.sh "%1"' = 0
!finalize 'sh build/windows/sign.sh "%1"' = 0
Icon "${PROGRAM}/velmora.ico"
UninstallIcon "${PROGRAM}/velmora.ico"
; "/D=" with quotation marks is ignored: then the folder of the last installation counts, else this one.
InstallDir "$PROGRAMFILES64\Velmora"
InstallDirRegKey HKLM "${ENTRY}" "InstallLocation"
RequestExecutionLevel admin
ManifestDPIAware true
VIProductVersion "${VERSION}.0"
VIAddVersionKey ProductName "Velmora"
VIAddVersionKey FileDescription "Velmora"
VIAddVersionKey FileVersion "${VERSION}"
AutoCloseWindow true ; else its last window would stand behind the program, which opens by itself
Page instfiles
UninstPage instfiles

; Windows' own language decides; the first one speaks to everybody else.
!macro Language NAME FILE IN_USE
  LoadLanguageFile "${NSISDIR}/Contrib/Language files/${FILE}.nlf"
  LangString InUse ${LANG_${NAME}} "${IN_USE}"
!macroend
!insertmacro Language ENGLISH English "Velmora is still running and cannot be replaced. Restart the computer, then try again. Nothing was changed."
!insertmacro Language FRENCH French "Velmora est encore ouvert et ne peut pas être remplacé. Redémarrez l’ordinateur, puis réessayez. Rien n’a été modifié."
!insertmacro Language GERMAN German "Velmora läuft noch und kann nicht ersetzt werden. Starten Sie den Computer neu und versuchen Sie es noch einmal. Es wurde nichts geändert."
!insertmacro Language POLISH Polish "Program Velmora jest nadal uruchomiony i nie można go zastąpić. Uruchom ponownie komputer i spróbuj jeszcze raz. Nic nie zostało zmienione."
!insertmacro Language PORTUGUESE Portuguese "O Velmora ainda está aberto e não pode ser substituído. Reinicie o computador e tente novamente. Nada foi alterado."
!insertmacro Language SPANISH Spanish "Velmora sigue abierto y no se puede sustituir. Reinicie el ordenador e inténtelo de nuevo. No se ha cambiado nada."

; Asks the running program to end. Whoever sees nothing happen starts it once more: so it is asked again and again.
!macro AskToEnd
  FindWindow $0 "VelmoraTray"
  ${If} $0 <> 0
    System::Call 'user32::PostMessage(p r0, i ${WM_CLOSE}, p 0, p 0)'
  ${EndIf}
!macroend

; Ends the running program, and waits until its file is free; gives up after 30 seconds.
!macro EndProgram UN
Function ${UN}EndProgram
  ${For} $1 1 120
    !insertmacro AskToEnd
    ${IfNot} ${FileExists} "$INSTDIR\velmora.exe"
      Return
    ${EndIf}
    ClearErrors
    FileOpen $0 "$INSTDIR\velmora.exe" a
    ${IfNot} ${Errors}
      FileClose $0
      Return
    ${EndIf}
    ${If} $1 = 100 ; by then ours has saved all; that of another signed-in user hears nothing of this one
      nsExec::Exec '"$SYSDIR\taskkill.exe" /F /IM velmora.exe'
      Pop $0
    ${EndIf}
    Sleep 250
  ${Next}
  MessageBox MB_OK|MB_ICONSTOP "$(InUse)" /SD IDOK
  Abort
FunctionEnd
!macroend
!insertmacro EndProgram ""
!insertmacro EndProgram "un."

; Unpacks the program into the current folder. A full disk ends the installation.
SetOverwrite try
Function Unpack
  ${For} $1 1 10 ; a file that a virus scanner looks into is soon free
    ClearErrors
    File /r "${PROGRAM}/*"
    ${IfNot} ${Errors}
      Return
    ${EndIf}
    ${If} $OUTDIR == $INSTDIR ; somebody may have started the program just before its files came
      !insertmacro AskToEnd
    ${EndIf}
    Sleep 1000
  ${Next}
  Abort
FunctionEnd

; Gives the menu entry the ID of the program's window: who pins it to the task bar sees one icon for both.
Function SetShortcutId
  !insertmacro ComHlpr_CreateInProcInstance ${CLSID_ShellLink} ${IID_IShellLink} r0 ""
  ${If} $0 P<> 0
    ${IUnknown::QueryInterface} $0 '("${IID_IPersistFile}",.r1)'
    ${IUnknown::QueryInterface} $0 '("${IID_IPropertyStore}",.r2)'
    ${IPersistFile::Load} $1 '("$SMPROGRAMS\Velmora.lnk",${STGM_READWRITE})'
    System::Call '*${SYSSTRUCT_PROPERTYKEY}(${PKEY_AppUserModel_ID})p.r3'
    System::Call '*(&i2 ${VT_LPWSTR},&i6,w "Velmora",p)p.r4'
    ${IPropertyStore::SetValue} $2 '($3,$4)'
    ${IPropertyStore::Commit} $2 ""
    ${IPersistFile::Save} $1 '("$SMPROGRAMS\Velmora.lnk",1)'
  ${EndIf}
FunctionEnd

; The former version may have ended for this one: it comes back.
Function .onInstFailed
  SetOutPath "$INSTDIR"
  RMDir /r "${TRIAL}"
  ${If} ${FileExists} "$INSTDIR\velmora.exe"
    Exec '"$WINDIR\explorer.exe" "$INSTDIR\velmora.exe"'
  ${EndIf}
FunctionEnd

Section
  SetShellVarContext all
  ; Nothing of the former version goes before the new one has had its place on the disk.
  SetOutPath "${TRIAL}"
  Call Unpack
  SetOutPath "$INSTDIR"
  RMDir /r "${TRIAL}"
  Call EndProgram
  RMDir /r "$INSTDIR\resources\app"
  Call Unpack
  WriteUninstaller "$INSTDIR\uninstall.exe"
  CreateShortcut "$SMPROGRAMS\Velmora.lnk" "$INSTDIR\velmora.exe"
  Call SetShortcutId
  WriteRegStr HKLM "${ENTRY}" "DisplayName" "Velmora"
  WriteRegStr HKLM "${ENTRY}" "DisplayVersion" "${VERSION}"
  WriteRegStr HKLM "${ENTRY}" "DisplayIcon" "$INSTDIR\velmora.exe"
  WriteRegStr HKLM "${ENTRY}" "Publisher" "Velmora"
  WriteRegStr HKLM "${ENTRY}" "InstallLocation" "$INSTDIR"
  WriteRegStr HKLM "${ENTRY}" "UninstallString" '"$INSTDIR\uninstall.exe"'
  WriteRegStr HKLM "${ENTRY}" "QuietUninstallString" '"$INSTDIR\uninstall.exe" /S'
  WriteRegDWORD HKLM "${ENTRY}" "NoModify" 1
  WriteRegDWORD HKLM "${ENTRY}" "NoRepair" 1
  RMDir /r "${TRIAL}" ; again: a virus scanner looks into new files, which then cannot go
  ; The desktop starts it as the signed-in driver: the installer runs as an administrator, maybe as somebody else.
  Exec '"$WINDIR\explorer.exe" "$INSTDIR\velmora.exe"'
SectionEnd

Section "Uninstall"
  SetShellVarContext all
  Call un.EndProgram
  Delete "$SMPROGRAMS\Velmora.lnk"
  RMDir /r "$INSTDIR\resources\app"
  RMDir /r "${TRIAL}"
  RMDir "$INSTDIR\resources"
  Delete "$INSTDIR\velmora.exe"
  Delete "$INSTDIR\velmora.ico"
  Delete "$INSTDIR\uninstall.exe"
  RMDir "$INSTDIR"
  DeleteRegKey HKLM "${ENTRY}"
  ; What starts at login, of every signed-in user: who removes the program may be somebody else than the driver.
  StrCpy $1 0
  ${Do}
    EnumRegKey $2 HKU "" $1
    ${If} $2 == ""
      ${Break}
    ${EndIf}
    DeleteRegValue HKU "$2\Software\Microsoft\Windows\CurrentVersion\Run" "Velmora"
    IntOp $1 $1 + 1
  ${Loop}
SectionEnd
