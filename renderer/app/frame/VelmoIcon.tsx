import { Pictogramme, type PictogrammeProps } from '../../controls/Pictogramme'

export type NomIcone = keyof typeof dessins

interface VelmoIconProps extends PictogrammeProps {
  nom: NomIcone
}

/** The pictograms of the navigation. */
export const VelmoIcon = ({ nom, ...props }: VelmoIconProps) => (
  <Pictogramme strokeWidth={1.7} {...props}>
    <path d={dessins[nom]} />
  </Pictogramme>
)

const cercle = (x: number, y: number, rayon: number) =>
  `M${x - rayon} ${y}a${rayon} ${rayon} 0 1 0 ${2 * rayon} 0a${rayon} ${rayon} 0 1 0 ${-2 * rayon} 0`

const dessins = {
  accueil: 'M4 10.5 12 4l8 6.5V20H4z',
  carte: 'M5 5h14a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2zM3 9.5h18',
  euro: `${cercle(12, 12, 9)}M15.6 8.9a4.5 4.5 0 1 0 0 6.2M7 12h6`,
  barres: 'M3 20h18M7 20v-9M12 20V4M17 20v-6',
  curseurs: `M4 8h3M11 8h9M4 16h9M17 16h3${cercle(9, 8, 2)}${cercle(15, 16, 2)}`,
  epingle: `M12 21c-4.5-4.6-7-7.8-7-11a7 7 0 0 1 14 0c0 3.2-2.5 6.4-7 11z${cercle(12, 10, 2.5)}`,
  telechargement: 'M12 4v11M7.5 10.5 12 15l4.5-4.5M4 20h16',
  horloge: `${cercle(12, 12, 9)}M12 6.5V12l3.8 2.2`,
  alerte: 'M12 4 21.5 20h-19zM12 10v4.5M12 17.2v.01',
}
