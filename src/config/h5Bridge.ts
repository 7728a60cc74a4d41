/**
 * The side of the bridge that an H5 page has inside another app. Pages ask here whether they are such a guest.
 * The app never is: it is the host, and these are its answers.
 */
export const h5Bridge = {
  isHarmonyos: () => false,
  setPlatform() {},
  listener() {},
  sendOnload() {},
}
