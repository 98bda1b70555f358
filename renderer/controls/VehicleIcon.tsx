import type { ReactNode } from 'react'
import { Pictogramme, type PictogrammeProps } from './Pictogramme'

/** The pictograms that a driver can choose from, as stored in `iconeVehicule`, with the text keys of their names. */
export const VEHICLE_ICON_OPTIONS = [
  { value: 'truck', label: 'pages.settings.vehicle_icon.options.truck' },
  { value: 'semi', label: 'pages.settings.vehicle_icon.options.semi' },
  { value: 'bus', label: 'pages.settings.vehicle_icon.options.bus' },
  { value: 'van', label: 'pages.settings.vehicle_icon.options.van' },
  { value: 'car', label: 'pages.settings.vehicle_icon.options.car' },
] as const

interface VehicleIconProps extends PictogrammeProps {
  icone: string
}

export const VehicleIcon = ({ icone, ...props }: VehicleIconProps) => (
  <Pictogramme size={16} strokeWidth={1.75} {...props}>
    {DESSINS[icone] ?? DESSINS.truck}
  </Pictogramme>
)

const roues = (...centres: number[]) => centres.map((x) => <circle key={x} cx={x} cy="17.5" r="1.75" />)

const DESSINS: Record<string, ReactNode> = {
  truck: (
    <>
      <path d="M5 17.5H2V5.5h12v12H8.5M14 8.5h4l4 4.5v4.5h-2M14 17.5h2.5" />
      {roues(6.75, 18.25)}
    </>
  ),
  semi: (
    <>
      <path d="M2.5 15V5h13v10zM17.5 7.5H20l2.5 4v6h-1M18 17.5h-1.5V15h-1M10 17.5h6.5" />
      {roues(4.25, 8.25, 19.75)}
    </>
  ),
  bus: (
    <>
      <path d="M4.5 17.5H2V7.5a2 2 0 0 1 2-2h15.5c1 0 2.5 4 2.5 7v5h-2.5M8 17.5h8M2 11.5h19.5M8 5.5v6M14 5.5v6" />
      {roues(6.25, 17.75)}
    </>
  ),
  // A tractor unit without its trailer.
  van: (
    <>
      <path d="M9.5 17.5H13M16.5 17.5H21V12l-2.5-6.5h-7v9H3v3h3" />
      <path d="M11.5 11.5H21" />
      {roues(7.75, 14.75)}
    </>
  ),
  car: (
    <>
      <path d="M4.5 17.5H2V13c0-1 .5-1.7 1.5-2l2-.5L8 7h7l3.5 4 2 .5c1 .3 1.5 1 1.5 2v4h-2M8 17.5h8M5.5 10.5h13M11.5 7v3.5" />
      {roues(6.25, 17.75)}
    </>
  ),
}
