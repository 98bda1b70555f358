export const infractionReport = {
  noticeTitle: 'Ask for a check',
  noticeSubject: 'Request to check an event',
  title: 'Report an incorrect infraction',
  report: 'Report an error',
  warningTitle: 'Infraction detection is still being developed',
  foreignCardScope:
    'As this card was issued outside France, Velmora checks the European rules on driving, rest and breaks from work, according to the chosen profile.',
  warning:
    'Not every check is available yet. Depending on your work and your situation, there may be errors or omissions. You can report a result that you think is wrong; the absence of an alert does not guarantee that you comply.',
  privacy:
    'By sending this, you give support your name, the version of the app, your system, the event concerned, your card number, your rule settings and the activities of the period shown, with their times and vehicles. You can look at the attachment before sending it.',
  range: 'Activities attached from {{start}} to {{end}}: {{count}} ({{size}} KB).',
  current:
    'Taken from the latest history available: it may have changed since this result was calculated. Missing days are not filled in.',
  preview: 'View the data to be sent',
  comment: 'Explain what you think is wrong (required)',
  loading: 'Preparing the data…',
  send: 'Send to support',
  sending: 'Sending…',
  sendError: 'Sending was not confirmed. Look at the Support page before you try again, to avoid sending it twice.',
  tooLarge: 'The attachment is larger than 5 MB. Contact support; no activity will be left out without telling you.',
  cancel: 'Cancel',
  close: 'Close',
  blocked:
    'A report has already been sent, or an attempt made, in this conversation. Tell support about any other errors in the same conversation, without attaching another report.',
  openSupport: 'Continue on the Support page',
  limit:
    'Only one report can be attached to each open conversation. If there are several errors, choose one as an example and explain the others to support.',
  greeting:
    'Begin with ‘Hello’ or ‘Good morning’, then explain the problem. The report cannot be sent without a greeting.',
  placeholder: 'Hello, I think this result is wrong because…',
}
