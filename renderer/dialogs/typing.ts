/** Whether a window with fields is open: what the driver has written there would go with the page behind it. */
export const isFormOpen = () => document.querySelector('[role=dialog] :is(input, textarea)') !== null

/** Whether a dialog that came now would take the driver's keys. */
export const isTyping = () =>
  isFormOpen() || document.querySelector('textarea:focus, input:not([type=checkbox]):focus') !== null
