/** A film or a picture. Its path, such as "_doc/7f3a.mp4", stays valid after a reload if the file could be saved. */
interface SavedFile {
  /** Only the bytes if the browser cannot save a `Blob`, as in a private window of an iPhone. */
  file: Blob | ArrayBuffer
  type: string
  at: number
}

const DAY = 86_400_000

let database: Promise<IDBDatabase> | undefined
/** Files that could not be saved. They are lost at a reload. */
const unsavedFiles = new Map<string, SavedFile>()

function open() {
  return new Promise<IDBDatabase>((done, fail) => {
    const request = indexedDB.open('files', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onsuccess = () => done(request.result)
    request.onerror = () => fail(request.error)
  })
}

async function beginTransaction(mode: IDBTransactionMode) {
  try {
    return (await (database ??= open())).transaction('files', mode)
  } catch {
    // iPhones may close the database while the user looks into another app.
    return (await (database = open())).transaction('files', mode)
  }
}

async function runTransaction<Result>(
  mode: IDBTransactionMode,
  run: (store: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  const transaction = await beginTransaction(mode)
  const request = run(transaction.objectStore('files'))
  await new Promise((done, fail) => {
    transaction.oncomplete = done
    transaction.onerror = transaction.onabort = () => fail(transaction.error)
  })
  return request.result
}

/** Deletes saved files that are more than a day old. Call it only when no film or image post is being made. */
export async function deleteOldFiles() {
  for (const path of (await runTransaction('readonly', (store) => store.getAllKeys())) as string[]) {
    const kept = await runTransaction<SavedFile | undefined>('readonly', (store) => store.get(path))
    if (kept && Date.now() - kept.at > DAY) await deleteFile(path)
  }
}

export async function saveFile(file: Blob): Promise<string> {
  const [name] = crypto.getRandomValues(new BigUint64Array(1))
  const path = `_doc/${name!.toString(36)}.${/\/(\w+)/.exec(file.type)?.[1] ?? 'mp4'}`
  const kept: SavedFile = { file, type: file.type, at: Date.now() }
  const keep = (one: SavedFile) => runTransaction('readwrite', (store) => store.put(one, path))
  await keep(kept)
    .catch(async () => keep({ ...kept, file: await file.arrayBuffer() }))
    .catch(() => unsavedFiles.set(path, kept))
  return path
}

export async function findFile(path: string): Promise<Blob | null> {
  const kept =
    unsavedFiles.get(path) ??
    (await runTransaction<SavedFile | undefined>('readonly', (store) => store.get(path)).catch(() => null))
  if (!kept) return null
  return kept.file instanceof Blob ? kept.file : new Blob([kept.file], { type: kept.type })
}

export async function deleteFile(path: string) {
  unsavedFiles.delete(path)
  await runTransaction('readwrite', (store) => store.delete(path)).catch(() => {})
}
