/** Address of the icons' sprite. A build names it by its content. */
export const ICONS: string = import.meta.env.ICONS ?? '/icons.svg'
