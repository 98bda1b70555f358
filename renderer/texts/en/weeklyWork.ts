export const weeklyWork = {
  category: 'Goods driver category (employees)',
  categories: {
    non_defini: 'Not chosen yet',
    grand_routier: 'Long-distance driver – 56 h',
    autre_roulant: 'Other mobile staff – 52 h',
    messagerie_fonds: 'Parcel delivery / cash in transit – 48 h',
    hors_champ: 'Self-employed / not covered by these rules',
  },
  scope:
    'Ask your employer which category you belong to. This check is for employees covered by French law (Article R3312-34). Your choice applies immediately to the whole history; changes of category in the past are not taken into account.',
  calculation:
    'The limit is checked for each week from Monday to Sunday, against the minimum proven by driving and other work. Availability and time spent accompanying another driver are not counted; even without an alert, the total may be over the limit. Averages over several months and exceptional derogations are not checked.',
  inactive: 'Weekly duty time is not checked for this profile.',
  settings: 'Settings',
  week: 'Week beginning {{date}}',
}
