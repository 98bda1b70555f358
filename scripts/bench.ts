/** Prints what a driver waits for, on four years of a busy one: npm run bench */
await import('./bench-start')
await import('./bench-store')
await import('./bench-analysis')
await import('./bench-figures')
await import('./bench-page')
await import('./bench-timeline')
await import('./bench-exports')

export {}
