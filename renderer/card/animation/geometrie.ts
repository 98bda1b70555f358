/** The scenes' measures, in units of their own; a canvas of any width shows them whole. */

/** The card, and how much of it stands out of the reader. */
export const CW = 108
export const CH = 171
export const HORS = 58

export const RW = 144
export const RH = 168

/** Reading: the card comes from above into the reader. */
export const SCENE_W = 300
export const SCENE_H = 318
export const RX = (SCENE_W - RW) / 2
export const RY = 100
export const CX = RX + (RW - CW) / 2
export const CY = RY - HORS

/** Signed download: card and reader at the left, the document at the right. */
export const SCENE_F_W = 430
export const SCENE_F_H = 288
export const RFX = 62
export const RFY = 70
export const CFX = RFX + (RW - CW) / 2
export const CFY = RFY - HORS
export const DX = 286
export const DY = 74
export const DW = 112
export const DH = 140

/** The cable leads out of the picture: the last units of a scene fade away. */
export const FONDU = 32

/** Milliseconds. */
export const PERIODE = 2400
export const INSERTION = 900
export const REVELATION = 500
