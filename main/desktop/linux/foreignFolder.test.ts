import { userInfo } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../../../test/dossier'
import { explainFailure } from './foreignFolder'

it('names the folder that belongs to somebody else, also where the program’s own could not be made', async () => {
  const folder = await creerDossierTest()
  const { uid, username: owner } = userInfo()
  const refusal = new Error('EACCES')
  for (const place of [folder, join(folder, '.config/Velmora')]) {
    expect(await explainFailure(place, refusal, uid + 1)).toMatchObject({
      reason: 'foreignFolder',
      values: { folder, owner },
    })
    expect(await explainFailure(place, refusal)).toBe(refusal)
  }
})
