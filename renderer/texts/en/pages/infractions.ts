export const infractions = {
  title: 'Infraction calendar',
  subtitle: 'Your infractions at a glance, day by day',
  no_driver: 'No driver selected',
  legend: {
    no_infraction: 'No infraction',
    suspect: 'Events to verify',
    minor: 'Minor',
    serious: 'Serious',
    very_serious: 'Very serious',
    back_to_calendar: 'Back to the calendar',
    no_results: 'No infraction of this kind',
  },
  rest_shortfall: 'Shortfall',
  start_delay: '{{duration}} late',
  rest_start_deadline: 'Latest start of rest · {{time}}',
  notices: {
    badge: 'Event to verify',
    count_one: '{{count}} event to verify',
    count_other: '{{count}} events to verify',
    empty: 'No event to verify',
    context: 'Why verify this event',
  },
  prescription: {
    history: 'History',
    days_left: 'of 56 days left',
  },
  details: {
    title: 'Day details',
    day_prefix: 'Details for',
    count_one: '{{count}} infraction detected',
    count_other: '{{count}} infractions detected',
    select_day: 'Select a day on the calendar',
    help_msg: 'Select a day to see its infractions and events to verify.',
    close: 'Close',
    understood: 'I understand these rules',
  },
  items: {
    rule: 'The rule',
    council: 'Our advice',
    rse: '(EU social rules)',
    labor_law: '(French Labour Code)',
    eu_working_time: '(EU working time)',
  },
  content: {
    supplement: {
      titre: 'Period without an entry',
      regle:
        'The card was removed and no activity was entered for this period, which runs from the start of the unknown period until activity is recorded again.',
      conseil: 'Check the period in your own records, and enter your activities the next time you insert the card.',
    },
    disponibilite_equipage_verification: {
      titre: 'Availability in a crew: to be verified',
      regle:
        'Availability in a crew does not prove effective work, a break or a rest. The minimum of driving and the minimum of other work are counted separately; an interruption that is merely possible does not show that a break is missing.',
      conseil:
        'Check what really happened: whether the vehicle was moving, whether you were helping the driver, which breaks you really took. French duty time and the European break from driving follow separate rules. This event has to be verified; it is not a proven infraction.',
    },
    carte_non_inseree: {
      titre: 'Suspect data: card not inserted',
      regle:
        'Older event: an activity was recorded as work while the card was removed. It has to be verified in your records.',
      conseil: 'Confirm your rest when you insert your card.',
    },
    repos_45_9h: {
      titre: 'Not enough breaks (9 h of work)',
      regle: 'After 9 hours of total work (driving and other work), you must have taken at least 45 minutes of breaks.',
      conseil:
        'Driving counts as work: make sure that you reach 45 minutes of breaks before 9 hours of total activity.',
    },
    repos_30_6h: {
      titre: 'Not enough breaks (over 6 h of work)',
      regle: 'When total work is between 6 h and 9 h, you must have taken at least 30 minutes of breaks in all.',
      conseil: 'The total is what counts: two breaks of 15 minutes are enough.',
    },
    travail_consecutif: {
      titre: 'Continuous work without a break',
      regle: 'No more than 6 consecutive hours of work without stopping for at least 15 minutes.',
      conseil:
        'This rule is about continuous work: a single break of 15 minutes resets the counter, even if your breaks are short in total.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Weekly duty time exceeded',
      regle:
        'French law (Article R3312-50) limits duty time in any single week: 56 h for long-distance drivers, 52 h for other mobile staff, 48 h for parcel delivery and cash in transit, depending on the category chosen.',
      conseil:
        'The total shown is a minimum: driving and other work as recorded, without availability and without filling gaps. Check the category and the activities of the week. Extensions under Article R3312-52 have to be justified separately. The orange level is Velmora’s own alert, neither a European classification nor a fine.',
    },
    conduite_continue: {
      titre: 'Continuous driving exceeded',
      regle:
        'After 4 h 30 of driving, you must take an uninterrupted break of 45 minutes. It can be replaced by 15 minutes followed by 30 minutes and, for occasional passenger services since 22 May 2024, by two breaks of at least 15 minutes that total at least 45 minutes.',
      conseil:
        'Stop before 4 h 30. The severity depends on the time reached: under 5 h, from 5 h to under 6 h, 6 h or more. When you drive alone, neither work nor availability replaces a break.',
    },
    travail_nuit: {
      titre: 'Night work limit exceeded',
      regle:
        'As soon as a period of work includes any work between 00:00 and 05:00, daily work must not exceed 10 hours.',
      conseil: 'Any work in these night hours shortens your working day: plan to be back at the depot earlier.',
    },
    conduite_journaliere: {
      titre: 'Daily driving exceeded',
      regle: 'Daily driving must not exceed 9 hours. It can be extended to 10 hours, at most twice a week.',
      conseil: 'Count your two 10-hour days: once you have used them, stop at 9 hours.',
    },
    conduite_hebdomadaire: {
      titre: 'Weekly driving exceeded',
      regle:
        'Driving is limited to 56 h a week, from Monday 00:00 to Sunday 24:00 (Regulation (EC) No 561/2006, Articles 4 and 6(2)). Neither a rest nor a change of vehicle resets this total.',
      conseil:
        'Plan the total for the week. A derogation under Article 12 has to be justified separately and cannot be deduced from the card.',
    },
    conduite_deux_semaines: {
      titre: 'Driving over two weeks exceeded',
      regle:
        'No more than 90 h of driving in any two consecutive calendar weeks (Article 6(3)). Each pair is checked: weeks 1 and 2, then 2 and 3.',
      conseil:
        'After a week of 56 h, at most 34 h are left for the next one. The exceptional return home under Article 12 does not raise the limit of 90 h. With an incomplete history, the absence of an alert proves nothing.',
    },
    repos_analyse_incomplete: {
      titre: 'Rests could not be fully analysed',
      regle:
        'Some periods cannot be checked: missing or contradictory data, driving partly alone and partly in a crew, or a ferry or train journey that cannot be verified.',
      conseil:
        'This is not an infraction and your score does not change. Even without an alert, the excluded periods may not comply. Older inconsistent exports may need a new card reading or another import from the source.',
    },
    repos_derogation_voyageurs: {
      titre: 'Daily rest, passengers: derogation to verify',
      regle:
        'Article 8(2a) allows, under certain conditions, a deadline of 25 h for an occasional service with at most 7 h of driving, on a trip of at least 6 days (once) or 8 days (twice).',
      conseil:
        'The card proves neither the trip nor how often the derogation was used. This event calls for supporting documents; it is not a proven infraction.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Weekly rest started too late',
      regle:
        'The next weekly rest has to start no later than six periods of 24 h after the end of the previous one (Article 8(6)). A regular rest lasts at least 45 h, a reduced rest at least 24 consecutive hours.',
      conseil:
        'The delay is measured in real hours, even when the clocks change. If no later rest is known, it is the minimum observed. Gaps in the data interrupt the check. The allocation over two weeks and compensation are tracked separately; derogations under Article 12 still have to be justified.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Weekly rest, passengers: derogation to verify',
      regle:
        'Article 8(6a) allows an occasional service to postpone the weekly rest for up to twelve periods of 24 h after a regular weekly rest. This event shows that the usual six periods were exceeded.',
      conseil:
        'Check the trip, the rests before and after it, the conditions for night driving and the supporting documents. Velmora does not confirm any derogation. This event does not lower your score and is not a proven infraction.',
    },
    compensation_repos: {
      titre: 'Rest compensation missing',
      regle:
        'Usual rule: compensation in a single block before the end of the third week that follows, attached to another rest of at least 9 h (Articles 8(6b) and 8(7)). Derogations have to be verified separately.',
      conseil:
        'The deadline has passed on a continuous history, and no sufficient block was found, even attached to a minimum rest of 9 h.',
    },
    repos_deux_semaines_normal: {
      titre: 'Regular weekly rest missing',
      regle:
        'Any two consecutive calendar weeks must include at least two weekly rests, one of them a regular rest of 45 h (Article 8(6)). A rest that falls in two weeks counts for one of them, and the allocation has to stay consistent in the pairs that follow.',
      conseil:
        'Reduced rests were found, but no sufficient regular rest. The severity shown is based on the longest reduced rest, so it is the lowest that can be proven. Neighbouring pairs that fail are grouped together. Compensation is tracked separately and derogations still have to be verified.',
    },
    repos_deux_semaines_verification: {
      titre: 'Allocation of weekly rests to verify',
      regle:
        'The usual combination over two weeks cannot be established: too few rests, no regular rest, or allocations that do not fit together. The details show the weeks and the reason.',
      conseil:
        'For goods, check the international derogation: the countries of the two reduced rests, the countries of residence and establishment, and four rests, two of them regular, over four weeks. For occasional passenger services, check the trip and Article 8(6a). Countries and documents cannot be deduced from the card. This event does not lower your score and does not confirm any derogation.',
    },
    repos_journalier: {
      titre: 'Not enough daily rest',
      regle:
        'Regular daily rest is 11 h, or 3 h then 9 h without interruption, in that order, within the 24 h that follow the end of the previous rest. It can be reduced to 9 h at most three times between two weekly rests. For a confirmed crew, it is 9 h within 30 h.',
      conseil:
        'If your previous rest ends at 06:00, the rest you need has to be finished before 06:00 the next day: starting it before then is not enough. Gaps, contradictory times and driving partly in a crew do not allow a conclusion. Ferries, trains and derogations under Article 12 are verified separately.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Daily rest started too late',
      regle:
        'The daily rest started after the latest time used by the analysis. The delay is the time between that limit and the start of the rest.',
      conseil: 'Compare the latest time with the start of the rest in your records.',
    },
    amplitude_voyageurs: {
      titre: 'Passenger duty span exceeded',
      regle:
        'Reference duty span: 12 h on demand, 13 h for regular services, 14 h for occasional services, 18 h with a crew. Some extensions to 14 h require interruptions and at most 9 h of effective work (French law, Articles R3312-9 to R3312-11 and R3312-28).',
      conseil:
        'Official authorisations and stricter agreements are not checked. Breaks before and after the duty are not part of the duty span.',
    },
    travail_voyageurs: {
      titre: 'Passenger work beyond 12 h',
      regle:
        'The usual limit is 10 h, with extensions to 12 h under certain conditions (French law, Article D3312-6). Only work beyond 12 h is reported here.',
      conseil:
        'The number of extensions, agreements and exceptional circumstances are not checked. Between 10 h and 12 h, the absence of an alert does not mean that the extension is allowed.',
    },
    amplitude: {
      titre: 'Maximum duty span exceeded',
      regle:
        'The duty span (from the start to the end of the duty) must not exceed 15 h, which leaves at least 9 h of rest in 24 h.',
      conseil: 'Long waits are the trap: a day that starts at 05:00 has to end by 20:00.',
    },
    default: {
      titre: 'Event to verify',
      regle: 'This event has to be verified before concluding that there is an infraction.',
      conseil: 'Check the data for the period, and ask for advice if you still cannot explain the event.',
    },
  },
}
