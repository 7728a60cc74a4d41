/** The environment around the pages. Functions for other hosts, such as a web site in WeChat, have no effect here. */
export const host = {
  $hostPlatform: 'APP',
  $webHostPlatform: '',
  $jsApi: null,
  /** The bridge that an H5 page uses inside another app. */
  $harmonyos_bridge: { isHarmonyos: () => false, setPlatform() {}, listener() {}, sendOnload() {} },
}

export const isWeiXinBrowser = () => false
export const getQueryString = (_name: string) => ''
export const add_url_channel_id_scene = (address: string) => address
export function webToMiniMpMsg(_message: unknown) {}
export function openVomoApp() {}
