import DOMPurify from 'dompurify'

const alignments = ['left', 'center', 'right', 'justify']

/** The indentation of a paragraph, in steps of 40 pixels. At most five: a phone has no room for more. */
export const indentOf = ({ style }: HTMLElement) =>
  Math.min(Math.max(Math.round((parseFloat(style.paddingLeft || style.marginLeft) || 0) / 40), 0), 5)
export const indentBy = (steps: number) => (steps ? `padding-left: ${40 * steps}px` : '')

// Keeps only alignment and indentation. With other styles, a text could cover the application.
DOMPurify.addHook('afterSanitizeAttributes', element => {
  if (!element.hasAttribute('style')) return
  const { textAlign } = (element as HTMLElement).style
  const kept = [alignments.includes(textAlign) && `text-align: ${textAlign}`, indentBy(indentOf(element as HTMLElement))].filter(Boolean)
  if (kept.length) element.setAttribute('style', kept.join('; '))
  else element.removeAttribute('style')
})

/** Removes from users' HTML what could run scripts, send data or cover the application. */
export const cleanHtml = (html: string) => DOMPurify.sanitize(html, {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'id', 'popover'],
})
