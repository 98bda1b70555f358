export const compensations = {
  title: 'Rest compensation',
  intro:
    'Tracks the compensation of reduced weekly rests. Compensation that is pending or to be verified does not lower your score.',
  refresh: 'Refresh rest compensation',
  loading: 'Analysing rest compensation…',
  error:
    'Rest compensation could not be loaded. Try again with the Refresh button; an empty list does not mean that all is well.',
  exempt: 'Compensation is not tracked because this profile is exempt from the EU social rules.',
  serviceRequired: 'Choose your type of passenger service in the settings to track compensation.',
  settings: 'Open settings',
  observed: 'Data observed up to {{date}} · {{zone}}',
  partial: 'Some periods are incomplete or contradictory. Even without an alert, they may not comply.',
  empty: 'No compensation found in the periods that can be analysed.',
  more: 'Show {{count}} more',
  less: 'Show fewer',
  foundGroup: 'Compensatory rests found, points to verify ({{count}})',
  coveredGroup: 'Rests covered ({{count}})',
  regulatoryReview:
    'The compensatory rest has been found; whether it complies with the rules remains to be verified in the details.',
  reduced: 'reduced rest of {{duration}}',
  found: 'Compensatory rest found',
  inconclusive: 'No conclusion possible',
  states: {
    couverte: 'Covered',
    en_attente: 'Pending',
    compensee: 'Covered',
    depassee: 'Deadline passed',
  },
  foundAmount: 'found before the deadline',
  missingAmount: 'missing at the deadline',
  coveredAmount: 'covered',
  historicalAmount: 'of reduction examined',
  potential: 'may have to be compensated',
  toRecover: 'to be compensated',
  foundAt: 'Compensatory rest found, ending on {{date}}',
  pastDeadline: 'Deadline passed:',
  neutralDeadline: 'Deadline:',
  deadline: 'To be completed before',
  restRange: 'Rest from {{start}} to {{end}}.',
  calculation:
    '45 h − {{rest}} = {{debt}} to be compensated in a single block, if this reduced rest is the one that counts.',
  historicalCalculation:
    'Reduction examined for that time: 45 h − {{rest}} = {{debt}}. You are not being asked to compensate this amount today.',
  incompletePeriod:
    'The usable continuous period runs from {{start}} to {{end}}. It does not show which week this rest counts for. Compensatory rests are looked for in this period only; a gap in the history, or its end, does not prove that compensation is missing.',
  reasons: {
    obligation: 'This reduced rest has to count as a weekly rest in the period analysed.',
    affectation:
      'The rests can be allocated to the weeks in several ways, or there are additional rests. The reduction and its deadline cannot be established with certainty.',
    historique:
      'The history does not go back far enough, or has gaps, so no conclusion is possible. A date in the past does not in itself prove that compensation is missing.',
    derogation:
      'With occasional services, or several reduced rests in a row, derogations and their supporting documents have to be verified.',
    rattachement:
      'A compensatory rest may exist, but it cannot be confirmed without reallocating other rests or risking double counting.',
    absence:
      'The deadline has passed on a continuous history, and no sufficient single block of compensatory rest was found, even attached to a minimum rest of 9 h.',
    limite:
      'There are too many possibilities for an automatic conclusion. This does not mean that compensation is missing.',
  },
  reserves: {
    repos_reduits_successifs:
      'Several reduced weekly rests follow one another. Velmora has not confirmed how they are allocated, or the conditions of a possible derogation. This does not mean that the compensatory rest is missing.',
    occasionnel: 'The special conditions for occasional services are not confirmed automatically.',
  },
  coveredExplanation:
    'It is not certain that compensation is required, but a sufficient compensatory rest was found before every possible deadline, without double counting. No missing compensation is reported.',
  support: 'Attached to the rest from {{start}} to {{end}}.',
  reserved: 'Part of that rest kept for other requirements: {{duration}}.',
  proposed: 'Possible compensatory rest from {{start}} to {{end}}.',
  credited: 'Compensatory rest found from {{start}} to {{end}}.',
  rule: 'Usual rule: compensation in a single block before the end of the third week that follows, attached to another rest of at least 9 h (Articles 8(6b) and 8(7) of Regulation (EC) No 561/2006). Derogations have to be verified separately.',
}
