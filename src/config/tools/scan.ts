export interface ScanResult {
  result: string
}

/** Reads a code with the camera: 1 QR codes, 2 bar codes, otherwise both. Calls back only for a successful read. */
export function scanQRCode(_type: number, _callback: (scan: ScanResult) => void = () => {}) {}

/** Calls `allowed` with 1, or `refused` with 0 (this time) or -1 (for good). */
export function cameraAuthorized(
  _allowed: (state: 1) => void = () => {},
  _refused: (state: 0 | -1) => void = () => {},
) {}
