import { expect, it } from 'vitest'
import { type Base64, pack, unpack } from './packing'

const base64: Base64 = {
  encode: (bytes) => Buffer.from(bytes).toString('base64'),
  decode: (text) => new Uint8Array(Buffer.from(text, 'base64')),
}

it.each([
  { case: 'bytes alone', value: new Uint8Array([0, 255]) },
  { case: 'bytes inside lists and records', value: { files: [{ name: 'a', data: new Uint8Array([1]) }], rest: [[]] } },
  { case: 'keys in their order', value: { b: 1, a: { 2: 'x', y: null } } },
  { case: 'nothing', value: undefined },
])('arrives as it was sent: $case', ({ value }) => {
  const received = unpack(pack(value, base64), base64)
  expect(received).toEqual(value)
  expect(JSON.stringify(received)).toBe(JSON.stringify(value))
})

it('leaves the sender its own bytes, and sends only the part that a view shows', () => {
  const answer = { data: Buffer.from('carte').subarray(1, 3) }
  expect(unpack(pack(answer, base64), base64)).toEqual({ data: new Uint8Array([97, 114]) })
  expect(answer.data).toHaveLength(2)
})
