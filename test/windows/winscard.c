/*
 * Windows' card service for tests, with one reader; its card answers on the local port that VELMORA_CARD names.
 *
 * As on Windows, the service runs only while the reader is plugged in. It knows no more than the program asks of it.
 */
#include <winsock2.h>
#include <stdlib.h>

/* A list of names ends with an empty one. */
static const wchar_t READERS[] = L"Lecteur \u0141\u00f3d\u017a 0\0";
static const wchar_t NEW_READERS[] = L"\\\\?PnP?\\Notification";
/* Windows fills all eight bytes of a handle. */
static const SCARDCONTEXT SERVICE = 0xcdef0123456789ab;
static const SCARDHANDLE CARD = 0xfedcba9876543210;

/* Answers the length of the answer; 0 when there is none. Node.js has made the sockets ready. */
static DWORD ask(const BYTE *question, DWORD length, BYTE *answer, DWORD size) {
  const char *port = getenv("VELMORA_CARD");
  struct sockaddr_in address = {.sin_family = AF_INET, .sin_port = htons(port ? atoi(port) : 0)};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  SOCKET connection = socket(AF_INET, SOCK_STREAM, 0);
  DWORD received = 0;
  if (connect(connection, (struct sockaddr *)&address, sizeof address) == 0) {
    send(connection, (const char *)question, length, 0);
    for (int more; (more = recv(connection, (char *)answer + received, size - received, 0)) > 0;) received += more;
  }
  closesocket(connection);
  return received;
}

/* A single byte asks the reader how many cards it has seen, and for the ATR of the one in it. 0 when it is unplugged. */
static DWORD readState(SCARD_READERSTATEW *reader) {
  BYTE answer[1 + sizeof reader->rgbAtr];
  DWORD length = ask((const BYTE *)"?", 1, answer, sizeof answer);
  if (length == 0) return 0;
  reader->cbAtr = length - 1;
  memcpy(reader->rgbAtr, answer + 1, length - 1);
  return answer[0] << 16 | (length > 1 ? SCARD_STATE_PRESENT : SCARD_STATE_EMPTY);
}

LONG WINAPI SCardEstablishContext(DWORD scope, LPCVOID reserved1, LPCVOID reserved2, SCARDCONTEXT *service) {
  SCARD_READERSTATEW reader;
  *service = SERVICE;
  return readState(&reader) ? SCARD_S_SUCCESS : SCARD_E_NO_SERVICE;
}

LONG WINAPI SCardListReadersW(SCARDCONTEXT service, LPCWSTR groups, LPWSTR readers, DWORD *length) {
  SCARD_READERSTATEW reader;
  if (service != SERVICE) return SCARD_E_INVALID_HANDLE;
  if (!readState(&reader)) return SCARD_E_SERVICE_STOPPED;
  memcpy(readers, READERS, sizeof READERS);
  *length = sizeof READERS / sizeof *READERS;
  return SCARD_S_SUCCESS;
}

LONG WINAPI SCardGetStatusChangeW(SCARDCONTEXT service, DWORD limit, SCARD_READERSTATEW *readers, DWORD count) {
  if (service != SERVICE) return SCARD_E_INVALID_HANDLE;
  for (DWORD waited = 0;; waited += 50) {
    BOOL changed = FALSE;
    for (SCARD_READERSTATEW *reader = readers; reader < readers + count; reader++) {
      DWORD state = readState(reader);
      if (!state) return SCARD_E_SERVICE_STOPPED;
      if (wcscmp(reader->szReader, NEW_READERS) == 0) state = 1 << 16; /* so many readers */
      else if (wcscmp(reader->szReader, READERS) != 0) return SCARD_E_UNKNOWN_READER;
      reader->dwEventState = state;
      if (state == reader->dwCurrentState) continue;
      reader->dwEventState |= SCARD_STATE_CHANGED;
      changed = TRUE;
    }
    if (changed) return SCARD_S_SUCCESS;
    if (waited >= limit) return SCARD_E_TIMEOUT;
    Sleep(50);
  }
}

LONG WINAPI SCardConnectW(SCARDCONTEXT service, LPCWSTR name, DWORD sharing, DWORD protocols, SCARDHANDLE *card,
                          DWORD *protocol) {
  SCARD_READERSTATEW reader;
  if (service != SERVICE) return SCARD_E_INVALID_HANDLE;
  if (wcscmp(name, READERS) != 0) return SCARD_E_UNKNOWN_READER;
  if (!(readState(&reader) & SCARD_STATE_PRESENT)) return SCARD_E_NO_SMARTCARD;
  *card = CARD;
  *protocol = SCARD_PROTOCOL_T1;
  return SCARD_S_SUCCESS;
}

LONG WINAPI SCardTransmit(SCARDHANDLE card, const SCARD_IO_REQUEST *protocol, const BYTE *command, DWORD length,
                          SCARD_IO_REQUEST *answered, BYTE *answer, DWORD *size) {
  if (card != CARD) return SCARD_E_INVALID_HANDLE;
  if (protocol->dwProtocol != SCARD_PROTOCOL_T1 || protocol->cbPciLength != sizeof *protocol) {
    return SCARD_E_PROTO_MISMATCH;
  }
  *size = ask(command, length, answer, *size);
  return *size ? SCARD_S_SUCCESS : SCARD_E_READER_UNAVAILABLE;
}

LONG WINAPI SCardDisconnect(SCARDHANDLE card, DWORD disposition) {
  return card == CARD ? SCARD_S_SUCCESS : SCARD_E_INVALID_HANDLE;
}
