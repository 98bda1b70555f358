/** What tests of pages and controls need, imported first: French texts, and nothing left of the test before. */
import { cleanup, configure } from '@testing-library/react'
import { afterEach } from 'vitest'

Object.defineProperties(navigator, { languages: { value: ['fr-FR'] }, language: { value: 'fr-FR' } })
await import('../renderer/texts')
afterEach(cleanup)
// A busy machine is slow; what never comes still ends the test.
configure({ asyncUtilTimeout: 20_000 })
