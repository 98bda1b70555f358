import {
  CloudCog,
  CreditCard,
  Database,
  DollarSign,
  type LucideIcon,
  Settings,
  ShieldCheck,
  TrendingUp,
  TriangleAlert,
  Usb,
  UsersRound,
} from 'lucide-react'

export interface Categorie {
  /** Names its texts in the catalogue. */
  cle: string
  Icone: LucideIcon
  teinte: string
}

/** The subjects of the help page, in their order. */
export const CATEGORIES: readonly Categorie[] = [
  { cle: 'reader', Icone: Usb, teinte: '#0ea5e9' },
  { cle: 'reading', Icone: CreditCard, teinte: '#6366f1' },
  { cle: 'data', Icone: Database, teinte: '#10b981' },
  { cle: 'infractions', Icone: TriangleAlert, teinte: '#ef4444' },
  { cle: 'stats', Icone: TrendingUp, teinte: '#8b5cf6' },
  { cle: 'salary', Icone: DollarSign, teinte: '#f59e0b' },
  { cle: 'drivers', Icone: UsersRound, teinte: '#06b6d4' },
  { cle: 'pro', Icone: CloudCog, teinte: '#3b82f6' },
  { cle: 'app', Icone: Settings, teinte: '#64748b' },
  { cle: 'privacy', Icone: ShieldCheck, teinte: '#14b8a6' },
]
