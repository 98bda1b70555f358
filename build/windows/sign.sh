#!/bin/sh
# Signs a program or library when there is a certificate: a file with its key (PKCS#12).
[ -n "$VELMORA_CERTIFICATE" ] || exit 0
printf %s "$VELMORA_CERTIFICATE_PASSWORD" |
  osslsigncode sign -pkcs12 "$VELMORA_CERTIFICATE" -readpass /dev/stdin -h sha256 -n Velmora -in "$1" -out "$1.signed" &&
  mv "$1.signed" "$1"
