/** Milliseconds after which a file counts as missing: while it loads for a tap, the user can do nothing else. */
const TIMEOUT = 30_000

/** Files that were requested here and have not failed, by URL. */
const files = new Map<string, Promise<unknown>>()

/** Whether the page has an element that loads this file. */
const isInPage = (url: string) =>
  Boolean(document.querySelector(`script[src="${url}"], link[rel="stylesheet"][href="${url}"]`))

/** Loads the whole file. Later, the browser takes it from its cache. */
async function download(url: string) {
  const reply = await fetch(url, { signal: AbortSignal.timeout(TIMEOUT) })
  await reply.arrayBuffer()
  if (!reply.ok) throw new Error(`${reply.status} for ${url}`)
}

/**
 * Style sheets go to the end of the body: a page's rules then win over the app's rules of the same weight. Each gets its
 * place at once, because also the order of those that load together counts.
 */
async function loadStyles(url: string) {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: '' })
  document.body.append(link)
  try {
    await download(url)
    await new Promise((done, fail) => {
      link.onload = done
      link.onerror = () => fail(new Error(`No styles from ${url}`))
      link.href = url
    })
  } catch (error) {
    link.remove()
    throw error
  }
}

function loadFile(name: string) {
  // All files are in one folder, which can be another one than that of the build.
  const url = new URL(name.split('/').pop()!, import.meta.url).pathname
  const known = files.get(url)
  if (known || isInPage(url)) return known
  const file = url.endsWith('.css') ? loadStyles(url) : download(url)
  files.set(url, file)
  // The next attempt requests it again.
  file.catch(() => files.delete(url))
  return file
}

/**
 * The build makes each `import()` call this, with the files that it needs. They are loaded first: browsers before
 * summer 2026 remember a failed `import()` until the app is reloaded, but not a failed `fetch`.
 */
export async function importWithFiles<Code>(load: () => Promise<Code>, names: string[] = []): Promise<Code> {
  try {
    await Promise.all(names.map(loadFile))
    return await load()
  } catch (error) {
    dispatchEvent(new Event('codeMissing'))
    throw error
  }
}
