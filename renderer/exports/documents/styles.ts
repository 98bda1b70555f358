import { COULEUR_MARQUE, COULEURS_ACTIVITE_DEFAUT } from '../couleurs'
import { POLICES, TEXTE, TITRE } from './polices'

/** The look that all printed reports share. A report's own rules come after it. */
export const PDF_COMMON_CSS = `${POLICES}
@page { size: A4 portrait; margin: 6mm; }
:root {
  --brand: ${COULEUR_MARQUE}; --brand-deep: #1B3478;
  --ink: #1e2433; --muted: #6b7280; --faint: #9ca3af;
  --line: #e5e7eb; --soft: #f4f5f9; --zebra: #f9fafb;
  --c-conduite: ${COULEURS_ACTIVITE_DEFAUT.conduite}; --c-travail: ${COULEURS_ACTIVITE_DEFAUT.autreTravail};
  --c-dispo: ${COULEURS_ACTIVITE_DEFAUT.disponibilite}; --c-repos: ${COULEURS_ACTIVITE_DEFAUT.repos};
}
* { box-sizing: border-box; }
body { margin: 0; font-family: ${TEXTE}; color: var(--ink); background: white; print-color-adjust: exact; }
.container { width: 100%; }

.header { display: flex; align-items: center; justify-content: space-between; gap: 16px; padding-bottom: 10px; margin-bottom: 12px; border-bottom: 2px solid var(--line); }
.header-brand { display: flex; align-items: center; gap: 10px; }
.logo { width: 36px; height: 36px; border-radius: 8px; }
.header-brand-name { font-family: ${TITRE}; font-size: 19px; color: var(--brand); }
.header-title { text-align: right; }
.header-title h1 { margin: 0; font-family: ${TITRE}; font-size: 15px; font-weight: 400; }
.subtitle { margin-top: 2px; font-size: 11px; color: var(--muted); }

.info-section { padding: 10px 14px; margin-bottom: 12px; background: var(--soft); border: 1px solid var(--line); border-left: 4px solid var(--brand); border-radius: 8px; }
.info-grid { display: grid; grid-template-columns: 1fr 1fr; gap: 8px 20px; }
.info-label { font-size: 9px; font-weight: 600; text-transform: uppercase; color: var(--muted); }
.info-value { font-size: 12px; font-weight: 600; overflow-wrap: anywhere; }

.section-title { display: flex; align-items: center; gap: 7px; margin: 14px 0 8px; font-family: ${TITRE}; font-size: 12px; font-weight: 400; color: var(--brand); break-after: avoid; }
.section-title::before { content: ''; width: 4px; height: 13px; border-radius: 2px; background: linear-gradient(var(--brand), var(--brand-deep)); }

.stats-grid { display: grid; grid-template-columns: repeat(4, 1fr); gap: 8px; margin-bottom: 12px; }
.stat-card { padding: 8px 6px; text-align: center; background: white; border: 1px solid var(--line); border-top: 3px solid var(--brand); border-radius: 8px; break-inside: avoid; }
.stat-label { font-size: 9px; font-weight: 600; text-transform: uppercase; color: var(--muted); }
.stat-value { margin-top: 2px; font-size: 16px; font-weight: 800; }
.is-conduite { border-top-color: var(--c-conduite); }
.is-travail { border-top-color: var(--c-travail); }
.is-dispo { border-top-color: var(--c-dispo); }
.is-repos { border-top-color: var(--c-repos); }

.dot { display: inline-block; width: 8px; height: 8px; margin-right: 5px; border-radius: 50%; }
.dot-conduite { background: var(--c-conduite); }
.dot-travail { background: var(--c-travail); }
.dot-dispo { background: var(--c-dispo); }
.dot-repos { background: var(--c-repos); }
.legend { display: flex; flex-wrap: wrap; gap: 4px 16px; padding: 6px 12px; margin-top: 10px; font-size: 9px; color: var(--muted); background: var(--soft); border: 1px solid var(--line); border-radius: 6px; break-inside: avoid; }
.legend-item { display: inline-flex; align-items: center; }

.table-container { width: 100%; }
table { width: 100%; table-layout: fixed; border-collapse: collapse; background: white; border: 1px solid var(--line); font-variant-numeric: tabular-nums; }
thead { display: table-header-group; }
/* On the row: painted cell by cell, the gradient makes a long report six times as slow to print. */
thead tr { background: linear-gradient(135deg, var(--brand), var(--brand-deep)); }
th { padding: 6px 5px; font-size: 9px; font-weight: 600; text-align: left; text-transform: uppercase; color: white; overflow-wrap: break-word; }
td { padding: 4px 5px; font-size: 10px; border-bottom: 1px solid var(--line); overflow-wrap: break-word; }
tr { break-inside: avoid; }
tbody tr:last-child td { border-bottom: none; }
tbody tr:nth-child(even) { background: var(--zebra); }
tbody tr.total { background: var(--soft); }
tbody tr.total > * { font-weight: 700; border-top: 2px solid var(--brand); }
.date-column { width: 12%; font-weight: 600; color: var(--brand); }
.time-column { color: var(--ink); }
.distance-column { width: 10%; font-weight: 600; color: var(--brand); }
.empty-day { font-style: italic; text-align: center; color: var(--faint); }

.footer { padding-top: 8px; margin-top: 14px; font-size: 9px; text-align: center; color: var(--muted); border-top: 1px solid var(--line); break-inside: avoid; }
.footer-note { margin-top: 3px; font-size: 8px; color: var(--faint); }
.frais-export { margin-top: 20px; }
.frais-export .total-frais { margin: 8px 0 0; font-size: 11px; font-weight: 700; break-before: avoid; }
.frais-export p { font-size: 11px; }
`
