import { truncate, lengthOf } from '@/domain/characters'

type Field = HTMLInputElement | HTMLTextAreaElement

/** Maximum number of characters, by field. A longer text that was already there may stay. */
const limits = new WeakMap<Field, number>()

/**
 * Replaces the browser's `maxlength`, which counts UTF-16 code units: a limit of 15 would allow only 7 rare characters.
 */
function replaceMaxLength({ target }: Event) {
  const field = target as Field
  if (!(field.maxLength > 0)) return
  limits.set(field, Math.max(field.maxLength, lengthOf(field.value)))
  field.removeAttribute('maxlength')
}

function enforceLimit(event: Event) {
  const field = event.target as Field
  const maxLength = limits.get(field)
  if (!maxLength || (event as InputEvent).isComposing || lengthOf(field.value) <= maxLength) return
  rewrite(event, (text) => text, maxLength)
  // Some browsers send no `input` event after an input method has finished.
  if (event.type === 'compositionend') field.dispatchEvent(new Event('input', { bubbles: true }))
}

/**
 * Lets a field with several lines grow with its text in browsers without `field-sizing`. Only fields with a minimum
 * height can grow; others have a fixed height.
 */
function grow({ target }: Event) {
  if (!(target instanceof HTMLTextAreaElement) || !parseFloat(getComputedStyle(target).minHeight)) return
  target.style.height = '0'
  target.style.height = `${target.scrollHeight}px`
}

/** Makes `maxlength` count characters as people do. `enforceLimit` runs before the `input` listeners of the field. */
export function startLimits() {
  document.addEventListener('beforeinput', replaceMaxLength)
  document.addEventListener('input', enforceLimit, true)
  document.addEventListener('compositionend', enforceLimit, true)
  if (CSS.supports('field-sizing', 'content')) return
  document.addEventListener('focusin', grow)
  document.addEventListener('input', grow)
}

/**
 * Cleans the text of a field and returns it. The caret does not jump to the end. Text that an input method is still
 * composing is not changed. If the text is longer than `maxLength`, characters before the caret are removed, and not
 * those after it.
 */
export function rewrite(event: Event, clean: (text: string) => string, maxLength = Infinity) {
  const field = event.target as Field
  const text = clean(field.value)
  if ((event as InputEvent).isComposing || (field.value === text && lengthOf(text) <= maxLength))
    return field.value
  let typed = clean(field.value.slice(0, field.selectionEnd ?? undefined))
  // The removed text may have extended beyond the caret.
  while (!text.startsWith(typed)) typed = typed.slice(0, -1)
  const textAfterCaret = text.slice(typed.length)
  const kept = truncate(typed, maxLength - lengthOf(textAfterCaret))
  field.value = kept + textAfterCaret
  field.setSelectionRange(kept.length, kept.length)
  return field.value
}
