/** The H5 site's floating home button. In the app the title bar leads home. */
export default function KxH5GoHome() {
  return null
}
