/** How a picture's address asks the image host for a width. */
export const RESIZE = '?x-oss-process=image/resize,w_'
