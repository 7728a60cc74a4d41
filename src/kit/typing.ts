import { cutTo, lengthOf } from '@/domain/characters'

type Field = HTMLInputElement | HTMLTextAreaElement

/** Maximum number of characters in each field. A longer text that was already there may stay. */
const limits = new WeakMap<Field, number>()

/**
 * Replaces the browser's `maxlength`, which counts UTF-16 code units: a limit of 15 would allow only 7 rare characters.
 */
function takeOver({ target }: Event) {
  const field = target as Field
  if (!(field.maxLength > 0)) return
  limits.set(field, Math.max(field.maxLength, lengthOf(field.value)))
  field.removeAttribute('maxlength')
}

function limit(event: Event) {
  const field = event.target as Field
  const most = limits.get(field)
  if (!most || (event as InputEvent).isComposing || lengthOf(field.value) <= most) return
  rewrite(event, (text) => text, most)
  // There is no other event after an input method has finished.
  if (event.type === 'compositionend') field.dispatchEvent(new Event('input', { bubbles: true }))
}

/** Makes `maxlength` count characters as people do, in every field. Runs before the listeners of the fields. */
export function startLimits() {
  document.addEventListener('beforeinput', takeOver)
  document.addEventListener('input', limit, true)
  document.addEventListener('compositionend', limit, true)
}

/**
 * Cleans the text of a field and returns it. The caret stays after the same character. Text that an input method is
 * still composing is not changed. If the text is longer than `maxLength`, typed characters are removed, and not those
 * after the caret.
 */
export function rewrite(event: Event, clean: (text: string) => string, most = Infinity) {
  const field = event.target as Field
  const text = clean(field.value)
  if ((event as InputEvent).isComposing || (field.value === text && lengthOf(text) <= most))
    return field.value
  let typed = clean(field.value.slice(0, field.selectionEnd ?? undefined))
  // The removed text may have extended beyond the caret.
  while (!text.startsWith(typed)) typed = typed.slice(0, -1)
  const behind = text.slice(typed.length)
  const kept = cutTo(typed, most - lengthOf(behind))
  field.value = kept + behind
  field.setSelectionRange(kept.length, kept.length)
  return field.value
}
