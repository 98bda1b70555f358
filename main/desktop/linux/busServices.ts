/** What speaks over the desktop's message bus. Loaded as one: a version installed meanwhile takes its files away. */
export { Notifications } from './notifications'
export { readSecret, writeSecret } from './secrets'
export { createTrayIcon } from './tray'
