import { telechargerTexte } from '../../controls/telechargerTexte'
import type { SyncUser } from '../compte'
import { texte } from '../textes'

/** The recovery key as a file that the driver keeps away from this computer; answers its name. */
export function enregistrerCle(cle: string, { firstName, email }: SyncUser): string {
  const t = (nom: string) => texte(`connected.recovery_key_file.${nom}`)
  const lignes = [t('header'), '', `${t('id_prefix')} ${email}`, `${t('key_prefix')} ${cle}`, '', t('warning')]
  const nom = `velmora_recovery_key_${firstName || 'user'}.txt`
  telechargerTexte(nom, lignes.join('\n'))
  return nom
}
