export async function upload(_filePath: string, _fileKind = 'image') {
  return false as const
}
export function uploadImage() {}
