import { systemInfo } from './system'
import { askPhone } from './ui'

/** How a look at the user's face has ended. In either number 1000 and 2006 mean that the server knows more. */
export interface FaceResult {
  code: number
  retCode: number
}

const SEEN = 1000
const LEFT = 1001

/** What the face service says of itself and of the phone, for the server that asks for a look. */
export function getMetaInfo() {
  const { osName, model } = systemInfo()
  return { service: 'browser', osName, model }
}

/**
 * Lets the phone's face service look at the user; with the certify id the server asks that service what it saw. A browser
 * has none: here the user says whether he was looked at.
 */
export async function verify(_look: { certifyId: string }): Promise<FaceResult> {
  const wasSeen = await askPhone('人脸核验', '请正对手机，保持光线充足', { 完成核验: true, 退出: false })
  return { code: wasSeen ? SEEN : LEFT, retCode: 0 }
}
