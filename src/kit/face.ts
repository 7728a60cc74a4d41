import { http } from './http'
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
 * Lets the phone's face service look at the user. It tells the server itself what it has seen, at the address that the
 * certify id names. A browser has no such service; its user answers for it.
 */
export async function verify({ certifyId }: { certifyId: string }): Promise<FaceResult> {
  const passed = await askPhone('人脸核验', '请正对手机，保持光线充足', {
    是本人: true,
    不是本人: false,
  })
  const report = { method: 'POST', headers: { 'Content-Type': 'application/json' } }
  const isTold =
    passed !== null &&
    (await http(certifyId, { ...report, body: JSON.stringify({ passed }) }))?.status === 200
  return { code: isTold ? SEEN : LEFT, retCode: 0 }
}
