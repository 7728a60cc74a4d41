import { markRaw, reactive, type Component } from 'vue'
import { uptime } from './system'

/** What the phone itself puts over the pages. The frame draws this record; everybody else calls the functions below. */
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
  /** Screens whose code is on its way. No tap may start the same thing again meanwhile. */
  opening: 0,
})

let toastTimer: ReturnType<typeof setTimeout>

export function toast(text: string, { duration = 2000, blockTaps = false } = {}) {
  clearTimeout(toastTimer)
  uiState.toast = { text, blockTaps }
  toastTimer = setTimeout(hideToast, duration)
}

export function hideToast() {
  uiState.toast = null
  fault = null
}

/** Why something could not be had: for want of network, or because the other side said no. */
export interface RequestError {
  text: string
  isRefusal: boolean
}

let fault: RequestError | null = null
let faultTimer: ReturnType<typeof setTimeout>
/** Requests of one page fail together: what the page has told is not told again so soon after. */
const ONE_OUTAGE = 2000
let toldAt = -Infinity

/** A toast for what could not be had, unless the page shows it in place of the content: see `takeFault`. */
export function toastRequestError(text: string, isRefusal = false) {
  if (!isRefusal && uptime() - toldAt < ONE_OUTAGE) return
  clearTimeout(faultTimer)
  fault = { text, isRefusal }
  // By then the page has drawn what it makes of it.
  faultTimer = setTimeout(() => toast(text, { blockTaps: isRefusal }))
}

/** Whether the other side has just said no, and the user is being told so. */
export const wasRequestRefused = () => Boolean(fault?.isRefusal)

/** For whoever tells of the last fault himself: no toast says it again. */
export function takeRequestError(): RequestError | null {
  const taken = fault
  clearTimeout(faultTimer)
  if (taken) hideToast()
  if (!taken?.isRefusal) toldAt = uptime()
  return taken
}

/** Whether the user is asked something or has to wait. */
export function isUiBusy() {
  const { loading, opening, dialogs, choices, screens } = uiState
  return Boolean(loading || opening || dialogs.length || choices.length || screens.length)
}

/**
 * Covers the pages until hideLoading, so that what runs is not started twice. What it gives hides this indicator
 * only, and not one that came after it.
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

/** Puts a note at the top edge, over everything. Call what it gives to take it away. */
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

function ask<State extends { answer(value: Value): void }, Value>(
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

/** Gives true when confirmed. */
export function modal(options: DialogOptions): Promise<boolean> {
  return ask<DialogState, boolean>(uiState.dialogs, {
    title: '',
    content: '',
    showCancel: true,
    cancelText: '取消',
    confirmText: '确定',
    ...options,
  })
}

/** Gives the index of the tapped button, or -1. */
export function actionSheet(title: string, buttons: string[]): Promise<number> {
  return ask<ChoiceState, number>(uiState.choices, { title, buttons })
}

/**
 * Opens a screen of the phone over the pages, such as the scanner. Its code is fetched now. It ends by emitting
 * "answer"; null means that the user left it or that it could not be fetched.
 */
export async function openScreen<Answer>(
  load: () => Promise<{ default: Component }>,
  props: object = {},
): Promise<Answer | null> {
  let component: Component
  uiState.opening++
  try {
    component = markRaw((await load()).default)
  } catch {
    toast('网络错误,请重试')
    return null
  } finally {
    uiState.opening--
  }
  return ask<ScreenState, unknown>(uiState.screens, {
    id: nextId++,
    component,
    props,
  }) as Promise<Answer | null>
}

/**
 * Stands in for a service that only a phone has: shows what the app hands over and lets the person at the
 * keyboard say what the phone answers. The answers are the keys of `answers`; null means cancelled.
 */
export function askPhone<Answer>(title: string, handed: unknown, answers: Record<string, Answer>) {
  return openScreen<Answer>(() => import('./AskPhone.vue'), { title, handed, answers })
}
