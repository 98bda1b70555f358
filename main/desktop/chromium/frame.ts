import type { WindowOptions } from '../shell'

/** The window in which Chromium draws, as the desktop sees it. Each system has its own. */
export interface Frame {
  readonly id: number
  isMaximised(): Promise<boolean>
  isMinimised(): Promise<boolean>
  isVisible(): Promise<boolean>
  minimise(): Promise<void>
  maximise(): Promise<void>
  restore(): Promise<void>
  show(): Promise<void>
  hide(): Promise<void>
  focus(): Promise<void>
  /** Moves the window with the pointer until the button is released. */
  drag(): Promise<void>
  /** Lets the driver pull at the edges of a window that has no frame. */
  attachEdges(): Promise<void>
  /** Calls back when the window is minimised, also from the task bar; not every desktop tells. */
  onMinimised?(listener: () => void): void
  onLost(listener: () => void): void
  close(): void
}

/** A desktop that waits for the window of a Chromium about to start, and takes it before anybody sees it. */
export interface FrameCatcher {
  /** What Chromium has to be started with, so that its window is known. */
  readonly args: readonly string[]
  catch(options: WindowOptions, signal: AbortSignal, browser: Promise<{ readonly pid: number }>): Promise<Frame>
  close(): void
}
