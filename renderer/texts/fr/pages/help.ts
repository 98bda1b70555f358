import { urlSiteVelmora } from '../../langues'

const boutique = urlSiteVelmora('fr', '/boutique').replace('https://', '')

export const help = {
  title: "Centre d'aide",
  subtitle: 'Trouvez les réponses à vos questions sur Velmora.',
  search_placeholder: 'Rechercher une question...',
  all_categories: 'Toutes les catégories',
  no_results: 'Aucune réponse ne correspond à votre recherche.',
  questions_count_one: '{{count}} question',
  questions_count_other: '{{count}} questions',
  still_stuck: {
    title: 'Toujours bloqué ?',
    description:
      'Si aucune réponse ne convient, contactez le support en respectant les conditions indiquées sur la page contact.',
    cta: 'Contacter le support',
  },
  categories: {
    reader: {
      label: 'Lecteur de carte',
      questions: [
        {
          q: 'Quel lecteur de carte choisir ?',
          a: `Un lecteur de cartes à puce USB ordinaire suffit : cherchez « PC/SC » ou « CCID » sur la boîte. Il n’a pas besoin d’être fait pour les tachygraphes. Des lecteurs qui conviennent se trouvent dans notre boutique : ${boutique}`,
        },
        {
          q: 'Mon lecteur n’est pas détecté, que faire ?',
          a: 'Débranchez-le, puis rebranchez-le directement sur l’ordinateur, sans rallonge ni multiprise USB. La page « Lire la carte » le montre en quelques secondes, sans qu’il faille relancer Velmora. S’il n’apparaît toujours pas, redémarrez l’ordinateur ; sous Linux, il suffit de taper dans un terminal : sudo systemctl restart pcscd',
        },
        {
          q: 'Le lecteur est branché, mais Velmora me demande d’insérer ma carte. Pourquoi ?',
          a: 'La carte n’est pas assez enfoncée, ou elle est à l’envers. Poussez-la jusqu’à la butée, puce en avant. Si Velmora écrit que la carte ne répond pas, retournez-la.',
        },
        {
          q: 'Velmora fonctionne-t-il sur Mac et sous Linux ?',
          a: 'Sous Linux, oui, comme sous Windows 10 et 11. Sur Mac, pas encore.',
        },
        {
          q: 'J’ai plusieurs lecteurs. Lequel est utilisé ?',
          a: 'Velmora prend celui dans lequel se trouve une carte. Si plusieurs en contiennent une, choisissez « Déconnecter » sur la page « Lire la carte », puis le bon lecteur dans la liste, et « Connecter ».',
        },
      ],
    },
    reading: {
      label: 'Lecture de carte',
      questions: [
        {
          q: 'Combien de temps dure une lecture ?',
          a: 'D’une demi-minute à quelques minutes, selon la carte et le lecteur. Laissez la carte en place jusqu’à « Lecture terminée ». Vous pouvez ouvrir une autre page pendant ce temps.',
        },
        {
          q: 'Jusqu’où remonte l’historique de ma carte ?',
          a: 'Une carte garde au moins 28 jours d’activité, les plus récentes 56 jours. Ensuite, elle efface les jours les plus anciens. Velmora conserve tout ce qu’il a lu : lisez votre carte au moins toutes les quatre semaines, et votre historique n’aura pas de trou.',
        },
        {
          q: 'Une erreur est apparue pendant la lecture. Ai-je perdu des données ?',
          a: 'Non. Une lecture incomplète n’est pas enregistrée, et votre historique reste tel qu’il était. Retirez la carte, remettez-la, puis choisissez de nouveau « Lire la carte ». La « Console de lecture », sur la même page, dit à quel moment la lecture s’est arrêtée.',
        },
        {
          q: 'J’ai lu ma carte, mais le tachygraphe me demande toujours de la télécharger. Est-ce normal ?',
          a: 'Oui. Velmora n’écrit rien sur la carte, pas même la date de la lecture : le rappel du tachygraphe ne change donc pas. Il s’arrête quand l’entreprise télécharge la carte avec son propre matériel.',
        },
        {
          q: 'Comment importer un fichier C1B ou DDD ?',
          a: 'Sur la page « Lire la carte », choisissez « Sélectionner un fichier C1B ». Un fichier .ddd convient aussi. Ses journées s’ajoutent à celles que Velmora connaît déjà.',
        },
        {
          q: 'Velmora peut-il modifier ma carte ?',
          a: 'Non. Velmora ne fait que lire la carte. Vos corrections, vos notes et vos découchés sont enregistrés sur votre ordinateur, jamais sur la carte.',
        },
      ],
    },
    data: {
      label: 'Données & activités',
      questions: [
        {
          q: 'Des activités manquent ou sont fausses. Que faire ?',
          a: 'Lisez d’abord votre carte : les derniers jours n’y sont qu’après la lecture. Si une heure est décalée, vérifiez le « Fuseau horaire du conducteur » dans les paramètres. Ce que le tachygraphe n’a pas enregistré apparaît comme « Inconnu » : vous pouvez le compléter vous-même.',
        },
        {
          q: 'Comment corriger une activité ?',
          a: 'Sur le tableau de bord, faites un clic droit sur l’activité et choisissez « Modifier l’activité ». Ce que la carte a enregistré est conservé : « Réinitialiser l’activité » le rétablit. Les infractions, elles, sont toujours calculées sur les données de la carte.',
        },
        {
          q: 'Comment ajouter une activité que la carte ne connaît pas ?',
          a: 'Sur le tableau de bord, faites un clic droit sur le nom du jour et choisissez « Ajouter une activité manuelle ». Elle prend la place de ce que la carte a enregistré entre ces heures.',
        },
        {
          q: 'Comment écrire une note pour une journée ?',
          a: 'Faites un clic droit sur la journée, sur le tableau de bord, puis choisissez « Ajouter / Modifier la note ». Les notes de la période s’affichent sous les journées.',
        },
        {
          q: 'Comment indiquer que j’ai dormi hors de chez moi ?',
          a: 'Faites un clic droit sur la journée et choisissez « Marquer découché ». Une lune apparaît près de la date, et l’indemnité s’ajoute à vos frais.',
        },
        {
          q: 'Comment déclarer mes congés et mes formations ?',
          a: 'Sur la page « Salaire », dans « Congés & Formations », choisissez « Gérer », puis « Déclarer ». Ces jours apparaissent aussi sur le tableau de bord.',
        },
        {
          q: 'Mon service passe minuit. Est-il compté deux fois ?',
          a: 'Non. L’affichage « Jour » coupe le service à minuit, et chaque jour compte sa part. L’affichage « Service » le montre en entier, de la prise de service à la fin, et le compte au jour où il se termine.',
        },
      ],
    },
    infractions: {
      label: 'Infractions',
      questions: [
        {
          q: 'Comment les infractions sont-elles trouvées ?',
          a: 'Après chaque lecture, Velmora compare votre historique avec le règlement européen 561/2006 et, pour une carte délivrée en France, avec les règles françaises sur le temps de travail. Les réglages de l’onglet « Réglementation » disent quelles règles s’appliquent à vous.',
        },
        {
          q: 'Que signifient les couleurs ?',
          a: 'Elles disent la gravité : jaune pour un dépassement mineur, orange pour une infraction sérieuse, rouge pour une infraction très sérieuse. Le gris marque un signalement à vérifier : les données ne suffisent pas pour savoir s’il y a infraction.',
        },
        {
          q: 'Que veut dire « 12 jours restants » ?',
          a: 'Lors d’un contrôle sur la route, les agents peuvent demander le jour même et les 56 jours précédents. Velmora compte les jours pendant lesquels l’infraction peut encore être vue ainsi.',
        },
        {
          q: 'Une infraction marquée « Historique » est-elle effacée ?',
          a: 'Non. Elle est seulement plus ancienne que les 56 jours d’un contrôle sur la route. Elle peut encore être relevée d’une autre façon, par exemple lors d’un contrôle dans l’entreprise.',
        },
        {
          q: 'Les résultats ont-ils une valeur légale ?',
          a: 'Non. Velmora vous aide à comprendre vos journées. Seules les données du tachygraphe et l’appréciation des agents de contrôle font foi, et certaines dérogations ne peuvent pas être reconnues à partir de la carte.',
        },
        {
          q: 'Je ne suis pas soumis à la RSE. Que faire ?',
          a: 'La RSE est la réglementation sociale européenne des conducteurs. Si votre transport en est exempté, activez « Exemption RSE » dans l’onglet « Réglementation » des paramètres : les infractions de conduite et de repos qui en viennent ne s’affichent plus.',
        },
        {
          q: 'Pourquoi une infraction un jour où je n’ai pas conduit ?',
          a: 'Certaines règles portent sur toute une semaine, ou sur le travail et le repos et non sur la conduite. L’infraction est notée au jour où une limite ou un délai est dépassé, parfois au début des semaines concernées. Ouvrez-la pour lire l’explication.',
        },
        {
          q: 'Comment éviter la prochaine infraction ?',
          a: 'Ouvrez une infraction : Velmora y rappelle la règle et donne un conseil. Au bas du tableau de bord, le suivi compte vos longues journées de conduite et vos repos réduits de la semaine. La page « Infractions » montre les repos qu’il vous reste à compenser.',
        },
      ],
    },
    stats: {
      label: 'Statistiques & XP',
      questions: [
        {
          q: 'Qu’est-ce que le Velmo-Score ?',
          a: 'Une façon de voir le chemin parcouru : chaque kilomètre, chaque heure et chaque journée sans infraction donnent des points d’expérience, les XP, et les XP font monter de grade. Le score n’a aucun effet sur votre permis ni sur votre travail.',
        },
        {
          q: 'Comment gagner des XP ?',
          a: 'Un kilomètre donne 1 XP, une heure de conduite ou de travail 20, une heure de nuit 20 de plus, une nuit hors de chez vous 50, une journée sans infraction 100 et un nouveau véhicule 100. Le détail se trouve au bas de la page « Statistiques ».',
        },
        {
          q: 'Comment fonctionne le classement ?',
          a: 'Il compare vos XP à ceux des autres conducteurs qui partagent leurs statistiques. La page « Statistiques » dit dans quelle part des conducteurs vous êtes. Personne n’y voit votre nom.',
        },
        {
          q: 'Pourquoi n’ai-je pas de place dans le classement ?',
          a: 'Activez « Partager les statistiques d’utilisation » dans l’onglet « Confidentialité » des paramètres, puis lisez votre carte en étant connecté à Internet. Votre place apparaît ensuite sur la page « Statistiques ».',
        },
        {
          q: 'Comment ne plus partager mes statistiques ?',
          a: 'Désactivez « Partager les statistiques d’utilisation » dans l’onglet « Confidentialité » des paramètres. Vos statistiques restent sur votre ordinateur, et vous ne voyez plus le classement.',
        },
      ],
    },
    salary: {
      label: 'Salaire',
      questions: [
        {
          q: 'Où indiquer mon taux horaire et mes heures de base ?',
          a: 'Sur la page « Salaire », sous « Salaire de base ». Vous trouvez ces chiffres sur votre fiche de paie. Choisissez ensuite « Enregistrer ».',
        },
        {
          q: 'Comment sont comptées les heures à 25 % et à 50 % ?',
          a: 'Les heures au-delà des heures de base et des heures d’équivalence sont majorées de 25 % (ou du taux choisi pour les heures d’équivalence), et celles au-delà du « Seuil supp. +50% » de 50 %. Les deux seuils se règlent sur la page « Salaire ».',
        },
        {
          q: 'Pourquoi le montant diffère-t-il de ma fiche de paie ?',
          a: 'C’est une estimation. Le net est calculé avec un taux moyen de 21,5 %, et Velmora ne connaît ni votre convention, ni vos acomptes, ni les arrondis de votre employeur. Vérifiez d’abord les heures de base et les primes que vous avez saisies.',
        },
        {
          q: 'À quoi servent les profils de configuration ?',
          a: 'À garder plusieurs jeux de réglages, par exemple un pour chaque employeur. Donnez un nom au profil et enregistrez-le ; « Appliquer » le reprend plus tard.',
        },
        {
          q: 'Comment sont comptés la nuit, le dimanche et les repas ?',
          a: 'La nuit suit les « Heures de nuit » des paramètres. La prime du dimanche dépend du nombre d’heures travaillées ce jour-là : moins de trois heures, ou davantage. Les repas et les découchés viennent de la page « Frais », où vous pouvez les corriger.',
        },
      ],
    },
    drivers: {
      label: 'Gestion des conducteurs',
      questions: [
        {
          q: 'Comment changer de conducteur ?',
          a: 'Choisissez « Conducteur » en haut de la fenêtre, puis son nom. Si vous lisez une autre carte, Velmora passe de lui-même à son conducteur.',
        },
        {
          q: 'Comment supprimer un conducteur ?',
          a: 'Choisissez « Conducteur » en haut de la fenêtre, placez le pointeur sur son nom, puis choisissez la corbeille. Tout son historique est supprimé de cet ordinateur, sans retour possible. Ce qui est sur le serveur y reste. Avant de laisser l’ordinateur à quelqu’un d’autre, déconnectez-vous aussi de votre compte, sur la page « Connexion/Compte ».',
        },
        {
          q: 'Les données des conducteurs sont-elles séparées ?',
          a: 'Oui. Chaque conducteur a son historique, ses corrections, ses notes, ses frais et ses paramètres. Mais qui utilise votre session sur cet ordinateur peut voir tous les conducteurs.',
        },
      ],
    },
    pro: {
      label: 'Compte et synchronisation',
      questions: [
        {
          q: 'Où gérer mon compte ?',
          a: 'Choisissez « Connexion/Compte » en haut de la fenêtre. Vous pouvez y créer un compte, vous connecter, activer la synchronisation et enregistrer votre clé de récupération. Le compte est facultatif : sans lui, tout reste sur votre ordinateur. Le compte reçoit les données de tous les conducteurs de cet ordinateur.',
        },
        {
          q: 'Comment savoir si mes données sont synchronisées ?',
          a: 'Sur la page « Connexion/Compte », ouvrez « Voir le détail des données » : vous y voyez, pour chaque conducteur, la dernière activité sur cet ordinateur et dans le cloud. « Synchroniser maintenant » lance un échange tout de suite.',
        },
      ],
    },
    app: {
      label: 'App & paramètres',
      questions: [
        {
          q: 'Comment mettre Velmora à jour ?',
          a: 'Velmora cherche les nouvelles versions et vous prévient. Choisissez alors « Installer la mise à jour » en haut de la fenêtre. Votre historique et vos réglages sont conservés.',
        },
        {
          q: 'J’ai fermé la fenêtre, mais Velmora tourne encore. Comment l’arrêter ?',
          a: 'Velmora reste en arrière-plan pour s’ouvrir quand vous insérez votre carte. Pour l’arrêter, faites un clic droit sur son icône dans la barre du bureau et choisissez « Quitter ». Sous Windows, l’icône se trouve près de l’horloge, souvent derrière la flèche « ^ ».',
        },
        {
          q: 'Comment lancer Velmora au démarrage de l’ordinateur ?',
          a: 'Dans l’onglet « Général » des paramètres, activez « Démarrage automatique ». Désactivez-le au même endroit si vous n’en voulez plus.',
        },
        {
          q: 'Comment changer de thème ?',
          a: 'Dans l’onglet « Apparence » des paramètres, activez ou désactivez le « Mode sombre ».',
        },
        {
          q: 'Comment changer la langue ?',
          a: 'Dans l’onglet « Général » des paramètres, choisissez votre langue. Les pages changent aussitôt.',
        },
        {
          q: 'Comment changer les couleurs des activités ?',
          a: 'Dans l’onglet « Apparence » des paramètres, choisissez une couleur pour chaque activité. L’aperçu montre le résultat, et « Réinitialiser » rend les couleurs d’origine.',
        },
      ],
    },
    privacy: {
      label: 'Confidentialité & données',
      questions: [
        {
          q: 'Où sont mes données ?',
          a: 'Sur votre ordinateur : sous Windows, dans le dossier %APPDATA%\\Velmora ; sous Linux, dans le dossier .config/Velmora de votre dossier personnel. Les autres utilisateurs de l’ordinateur ne peuvent pas l’ouvrir. Copiez le dossier « exports » qu’il contient pour garder une sauvegarde.',
        },
        {
          q: 'Qu’est-ce que Velmora envoie sur Internet ?',
          a: 'À chaque démarrage : un numéro d’installation, le système et la version du programme. Avec votre accord : des statistiques d’utilisation et votre numéro de carte, pour le classement. Si vous activez la synchronisation : votre historique, chiffré sur votre ordinateur avant l’envoi. Ce que vous écrivez au support lui est envoyé tel quel. La page « Carte » demande les fonds de carte des lieux affichés à un service extérieur (Esri).',
        },
        {
          q: 'Comment supprimer mon compte et mes données ?',
          a: 'Demandez la suppression du compte au support, depuis la page « Support ». Les données de cet ordinateur se suppriment par conducteur : choisissez « Conducteur » en haut de la fenêtre, puis la corbeille.',
        },
        {
          q: 'Velmora est-il un programme officiel ?',
          a: 'Non. Velmora est un programme indépendant : il ne dépend ni d’une administration ni d’un fabricant de tachygraphes. Il ne remplace ni le téléchargement de la carte par l’entreprise, ni l’avis d’un juriste.',
        },
      ],
    },
  },
}
