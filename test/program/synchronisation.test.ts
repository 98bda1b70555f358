import { readdir, readFile, stat } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { historiqueVille } from '../demo/historiqueVille'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'
import { demarrerService } from '../service/ServiceVelmora'

const CARTE = JEAN.NumeroCarteConduite
const EMAIL = 'paul.durand@example.org'
const PASSE = 'Velmora-2026!'

/** Half a year: long enough to cross the bridge beside its messages. */
const jours = historiqueVille(0.5)
for (const activite of Object.values(jours).flat()) activite.NumeroCarteConduite = CARTE

async function ouvrir(fichiers: Record<string, unknown>, env: Record<string, string>) {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, { ...installation(JEAN), ...fichiers })
  const programme = await demarrerProgramme({ dossier, env })
  const { page } = programme
  await page.getByRole('link', { name: 'Connexion/Compte' }).first().click()
  const connecter = async (passe: string) => {
    await page.getByLabel('Email').fill(EMAIL)
    await page.getByLabel('Mot de passe').fill(passe)
    await page.keyboard.press('Enter')
  }
  const bouton = (name: string) => page.getByRole('button', { name, exact: true })
  return { ...programme, connecter, bouton }
}

it('takes a driver from his first sign-in to the same history on his second computer', {
  timeout: 180_000,
}, async () => {
  const service = await demarrerService()
  const compte = service.comptes.ajouter({ email: EMAIL, password: PASSE, firstName: 'Paul' })
  const historique = `exports/${CARTE}/activites_traitees_20260628_200000.json`
  const { page, maison, connecter, bouton, arreter } = await ouvrir({ [historique]: jours }, service.env)
  await connecter('mauvais mot de passe')
  await page.getByText('Adresse e-mail ou mot de passe incorrect.').waitFor()
  await connecter(PASSE)

  // Without the key the data are lost with the password: it comes before any transfer.
  // The switch is locked until the sign-in has ended: a click on its name waits for that.
  await page.getByText('Synchronisation automatique', { exact: true }).click()
  expect(await bouton('Activer la synchronisation').isDisabled()).toBe(true)
  await bouton('Enregistrer ma clé de secours').click()
  const cle = await page.getByRole('dialog').getByLabel('Clé de Récupération E2E').inputValue()
  const fichier = join(maison, 'Downloads/velmora_recovery_key_Paul.txt')
  await expect.poll(() => readFile(fichier, 'utf8').catch(() => '')).toContain(`CLE: ${cle}\n`)
  expect(((await stat(fichier)).mode & 0o777).toString(8)).toBe('600')
  expect(compte.dataTransferEnabled).toBe(false)
  await bouton('Activer la synchronisation').click()
  await bouton('Synchroniser maintenant').click()
  await page.getByRole('heading', { name: 'Synchronisation terminée' }).waitFor()
  expect(Buffer.from(compte.dossiers.get(`${CARTE}_DUPONT`)!.octets).includes('Conduite')).toBe(false)

  // Without a network nobody knows better than the driver what he has chosen.
  await service.disparaitre()
  await page.reload()
  await bouton('Synchroniser maintenant').click()
  await page.getByText('injoignable').waitFor()
  expect(await page.getByRole('checkbox', { name: 'Synchronisation automatique' }).isChecked()).toBe(true)
  await service.apparaitre()
  await arreter()

  const second = await ouvrir({}, service.env)
  await second.connecter(PASSE)
  const dossier = join(second.dossier, 'exports', CARTE)
  const recus = async () => (await readdir(dossier)).filter((nom) => nom.startsWith('activites_traitees_'))
  await expect.poll(recus, { timeout: 30_000 }).toHaveLength(1)
  const [recu = ''] = await recus()
  expect(JSON.parse(await readFile(join(dossier, recu), 'utf8'))).toEqual(jours)
})
