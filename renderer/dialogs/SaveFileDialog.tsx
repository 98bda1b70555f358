import { type SubmitEvent, useEffect, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Input } from '../controls/Input'
import { Label } from '../controls/Label'
import { Select, SelectItem } from '../controls/Select'
import { Dialog } from './Dialog'

export interface SaveDialogOptions {
  title?: string
  /** A file name, or a path that ends in one. */
  defaultPath?: string
  /** Only the first extension of a type is used; "*" stands for any. */
  filters?: { name: string; extensions: string[] }[]
}

export type SaveDialogResult = { canceled: true; filePath?: undefined } | { canceled: false; filePath: string }

interface SaveFileDialogProps {
  options: SaveDialogOptions
  onClose: (result: SaveDialogResult) => void
}

/** The program's own save box: name and type here, then only the folder in the system's picker. */
export function SaveFileDialog({ options: { title, defaultPath = '', filters = [] }, onClose }: SaveFileDialogProps) {
  const { t } = useTranslation()
  const id = useId()
  const proposed = defaultPath.split(/[/\\]/).at(-1) ?? ''
  const [name, setName] = useState(proposed)
  const [type, setType] = useState(0)
  const [choosingFolder, setChoosingFolder] = useState(false)
  const nameField = useRef<HTMLInputElement>(null)
  useEffect(() => nameField.current?.select(), [])

  async function save(event: SubmitEvent) {
    event.preventDefault()
    if (!name.trim() || choosingFolder) return
    setChoosingFolder(true)
    // "Heures 12/2026" would be the file "2026" in a folder that does not exist.
    const allowed = name.replace(/[\\/:*?"<>|]/g, '-')
    onClose(await chooseFolder(withExtension(allowed, filters[type]?.extensions[0]), t('desktop.file.folder')))
  }

  return (
    <Dialog
      open
      onOpenChange={() => onClose({ canceled: true })}
      keepsTyping={name !== proposed}
      title={title ?? t('desktop.file.save')}
      className="max-w-md"
    >
      <form onSubmit={save} className="space-y-4">
        {filters.length > 0 && (
          <div className="space-y-2">
            <Label htmlFor={`${id}type`}>{t('desktop.file.type')}</Label>
            <Select id={`${id}type`} value={type} onChange={(event) => setType(Number(event.target.value))}>
              {filters.map((filter, index) => (
                <SelectItem key={filter.name} value={index}>
                  {filter.name}
                </SelectItem>
              ))}
            </Select>
          </div>
        )}
        <div className="space-y-2">
          <Label htmlFor={`${id}name`}>{t('desktop.file.name')}</Label>
          <Input
            ref={nameField}
            id={`${id}name`}
            data-autofocus
            autoComplete="off"
            spellCheck={false}
            placeholder={t('desktop.file.example')}
            value={name}
            onChange={(event) => setName(event.target.value)}
          />
        </div>
        <div className="-mx-5 flex justify-end gap-2 border-t px-5 pt-4">
          <Button variant="outline" onClick={() => onClose({ canceled: true })}>
            {t('common.cancel')}
          </Button>
          <Button type="submit" disabled={!name.trim()}>
            {t('common.save')}
          </Button>
        </div>
      </form>
    </Dialog>
  )
}

function withExtension(name: string, extension: string | undefined): string {
  if (!extension || extension === '*') return name
  return name.toLowerCase().endsWith(`.${extension.toLowerCase()}`) ? name : `${name}.${extension}`
}

async function chooseFolder(name: string, title: string): Promise<SaveDialogResult> {
  if (!globalThis.hostBridge?.showOpenDialog) return { canceled: false, filePath: name }
  try {
    const { canceled, filePaths } = await hostBridge.showOpenDialog({ title, properties: ['openDirectory'] })
    const folder = filePaths[0]
    return canceled || !folder ? { canceled: true } : { canceled: false, filePath: await freePath(`${folder}/${name}`) }
  } catch (error) {
    console.error('Erreur lors de la sélection du dossier:', error)
    return { canceled: true }
  }
}

/** Proposed names repeat from one export to the next, and the earlier file may hold the driver's remarks. */
async function freePath(path: string): Promise<string> {
  const [, stem = path, extension = ''] = /^(.*?[^/])(\.[^./]*)?$/.exec(path) ?? []
  let free = path
  for (let number = 2; await hostBridge.checkPathExists(free); number++) free = `${stem} (${number})${extension}`
  return free
}
