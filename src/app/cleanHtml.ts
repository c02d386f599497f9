import DOMPurify from 'dompurify'

const alignments = ['left', 'center', 'right', 'justify']

/** How far a text is indented, in steps; more than five leave a phone no room for it. */
export const indentOf = ({ style }: HTMLElement) => Math.min(Math.max(Math.round((parseFloat(style.paddingLeft || style.marginLeft) || 0) / 40), 0), 5)
export const indentBy = (steps: number) => (steps ? `padding-left: ${40 * steps}px` : '')

// Any other style, or a class of ours, could lay a text over the application.
DOMPurify.addHook('afterSanitizeAttributes', element => {
  if (!element.hasAttribute('style')) return
  const { textAlign } = (element as HTMLElement).style
  const kept = [alignments.includes(textAlign) && `text-align: ${textAlign}`, indentBy(indentOf(element as HTMLElement))].filter(Boolean)
  if (kept.length) element.setAttribute('style', kept.join('; '))
  else element.removeAttribute('style')
})

/** What users formatted, without anything that acts or reaches beyond its place. */
export const cleanHtml = (html: string) => DOMPurify.sanitize(html, {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'id', 'popover'],
})
