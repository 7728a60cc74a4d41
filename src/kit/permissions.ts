import { modal } from './ui'

/** A permission by the name that Android gives it. */
export type Permission =
  | 'android.permission.CAMERA'
  | 'android.permission.RECORD_AUDIO'
  | 'android.permission.ACCESS_FINE_LOCATION'
  | 'android.permission.WRITE_EXTERNAL_STORAGE'
  | 'android.permission.READ_EXTERNAL_STORAGE'
  | 'android.permission.CALL_PHONE'

/** Told whenever the user is asked for permissions, by whatever page. */
export interface PermissionListener {
  /** The question is being shown. */
  confirm(permissions: Permission[]): void
  /** It is over, or the answer was known. */
  complete(permissions: Permission[], isRefused: boolean): void
}

/** The names by which a browser knows those that it asks for. The others need no permission here. */
const asked: Partial<Record<Permission, string>> = {
  'android.permission.CAMERA': 'camera',
  'android.permission.RECORD_AUDIO': 'microphone',
  'android.permission.ACCESS_FINE_LOCATION': 'geolocation',
}

const listeners: PermissionListener[] = []

export function onPermissionRequest(listener: PermissionListener) {
  listeners.push(listener)
}

/** "prompt" also stands for a browser that does not tell. */
async function stateOf(permission: Permission): Promise<PermissionState> {
  const name = asked[permission]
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

/** Somebody said no: there is something to be permitted, other than on a phone that lacks it. */
export const isRefusal = (error: unknown) => (error as Error).name === 'NotAllowedError'

/** Runs what needs a permission, and tells the listeners while the browser asks the user for it. */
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

async function useOnce(permission: Permission) {
  if (permission === 'android.permission.ACCESS_FINE_LOCATION')
    return new Promise<unknown>((done, failed) => navigator.geolocation.getCurrentPosition(done, failed))
  const isCamera = permission === 'android.permission.CAMERA'
  const stream = await navigator.mediaDevices.getUserMedia({ video: isCamera, audio: !isCamera })
  stream.getTracks().forEach((track) => track.stop())
}

/** 1: granted, 0: refused this time, -1: refused for good. Fails when the phone has nothing to permit. */
export async function requestAndroidPermission(permission: Permission): Promise<1 | 0 | -1> {
  if (await isAuthorized(permission)) return 1
  try {
    await withPermission(permission, () => useOnce(permission))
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

/** What is known without asking the user: 1 granted, 0 not decided, -1 refused for good. */
export async function judgeIosPermission(kind: keyof typeof kinds): Promise<1 | 0 | -1> {
  return { granted: 1, prompt: 0, denied: -1 }[await stateOf(kinds[kind])] as 1 | 0 | -1
}

/** A page cannot open the browser's settings, but it can say where they are. */
export async function gotoAppPermissionSetting() {
  await modal({
    title: '权限设置',
    content: '请点按浏览器地址栏旁的网站设置图标，允许所需的权限，再回到这里重试',
    showCancel: false,
    confirmText: '知道了',
  })
}

/** Tells what is missing and where it is permitted. */
export async function askToPermit(what: '摄像头' | '麦克风') {
  if (await modal({ content: `需要${what}权限`, confirmText: '设置' })) await gotoAppPermissionSetting()
}
