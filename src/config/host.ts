/**
 * In which host the pages run. The app is a host itself, so whatever concerns another one, such as a web site opened
 * in WeChat, answers "no" or does nothing here, and pages need no branches for it.
 */
export const host = {
  $hostPlatform: 'APP',
  $webHostPlatform: '',
  $jsApi: null,
  /** The side of the bridge that an H5 page has inside another app. */
  $harmonyos_bridge: { isHarmonyos: () => false, setPlatform() {}, listener() {}, sendOnload() {} },
}

export const isWeiXinBrowser = () => false
/** A value in the address of a hosting web page. */
export const getQueryString = (_name: string) => ''
export const add_url_channel_id_scene = (address: string) => address
export function webToMiniMpMsg(_message: unknown) {}
export function openVomoApp() {}
