import type { ProgramRunner } from '../desktop/ProgramRunner'
import type { AssistanceSettings } from './settings'

/** The computer on which the tool is prepared and started. */
export interface AssistanceHost {
  facts: {
    platform: string
    arch: string
    userData: string
    home: string
    /** Where Windows keeps the settings of this user's programs. */
    roamingData: string
  }
  runner: ProgramRunner
  settings: AssistanceSettings
  wait: (ms: number) => Promise<unknown>
}

/** Runs a program that has to succeed. */
export async function execute({ runner }: AssistanceHost, program: string, args: string[], timeoutMs: number) {
  const { status, errors } = await runner.run(program, args, { timeoutMs })
  if (status !== 0) throw new Error(`${program}: ${errors.trim() || status}`)
}
