import { markRaw, reactive, shallowRef, type Component } from 'vue'
import type { Page } from './stack'
import { runWhenSeen, uptime } from './system'
import { tappedAt } from './tappedCard'

/** State of what `PhoneUi` shows over the pages. */

export interface ToastState {
  text: string
  blockTaps: boolean
}
export interface NoticeState {
  title: string
  text: string
  tap?(): void
}
export interface DialogState {
  title: string
  content: string
  showCancel: boolean
  cancelText: string
  confirmText: string
  answer(confirmed: boolean): void
}
export interface ChoiceState {
  title: string
  buttons: string[]
  answer(index: number): void
}
export interface ScreenState {
  id: number
  component: Component
  props: object
  answer(value: unknown): void
}

export const uiState = reactive({
  toast: null as ToastState | null,
  loading: null as { title: string } | null,
  notices: [] as (NoticeState & { id: number })[],
  dialogs: [] as DialogState[],
  choices: [] as ChoiceState[],
  screens: [] as ScreenState[],
  /**
   * Taps on the pages are ignored while this is not 0, so that nothing starts twice: something is loading for a tap or
   * a tab page.
   */
  opening: 0,
})

/** A sheet, a dialog or a load that the back button closes or cancels before it closes a page. */
interface Layer {
  /** Undefined for a layer over all pages. */
  page?: Page
  close(): void
}

/** The layer that opened last comes last. */
export const layers = shallowRef<readonly Layer[]>([])

/** Returns a function to call when the layer is gone. */
export function addLayer(layer: Layer) {
  layers.value = [...layers.value, layer]
  return () => void (layers.value = layers.value.filter((one) => one !== layer))
}

let cancelHiding = () => {}

export function toast(text: string, { duration = 2000, blockTaps = false } = {}) {
  cancelHiding()
  uiState.toast = { text, blockTaps }
  cancelHiding = runWhenSeen(hideToast, duration)
}

export function hideToast() {
  uiState.toast = null
}

export interface RequestError {
  text: string
  /** The server has refused the request. Missing for other errors, such as a lost network. */
  isRefusal?: boolean
  /** The user has left the page of the request, so there is no toast. */
  hasLeft?: boolean
  /** `takeRequestError` has returned this error, so there is no toast. */
  isTaken?: boolean
}

/** Error of the request that has just ended. */
let newError: RequestError | null = null
/**
 * Milliseconds during which only refusals are shown, unless the user taps: the requests of a page often fail together.
 */
const OUTAGE_TIME = 2000
let outageShownAt = -Infinity

/** Shows a toast for a failed request, unless `takeRequestError` prevents that. */
export function reportRequestError(error: RequestError) {
  newError = error
  // The caller of the request goes on, and `kx-failed` is rendered, before the next task.
  setTimeout(() => {
    if (newError === error) newError = null
    const { text, isRefusal, hasLeft, isTaken } = error
    const isKnown = !isRefusal && uptime() - outageShownAt < OUTAGE_TIME && tappedAt() < outageShownAt
    if (!hasLeft && !isTaken && !isKnown) toast(text, { blockTaps: isRefusal })
  })
}

/** Whether the server has refused the request that has just ended. */
export const wasRequestRefused = () => Boolean(newError?.isRefusal)

/** Returns the error of the request that has just ended, and prevents its toast. */
export function takeRequestError(): RequestError | null {
  const taken = newError
  newError = null
  if (taken) taken.isTaken = true
  return taken
}

/** Prevents the toasts of other requests that fail for the same reason, because the top page shows it. */
export function replaceErrorToasts(error: RequestError | null) {
  if (!error?.isRefusal) outageShownAt = uptime()
  if (error && error.text === uiState.toast?.text) hideToast()
}

/** Whether `PhoneUi` shows a dialog, a choice, a full-screen layer or a loading indicator. */
export function isUiBusy() {
  const { loading, opening, dialogs, choices, screens } = uiState
  return Boolean(loading || opening || dialogs.length || choices.length || screens.length)
}

/**
 * Covers the pages with a loading indicator, so that nothing is started twice. Returns a function that hides this
 * indicator, but not a later one.
 */
export function loading(title = '加载中') {
  uiState.loading = { title }
  const shown = uiState.loading
  return () => {
    if (uiState.loading === shown) hideLoading()
  }
}

export function hideLoading() {
  uiState.loading = null
}

let nextId = 1

/** Shows a notice at the top edge. Returns a function that hides it. */
export function notice(state: NoticeState) {
  const id = nextId++
  uiState.notices.push({ ...state, id })
  return () => hideNotice(id)
}

export function hideNotice(id: number) {
  uiState.notices = uiState.notices.filter((one) => one.id !== id)
}

interface DialogOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
}

function openLayer<State extends { answer(value: Value): void }, Value>(
  list: State[],
  state: Omit<State, 'answer'>,
) {
  return new Promise<Value>((done) => {
    const entry = {
      ...state,
      answer(value: Value) {
        const at = list.findIndex((one) => one.answer === entry.answer)
        if (at >= 0) list.splice(at, 1)
        done(value)
      },
    } as unknown as State
    list.push(entry)
  })
}

/** Resolves to true if the user confirms. */
export function modal(options: DialogOptions): Promise<boolean> {
  return openLayer<DialogState, boolean>(uiState.dialogs, {
    title: '',
    content: '',
    showCancel: true,
    cancelText: '取消',
    confirmText: '确定',
    ...options,
  })
}

/** Resolves to the index of the tapped button, or to -1 if the user cancels. */
export function actionSheet(title: string, buttons: string[]): Promise<number> {
  return openLayer<ChoiceState, number>(uiState.choices, { title, buttons })
}

/** Ignores taps on the pages until `work` settles. Resolves to null if the user cancels that with the back button. */
export async function blockTaps<Result>(work: Promise<Result>): Promise<Result | null> {
  uiState.opening++
  let release = () => {}
  const cancelled = new Promise<null>((done) => (release = addLayer({ close: () => done(null) })))
  try {
    return await Promise.race([work, cancelled])
  } finally {
    release()
    uiState.opening--
  }
}

/** Calls `load` and `blockTaps`. Resolves to null after a message if that has failed, and without one if cancelled. */
export async function loadForTap<Code>(load: () => Promise<Code>): Promise<Code | null> {
  try {
    return await blockTaps(load())
  } catch {
    toast('网络错误,请重试')
    return null
  }
}

/**
 * Loads a full-screen layer, such as the scanner, and opens it over the pages. Resolves to the value of its "answer"
 * event, or to null if it closes without one or was not loaded.
 */
export async function openScreen<Answer>(
  load: () => Promise<{ default: Component }>,
  props: object = {},
): Promise<Answer | null> {
  const code = await loadForTap(load)
  if (!code) return null
  return openLayer<ScreenState, unknown>(uiState.screens, {
    id: nextId++,
    component: markRaw(code.default),
    props,
  }) as Promise<Answer | null>
}

/**
 * Simulates a service that only phones have: shows a text or the data that it would get, and lets the user choose its
 * result. The keys of `answers` are the texts of the buttons. Resolves to null if the user chooses none.
 */
export function simulateService<Answer>(title: string, handed: unknown, answers: Record<string, Answer>) {
  return openScreen<Answer>(() => import('./SimulatedService.vue'), { title, handed, answers })
}
