/** A film or a picture. It is saved under a short path such as "_doc/7f3a.mp4", which stays valid after a reload. */
interface Kept {
  /** The bytes alone if the browser cannot save files, as in a private window of an iPhone. */
  file: Blob | ArrayBuffer
  type: string
  at: number
}

const DAY = 86_400_000

let base: Promise<IDBDatabase> | undefined
/** Files that could not be saved, because the phone has no room. They are lost at a reload. */
const here = new Map<string, Kept>()

function open() {
  return new Promise<IDBDatabase>((done, fail) => {
    const request = indexedDB.open('files', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onsuccess = () => done(request.result)
    request.onerror = () => fail(request.error)
  })
}

async function act<Result>(
  mode: IDBTransactionMode,
  run: (store: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  base ??= open()
  const transaction = (await base).transaction('files', mode)
  const request = run(transaction.objectStore('files'))
  await new Promise((done, fail) => {
    transaction.oncomplete = done
    transaction.onerror = transaction.onabort = () => fail(transaction.error)
  })
  return request.result
}

/** Deletes files that were not published within a day. */
export async function dropOld() {
  for (const path of (await act('readonly', (store) => store.getAllKeys())) as string[]) {
    const kept = await act<Kept | undefined>('readonly', (store) => store.get(path))
    if (kept && Date.now() - kept.at > DAY) await dropFile(path)
  }
}

export async function keepFile(file: Blob): Promise<string> {
  const [name] = crypto.getRandomValues(new BigUint64Array(1))
  const path = `_doc/${name!.toString(36)}.${/\/(\w+)/.exec(file.type)?.[1] ?? 'mp4'}`
  const kept: Kept = { file, type: file.type, at: Date.now() }
  const keep = (one: Kept) => act('readwrite', (store) => store.put(one, path))
  await keep(kept)
    .catch(async () => keep({ ...kept, file: await file.arrayBuffer() }))
    .catch(() => here.set(path, kept))
  void dropOld().catch(() => {})
  return path
}

export async function findFile(path: string): Promise<Blob | null> {
  const kept =
    here.get(path) ?? (await act<Kept | undefined>('readonly', (store) => store.get(path)).catch(() => null))
  if (!kept) return null
  return kept.file instanceof Blob ? kept.file : new Blob([kept.file], { type: kept.type })
}

export async function dropFile(path: string) {
  here.delete(path)
  await act('readwrite', (store) => store.delete(path)).catch(() => {})
}
