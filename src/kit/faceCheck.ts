import { systemInfo } from './system'
import { simulateService } from './ui'

/** Result of a face check. If either number is 1000 or 2006, the face was scanned. */
export interface FaceResult {
  code: number
  retCode: number
}

const PASSED = 1000
const CANCELLED = 1001

/** Describes the face service and the phone, for the server that starts a face check. */
export function getMetaInfo() {
  const { osName, model } = systemInfo()
  return { service: 'browser', osName, model }
}

/**
 * Runs the face check of the phone. The server then requests the result from the face service, by the certify id. A
 * browser has no such service: here the user chooses whether the face was scanned.
 */
export async function verify(_look: { certifyId: string }): Promise<FaceResult> {
  const isPassed = await simulateService('人脸核验', '请正对手机，保持光线充足', {
    完成核验: true,
    退出: false,
  })
  return { code: isPassed ? PASSED : CANCELLED, retCode: 0 }
}
