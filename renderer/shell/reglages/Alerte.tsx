/** Says that a change was not stored. */
export function Alerte({ children }: { children: string }) {
  return (
    <p role="alert" className="text-error">
      {children}
    </p>
  )
}
