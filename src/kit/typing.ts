import { cutTo, lengthOf } from '@/domain/characters'

type Field = HTMLInputElement | HTMLTextAreaElement

/** How many characters a field takes. What was longer before anybody came to it may stay so. */
const limits = new WeakMap<Field, number>()

/** The browser counts codes, and takes seven rare characters where fifteen are allowed. */
function takeOver({ target }: Event) {
  const field = target as Field
  if (!(field.maxLength > 0)) return
  limits.set(field, Math.max(field.maxLength, lengthOf(field.value)))
  field.removeAttribute('maxlength')
}

/** What was typed gives way, not what stood behind it. */
function limit(event: Event) {
  const field = event.target as Field
  const most = limits.get(field)
  if (!most || (event as InputEvent).isComposing || lengthOf(field.value) <= most) return
  const caret = field.selectionEnd ?? field.value.length
  const behind = field.value.slice(caret)
  const typed = cutTo(field.value.slice(0, caret), most - lengthOf(behind))
  field.value = typed + behind
  field.setSelectionRange(typed.length, typed.length)
  // No other event tells of what an input method has finished.
  if (event.type === 'compositionend') field.dispatchEvent(new Event('input', { bubbles: true }))
}

/** `maxlength` means characters as people count them, in every field. Comes before whoever reads the field. */
export function startLimits() {
  document.addEventListener('beforeinput', takeOver)
  document.addEventListener('input', limit, true)
  document.addEventListener('compositionend', limit, true)
}

/**
 * Writes what is typed as `clean` has it, and gives that. The caret stays behind the same characters; what an input
 * method is still at work on is left alone.
 */
export function rewrite(event: Event, clean: (text: string) => string) {
  const field = event.target as Field
  const text = clean(field.value)
  if ((event as InputEvent).isComposing || field.value === text) return field.value
  const caret = clean(field.value.slice(0, field.selectionEnd ?? undefined)).length
  field.value = text
  field.setSelectionRange(caret, caret)
  return text
}
