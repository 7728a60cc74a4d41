import DOMPurify from 'dompurify'

const TAGS =
  'a abbr b blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li ol p pre s section small span strike strong sub sup table tbody td tfoot th thead tr u ul'
const ATTRIBUTES = 'href src alt title id style width height colspan rowspan align valign color size'
/** Allowed styles: those of the text and its layout, but none that load files. */
const ALLOWED_STYLES =
  /^(color|background-color|font-(size|weight|style)|text-(align|decoration.*|indent)|letter-spacing|line-height|vertical-align|(max-)?width|(margin|padding)-.*|border-(top|right|bottom|left|collapse|spacing).*|list-style-type|white-space.*)$/

/** Styles whose negative lengths would move the text over other elements. `calc()` can produce these, too. */
const CAN_OVERLAP = /^(margin|text-indent|letter-spacing)/
const isHarmless = (name: string, value: string) =>
  ALLOWED_STYLES.test(name) && !(CAN_OVERLAP.test(name) && /[-(]/.test(value))

DOMPurify.addHook('afterSanitizeAttributes', (node) => {
  const { style } = node as HTMLElement
  for (const name of [...(style ?? [])])
    if (!isHarmless(name, style.getPropertyValue(name))) style.removeProperty(name)
  // Has to be set before the picture enters the page, or it would load at once.
  if (node.tagName === 'IMG') node.setAttribute('loading', 'lazy')
})

/** Returns the harmless part of the markup. */
export function sanitize(html: string): DocumentFragment {
  return DOMPurify.sanitize(html, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  })!
}
