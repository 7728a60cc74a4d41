import { reactive } from 'vue'

/** What the phone itself puts over the pages. The frame draws this record; everybody else calls the functions below. */
export interface ToastState {
  text: string
  blockTaps: boolean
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
  /** What a stand-in was handed, shown as it is. */
  detail?: string
  buttons: string[]
  cancel: string
  answer(index: number): void
}

export const uiState = reactive({
  toast: null as ToastState | null,
  loading: null as { title: string } | null,
  dialogs: [] as DialogState[],
  choices: [] as ChoiceState[],
})

let toastTimer: ReturnType<typeof setTimeout>

export function toast(text: string, { duration = 2000, blockTaps = false } = {}) {
  clearTimeout(toastTimer)
  uiState.toast = { text, blockTaps }
  toastTimer = setTimeout(hideToast, duration)
}

export function hideToast() {
  uiState.toast = null
}

/** Covers the pages until hideLoading, so that what runs is not started twice. */
export function loading(title = '加载中') {
  uiState.loading = { title }
}

export function hideLoading() {
  uiState.loading = null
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
export function actionSheet(title: string, buttons: string[], cancel = '取消'): Promise<number> {
  return ask<ChoiceState, number>(uiState.choices, { title, buttons, cancel })
}

/**
 * Stands in for a service that only a phone has: shows what the app hands over and lets the person at the
 * keyboard say what the phone answers. The answers are the keys of `answers`; null means cancelled.
 */
export async function askPhone<Answer>(title: string, handed: unknown, answers: Record<string, Answer>) {
  const buttons = Object.keys(answers)
  const index = await ask<ChoiceState, number>(uiState.choices, {
    title,
    detail: typeof handed === 'string' ? handed : JSON.stringify(handed, null, 2),
    buttons,
    cancel: '取消',
  })
  return index < 0 ? null : answers[buttons[index]!]!
}
