export const infractions = {
  title: 'Calendrier des Infractions',
  subtitle: 'Surveillance thermique de votre activité',
  no_driver: 'Aucun conducteur sélectionné',
  legend: {
    no_infraction: 'Aucune infraction',
    suspect: 'Signalements à vérifier',
    minor: 'Dépassement Mineur',
    serious: 'Infraction Sérieuse',
    very_serious: 'Très Sérieuse',
    back_to_calendar: 'Retour au calendrier',
    no_results: 'Aucune infraction de ce type',
  },
  rest_shortfall: 'Déficit',
  start_delay: 'Retard de {{duration}}',
  rest_start_deadline: 'Heure limite de début du repos · {{time}}',
  notices: {
    badge: 'Signalement à vérifier',
    count_one: '{{count}} signalement à vérifier',
    count_other: '{{count}} signalements à vérifier',
    empty: 'Aucun signalement à vérifier',
    context: 'Pourquoi vérifier',
  },
  prescription: {
    history: 'Historique',
    days_left: 'jours restants',
  },
  details: {
    title: 'Détails de la journée',
    day_prefix: 'Journée du',
    count_one: '{{count}} infraction détectée',
    count_other: '{{count}} infractions détectées',
    select_day: 'Sélectionnez un jour sur le calendrier',
    help_msg: 'Sélectionnez un jour pour consulter les infractions et les signalements à vérifier.',
    close: 'Fermer',
    understood: "J'ai compris ces règles",
  },
  items: {
    rule: 'La Règle',
    council: 'Le Conseil',
    rse: '(RSE)',
    labor_law: '(Code du Travail)',
    eu_working_time: '(temps de travail dans l’UE)',
  },
  content: {
    supplement: {
      titre: 'Supplément',
      regle:
        'La carte a été retirée et aucune activité n’a été saisie pour cette période, qui va du début de la période inconnue à la reprise documentée.',
      conseil: 'Vérifiez la période dans vos relevés et complétez vos activités à la prochaine insertion de la carte.',
    },
    disponibilite_equipage_verification: {
      titre: 'Disponibilité en équipage : qualification à vérifier',
      regle:
        'La disponibilité en équipage ne prouve ni un travail effectif, ni une pause, ni un repos. Les compteurs gardent séparément le minimum de conduite et celui d’autre travail ; une interruption seulement possible ne démontre pas qu’une pause manque.',
      conseil:
        'Vérifiez les conditions réelles : véhicule en mouvement, aide apportée au conducteur, pauses réellement prises. Le temps de service français et la pause de conduite européenne suivent des règles distinctes. Ce signalement demande une vérification, il n’est pas une infraction établie.',
    },
    carte_non_inseree: {
      titre: 'Données suspectes — carte non insérée',
      regle:
        'Ancien signalement : une activité a été enregistrée comme travail alors que la carte était retirée. Elle est à vérifier dans vos relevés.',
      conseil: 'Confirmez votre repos lorsque vous insérez votre carte.',
    },
    repos_45_9h: {
      titre: 'Repos insuffisant (9h de travail)',
      regle:
        'Après 9 heures de travail total (conduite et autre travail), au moins 45 minutes de pause doivent avoir été prises.',
      conseil:
        'La conduite compte dans le travail : veillez à atteindre les 45 minutes de pause avant 9 heures d’activité totale.',
    },
    repos_30_6h: {
      titre: 'Total Pauses Insuffisant (>6h Travail)',
      regle: 'Pour un travail total compris entre 6 h et 9 h, au moins 30 minutes de pause doivent avoir été cumulées.',
      conseil: 'C’est une règle de cumul : deux pauses de 15 minutes comptent.',
    },
    travail_consecutif: {
      titre: 'Travail Consécutif sans Pause',
      regle: 'Pas plus de 6 heures de travail consécutives sans un arrêt d’au moins 15 minutes.',
      conseil:
        'C’est une règle de continuité : une seule pause de 15 minutes remet le compteur à zéro, même si le total des pauses reste faible.',
    },
    travail_hebdomadaire_marchandises: {
      titre: 'Temps de service hebdomadaire dépassé',
      regle:
        'L’article R3312-50 plafonne le temps de service sur une semaine isolée : 56 h pour les grands routiers (longue distance), 52 h pour les autres personnels roulants, 48 h pour la messagerie et les convoyeurs de fonds, selon la catégorie choisie.',
      conseil:
        'Le total affiché est un minimum : conduite et autre travail enregistrés, sans la disponibilité et sans combler les lacunes. Vérifiez la catégorie et les activités de la semaine. Les prolongations de l’article R3312-52 se justifient séparément. Le niveau orange est une alerte interne, ni une classification européenne ni une amende.',
    },
    conduite_continue: {
      titre: 'Dépassement Conduite Continue',
      regle:
        'Après 4 h 30 de conduite, une pause ininterrompue de 45 minutes est obligatoire. Elle peut être remplacée par 15 minutes suivies de 30 minutes et, en service occasionnel de voyageurs depuis le 22 mai 2024, par deux pauses d’au moins 15 minutes totalisant au moins 45 minutes.',
      conseil:
        'Arrêtez-vous avant 4 h 30. La gravité dépend de la durée atteinte : moins de 5 h, de 5 h à moins de 6 h, 6 h et plus. En conduite seul, ni le travail ni la disponibilité ne remplacent une pause.',
    },
    travail_nuit: {
      titre: 'Dépassement Travail de Nuit',
      regle:
        'Dès qu’une période de travail comprend du travail entre 00:00 et 05:00, le travail quotidien ne peut pas dépasser 10 heures.',
      conseil: 'Toucher à la plage de nuit raccourcit la journée de travail : prévoyez le retour au dépôt plus tôt.',
    },
    conduite_journaliere: {
      titre: 'Dépassement Conduite Journalière',
      regle:
        'La conduite journalière ne peut pas dépasser 9 heures, prolongées jusqu’à 10 heures au plus deux fois par semaine.',
      conseil: 'Comptez vos deux journées de 10 heures : une fois utilisées, arrêtez-vous à 9 heures.',
    },
    conduite_hebdomadaire: {
      titre: 'Dépassement de conduite hebdomadaire',
      regle:
        'La conduite est limitée à 56 h par semaine, du lundi 00:00 au dimanche 24:00 (règlement 561/2006, articles 4 et 6.2). Ni un repos ni un changement de véhicule ne remettent ce total à zéro.',
      conseil:
        'Planifiez le total de la semaine. Une dérogation de l’article 12 se justifie séparément et ne se déduit pas de la carte.',
    },
    conduite_deux_semaines: {
      titre: 'Dépassement de conduite sur deux semaines',
      regle:
        'Pas plus de 90 h de conduite sur deux semaines civiles consécutives (article 6.3). Chaque paire est vérifiée : semaines 1 et 2, puis 2 et 3.',
      conseil:
        'Après une semaine de 56 h, il reste au plus 34 h pour la suivante. Le retour exceptionnel au domicile de l’article 12 n’augmente pas le plafond de 90 h. Sur un historique incomplet, l’absence d’alerte ne certifie rien.',
    },
    repos_analyse_incomplete: {
      titre: 'Analyse des repos incomplète',
      regle:
        'Certaines périodes ne peuvent pas être vérifiées : données manquantes ou contradictoires, équipage mixte, ferry ou train impossible à vérifier.',
      conseil:
        'Ce n’est pas une infraction et le score ne change pas. L’absence d’alerte ne valide rien pour les périodes exclues. D’anciens exports incohérents peuvent demander une nouvelle lecture ou une réimportation depuis la source.',
    },
    repos_derogation_voyageurs: {
      titre: 'Repos voyageurs : dérogation à vérifier',
      regle:
        'L’article 8.2a permet, sous conditions, un délai de 25 h pour un service occasionnel comportant au plus 7 h de conduite, lors d’un voyage d’au moins 6 jours (une utilisation) ou 8 jours (deux utilisations).',
      conseil:
        'La carte ne prouve ni le voyage ni le nombre d’utilisations. Ce signalement demande des justificatifs, il n’est pas une infraction établie.',
    },
    repos_hebdomadaire_delai: {
      titre: 'Dépassement du délai de repos hebdomadaire',
      regle:
        'Le repos hebdomadaire suivant commence au plus tard six périodes de 24 h après la fin du précédent (article 8.6). Un repos normal dure au moins 45 h, un repos réduit au moins 24 heures consécutives.',
      conseil:
        'Le retard se mesure en heures réelles, même lors d’un changement d’heure. Sans repos suivant connu, il s’agit d’un minimum observé. Les lacunes de données interrompent le contrôle. La répartition sur deux semaines et les compensations sont suivies séparément ; les dérogations de l’article 12 restent à justifier.',
    },
    repos_hebdomadaire_derogation: {
      titre: 'Repos hebdomadaire voyageurs : dérogation à vérifier',
      regle:
        'L’article 8.6a permet à un service occasionnel de reporter le repos hebdomadaire jusqu’à douze périodes de 24 h après un repos hebdomadaire normal. Ce signalement indique que les six périodes habituelles ont été dépassées.',
      conseil:
        'Vérifiez le voyage, les repos avant et après, les conditions de conduite de nuit et les justificatifs. Velmora ne valide aucune dérogation. Ce signalement ne baisse pas le score et n’est pas une infraction établie.',
    },
    compensation_repos: {
      titre: 'Compensation de repos non effectuée',
      regle:
        'Règle habituelle : compensation en un seul bloc avant la fin de la troisième semaine suivante, rattachée à un autre repos d’au moins 9 h (articles 8.6b et 8.7). Les dérogations se vérifient séparément.',
      conseil:
        'L’échéance est passée sur un historique continu et aucun bloc suffisant n’a été trouvé, même avec un rattachement minimal de 9 h.',
    },
    repos_deux_semaines_normal: {
      titre: 'Repos hebdomadaire normal manquant',
      regle:
        'Sur deux semaines civiles consécutives, il faut au moins deux repos hebdomadaires, dont un repos normal de 45 h (article 8.6). Un repos à cheval sur deux semaines compte pour l’une d’elles, avec une affectation cohérente dans les paires suivantes.',
      conseil:
        'Des repos réduits ont été trouvés, mais aucun repos normal suffisant. La gravité affichée retient le repos réduit le plus long, soit le minimum démontrable. Les paires voisines en défaut sont regroupées. Les compensations sont suivies séparément et les dérogations restent à vérifier.',
    },
    repos_deux_semaines_verification: {
      titre: 'Répartition des repos à vérifier',
      regle:
        'La combinaison habituelle sur deux semaines ne peut pas être établie : trop peu de repos, aucun repos normal ou affectations incompatibles. Le détail indique les semaines et la raison.',
      conseil:
        'En marchandises, vérifiez la dérogation internationale : pays des deux repos réduits, pays de résidence et d’établissement, quatre repos dont deux normaux sur quatre semaines. En service occasionnel de voyageurs, vérifiez le voyage et l’article 8.6a. Les pays et les justificatifs ne se déduisent pas de la carte. Ce signalement ne baisse pas le score et ne valide aucune dérogation.',
    },
    repos_journalier: {
      titre: 'Repos Journalier Insuffisant',
      regle:
        'Le repos journalier normal est de 11 h, ou de 3 h puis 9 h ininterrompues dans cet ordre, dans les 24 h qui suivent la fin du repos précédent. Il peut être réduit à 9 h au plus trois fois entre deux repos hebdomadaires. Pour un équipage attesté, il est de 9 h dans les 30 h.',
      conseil:
        'Si le repos précédent se termine à 06:00, le repos exigé doit être terminé avant 06:00 le lendemain : le commencer avant ne suffit pas. Les lacunes, les horaires contradictoires et les équipages mixtes ne permettent pas de conclure. Le ferry, le train et les dérogations de l’article 12 se vérifient séparément.',
    },
    debut_repos_journalier_tardif: {
      titre: 'Début du repos journalier en retard',
      regle:
        'Le repos journalier a commencé après l’heure limite retenue par l’analyse. Le retard est le temps écoulé entre cette heure limite et le début du repos.',
      conseil: 'Comparez l’heure limite avec le début du repos sur votre relevé.',
    },
    amplitude_voyageurs: {
      titre: 'Amplitude voyageurs dépassée',
      regle:
        'Amplitude de référence : 12 h à la demande, 13 h en régulier, 14 h en occasionnel, 18 h en équipage. Certaines prolongations à 14 h exigent des interruptions et au plus 9 h de travail effectif (articles R3312-9 à R3312-11 et R3312-28).',
      conseil:
        'Les autorisations administratives et les accords plus stricts ne sont pas vérifiés. Les pauses avant et après le service ne font pas partie de l’amplitude.',
    },
    travail_voyageurs: {
      titre: 'Travail voyageurs au-delà de 12 h',
      regle:
        'La limite habituelle est de 10 h, avec des prolongations jusqu’à 12 h sous conditions (article D3312-6). Le contrôle ne signale que le travail au-delà de 12 h.',
      conseil:
        'Le nombre de prolongations, les accords et les circonstances exceptionnelles ne sont pas vérifiés. Entre 10 h et 12 h, l’absence d’alerte ne signifie pas que la prolongation est autorisée.',
    },
    amplitude: {
      titre: 'Amplitude Maximale Dépassée',
      regle:
        'L’amplitude (du début à la fin du service) ne peut pas dépasser 15 h, ce qui laisse au moins 9 h de repos sur 24 h.',
      conseil: 'Les longues attentes sont le piège : une journée commencée à 05:00 se termine au plus tard à 20:00.',
    },
    default: {
      titre: 'Événement à vérifier',
      regle: 'Cet événement est à vérifier avant de conclure à une infraction.',
      conseil: 'Vérifiez les données de la période et demandez conseil si le signalement reste inexpliqué.',
    },
  },
}
