/** A question or a call that the maker publishes to the drivers. */
export interface Campaign {
  id: string
  revision?: number
  kind: 'poll' | 'driver_request' | 'tester_request'
  title: string
  description: string
  createdAt: string
  closedAt: null
  options: readonly string[]
}
