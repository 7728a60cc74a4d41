/** Address of the sprite with all icons. In a build, its name contains a hash of the content. */
export const ICONS: string = import.meta.env.ICONS ?? '/icons.svg'
