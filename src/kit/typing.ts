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

function limit(event: Event) {
  const field = event.target as Field
  const most = limits.get(field)
  if (!most || (event as InputEvent).isComposing || lengthOf(field.value) <= most) return
  rewrite(event, (text) => text, most)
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
 * method is still at work on is left alone. Where there is room for so many characters only, what was typed gives way,
 * not what stood behind it.
 */
export function rewrite(event: Event, clean: (text: string) => string, most = Infinity) {
  const field = event.target as Field
  const text = clean(field.value)
  if ((event as InputEvent).isComposing || (field.value === text && lengthOf(text) <= most))
    return field.value
  let typed = clean(field.value.slice(0, field.selectionEnd ?? undefined))
  // What was taken out may have reached over the caret.
  while (!text.startsWith(typed)) typed = typed.slice(0, -1)
  const behind = text.slice(typed.length)
  const kept = cutTo(typed, most - lengthOf(behind))
  field.value = kept + behind
  field.setSelectionRange(kept.length, kept.length)
  return field.value
}
