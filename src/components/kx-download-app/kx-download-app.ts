/** The H5 site's invitation to download the app. In the app there is nothing to draw. */
export default function KxDownloadApp() {
  return null
}
