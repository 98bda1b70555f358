/** A dot in the colour of an activity; its edge shows also the nearly black one of a long rest. */
export function Pastille({ couleur }: { couleur: string }) {
  return <span className="size-2.5 shrink-0 rounded-full border border-foreground/25" style={{ background: couleur }} />
}
