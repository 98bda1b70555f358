import { ecrireJson, obtenirCheminFichier } from '../../store/fichiers'
import { sha256 } from '../../store/sha256'
import { fetchService } from '../fetchService'

/** Refuses the program to cards and installations that the maker has banned, also while the network is down. */
export const SecurityService = { initialize, syncWithRemote, isBanned, hashCardNumber: sha256 }

/** What is banned is named by its digest only. */
export interface BanEntry {
  hash: string
  publicMessage?: string
}

interface BanList {
  path: string
  file: string
  name: string
}

const CARDS: BanList = { path: '/api/security/banned-cards', file: 'sys_data.bin', name: 'blacklist' }
const INSTALLATIONS: BanList = {
  path: '/api/security/banned-installations',
  file: 'sys_data_inst.bin',
  name: 'blacklist installations',
}

const SYNC_TIMEOUT_MS = 3000
/** The first page waits for both lists, whole, but a driver does not wait for a silent service. */
const START_LIMIT_MS = 2000

function initialize(): Promise<void> {
  return syncWithRemote(Math.ceil(Math.max(START_LIMIT_MS - performance.now(), 1000)))
}

/** A list that does not come leaves the one kept here. */
async function syncWithRemote(timeoutMs = SYNC_TIMEOUT_MS): Promise<void> {
  const request = ({ path }: BanList) => fetchService('api', path, { timeoutMs }).catch(() => null)
  const answers = await Promise.all([request(CARDS), request(INSTALLATIONS)])
  try {
    for (const [i, list] of [CARDS, INSTALLATIONS].entries()) {
      const entries: unknown = answers[i]?.ok && (await answers[i].json())
      if (Array.isArray(entries)) await saveBanList(list, entries)
    }
  } catch (error) {
    console.warn('[SecurityService] Sync ban-list échouée, cache local conservé.', error)
  }
}

async function isBanned(cardNumber: string | null, installationUuid: string | null): Promise<BanEntry | null> {
  try {
    const card = cardNumber && (await findEntry(CARDS, cardNumber))
    if (card) return card
    return (installationUuid && (await findEntry(INSTALLATIONS, installationUuid.trim().toLowerCase()))) || null
  } catch (error) {
    console.error('Erreur lors de la vérification du ban:', error)
    return null
  }
}

async function findEntry(list: BanList, banned: string): Promise<BanEntry | undefined> {
  const [hash, entries] = await Promise.all([sha256(banned), loadBanList(list)])
  return entries.find((entry) => entry.hash === hash)
}

async function loadBanList({ file, name }: BanList): Promise<BanEntry[]> {
  try {
    const content = (await hostBridge.readJsonFile(await obtenirCheminFichier(file))) as { data?: string } | null
    return content?.data ? JSON.parse(xorDecrypt(content.data)) : []
  } catch (error) {
    console.error(`Erreur chargement ${name}:`, error)
    return []
  }
}

async function saveBanList({ file, name }: BanList, entries: BanEntry[]): Promise<void> {
  try {
    await ecrireJson(await obtenirCheminFichier(file), { data: xorEncrypt(serializeBanList(entries)) })
  } catch (error) {
    console.error(`Erreur sauvegarde ${name}:`, error)
  }
}

/** Keeps curious eyes off the lists; it protects nothing. */
const SCRAMBLING_KEY = 'w7Kq2ZrT9bXn4LfP6sVd8GhJ3mC'

/** JSON text in characters of one byte each, which is all that the scrambling can take. */
const serializeBanList = (entries: BanEntry[]) =>
  JSON.stringify(entries).replace(
    /[\u0100-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  )

const xorEncrypt = (text: string) => btoa(combineWithKey(text))
const xorDecrypt = (data: string) => combineWithKey(atob(data))

const combineWithKey = (text: string) =>
  Array.from(text, (character, i) =>
    String.fromCharCode(character.charCodeAt(0) ^ SCRAMBLING_KEY.charCodeAt(i % SCRAMBLING_KEY.length)),
  ).join('')
