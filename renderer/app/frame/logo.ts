/** The program's logo, sharp at every size. */
export { default as logoUrl } from '../../../build/icon.svg'
