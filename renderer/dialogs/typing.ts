/** Whether a window or an editor with fields is open: what the driver has written there would go with its page. */
export const isFormOpen = () =>
  document.querySelector(':is([role=dialog], [data-editor]) :is(input, textarea)') !== null

/** Whether a dialog that came now would take the driver's keys. */
export const isTyping = () =>
  isFormOpen() || document.querySelector('textarea:focus, input:not([type=checkbox]):focus') !== null
