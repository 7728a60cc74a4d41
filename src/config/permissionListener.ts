import { splitPermissionText } from '@/domain/permissionText'
import { gotoAppPermissionSetting, onPermissionRequest, type Permission } from '@/kit/permissions'
import { isIos, systemInfo } from '@/kit/system'
import { modal, notice } from '@/kit/ui'

const album =
  '澜禾汇将在您保存图片到相册、识别二维码图片、发布动态、修改头像、与客服沟通选择售后图片时使用相册,访问您的存储信息'

export const permissionsText: Record<Permission, string> = {
  'android.permission.CAMERA': '澜禾汇将在扫描二维码、拍照、与客服沟通选择售后图片时使用您的相机',
  'android.permission.WRITE_EXTERNAL_STORAGE': album,
  'android.permission.READ_EXTERNAL_STORAGE': album,
  'android.permission.RECORD_AUDIO': '澜禾汇将在您与客服沟通使用语音输入、视频录制等功能时使用您的麦克风',
  'android.permission.CALL_PHONE': '澜禾汇将在拨打客服电话时使用您的电话权限',
  'android.permission.ACCESS_FINE_LOCATION': '澜禾汇将在新建收货地址时使用您的位置信息',
}

const permissionTitles: Record<Permission, string> = {
  'android.permission.CAMERA': '相机权限使用说明',
  'android.permission.WRITE_EXTERNAL_STORAGE': '相册权限使用说明',
  'android.permission.READ_EXTERNAL_STORAGE': '相册权限使用说明',
  'android.permission.RECORD_AUDIO': '麦克风权限使用说明',
  'android.permission.CALL_PHONE': '电话权限使用说明',
  'android.permission.ACCESS_FINE_LOCATION': '位置权限使用说明',
}

/** Approximate width of the horizontal margins and padding of the notice, in px. */
const NOTICE_MARGINS = 56

const hideFunctions = new Map<Permission, () => void>()

export function topShowPermission(permission: Permission, text: string) {
  topHidePermission(permission)
  const lines = splitPermissionText(text, systemInfo().screenWidth - NOTICE_MARGINS).map(
    ({ content }) => content,
  )
  hideFunctions.set(permission, notice({ title: permissionTitles[permission], text: lines.join('\n') }))
}

export function topHidePermission(permission: Permission) {
  hideFunctions.get(permission)?.()
  hideFunctions.delete(permission)
}

async function offerSettings() {
  if (await modal({ title: '未发现授权', content: '是否打开授权管理' })) await gotoAppPermissionSetting()
}

/** Explains a permission while the system asks the user for it, except on iOS. */
export function watchPermission() {
  if (isIos()) return
  onPermissionRequest({
    confirm: ([permission]) => permission && topShowPermission(permission, permissionsText[permission]),
    complete([permission], isRefused) {
      if (!permission) return
      topHidePermission(permission)
      if (permission === 'android.permission.CAMERA' && isRefused) void offerSettings()
    },
  })
}
