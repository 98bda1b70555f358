import { once } from 'node:events'
import { join } from 'node:path'
import { Worker } from 'node:worker_threads'
import type { NativeNotification, ShellFacts, Tray, TrayMenuEntry, TrayOptions } from '../shell'
import { systemWideName } from './facts'
import { ownCommand, toCommandLine } from './relaunch'
import { Farewell, type FromTray, type ToTray, type TrayThreadData, WM_FROM_PROGRAM } from './trayMessages'
import { postMessage } from './win32'

const THREAD_LIMIT_MS = 1000

/** The program's place on the task bar: its icon beside the clock, with menu and notifications, and that of its window. */
export class TaskBar {
  private entries: readonly TrayMenuEntry[] = []
  private onClick = () => {}
  private onNotificationClick = () => {}

  private constructor(
    private readonly thread: Worker,
    private readonly window: number,
    onSessionEnd: () => void,
  ) {
    thread.on('message', (message: FromTray) => {
      switch (message.type) {
        case 'click':
          return this.onClick()
        case 'choice':
          return this.choose(message.line)
        case 'notificationClick':
          return this.onNotificationClick()
        case 'sessionEnd':
          return onSessionEnd()
        case 'failure':
          return console.error('[TaskBar]', message.text)
      }
    })
  }

  /** `onSessionEnd` hears that the user logs out, or that an installer wants to replace the program. */
  static async open(facts: ShellFacts, onSessionEnd: () => void): Promise<TaskBar> {
    const farewell = new Int32Array(new SharedArrayBuffer(8))
    const workerData: TrayThreadData = { farewell, name: systemWideName(facts) }
    const thread = new Worker(join(facts.programFolder, 'tray.js'), { workerData })
    const [window] = await once(thread, 'message')
    const taskBar = new TaskBar(thread, window, onSessionEnd)
    thread.unref()
    process.once('exit', () => {
      Atomics.store(farewell, Farewell.programEnds, 1)
      Atomics.notify(farewell, Farewell.programEnds)
      taskBar.send({ type: 'end' })
      // Windows must not call a thread that is being taken down.
      Atomics.wait(farewell, Farewell.threadEnded, 0, THREAD_LIMIT_MS)
    })
    return taskBar
  }

  createTray({ image, tooltip, onClick }: TrayOptions): Tray {
    this.onClick = onClick
    this.send({ type: 'show', image, tooltip })
    return {
      setMenu: (entries) => {
        this.entries = entries
        const lines = entries.map((entry) => ({
          label: entry.type === 'separator' ? null : entry.label,
          checked: entry.type === 'checkbox' && entry.checked,
        }))
        this.send({ type: 'menu', lines })
      },
      destroy: () => this.send({ type: 'hide' }),
    }
  }

  /** Windows keeps old ones in a list, and tells of a click on any without saying which: that on the last one counts. */
  notify({ title, body, icon, onClick }: NativeNotification): void {
    this.onNotificationClick = onClick
    this.send({ type: 'notify', title, body, icon })
  }

  /** Gives a window of the browser our icon on the task bar, where it would stand among those of the browser. */
  adopt(window: number, icon: string, facts: ShellFacts): void {
    const command = facts.isPackaged ? toCommandLine(ownCommand(facts)) : null
    this.send({ type: 'adopt', window, icon, command })
  }

  private choose(line: number): void {
    const entry = this.entries[line]
    if (entry?.type === 'item') entry.onClick()
    if (entry?.type === 'checkbox') entry.onClick(!entry.checked)
  }

  /** The thread sleeps in a call of Windows, which a message to its window ends. */
  private send(message: ToTray): void {
    this.thread.postMessage(message)
    postMessage(this.window, WM_FROM_PROGRAM, 0, 0)
  }
}
