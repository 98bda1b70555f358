import { randomUUID } from 'node:crypto'
import type { Frame, FrameCatcher } from '../chromium/frame'
import { dragWindow } from './windowDrag'
import { attachEdges } from './windowEdges'
import { X11Window } from './x11Window'
import { XServer } from './xServer'

/** Catches Chromium's window on the X server. */
export async function openFrameCatcher(display: string | undefined): Promise<FrameCatcher> {
  const server = await XServer.open(display)
  await X11Window.prepareCatch(server)
  const windowClass = `velmora-${randomUUID()}`
  return {
    args: [`--class=${windowClass}`, '--ozone-platform=x11'],
    close: () => server.close(),
    catch: async (options, signal): Promise<Frame> => {
      const window = await X11Window.catch(server, windowClass, options, signal)
      return {
        id: window.id,
        isMaximised: () => window.isMaximised(),
        isMinimised: () => window.isMinimised(),
        isVisible: () => window.isVisible(),
        minimise: () => window.minimise(),
        maximise: () => window.maximise(),
        restore: () => window.restore(),
        show: () => window.show(),
        hide: () => window.hide(),
        focus: () => window.focus(),
        drag: () => dragWindow(server, window),
        attachEdges: () => attachEdges(server, window),
        onMinimised: (listener) => window.onMinimised(listener),
        onLost: (listener) => server.onLost(listener),
        close: () => server.close(),
      }
    },
  }
}
