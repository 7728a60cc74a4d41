import { modal } from './ui'

/** Permissions, by their names on Android. */
export type Permission =
  | 'android.permission.CAMERA'
  | 'android.permission.RECORD_AUDIO'
  | 'android.permission.ACCESS_FINE_LOCATION'
  | 'android.permission.WRITE_EXTERNAL_STORAGE'
  | 'android.permission.READ_EXTERNAL_STORAGE'
  | 'android.permission.CALL_PHONE'

/** Called by `withPermission`. */
export interface PermissionListener {
  /** The user may be asked now. */
  confirm(permissions: Permission[]): void
  /** The function that needs the permission has ended. */
  complete(permissions: Permission[], isRefused: boolean): void
}

/** The browser's names of the permissions. Those without a name are always granted. */
const browserNames: Partial<Record<Permission, string>> = {
  'android.permission.CAMERA': 'camera',
  'android.permission.RECORD_AUDIO': 'microphone',
  'android.permission.ACCESS_FINE_LOCATION': 'geolocation',
}

const listeners: PermissionListener[] = []

export function onPermissionRequest(listener: PermissionListener) {
  listeners.push(listener)
}

/** Resolves to "prompt" if the browser does not tell. */
async function stateOf(permission: Permission): Promise<PermissionState> {
  const name = browserNames[permission]
  if (!name) return 'granted'
  try {
    return (await navigator.permissions.query({ name: name as PermissionName })).state
  } catch {
    return 'prompt'
  }
}

export async function isAuthorized(permission: Permission) {
  return (await stateOf(permission)) === 'granted'
}

/**
 * Whether access to the camera or the microphone was refused. A phone without a camera or microphone throws another
 * error.
 */
export const isRefusal = (error: unknown) => (error as Error).name === 'NotAllowedError'

/** Runs a function that needs a permission, and informs the listeners. */
export async function withPermission<Result>(permission: Permission, run: () => Promise<Result>) {
  const isAsked = (await stateOf(permission)) === 'prompt'
  if (isAsked) listeners.forEach((listener) => listener.confirm([permission]))
  let isRefused = false
  try {
    return await run()
  } catch (error) {
    isRefused = isRefusal(error)
    throw error
  } finally {
    listeners.forEach((listener) => listener.complete([permission], isRefused))
  }
}

async function requestOnce(permission: Permission) {
  if (permission === 'android.permission.ACCESS_FINE_LOCATION')
    return new Promise<unknown>((done, failed) => navigator.geolocation.getCurrentPosition(done, failed))
  const isCamera = permission === 'android.permission.CAMERA'
  const stream = await navigator.mediaDevices.getUserMedia({ video: isCamera, audio: !isCamera })
  stream.getTracks().forEach((track) => track.stop())
}

/** 1: granted, 0: no access this time, -1: refused for good. Can reject if the phone has no camera or microphone. */
export async function requestAndroidPermission(permission: Permission): Promise<1 | 0 | -1> {
  if (await isAuthorized(permission)) return 1
  try {
    await withPermission(permission, () => requestOnce(permission))
    return 1
  } catch (error) {
    if ((error as Error).name === 'NotFoundError') throw error
    return (await stateOf(permission)) === 'denied' ? -1 : 0
  }
}

const kinds = {
  camera: 'android.permission.CAMERA',
  record: 'android.permission.RECORD_AUDIO',
  photoLibrary: 'android.permission.READ_EXTERNAL_STORAGE',
} as const

/** Does not ask the user. 1: granted, 0: not decided or not known, -1: refused for good. */
export async function judgeIosPermission(kind: keyof typeof kinds): Promise<1 | 0 | -1> {
  return { granted: 1, prompt: 0, denied: -1 }[await stateOf(kinds[kind])] as 1 | 0 | -1
}

/** A page cannot open the browser's settings, so it explains where they are. */
export async function gotoAppPermissionSetting() {
  await modal({
    title: '权限设置',
    content: '请点按浏览器地址栏旁的网站设置图标，允许所需的权限，再回到这里重试',
    showCancel: false,
    confirmText: '知道了',
  })
}

/** Says which permission is missing, and offers an explanation of the settings. */
export async function showMissingPermission(what: '摄像头' | '麦克风') {
  if (await modal({ content: `需要${what}权限`, confirmText: '设置' })) await gotoAppPermissionSetting()
}
