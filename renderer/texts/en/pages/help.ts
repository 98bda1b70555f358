import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('en', '/boutique').replace('https://', '')

export const help = {
  title: 'Help centre',
  subtitle: 'Find answers to your questions about Velmora.',
  search_placeholder: 'Search for a question…',
  all_categories: 'All categories',
  no_results: 'No answer matches your search.',
  questions_count_one: '{{count}} question',
  questions_count_other: '{{count}} questions',
  still_stuck: {
    title: 'Still stuck?',
    description: 'If no answer helps, contact support; please keep to the conditions shown on the contact page.',
    cta: 'Contact support',
  },
  categories: {
    reader: {
      label: 'Card reader',
      questions: [
        {
          q: 'Which card reader should I choose?',
          a: `An ordinary USB smart card reader will do: look for “PC/SC” or “CCID” on the box. It need not be made for tachographs. Our shop has readers that work: ${boutique}`,
        },
        {
          q: 'My reader is not detected. What can I do?',
          a: 'Unplug it, then plug it straight into the computer, without an extension lead or a USB hub. The page ‘Read the card’ shows it within a few seconds; you need not restart Velmora. If it still does not appear, restart the computer; on Linux it is enough to type in a terminal: sudo systemctl restart pcscd',
        },
        {
          q: 'The reader is plugged in, but Velmora asks for my card. Why?',
          a: 'The card is not in far enough, or it is the wrong way round. Push it in until it stops, chip first. If Velmora says that the card does not answer, turn it round.',
        },
        {
          q: 'Does Velmora work on a Mac and on Linux?',
          a: 'On Linux, yes, as on Windows 10 and 11. On a Mac, not yet.',
        },
        {
          q: 'I have several readers. Which one is used?',
          a: 'Velmora takes the one that has a card in it. If several do, choose ‘Disconnect’ on the page ‘Read the card’, then the right reader in the list, and ‘Connect’.',
        },
      ],
    },
    reading: {
      label: 'Card reading',
      questions: [
        {
          q: 'How long does a reading take?',
          a: 'From half a minute to a few minutes, depending on the card and the reader. Leave the card in until you see ‘Reading complete’. You can open another page meanwhile.',
        },
        {
          q: 'How far back does my card remember?',
          a: 'A card keeps at least 28 days of activity, the most recent cards 56 days. After that it erases the oldest days. Velmora keeps everything that it has read: read your card at least every four weeks, and your history will have no gaps.',
        },
        {
          q: 'An error appeared during the reading. Have I lost anything?',
          a: 'No. An incomplete reading is not stored, and your history stays as it was. Take the card out, put it back in, then choose ‘Read the card’ again. The ‘Reading log’ on the same page tells where the reading stopped.',
        },
        {
          q: 'I have read my card, but the tachograph still reminds me to download it. Is that normal?',
          a: 'Yes. Velmora writes nothing on the card, not even the date of the reading, so the tachograph’s reminder does not change. It stops when the company downloads the card with its own equipment.',
        },
        {
          q: 'How do I import a C1B or DDD file?',
          a: 'On the page ‘Read the card’, choose ‘Select a C1B file’. A .ddd file will do as well. Its days are added to those that Velmora already knows.',
        },
        {
          q: 'Can Velmora change my card?',
          a: 'No. Velmora only reads the card. Your corrections, notes and nights away are stored on your computer, never on the card.',
        },
      ],
    },
    data: {
      label: 'Data and activities',
      questions: [
        {
          q: 'Activities are missing or wrong. What can I do?',
          a: 'Read your card first: the latest days are there only after a reading. If the times are off by an hour or more, check the ‘Driver’s time zone’ in the settings. What the tachograph did not record shows as ‘Unknown’: you can fill it in yourself.',
        },
        {
          q: 'How do I correct an activity?',
          a: 'On the dashboard, right-click the activity and choose ‘Edit the activity’. What the card recorded is kept: ‘Reset the activity’ brings it back. Infractions are always worked out from the data of the card.',
        },
        {
          q: 'How do I add an activity that the card does not know?',
          a: 'On the dashboard, right-click the name of the day and choose ‘Add a manual activity’. It takes the place of what the card recorded between those times.',
        },
        {
          q: 'How do I write a note for a day?',
          a: 'Right-click the day on the dashboard, then choose ‘Add / edit the note’. The notes of the period are shown below the days.',
        },
        {
          q: 'How do I mark a night spent away from home?',
          a: 'Right-click the day and choose ‘Mark as a night away’. A moon appears beside the date, and the allowance is added to your expenses.',
        },
        {
          q: 'How do I enter my leave and training?',
          a: 'On the page ‘Pay’, under ‘Leave and training’, choose ‘Manage’, then ‘Add’. These days also show on the dashboard.',
        },
        {
          q: 'My duty goes past midnight. Is it counted twice?',
          a: 'No. The ‘Day’ view cuts the duty at midnight, and each day counts its share. The ‘Duty’ view shows it whole, from its start to its end, and counts it on the day on which it ends.',
        },
      ],
    },
    infractions: {
      label: 'Infractions',
      questions: [
        {
          q: 'How are infractions found?',
          a: 'After each reading, Velmora compares your history with the European Regulation 561/2006 and, for a card issued in France, with the French rules on working time. The tab ‘Rules’ in the settings says which rules apply to you.',
        },
        {
          q: 'What do the colours mean?',
          a: 'They tell how serious it is: yellow for a minor infraction, orange for a serious one, red for a very serious one. Grey marks an event to verify: the data do not suffice to know whether there is an infraction.',
        },
        {
          q: 'What does ‘12 of 56 days left’ mean?',
          a: 'At a roadside check, officers may ask for the current day and the 56 days before it. Velmora counts the days during which the infraction can still be seen that way.',
        },
        {
          q: 'Is an infraction marked ‘History’ erased?',
          a: 'No. It is only older than the 56 days of a roadside check. It can still be found in another way, for example during a check at the company.',
        },
        {
          q: 'Do the results have any legal value?',
          a: 'No. Velmora helps you to understand your days. Only the data of the tachograph and the judgement of the officers count, and some derogations cannot be recognised from the card.',
        },
        {
          q: 'I am not subject to the EU social rules. What should I do?',
          a: 'If your transport is exempt from the European rules on driving and rest times, switch on the exemption in the tab ‘Rules’ of the settings: the infractions that come from these rules are then no longer shown.',
        },
        {
          q: 'Why is there an infraction on a day when I did not drive?',
          a: 'Some rules look at a whole week, or at work and rest rather than driving. The infraction is noted on the day on which a limit or a deadline was passed, sometimes at the start of the weeks concerned. Open it to read the explanation.',
        },
        {
          q: 'How can I avoid the next infraction?',
          a: 'Open an infraction: Velmora reminds you of the rule and gives advice. At the bottom of the dashboard, the follow-up counts your long driving days and reduced rests of the week. The page ‘Infractions’ shows the rest that you still have to compensate.',
        },
      ],
    },
    stats: {
      label: 'Statistics and XP',
      questions: [
        {
          q: 'What is the Velmo-Score?',
          a: 'A way to see how far you have come: every kilometre, every hour and every day without an infraction gives experience points, XP, and XP take you to the next level. The score has no effect on your licence or your job.',
        },
        {
          q: 'How do I earn XP?',
          a: 'A kilometre gives 1 XP, an hour of driving or work 20, an hour at night 20 more, a night away from home 50, a day without an infraction 100 and a new vehicle 100. The details are at the bottom of the page ‘Statistics’.',
        },
        {
          q: 'How does the ranking work?',
          a: 'It compares your XP with those of the other drivers who share their statistics. The page ‘Statistics’ shows where you stand among the drivers. Nobody sees your name there.',
        },
        {
          q: 'Why do I have no place in the ranking?',
          a: 'Switch on ‘Share usage statistics’ in the tab ‘Privacy’ of the settings, then read your card while you are connected to the internet. Your place then shows on the page ‘Statistics’.',
        },
        {
          q: 'How do I stop sharing my statistics?',
          a: 'Switch off ‘Share usage statistics’ in the tab ‘Privacy’ of the settings. Your statistics stay on your computer, and you no longer see the ranking.',
        },
      ],
    },
    salary: {
      label: 'Pay',
      questions: [
        {
          q: 'Where do I enter my hourly rate and basic hours?',
          a: 'On the page ‘Pay’, under ‘Basic pay’. You find these figures on your payslip. Then choose ‘Save’.',
        },
        {
          q: 'How are the hours at 25 % and 50 % counted?',
          a: 'Hours beyond the basic hours and the equivalence hours get a premium of 25 % (or the one you set for equivalence hours), those beyond ‘+50% overtime from’ one of 50 %. Both limits are set on the page ‘Pay’.',
        },
        {
          q: 'Why does the amount differ from my payslip?',
          a: 'It is an estimate. The net pay is worked out with an average rate of 21.5 %, and Velmora knows neither your collective agreement nor your advances nor how your employer rounds. Check the basic hours and the bonuses that you entered first.',
        },
        {
          q: 'What are the pay profiles for?',
          a: 'To keep several sets of settings, for example one for each employer. Give the profile a name and save it; ‘Apply’ brings it back later.',
        },
        {
          q: 'How are nights, Sundays and meals counted?',
          a: 'Nights follow the ‘Night hours’ in the settings. The Sunday bonus depends on the hours worked that day: less than three hours, or more. Meals and nights away come from the page ‘Expenses’, where you can correct them.',
        },
      ],
    },
    drivers: {
      label: 'Managing drivers',
      questions: [
        {
          q: 'How do I switch to another driver?',
          a: 'Choose ‘Driver’ at the top of the window, then the name. If you read another card, Velmora switches to its driver by itself.',
        },
        {
          q: 'How do I delete a driver?',
          a: 'Choose ‘Driver’ at the top of the window, point at the name, then choose the bin. The whole history is deleted from this computer for good. What is on the server stays there. Before somebody else uses the computer, sign out of your account too, on the page ‘Account and sync’.',
        },
        {
          q: 'Are the drivers’ data kept apart?',
          a: 'Yes. Each driver has a history, corrections, notes, expenses and settings of their own. But whoever uses your session on this computer can see all drivers.',
        },
      ],
    },
    pro: {
      label: 'Account and sync',
      questions: [
        {
          q: 'Where do I manage my account?',
          a: 'Choose ‘Account and sync’ at the top of the window. There you can create an account, sign in, switch on synchronisation and save your recovery key. The account is optional: without one, everything stays on your computer. The account receives the data of every driver on this computer.',
        },
        {
          q: 'How do I know whether my data are synchronised?',
          a: 'On the page ‘Account and sync’, open ‘Data details’: for each driver you see the latest activity on this computer and in the cloud. ‘Sync now’ starts an exchange at once.',
        },
      ],
    },
    app: {
      label: 'App and settings',
      questions: [
        {
          q: 'How do I update Velmora?',
          a: 'Velmora looks for new versions and tells you. Then choose ‘Install the update’ at the top of the window. Your history and settings are kept.',
        },
        {
          q: 'I closed the window, but Velmora is still running. How do I end it?',
          a: 'Velmora stays in the background so that it can open when you put your card in. To end it, right-click its icon in the panel of your desktop and choose ‘Quit’. On Windows, the icon is near the clock, often behind the arrow ‘^’.',
        },
        {
          q: 'How do I start Velmora with the computer?',
          a: 'In the tab ‘General’ of the settings, switch on ‘Start automatically’. Switch it off in the same place when you no longer want it.',
        },
        {
          q: 'How do I change the theme?',
          a: 'In the tab ‘Appearance’ of the settings, switch ‘Dark mode’ on or off.',
        },
        {
          q: 'How do I change the language?',
          a: 'In the tab ‘General’ of the settings, choose your language. The pages change at once.',
        },
        {
          q: 'How do I change the colours of the activities?',
          a: 'In the tab ‘Appearance’ of the settings, choose a colour for each activity. The preview shows the result, and ‘Reset’ brings back the original colours.',
        },
      ],
    },
    privacy: {
      label: 'Privacy and data',
      questions: [
        {
          q: 'Where are my data?',
          a: 'On your computer: on Windows, in the folder %APPDATA%\\Velmora; on Linux, in the folder .config/Velmora of your home folder. Other users of the computer cannot open it. Copy the folder ‘exports’ in it to keep a backup.',
        },
        {
          q: 'What does Velmora send over the internet?',
          a: 'At each start: an installation number, the system and the version of the program. With your consent: usage statistics and your card number, for the ranking. If you switch on synchronisation: your history, encrypted on your computer before it is sent. What you write to the support is sent as it is. The page ‘Map’ asks an outside service (Esri) for the maps of the places shown.',
        },
        {
          q: 'How do I delete my account and my data?',
          a: 'Ask the support to delete the account, on the page ‘Support’. The data on this computer are deleted driver by driver: choose ‘Driver’ at the top of the window, then the bin.',
        },
        {
          q: 'Is Velmora an official program?',
          a: 'No. Velmora is an independent program: it belongs to no authority and to no maker of tachographs. It replaces neither the company’s download of the card nor the advice of a lawyer.',
        },
      ],
    },
  },
}
